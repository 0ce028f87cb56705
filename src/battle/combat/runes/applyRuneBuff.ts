/*
 * Puts the buff of a rune effect where it takes hold. Attribute changes and damage over time
 * become status effects on the target, while the other supported types become entries in the
 * caster's rune runtime. The two helpers are tried in turn and report whether they took the buff.
 * One that neither takes, such as an attribute buff without a duration, ends in a logged warning
 * and changes nothing.
 */
import { HealthComponent, StatusEffectComponent, StatusEffectType } from "#battle/world";
import { BuffType } from "#data";
import type { Entity } from "#ecs";
import { logger } from "#framework";
import { DEFAULT_TICK_INTERVAL_SEC, getSignedBuffValue } from "../config/SkillBuffData";
import { MS_PER_SEC, readNumber, readPositive } from "../config/tableValues";
import type { RuneSpecialEffect } from "./RuneSpecialEffect";
import { getRuneRuntime } from "./RuneSpecialEffectComponent";

/**
 * Any negative duration makes a runtime entry endless.
 */
const ENDLESS = -1;

const log = logger("RuneSpecialEffectSystem");

/**
 * Attribute changes and damage over time go to `target`. Shields, reflections and damage bonuses always go to the
 * caster: the target only gives a shield its size.
 */
export function applyRuneBuff(caster: Entity, target: Entity, effect: RuneSpecialEffect, sourceSkillId: number): void {
  if (applyStatus(caster, target, effect, sourceSkillId) || applyToRuntime(caster, target, effect)) return;
  const { specialId, buffConfig: buff } = effect;
  log.warn(`不支持或配置不完整的符文 Buff: special=${specialId}, buff=${buff?.id ?? 0}, type=${buff?.buffType ?? 0}`);
}

/** False for a buff of another type, or an incomplete one. */
function applyStatus(caster: Entity, target: Entity, effect: RuneSpecialEffect, skillId: number): boolean {
  const { buffConfig: buff, effectData: data } = effect;
  // The record holds milliseconds: 1500 becomes 1.5 seconds.
  const seconds = readPositive(data.duration) / MS_PER_SEC;
  const value = readNumber(data.value);
  if (!buff || seconds <= 0) return false;
  if (buff.buffType === BuffType.Attribute && buff.attrId > 0 && value !== 0) {
    const change = getSignedBuffValue(buff.buffKind, value);
    target
      .getOrCreateComponent(StatusEffectComponent)
      .addEffect(
        buff.id,
        StatusEffectType.ATTRIBUTE,
        seconds,
        change,
        caster.id,
        DEFAULT_TICK_INTERVAL_SEC,
        buff.attrId,
      );
    return true;
  }
  // The skill id is stored with the effect, so damage over time without a source skill is refused.
  if (buff.buffType === BuffType.Dot && skillId > 0 && value > 0) {
    // An interval that reads as 0 falls back to the default.
    const interval = readPositive(data.interval) / MS_PER_SEC || DEFAULT_TICK_INTERVAL_SEC;
    target
      .getOrCreateComponent(StatusEffectComponent)
      .addEffect(buff.id, StatusEffectType.DOT, seconds, value, caster.id, interval, 0, skillId);
    return true;
  }
  return false;
}

/** False for a buff of another type. */
function applyToRuntime(caster: Entity, target: Entity, effect: RuneSpecialEffect): boolean {
  const { specialId, buffConfig: buff, effectData: data } = effect;
  // The caster must already have a rune runtime before a shield, reflection or damage bonus is
  // applied; none is created here.
  const runtime = getRuneRuntime(caster)!;
  const value = readNumber(data.value);
  const duration = readNumber(data.duration);
  switch (buff?.buffType) {
    case BuffType.Shield:
      // A target without health gives a size of 0. `addShield` then drops the shield, but the buff
      // still counts as handled and no warning is logged.
      runtime.addShield(specialId, buff.id, target.getComponent(HealthComponent)?.max ?? 0, value, duration);
      return true;
    case BuffType.HpLossAttack:
      runtime.addHpLossAttack(specialId, readNumber(data.value1), readNumber(data.value2), duration);
      return true;
    case BuffType.ConditionalDamage:
      runtime.addConditionalDamage(specialId, value, readNumber(data.condition_value), duration);
      return true;
    case BuffType.Reflect:
      // Without a positive duration a reflection lasts until its uses are spent. The other cases
      // pass the duration on as it is, so only a negative one is endless there.
      runtime.addReflect(specialId, value, readNumber(data.times), readPositive(duration, ENDLESS));
      return true;
    default:
      return false;
  }
}
