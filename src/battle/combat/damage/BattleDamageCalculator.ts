import { MonsterType } from "#battle/world";
import { BattleAttributeId as Attr, RATIO_SCALE } from "#data";
import { random } from "#engine";
import { readInteger, readList, readPositiveInteger } from "../config/tableValues";

/** `pvp` is the arena duel, `pve` every fight against monsters. */
export type DamageMode = "pve" | "pvp";
export type DamageKind = "normal" | "skill";

/** What the formulas know of a unit at the moment of a hit. */
export interface DamageActorSnapshot {
  attack: number;
  defense: number;
  /** A plain factor. */
  adjustment: number;
  /** -1 for a unit that is no monster. */
  monsterType: number;
  /** By attribute id, in ten-thousandths; an absent id reads as 0. */
  attrs: { readonly [id: number]: number | undefined };
}

/** Stand in for the game's random numbers. A roll is an integer from 0 to 9999. */
export interface DamageRolls {
  critRoll?(): number;
  luckyRoll?(): number;
  luckyDamageBonus?(maxBonus: number): number;
  comboRoll?(): number;
}

export interface DamageInput {
  mode: DamageMode;
  kind: DamageKind;
  /** The attack value of the hit, before any bonus and defence. */
  formulaAttack: number;
  attacker: DamageActorSnapshot;
  target: DamageActorSnapshot;
  random?: DamageRolls;
}

export interface DamageResult {
  /** At least 1. */
  amount: number;
  isCrit: boolean;
  isLuckyHit: boolean;
}

/** Against monsters, damage reduction takes three quarters at most. */
const PVE_MIN_DAMAGE_PERCENT = -7500;
const PVP_PENETRATION_DIVISOR = 10;
const PVE_PENETRATION_DIVISOR = 100000;

const finite = (value: number | undefined, fallback = 0): number => (Number.isFinite(value) ? value! : fallback);
const attr = (actor: DamageActorSnapshot, id: Attr): number => finite(actor.attrs[id]);
const clamp = (value: number, max: number): number => Math.min(max, Math.max(0, value));

/** The factor of one plus so many ten-thousandths. */
export const toFactor = (value: number): number => (RATIO_SCALE + value) / RATIO_SCALE;

const defaultRoll = (): number => Math.floor(random.next() * RATIO_SCALE);
const defaultLuckyBonus = (maxBonus: number): number => (maxBonus > 0 ? Math.floor(random.next() * (maxBonus + 1)) : 0);

/** No chance draws no number. */
const passes = (chance: number, roll = defaultRoll): boolean => chance > 0 && roll() < chance;

/** Hot. Draws the critical roll, the lucky roll and the lucky bonus in this order, each only when it is needed. */
export function calculateBattleDamage(input: DamageInput): DamageResult {
  const { mode, kind, attacker, target, random: rolls } = input;
  const isCrit = passes(getCritChance(input), rolls?.critRoll);
  let damage = calculateBattleAttackSegment(input) / calculateBattleDefenseDivisor(mode, attacker, target);
  damage *= isCrit ? getCritFactor(input) : getPlainFactor(input);

  const isLuckyHit = kind === "normal" && passes(attr(attacker, Attr.LuckyHitRate), rolls?.luckyRoll);
  if (isLuckyHit) {
    const maxBonus = Math.max(0, attr(attacker, Attr.LuckyHitDamagePercent));
    const bonus = (rolls?.luckyDamageBonus ?? defaultLuckyBonus)(maxBonus);
    damage *= toFactor(clamp(finite(bonus), maxBonus));
  }
  return { amount: Math.max(1, Math.floor(damage)), isCrit, isLuckyHit };
}

/** The attack value with all bonuses that do not depend on a roll. */
export function calculateBattleAttackSegment({ mode, formulaAttack, attacker, target }: DamageInput): number {
  const attack = finite(formulaAttack);
  const adjustment = finite(attacker.adjustment, 1);
  const damagePercent = attr(attacker, Attr.DamagePercent) - attr(target, Attr.DamageReductionPercent);
  if (mode === "pvp") {
    const peak = attr(attacker, Attr.PeakDamagePercent) - attr(target, Attr.PeakDamageReductionPercent);
    return attack * toFactor(damagePercent) * toFactor(peak) * adjustment;
  }
  const segment =
    attack *
    toFactor(Math.max(PVE_MIN_DAMAGE_PERCENT, damagePercent)) *
    (adjustment * toFactor(attr(attacker, Attr.AdOffset)));
  if (target.monsterType === MonsterType.Boss) return segment * toFactor(attr(attacker, Attr.BossDamagePercent));
  if (target.monsterType === MonsterType.Elite) return segment * toFactor(attr(attacker, Attr.EliteDamagePercent));
  return segment;
}

export function calculateBattleDefenseDivisor(
  mode: DamageMode,
  attacker: DamageActorSnapshot,
  target: DamageActorSnapshot,
): number {
  const defense = finite(target.defense);
  const penetration = attr(attacker, Attr.DefensePenetrationPercent);
  if (mode === "pvp") {
    return Math.max(1, (defense * (RATIO_SCALE - penetration / PVP_PENETRATION_DIVISOR)) / RATIO_SCALE);
  }
  return Math.max(1, defense * toFactor(attr(target, Attr.DefensePercent) - penetration / PVE_PENETRATION_DIVISOR));
}

export function shouldTriggerComboHit(attacker: DamageActorSnapshot, rolls?: DamageRolls): boolean {
  return passes(attr(attacker, Attr.ComboRate), rolls?.comboRoll);
}

/** The reduction of the last row `[threshold, reduction]` whose threshold the player's watched adverts exceed. */
export function selectMonsterAdDamageReduction(adTotalTimes: number, damageReducTable: unknown): number {
  const adverts = readPositiveInteger(adTotalTimes);
  let reduction = 0;
  for (const row of readList(damageReducTable)) {
    if (!Array.isArray(row) || row.length < 2) continue;
    const threshold = readInteger(row[0]);
    if (threshold >= 0 && adverts > threshold) reduction = clamp(readInteger(row[1]), RATIO_SCALE);
  }
  return reduction;
}

/** Even a full reduction leaves 1. */
export function applyMonsterAdDamageReduction(amount: number, damageReduction: number): number {
  const base = Math.floor(finite(amount));
  if (base <= 0) return 0;
  const reduction = clamp(readInteger(damageReduction), RATIO_SCALE);
  return Math.max(1, Math.floor((base * (RATIO_SCALE - reduction)) / RATIO_SCALE));
}

function getCritChance({ kind, attacker, target }: DamageInput): number {
  return kind === "normal"
    ? attr(attacker, Attr.CritRate) - attr(target, Attr.CritResistancePercent)
    : attr(attacker, Attr.SkillCritRate) - attr(target, Attr.SkillCritResistancePercent);
}

function getCritFactor({ mode, kind, attacker, target }: DamageInput): number {
  if (kind === "skill") {
    const bonus = attr(attacker, Attr.SkillCritDamagePercent) - attr(target, Attr.SkillCritDamageResistancePercent);
    return toFactor(mode === "pvp" ? bonus : Math.max(0, bonus));
  }
  const bonus = attr(attacker, Attr.CritDamage);
  return toFactor(mode === "pvp" ? bonus : Math.max(0, bonus - attr(target, Attr.CritDamageResistancePercent)));
}

function getPlainFactor({ kind, attacker, target }: DamageInput): number {
  if (kind === "normal") return 1;
  return toFactor(attr(attacker, Attr.SkillDamagePercent) - attr(target, Attr.SkillDamageReductionPercent));
}
