/*
 * Commands arrive as events and wait in the hero's `PlayerInputComponent` until `process` runs,
 * which applies them in order. Each one changes motion, animation or the cast request. Frames
 * without a command, and those in which the hero moves, go through `applyContinuous`, which
 * repeats the stored direction and counts down the manual override. That override is how this
 * system keeps `PlayerAutoAttackSystem` from acting over a fresh command.
 */
import { SkillConfigManager } from "#battle/combat";
import {
  AnimationStateComponent,
  acquirePooled,
  BattleSystem,
  CastIntentComponent,
  CastStateComponent,
  isAlive,
  isAttacking,
  isUnitDiedAnimation,
  isUnitLoopAnimationState,
  MovementComponent,
  PlayerInputComponent,
  type PlayerOp,
  type PlayerOpInfo,
  SceneEvent,
  SkillBookComponent,
  SkillTrigger,
  SpineAnimationComponent,
  TargetComponent,
  TransformComponent,
  UnitAnimationName,
} from "#battle/world";
import { type Entity, ecsTime } from "#ecs";
import { logger, v2Set } from "#framework";
import { endRunAnimation, faceAlong, loopAnimation, stopMovement } from "./steering";

const log = logger("PlayerInputSystem");

/** How long the automatic attack leaves the hero alone after a command. */
const CAST_OVERRIDE_SEC = 0.35;
const STOP_OVERRIDE_SEC = 0.05;
/** A shorter stick direction is a released stick. */
const DEAD_ZONE_SQUARED = 0.0004;

/** Turns the player's commands into intents, and keeps a hero's motion and animation in line with its input. */
export class PlayerInputSystem extends BattleSystem {
  constructor() {
    super([PlayerInputComponent, MovementComponent, AnimationStateComponent]);
  }

  override onInitialize(): void {
    this.listen(SceneEvent.PlayerOp, this.onPlayerOp);
  }

  override process(heroes: readonly Entity[]): void {
    for (let i = 0; i < heroes.length; i++) {
      const hero = heroes[i];
      if (!isAlive(hero)) continue;
      const input = inputOf(hero);
      const commanded = input.pendingOps.length > 0;
      // `splice(0)` empties the queue before the first command runs, so none is applied twice.
      if (commanded) for (const op of input.pendingOps.splice(0)) applyOp(hero, op);
      // After a command that leaves the hero standing, the upkeep is skipped for this frame: the
      // override keeps its full length and the animation just set is not touched again.
      if (!commanded || input.isMoving) applyContinuous(hero, input);
    }
  }

  private onPlayerOp({ entityId, op }: PlayerOpInfo): void {
    // The event carries an id, so a command for a unit that can no longer be found is dropped.
    const hero = this.battle.findEntityById(entityId);
    if (hero) inputOf(hero).push(op);
  }
}

const inputOf = (hero: Entity) => acquirePooled(hero, PlayerInputComponent);

function applyOp(hero: Entity, op: PlayerOp): void {
  switch (op.type) {
    case "move_dir":
      steer(hero, op.x, op.y);
      break;
    case "move_dir_raw":
      steer(hero, op.xRaw, op.yRaw);
      break;
    case "stop":
      stop(hero, STOP_OVERRIDE_SEC);
      break;
    case "attack":
      requestBasicAttack(hero);
      break;
    case "active_skill":
      // Not awaited: later commands of the same batch are applied while the skill's row is being
      // fetched.
      void requestActiveSkill(hero, op.skillId);
      break;
    case "die":
      stopMovement(hero);
      forceAnimation(hero, UnitAnimationName.Died);
      break;
    case "set_state":
      forceAnimation(hero, op.state || UnitAnimationName.Idle);
      break;
  }
}

function applyContinuous(hero: Entity, input: PlayerInputComponent): void {
  if (input.manualOverrideLeftSec > 0) {
    // Clamped, so a long frame ends the override at exactly 0.
    input.manualOverrideLeftSec = Math.max(0, input.manualOverrideLeftSec - ecsTime.delta);
  }
  if (input.isMoving) {
    followInput(hero, input);
    return;
  }
  hero.getComponent(MovementComponent)!.isMoving = false;
  if (!isAttacking(hero)) endRunAnimation(hero);
}

/** During an attack, facing and animation belong to the cast. */
function followInput(hero: Entity, { moveDir }: PlayerInputComponent): void {
  const movement = hero.getComponent(MovementComponent)!;
  movement.direction.x = moveDir.x;
  movement.direction.y = moveDir.y;
  movement.isMoving = true;
  // The motion above is written even during an attack; only facing and animation are withheld.
  if (isAttacking(hero)) return;
  faceAlong(hero.getComponent(TransformComponent), moveDir.x);
  loopAnimation(hero, UnitAnimationName.Run);
}

function steer(hero: Entity, x: number, y: number): void {
  const lengthSquared = x * x + y * y;
  // Squares are compared, so the limit is a length of 0.02. The negated form also treats NaN as a
  // released stick.
  if (!(lengthSquared > DEAD_ZONE_SQUARED)) {
    // An override of 0 hands the hero back to the automatic attack at once.
    stop(hero, 0);
    return;
  }
  const input = inputOf(hero);
  const length = Math.sqrt(lengthSquared);
  // Scaled to length 1, so how far the stick is pushed does not matter: (-3, 4) becomes (-0.6,
  // 0.8).
  v2Set(input.moveDir, x / length, y / length);
  input.isMoving = true;
  followInput(hero, input);
}

function stop(hero: Entity, overrideSec: number): void {
  inputOf(hero).manualOverrideLeftSec = overrideSec;
  stopMovement(hero);
  if (!isAttacking(hero)) loopAnimation(hero, UnitAnimationName.Idle);
}

function forceAnimation(hero: Entity, state: string): void {
  const animation = hero.getComponent(AnimationStateComponent)!;
  // Death has a request of its own; every other state goes through the locomotion request.
  if (isUnitDiedAnimation(state)) animation.requestDeath();
  else animation.requestLocomotion(state);
  const spine = hero.getComponent(SpineAnimationComponent);
  if (!spine) return;
  spine.loop = isUnitLoopAnimationState(state);
  // Rises even if the state is the same as before, so a repeated command can be told from the last
  // one.
  spine.playId++;
}

function requestBasicAttack(hero: Entity): void {
  const cast = hero.getComponent(CastStateComponent);
  // An active skill in progress is not disturbed, and the override is left as it is.
  if (cast?.phase === "Casting" && cast.slot === "active") return;
  inputOf(hero).manualOverrideLeftSec = CAST_OVERRIDE_SEC;
  const skillId = hero.getComponent(SkillBookComponent)?.basicSkillId ?? 0;
  if (skillId > 0) acquirePooled(hero, CastIntentComponent).requestBasic(skillId, currentTargetOf(hero), "input");
}

/** Takes effect in the next frame, since the skill's row has to be waited for. */
async function requestActiveSkill(hero: Entity, skillId: number): Promise<void> {
  if (!Number.isFinite(skillId) || skillId <= 0) return;
  const cooldownLeft = acquirePooled(hero, CastStateComponent).skillCooldowns.get(skillId);
  if (cooldownLeft > 0) return log.warn(`主动技能 ${skillId} 冷却中，剩余 ${cooldownLeft.toFixed(1)}s`);
  // A first check before the fetch, so that a hopeless tap costs no lookup.
  if (!canRequestActiveSkill(hero, skillId)) return;

  const skill = await SkillConfigManager.instance.getSkillData(skillId);
  if (!skill) return log.warn(`主动技能 ${skillId} 配置不存在`);
  if (skill.triggerType !== SkillTrigger.Active) return log.warn(`技能 ${skillId} 不是 trigger_type=1 的主动技能`);
  // Checked again because the hero may have died, been recycled or begun another cast during the
  // wait. For the same reason the components below are fetched afresh and not carried over the
  // `await`.
  if (!canRequestActiveSkill(hero, skillId)) return;
  // Set only once the tap is accepted; a refused one does not hold up the automatic attack.
  inputOf(hero).manualOverrideLeftSec = CAST_OVERRIDE_SEC;
  acquirePooled(hero, CastIntentComponent).requestActive(skill.id, currentTargetOf(hero), "input");
}

/** A basic attack gives way to an active skill; any other cast does not. */
function canRequestActiveSkill(hero: Entity, skillId: number): boolean {
  const cast = isAlive(hero) ? hero.getComponent(CastStateComponent) : null;
  return cast !== null && !cast.skillCooldowns.has(skillId) && (cast.phase === "Idle" || cast.slot === "basic");
}

function currentTargetOf(hero: Entity): number {
  // `||` passes over 0 as well as a missing component: first the chosen target, then that of the
  // cast, then that of the pending request.
  return (
    hero.getComponent(TargetComponent)?.targetEntityId ||
    hero.getComponent(CastStateComponent)?.targetEntityId ||
    hero.getComponent(CastIntentComponent)?.targetEntityId ||
    0
  );
}
