/*
 * Holds what rune effects have built up for one unit: a copy of its configured effects, the
 * running cooldowns and four lists of timed entries. The add methods fill the lists, and the
 * damage and attack methods read or spend them. `tick` runs down the cooldowns and the lists
 * together. An entry leaves when its time is up, or earlier when a shield is emptied or a
 * reflection has no uses left. `configure` clears everything first, so nothing carries over from
 * an earlier set of effects.
 */
import { Cooldowns } from "#battle/world";
import { RATIO_SCALE } from "#data";
import { MS_PER_SEC, readInteger, readNumber } from "../config/tableValues";
import { copyEffectData, type RuneSpecialEffect } from "./RuneSpecialEffect";

interface TimedEntry {
  specialId: number;
  /** Seconds; infinite for an entry that lasts until it is used up. */
  timeLeft: number;
}

/** Clones that one summon brings, with the table's own units. */
export interface SummonBatch {
  count: number;
  duration: number;
  inheritAttack: number;
  /** Added by a rune. */
  isExtra: boolean;
}

/** What the rune effects of one unit have built up in this battle. Values are in ten-thousandths. */
export class RuneSpecialRuntimeState {
  readonly effects: RuneSpecialEffect[] = [];
  /** The effects that act at the start have been applied. */
  initialized = false;
  /** Seconds left by special id. */
  readonly cooldowns = new Cooldowns();
  /** Oldest first; `remaining` is in health points. */
  readonly shields: (TimedEntry & { buffId: number; remaining: number })[] = [];
  /**
   * `value` is the share of the damage sent back; `timesLeft` counts hits, whatever their damage.
   */
  readonly reflects: (TimedEntry & { value: number; timesLeft: number })[] = [];
  /**
   * `value` is added to damage while the target's health is strictly above `conditionValue`, both
   * in ten-thousandths.
   */
  readonly conditionalDamage: (TimedEntry & { value: number; conditionValue: number })[] = [];
  /**
   * `value` is gained once for each full `step` of missing health.
   */
  readonly hpLossAttack: (TimedEntry & { step: number; value: number })[] = [];

  configure(effects: readonly RuneSpecialEffect[]): void {
    this.clear();
    // The spread alone would share `effectData` with the caller, hence the separate copy.
    for (const effect of effects) this.effects.push({ ...effect, effectData: copyEffectData(effect.effectData) });
  }

  clear(): void {
    this.effects.length = 0;
    this.initialized = false;
    this.cooldowns.clear();
    this.shields.length = 0;
    this.reflects.length = 0;
    this.conditionalDamage.length = 0;
    this.hpLossAttack.length = 0;
  }

  /** Hot. */
  tick(dt: number): void {
    // A NaN or infinite step would turn `timeLeft` into NaN, which is never <= 0, so the entry
    // would stay for good.
    if (!Number.isFinite(dt) || dt <= 0) return;
    this.cooldowns.tick(dt);
    age(this.shields, dt);
    age(this.reflects, dt);
    age(this.conditionalDamage, dt);
    age(this.hpLossAttack, dt);
  }

  isCooldownReady(specialId: number): boolean {
    return !this.cooldowns.has(specialId);
  }

  startCooldown(specialId: number, seconds: number): void {
    // Without a positive length nothing is recorded, and a cooldown that is already running is
    // left as it is.
    if (specialId > 0 && seconds > 0) this.cooldowns.set(specialId, seconds);
  }

  addShield(specialId: number, buffId: number, maxHp: number, value: number, durationMs: number): void {
    // With 1000 maximum health a value of 500 gives 50 points. A shield that rounds down to 0 is
    // not added.
    const remaining = Math.floor((maxHp * value) / RATIO_SCALE);
    if (remaining > 0) this.shields.push({ specialId, buffId, remaining, timeLeft: toSeconds(durationMs) });
  }

  addReflect(specialId: number, value: number, times: number, durationMs: number): void {
    // Written as a negation so that NaN is turned away too.
    if (!(value > 0 && times > 0)) return;
    this.reflects.push({ specialId, value, timesLeft: Math.floor(times), timeLeft: toSeconds(durationMs) });
  }

  addConditionalDamage(specialId: number, value: number, conditionValue: number, durationMs: number): void {
    if (value > 0) this.conditionalDamage.push({ specialId, value, conditionValue, timeLeft: toSeconds(durationMs) });
  }

  addHpLossAttack(specialId: number, step: number, value: number, durationMs: number): void {
    if (step > 0 && value > 0) this.hpLossAttack.push({ specialId, step, value, timeLeft: toSeconds(durationMs) });
  }

  /** Spends the shields, oldest first. */
  absorbDamage(raw: number): { damage: number; absorbed: number } {
    // Fractions are dropped before any shield is touched, so 120.9 counts as 120 and `damage` plus
    // `absorbed` always equals this total.
    const total = Math.max(0, Math.floor(raw));
    let damage = total;
    while (damage > 0 && this.shields.length > 0) {
      const shield = this.shields[0]!;
      const absorbed = Math.min(damage, shield.remaining);
      damage -= absorbed;
      shield.remaining -= absorbed;
      if (shield.remaining <= 0) this.shields.shift();
    }
    return { damage, absorbed: total - damage };
  }

  /** The damage to send back. Spends one use of every reflection. */
  consumeReflect(actualDamage: number): number {
    let reflected = 0;
    // Backwards, because a used-up entry is removed inside the loop.
    for (let i = this.reflects.length - 1; i >= 0; i--) {
      const reflect = this.reflects[i]!;
      if (reflect.timesLeft > 0) reflected += Math.floor((Math.max(0, actualDamage) * reflect.value) / RATIO_SCALE);
      if (--reflect.timesLeft <= 0) this.reflects.splice(i, 1);
    }
    return reflected;
  }

  modifyOutgoingDamage(amount: number, targetHpBasisPoints: number): number {
    let damage = Math.max(0, amount);
    for (const { conditionValue, value } of this.conditionalDamage) {
      // Bonuses multiply and are rounded only at the end: two of 500 turn 1000 into 1102.5,
      // returned as 1102.
      if (conditionValue < targetHpBasisPoints) damage = (damage * (RATIO_SCALE + value)) / RATIO_SCALE;
    }
    return Math.floor(damage);
  }

  getHpLossAttackBonus(currentHp: number, maxHp: number): number {
    if (maxHp <= 0) return 0;
    // Clamped, so health above the maximum gives no bonus and health below zero counts as all of
    // it missing. At 65 of 100 health, 3500 is missing; a step of 1000 then counts three times.
    const missing = Math.min(RATIO_SCALE, Math.max(0, ((maxHp - currentHp) * RATIO_SCALE) / maxHp));
    let bonus = 0;
    for (const { step, value } of this.hpLossAttack) bonus += Math.floor(missing / step) * value;
    return bonus;
  }

  /** The skill's own batch, then one for each rune that adds clones to its group. */
  getSummonBatches(skillGroupId: number, baseEffect: Readonly<Record<string, unknown>>): SummonBatch[] {
    const extra = this.effects
      .filter((effect) => effect.skillGroupId === skillGroupId && effect.effectData.type === "modify_summon")
      .map(({ effectData }) => readSummonBatch(effectData, readInteger(effectData.add_summon_count), true))
      .filter((batch) => batch.count > 0 && batch.duration > 0 && batch.inheritAttack > 0);
    // The base batch always comes first and is not filtered, unlike the extra ones.
    return [getBaseSummonBatch(baseEffect), ...extra];
  }
}

/** The batch of a skill's own "summon" record. */
export function getBaseSummonBatch(effect: Readonly<Record<string, unknown>>): SummonBatch {
  // A count below 1 still brings one clone.
  return readSummonBatch(effect, Math.max(1, readInteger(effect.summon_count)), false);
}

function readSummonBatch(effect: Readonly<Record<string, unknown>>, count: number, isExtra: boolean): SummonBatch {
  return { count, duration: readNumber(effect.duration), inheritAttack: readNumber(effect.inherit_attack), isExtra };
}

/**
 * A negative duration means endless, and infinity stays infinity however often `age` subtracts
 * from it. Zero gives an entry that lasts until the next valid tick.
 */
const toSeconds = (ms: number): number => (ms < 0 ? Number.POSITIVE_INFINITY : ms / MS_PER_SEC);

function age(entries: TimedEntry[], dt: number): void {
  for (let i = entries.length - 1; i >= 0; i--) {
    const entry = entries[i]!;
    entry.timeLeft -= dt;
    if (entry.timeLeft <= 0) entries.splice(i, 1);
  }
}
