/*
 * Copies position and velocity from each enabled agent into the unit's transform and movement,
 * then picks facing and, for enemies, the walking or standing animation. A stunned or dying unit
 * has its agent switched off instead, which hands it back to MovementSystem.
 */
import { EcsSystem, type Entity, NavAgent } from "#ecs";
import { v2Copy, v2Len, v2Normalize, v2Set } from "#framework";
import { AnimationStateComponent } from "../components/animation";
import { isUnitDiedAnimation, isUnitHitAnimation, resolveUnitLocomotionAnimation } from "../components/animationNames";
import { MovementComponent, TransformComponent } from "../components/body";
import { EntityTags } from "../entities/EntityTags";
import { faceDirection, isDeathLocked, isStunned } from "../entities/unitRules";
import { BattleTimeStop } from "../time/BattleTimeStop";
import { isAttacking } from "./MovementSystem";

const MIN_SPEED = 0.0001;
const MIN_TURN_SPEED = 0.1;

/** Writes the motion of enabled navigation agents back to their units. Side-scrolling battles enable none. */
export class NavigationApplySystem extends EcsSystem {
  constructor() {
    super([TransformComponent, MovementComponent, NavAgent]);
  }

  override process(units: readonly Entity[]): void {
    for (let i = 0; i < units.length; i++) {
      const unit = units[i]!;
      const agent = unit.getComponent(NavAgent)!;
      if (!agent.enabled || BattleTimeStop.shouldPauseEntity(unit)) continue;
      if (isStunned(unit) || isDeathLocked(unit)) halt(unit, agent);
      else follow(unit, agent);
    }
  }
}

function halt(unit: Entity, agent: NavAgent): void {
  // Nothing here enables the agent again, so the unit stays off navigation after the stun until
  // other code does.
  agent.enabled = false;
  agent.stop();
  unit.getComponent(MovementComponent)!.stop();
}

function follow(unit: Entity, { position, velocity }: NavAgent): void {
  const transform = unit.getComponent(TransformComponent)!;
  const movement = unit.getComponent(MovementComponent)!;
  v2Copy(position, transform.position);

  const speed = v2Len(velocity);
  // Slower motion counts as standing, which also keeps a near-zero vector from being normalized.
  if (speed > MIN_SPEED) {
    v2Normalize(velocity, movement.direction);
    v2Copy(velocity, movement.velocity);
    movement.speed = speed;
    movement.isMoving = true;
    // Nearly vertical motion keeps the old facing: a velocity of (0.05, 3) moves the unit without
    // turning it, so small sideways jitter cannot flip it.
    if (Math.abs(velocity.x) > MIN_TURN_SPEED) faceDirection(transform, velocity.x);
  } else {
    v2Set(movement.direction, 0, 0);
    movement.stop();
  }

  const animation = unit.getComponent(AnimationStateComponent);
  if (unit.tag !== EntityTags.ENEMY || !animation || isAttacking(unit)) return;
  // Locomotion must not cut off a hit or death animation; an attack is spared by the check above.
  if (isUnitDiedAnimation(animation.state) || isUnitHitAnimation(animation.state)) return;
  animation.requestLocomotion(resolveUnitLocomotionAnimation(movement.isMoving));
}
