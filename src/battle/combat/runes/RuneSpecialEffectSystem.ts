/*
 * Decides when a unit's rune effects act and carries them out as buffs, attribute changes or extra
 * damage. The first frame applies start effects; an executed skill serves the buffs and attributes
 * meant for the caster; a settled hit serves buffs for its target and extra damage. Cooldowns are
 * kept in each unit's rune runtime, which the frame update ticks. Damage dealt here can settle as
 * a new hit, so some effects are barred from answering it.
 */
import {
  BattleAttributesComponent,
  BattleSystem,
  CombatEvent,
  DamageType,
  HealthComponent,
  type SettledDamageInfo,
  type SkillData,
  type SkillExecutedInfo,
  SkillTrigger,
} from "#battle/world";
import { BuffType, RATIO_SCALE } from "#data";
import { type Entity, ecsTime } from "#ecs";
import { SkillConfigManager } from "../config/SkillConfigManager";
import { MS_PER_SEC, readNumber, readPositive, readPositiveInteger, rollChance } from "../config/tableValues";
import { CombatAPI, type HitOptions, isHittable, requestTrueDamage } from "../damage/CombatAPI";
import { applyRuneBuff } from "./applyRuneBuff";
import { type RuneSpecialEffect, RuneTrigger } from "./RuneSpecialEffect";
import { getRuneRuntime, RuneSpecialEffectComponent } from "./RuneSpecialEffectComponent";

/** All of these mean the unit that the event names. */
const EVENT_TARGETS: unknown[] = ["enemy", "hit_target", "damage_target"];
/**
 * Extra damage settles like other damage; the suppress flag makes `onDamageSettled` turn it away,
 * or it would call forth itself without end.
 */
const EXTRA_HIT: HitOptions = { suppressRuneSpecial: true, allowCombo: false };

/** Applies the units' rune effects: at their start, when they execute a skill, and after each hit that they land. */
export class RuneSpecialEffectSystem extends BattleSystem {
  constructor() {
    super([RuneSpecialEffectComponent]);
  }

  override onInitialize(): void {
    this.listen(CombatEvent.SkillExecuted, this.onSkillExecuted);
    this.listen(CombatEvent.RuneDamageSettled, this.onDamageSettled);
  }

  /** Neither a time stop, nor a stun, nor death holds rune timers. */
  override process(entities: readonly Entity[]): void {
    for (let i = 0; i < entities.length; i++) {
      const unit = entities[i]!;
      const runtime = getRuneRuntime(unit)!;
      if (!runtime.initialized) {
        // Set before the effects run, so they are applied once even if one of them fails or does
        // nothing.
        runtime.initialized = true;
        applyStartEffects(unit, runtime.effects);
      }
      runtime.tick(ecsTime.delta);
    }
  }

  /** An on-attack passive lands no hit of its own, so what is meant for its target is applied here too. */
  private onSkillExecuted({ casterId, targetId, skillId, skillGroupId }: SkillExecutedInfo): void {
    const caster = this.battle.findEntityById(casterId);
    const runtime = getRuneRuntime(caster);
    if (!caster || !runtime) return;
    const isOnAttack = SkillConfigManager.instance.getSkillDataSync(skillId)?.triggerType === SkillTrigger.OnAttack;
    const target = this.battle.findEntityById(targetId);
    for (const effect of runtime.effects) {
      if (effect.triggerType !== RuneTrigger.Skill || effect.skillGroupId !== skillGroupId) continue;
      // Extra damage set to the Skill trigger passes through here without effect, since
      // `applyConfiguredEffect` knows no damage types; it is dealt when the hit settles.
      if (targetsSelf(effect) || isOnAttack) applyConfiguredEffect(caster, target, effect, skillId);
    }
  }

  private onDamageSettled(damage: SettledDamageInfo): void {
    // A hit that took no health sets off nothing.
    if (damage.suppressRuneSpecial || damage.actualDamage <= 0) return;
    const source = this.battle.findEntityById(damage.sourceId);
    const target = this.battle.findEntityById(damage.targetId);
    const runtime = getRuneRuntime(source);
    const skill = SkillConfigManager.instance.getSkillDataSync(damage.skillId);
    if (!source || !runtime || !skill) return;
    for (const effect of runtime.effects) {
      // Asked again for each effect, as the one before may have killed the target or destroyed the
      // source.
      if (source.isDestroyed || !isHittable(target)) return;
      const followsHits = effect.triggerType === RuneTrigger.Skill || effect.triggerType === RuneTrigger.Hit;
      // Effects are tied to `skillId`, which acts as the group here, while `id` names the exact
      // skill and is what the effects are given as their source.
      if (!followsHits || effect.skillGroupId !== skill.skillId) continue;
      if (effect.effectData.type !== "buff") this.dealExtraDamage(source, target, skill, effect);
      else if (isAppliedByHit(effect, skill, damage)) applyConfiguredEffect(source, target, effect, skill.id);
    }
  }

  private dealExtraDamage(source: Entity, target: Entity, skill: SkillData, effect: RuneSpecialEffect): void {
    const data = effect.effectData;
    if (data.type === "extra_current_hp_damage") {
      const health = target.getComponent(HealthComponent)!.current;
      // Rounded down: at a `RATIO_SCALE` of 10000, 500 of 999 health gives 49, and of 10 health
      // gives 0. A zero is dropped before `tryTrigger`, so it costs no cooldown.
      const amount = Math.floor((health * readPositive(data.current_hp_percent)) / RATIO_SCALE);
      if (amount > 0 && tryTrigger(source, effect)) requestTrueDamage(this.battle, source, target, amount, skill.id);
    } else if (data.type === "damage" || data.type === "extra_damage") {
      // The share of the attack power is used as the attack of a new physical hit: 500 of 100 at
      // the same scale makes 5.
      const attack = (CombatAPI.getEffectiveAttackPower(source) * readPositive(data.damage_percent)) / RATIO_SCALE;
      if (attack <= 0 || !tryTrigger(source, effect)) return;
      CombatAPI.applyRawHit(this.battle, source, target, skill, attack, DamageType.PHYSICAL, EXTRA_HIT);
    }
  }
}

/**
 * An effect that names no target is meant for its owner.
 */
const targetsSelf = ({ effectData }: RuneSpecialEffect): boolean => (effectData.target ?? "self") === "self";

/** A tick of a burn lights no new burn: without a cooldown it would feed itself for ever. */
function isAppliedByHit(effect: RuneSpecialEffect, skill: SkillData, { damageType }: SettledDamageInfo): boolean {
  // With the Skill trigger these were already served at execution and would come twice. With the
  // Hit trigger they are not applied at all.
  if (targetsSelf(effect) || skill.triggerType === SkillTrigger.OnAttack) return false;
  // Other kinds of buff may still follow a burn tick; only the pairing of tick and burn is barred.
  return damageType !== DamageType.DOT || effect.buffConfig?.buffType !== BuffType.Dot;
}

function applyStartEffects(unit: Entity, effects: readonly RuneSpecialEffect[]): void {
  for (const effect of effects) {
    // No event stands behind a start effect, so with a null target only those aimed at the unit
    // itself act.
    if (effect.triggerType === RuneTrigger.BattleStart) applyConfiguredEffect(unit, null, effect, 0);
  }
}

function applyConfiguredEffect(
  caster: Entity,
  eventTarget: Entity | null,
  effect: RuneSpecialEffect,
  sourceSkillId: number,
): void {
  const data = effect.effectData;
  // A target name outside the list, such as "ally", yields null, and the effect is skipped.
  const other = EVENT_TARGETS.includes(data.target) ? eventTarget : null;
  const target = targetsSelf(effect) ? caster : other;
  if (!target) return;
  if (data.type === "add_attribute") {
    const attributes = target.getOrCreateComponent(BattleAttributesComponent);
    // Added without `tryTrigger`: neither chance nor cooldown limits an attribute effect.
    attributes.addValue(readPositiveInteger(data.attr_id), readNumber(data.value));
  } else if (data.type === "buff" && tryTrigger(caster, effect)) {
    applyRuneBuff(caster, target, effect, sourceSkillId);
  }
}

/** Rolls the chance of an effect whose cooldown is over, and starts the cooldown when the roll passes. */
function tryTrigger(owner: Entity, { specialId, effectData, chanceDenominator }: RuneSpecialEffect): boolean {
  const runtime = getRuneRuntime(owner);
  // The cooldown comes before the roll, and a failed roll starts none, so the next occasion may
  // roll again. A denominator of 0 falls back to `RATIO_SCALE`.
  if (!runtime?.isCooldownReady(specialId) || !rollChance(effectData, chanceDenominator || RATIO_SCALE)) return false;
  // Started before the caller applies the effect, so damage that follows from it finds the
  // cooldown running. A `cd` of 1000 makes 1 s.
  runtime.startCooldown(specialId, readPositive(effectData.cd) / MS_PER_SEC);
  return true;
}
