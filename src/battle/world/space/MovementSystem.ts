/*
 * Turns direction and speed into a position step once per pass, for units that no stun or cast
 * holds. Units frozen by a time stop or steered by an enabled navigation agent are passed over.
 * The attack check is shared with NavigationApplySystem.
 */
import { EcsSystem, type Entity, ecsTime, NavAgent } from "#ecs";
import { v2Set } from "#framework";
import { MovementComponent, TransformComponent } from "../components/body";
import { CastIntentComponent, CastStateComponent } from "../components/skills";
import { isPlayerSide, isStunned } from "../entities/unitRules";
import { BattleTimeStop } from "../time/BattleTimeStop";

/** From the request of a cast to its end. */
export function isAttacking(unit: Entity): boolean {
  return (
    unit.getComponent(CastStateComponent)?.phase === "Casting" || !!unit.getComponent(CastIntentComponent)?.hasIntent
  );
}

/** Heroes walk on through basic attacks and passives; monsters stand for every attack. */
function isHeldByCast(unit: Entity): boolean {
  const cast = unit.getComponent(CastStateComponent);
  // Without a cast state a unit is not held, even if it carries an intent.
  if (!cast) return false;
  return isPlayerSide(unit) ? cast.phase === "Casting" && cast.slot === "active" : isAttacking(unit);
}

/** The one place where a unit's wish to move changes its position. */
export class MovementSystem extends EcsSystem {
  constructor() {
    super([TransformComponent, MovementComponent]);
  }

  override process(units: readonly Entity[]): void {
    for (let i = 0; i < units.length; i++) {
      const unit = units[i]!;
      // Skipped, not stopped: a frozen unit keeps its movement for afterwards, and an agent's
      // position is written by NavigationApplySystem, so a step here would move the unit twice.
      if (BattleTimeStop.shouldPauseEntity(unit) || unit.getComponent(NavAgent)?.enabled) continue;
      const movement = unit.getComponent(MovementComponent)!;
      if (!movement.isMoving || isStunned(unit) || isHeldByCast(unit)) movement.stop();
      else move(unit.getComponent(TransformComponent)!, movement);
    }
  }
}

function move({ position }: TransformComponent, { direction, velocity, speed }: MovementComponent): void {
  const length = Math.sqrt(direction.x * direction.x + direction.y * direction.y);
  // Dividing by zero would put NaN into the position, and it would stay there.
  if (length === 0) {
    v2Set(velocity, 0, 0);
    return;
  }
  // Direction (3, 4) has length 5, so speed 100 gives velocity (60, 80) and 0.1 s moves the unit
  // by (6, 8).
  velocity.x = (direction.x / length) * speed;
  velocity.y = (direction.y / length) * speed;
  position.x += velocity.x * ecsTime.delta;
  position.y += velocity.y * ecsTime.delta;
}
