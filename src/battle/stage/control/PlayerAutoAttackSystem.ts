/*
 * Plays the hero's side when no command is in force. The stage status sets the frame's mode: a
 * finished stage makes units stand down, a fight closes the room and limits targets to the current
 * wave, and otherwise units roam and advance. `isFreeToAct` then filters out units that are dead,
 * stunned, locked, under manual control or casting, and `act` picks a target and hands it to
 * `engage`. Walking is written to both the movement and the input record, which
 * `PlayerInputSystem` shares, as it does the override time that is read here.
 */
import { CombatAPI } from "#battle/combat";
import {
  BattleSystem,
  CastIntentComponent,
  CastStateComponent,
  isAlive,
  isPlayerSide,
  isStunned,
  MovementComponent,
  PlayerInputComponent,
  SkillBookComponent,
  type StageMachine,
  TargetComponent,
  TransformComponent,
  UnitAnimationName,
} from "#battle/world";
import type { Entity } from "#ecs";
import type { Point } from "#engine";
import { v2 } from "#framework";
import { changeLocomotion, directionBetween, faceAlong, stopMovement, walk } from "./steering";
import { basicSkillOf, findNearestEnemy, isDrivenUnit, isSelectableEnemy, searchRadiusOf } from "./targeting";

/** Towards the next room. */
const ADVANCE_DIR: Readonly<Point> = v2(1, 0);

/** Lets the hero and its clones fight by themselves: walk to the target, strike, and walk on when the room is clear. */
export class PlayerAutoAttackSystem extends BattleSystem {
  /**
   * Scratch vector for `engage`, overwritten for each unit that walks to its target.
   */
  private readonly direction = v2();

  constructor() {
    super([
      CastIntentComponent,
      CastStateComponent,
      SkillBookComponent,
      TargetComponent,
      TransformComponent,
      PlayerInputComponent,
    ]);
  }

  override process(units: readonly Entity[]): void {
    const stage = this.battle.waveSpawnSystemRef;
    const status = stage?.status;
    // Without a stage machine the status is undefined, so the stage counts as neither over nor
    // closed.
    const isStageOver = status === "all_cleared" || status === "extra_choice" || status === "ended";
    const closedRoom = status === "fighting" || status === "extra_fighting" ? stage : null;
    for (let i = 0; i < units.length; i++) {
      const unit = units[i];
      if (isStageOver) standDown(unit);
      else if (isDrivenUnit(unit) && this.isFreeToAct(unit)) this.act(unit, closedRoom);
    }
  }

  /** Stops a unit that is not. */
  private isFreeToAct(unit: Entity): boolean {
    if (!isAlive(unit)) {
      // The animation is left alone, so that a dying unit is not put back to idle.
      stopMovement(unit);
    } else if (isStunned(unit) || this.battle.arenaActionLocked) {
      standIdle(unit);
      // Drops a request made earlier, which could otherwise start a cast during the stun or the
      // lock.
      unit.getComponent(CastIntentComponent)!.clear();
    } else if (unit.getComponent(PlayerInputComponent)!.manualOverrideLeftSec <= 0) {
      // A unit under manual override falls past this branch without being stopped, so its
      // commanded walk goes on. One that is casting is stopped, but keeps its animation.
      if (unit.getComponent(CastStateComponent)!.phase === "Idle") return true;
      stopMovement(unit);
    }
    return false;
  }

  /** @param closedRoom the stage machine while a wave or the chase monster is being fought */
  private act(unit: Entity, closedRoom: StageMachine | null): void {
    const target = this.chooseTarget(unit, closedRoom);
    unit.getComponent(TargetComponent)!.targetEntityId = target?.id ?? 0;
    if (target) this.engage(unit, target, closedRoom);
    else if (closedRoom) standIdle(unit);
    else startMoveInDir(unit, ADVANCE_DIR);
  }

  private chooseTarget(unit: Entity, closedRoom: StageMachine | null): Entity | null {
    const { battle } = this;
    const current = battle.findEntityById(unit.getComponent(TargetComponent)!.targetEntityId);
    // The present target has priority over a nearer one, which prevents switching back and forth.
    // In a closed room it must also belong to the wave.
    if (isSelectableEnemy(current) && (!closedRoom || closedRoom.isCurrentWaveEnemy(current))) return current;
    return closedRoom
      ? findNearestEnemy(unit, closedRoom.getAliveCurrentWaveEnemies(), Number.POSITIVE_INFINITY)
      : findNearestEnemy(unit, battle.queryCache.getAliveEnemies(battle), searchRadiusOf(unit));
  }

  private engage(unit: Entity, target: Entity, closedRoom: StageMachine | null): void {
    const { direction } = this;
    const transform = unit.getComponent(TransformComponent)!;
    const goal = target.getComponent(TransformComponent)!.position;
    // Done before the range test, so that a hero who stands and waits for the cooldown still looks
    // at the target.
    faceAlong(transform, goal.x - transform.position.x);

    const skill = basicSkillOf(unit);
    if (skill && CombatAPI.isBodyEdgeWithinRange(unit, target, skill.range)) {
      standIdle(unit);
      // In range but not ready: the hero stays put and asks again in a later frame.
      if (unit.getComponent(CastStateComponent)!.cooldownLeftSec > 0) return;
      unit.getComponent(CastIntentComponent)!.requestBasic(skill.id, target.id, "auto");
      return;
    }
    const hasWay = directionBetween(transform.position, goal, direction);
    // Without a closed room the optional call yields undefined, and no wall holds the hero back.
    // At a wall the hero idles but keeps its target.
    if (hasWay && !closedRoom?.isPlayerBlockedByRoomBoundary(unit, direction.x)) startMoveInDir(unit, direction);
    else standIdle(unit);
  }
}

function standDown(unit: Entity): void {
  // `process` calls this before asking `isDrivenUnit`, so the side has to be checked here.
  if (!isPlayerSide(unit)) return;
  standIdle(unit);
  unit.getComponent(TargetComponent)!.targetEntityId = 0;
}

/** Writes the input record too, which `PlayerInputSystem` would otherwise enforce in the next frame. */
function startMoveInDir(unit: Entity, direction: Readonly<Point>): void {
  const movement = unit.getComponent(MovementComponent);
  if (movement) walk(movement, direction);
  const input = unit.getComponent(PlayerInputComponent)!;
  input.isMoving = true;
  // Copied by value, since `direction` may be the scratch vector that the next unit overwrites.
  input.moveDir.x = direction.x;
  input.moveDir.y = direction.y;
  faceAlong(unit.getComponent(TransformComponent), direction.x);
  changeLocomotion(unit, UnitAnimationName.Run);
}

function standIdle(unit: Entity): void {
  stopMovement(unit);
  changeLocomotion(unit, UnitAnimationName.Idle);
}
