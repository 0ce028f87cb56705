import type { SkillData } from "#battle/world";
import { RATIO_SCALE, type SkillEffectRecord } from "#data";
import { readNumber, readPositive } from "./tableValues";

export type EffectRecord = Readonly<SkillEffectRecord>;

/** The radius of an area effect that names none. The harmful buffs of an area skill always have this one. */
export const DEFAULT_ACTIVE_AOE_RADIUS = 180;

const OFFENSIVE_EFFECT_TYPES = ["damage", "damage_conditional", "damage_formula"];

export const hasEffect = (skill: SkillData, type: string): boolean =>
  skill.effectData.some((effect) => effect.type === type);

export const isOffensive = (skill: SkillData): boolean =>
  skill.effectData.some((effect) => OFFENSIVE_EFFECT_TYPES.includes(effect.type));

/** A record that does not say so strikes an area. */
export const isSingleTarget = (effect: EffectRecord): boolean => readNumber(effect.is_single) === 1;

export const hasAreaDamage = (skill: SkillData): boolean =>
  skill.effectData.some((effect) => effect.type === "damage" && !isSingleTarget(effect));

export function getEffectRadius(effect: EffectRecord, fallback = DEFAULT_ACTIVE_AOE_RADIUS): number {
  return readPositive(effect.radius ?? effect.range, fallback);
}

/** The factor on the caster's attack: the record's own, else the skill's. */
export function getDamageFactor(skill: SkillData, effect: EffectRecord | null): number {
  return readPositive(effect?.damage_percent) / RATIO_SCALE || (skill.damageMultiplier[0] ?? 1);
}
