import {
  AnimationStateComponent,
  BattleSystem,
  BattleTimeStop,
  DamageType,
  HealthComponent,
  isDeathLocked,
  isUnitDiedAnimation,
  SpineAnimationComponent,
  StatusEffectComponent,
  type StatusEffectEntry,
  StatusEffectType,
  UnitAnimationName,
} from "#battle/world";
import { RATIO_SCALE } from "#data";
import { type Entity, ecsTime } from "#ecs";
import { canAct } from "../casting/castState";
import { SkillConfigManager } from "../config/SkillConfigManager";
import { readPositive } from "../config/tableValues";
import { CombatAPI } from "../damage/CombatAPI";
import { heal } from "../damage/heal";
import { BuffVisuals } from "./BuffVisuals";

/** Frame times do not add up exactly: without this a burn of three seconds would often lose its third tick. */
const TICK_TOLERANCE_SEC = 1e-6;

/** Counts buffs and debuffs down, deals their ticks, holds stunned units still and shows what each unit carries. */
export class StatusEffectSystem extends BattleSystem {
  private buffVisuals!: BuffVisuals;

  constructor() {
    super([StatusEffectComponent]);
  }

  override onInitialize(): void {
    this.buffVisuals = new BuffVisuals(this.battle);
  }

  override onDestroy(): void {
    this.buffVisuals.releaseAll();
  }

  override process(entities: readonly Entity[]): void {
    for (let i = 0; i < entities.length; i++) {
      const unit = entities[i]!;
      const status = unit.getComponent(StatusEffectComponent);
      if (status && !BattleTimeStop.shouldPauseEntity(unit) && !isDeathLocked(unit)) this.updateUnit(unit, status);
    }
    this.buffVisuals.releaseStale();
  }

  private updateUnit(unit: Entity, status: StatusEffectComponent): void {
    this.buffVisuals.sync(unit, status);
    // From the end: what the listeners of a tick append is first advanced in the next frame.
    for (let i = status.effects.length - 1; i >= 0; i--) {
      const isKept = this.advance(unit, status.effects[i]!);
      if (unit.isDestroyed) return;
      if (!isKept) status.effects.splice(i, 1);
    }
    if (status.hasEffectType(StatusEffectType.STUN)) holdIdle(unit);
    if (status.effects.length === 0) unit.removeComponent(StatusEffectComponent);
  }

  /** One tick at most, and before the expiry. False for an entry that has ended. */
  private advance(unit: Entity, entry: StatusEffectEntry): boolean {
    entry.timeLeft -= ecsTime.delta;
    if (!advanceTickTimer(entry) || !unit.getComponent(HealthComponent)?.isAlive()) return entry.timeLeft > 0;
    if (entry.type === StatusEffectType.DOT) return this.dealTick(unit, entry);
    heal(this.battle, unit, entry.value, entry.sourceId);
    return entry.timeLeft > 0;
  }

  /** Damage over time ends with its source. False for an entry that has ended. */
  private dealTick(unit: Entity, entry: StatusEffectEntry): boolean {
    const source = this.battle.findEntityById(entry.sourceId);
    if (!source || !canAct(source)) return false;
    const skill = SkillConfigManager.instance.getOrPreload(entry.skillId);
    if (!skill) return true;
    const attack = CombatAPI.buildFormulaAttack(source, readPositive(entry.value) / RATIO_SCALE);
    CombatAPI.applyRawHit(this.battle, source, unit, skill, attack, DamageType.DOT);
    return entry.timeLeft > 0;
  }
}

/** True when a tick of damage or healing over time is due. */
function advanceTickTimer(entry: StatusEffectEntry): boolean {
  if (entry.type !== StatusEffectType.DOT && entry.type !== StatusEffectType.HOT) return false;
  entry.tickTimer -= ecsTime.delta;
  if (entry.tickTimer > TICK_TOLERANCE_SEC) return false;
  entry.tickTimer += entry.tickInterval;
  return true;
}

/** Restarts the idle loop only when something else has changed the animation. */
function holdIdle(unit: Entity): void {
  const { Idle } = UnitAnimationName;
  const animation = unit.getComponent(AnimationStateComponent);
  if (!animation || isUnitDiedAnimation(animation.state)) return;
  const wasIdle = animation.state === Idle;
  animation.requestLocomotion(Idle);
  const spine = unit.getComponent(SpineAnimationComponent);
  if (!spine) return;
  if (!wasIdle || spine.currentAnimation !== Idle || !spine.loop) spine.playId++;
  spine.currentAnimation = Idle;
  spine.animationQueue.length = 0;
  spine.loop = true;
  spine.timeScale = 1;
}
