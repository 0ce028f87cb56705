/*
 * Rates an active skill for the unit's current situation. Two gates come first: an opponent must
 * be there if the skill needs one, and an offensive skill must reach it. Then the points for
 * support, healing, damage and the target are added up, all measured on the same
 * `DecisionContext`. A part that finds the skill useless returns minus infinity, which no other
 * part can make up for. Nothing here changes a unit or draws a random number.
 */
import { isStunned, MonsterIdComponent, MonsterType, type SkillData } from "#battle/world";
import { SkillBuffRuntimeType } from "#data";
import type { Entity } from "#ecs";
import { SkillBuffConfigManager } from "../config/SkillBuffConfigManager";
import {
  DEFAULT_ACTIVE_AOE_RADIUS,
  getEffectRadius,
  hasAreaDamage,
  hasEffect,
  isOffensive,
} from "../config/skillTraits";
import { readNumber } from "../config/tableValues";
import { isBodyEdgeWithinRange } from "../damage/bodyGeometry";
import { getHealthRatio } from "../damage/unitAttributes";

/** What a unit knows when it chooses a skill. */
export interface DecisionContext {
  unit: Entity;
  target: Entity | null;
  /** The living opponents. */
  hostiles: readonly Entity[];
  /** The fewest opponents for which an area skill is worth casting. */
  minAoeEnemyCount: number;
  /** The health ratio from which down heals and defensive buffs are urgent. */
  lowHpThreshold: number;
}

const POINTS = {
  buff: 110,
  defence: 10,
  urgentDefence: 40,
  summon: 95,
  urgentHeal: 85,
  healWithBuff: 20,
  /** For all of the unit's health; a part of it counts in proportion. */
  missingHealth: 100,
  area: 50,
  perAreaTarget: 20,
  singleDamage: 35,
  conditional: 15,
  conditionalOnStunned: 80,
  boss: 35,
  elite: 20,
  weakTarget: 15,
};
/**
 * A health ratio: the target counts as weak below 30 percent.
 */
const WEAK_TARGET_HEALTH = 0.3;
const GROUP_SCAN_RADIUS = 260;
const SINGLE_SCAN_RADIUS = 180;
/** Outweighs all points: the skill is of no use now. */
const VETO = Number.NEGATIVE_INFINITY;

/** How much an active skill is worth casting now; 0 for not at all. */
export function scoreActiveSkill(skill: SkillData, context: DecisionContext): number {
  // Both gates return before any points are counted, because the target's points alone would give
  // a useless skill a positive score.
  if (needsOpponent(skill) && !hasOpponent(context)) return 0;
  if (!isUsableAtRange(skill, context)) return 0;
  const score =
    scoreSupport(skill, context) + scoreHeal(skill, context) + scoreDamage(skill, context) + scoreTarget(context);
  // A veto makes the whole sum minus infinity, which becomes 0 here.
  return Math.max(0, score);
}

const hasBuffs = (skill: SkillData): boolean => skill.buffData.length > 0;

const getMonsterType = (unit: Entity | null) => unit?.getComponent(MonsterIdComponent)?.monsterType;

/**
 * A pure heal is not in this list, so it can be scored with no opponent around.
 */
function needsOpponent(skill: SkillData): boolean {
  return isOffensive(skill) || hasBuffs(skill) || hasEffect(skill, "summon") || hasEffect(skill, "attribute");
}

function hasOpponent(context: DecisionContext): boolean {
  // The radius matters only without a target: 260 when at least two opponents are wanted, else
  // 180.
  const scanRadius = context.minAoeEnemyCount > 1 ? GROUP_SCAN_RADIUS : SINGLE_SCAN_RADIUS;
  return context.target !== null || countHostilesWithin(context, scanRadius) > 0;
}

function isUsableAtRange(skill: SkillData, context: DecisionContext): boolean {
  if (!isOffensive(skill)) return true;
  // With no target to measure to, one opponent inside the skill's own radius is enough.
  if (!context.target) return countHostilesWithin(context, getSkillRadius(skill)) > 0;
  // A range of 0 or less sets no limit.
  return skill.range <= 0 || isBodyEdgeWithinRange(context.unit, context.target, skill.range);
}

function scoreSupport(skill: SkillData, { unit, lowHpThreshold }: DecisionContext): number {
  let score = 0;
  if (hasBuffs(skill) || hasEffect(skill, "attribute")) score += POINTS.buff;
  if (hasEffect(skill, "summon")) score += POINTS.summon;
  if (!hasDefensiveBuff(skill)) return score;
  // At a threshold of 0.5 and health of 0.3 the urgency is 0.2, which gives 40 + 20 = 60 points.
  // Above the threshold a defensive buff earns a flat 10.
  const urgency = lowHpThreshold - getHealthRatio(unit);
  return score + (urgency >= 0 ? POINTS.urgentDefence + urgency * POINTS.missingHealth : POINTS.defence);
}

function scoreHeal(skill: SkillData, { unit, lowHpThreshold }: DecisionContext): number {
  if (!hasEffect(skill, "heal")) return 0;
  // A heal that also brings buffs is never vetoed for good health; its buffs have already earned
  // points in `scoreSupport`.
  if (hasBuffs(skill)) return POINTS.healWithBuff;
  const health = getHealthRatio(unit);
  // Health equal to the threshold still counts as low. At 0.4 the heal earns 85 + 60 = 145.
  return health > lowHpThreshold ? VETO : POINTS.urgentHeal + (1 - health) * POINTS.missingHealth;
}

function scoreDamage(skill: SkillData, context: DecisionContext): number {
  const { target } = context;
  let score = 0;
  if (hasAreaDamage(skill)) {
    const count = countHostilesWithin(context, getSkillRadius(skill));
    // Too few opponents in reach rule out the whole skill, not just its area part, unless the
    // target is a boss. Three in reach earn 50 + 60 = 110.
    if (count < context.minAoeEnemyCount && getMonsterType(target) !== MonsterType.Boss) return VETO;
    score += POINTS.area + count * POINTS.perAreaTarget;
  } else if (hasEffect(skill, "damage") || hasEffect(skill, "damage_formula")) {
    score += POINTS.singleDamage;
  }
  if (!hasEffect(skill, "damage_conditional")) return score;
  return score + (target && isStunned(target) ? POINTS.conditionalOnStunned : POINTS.conditional);
}

function scoreTarget({ target }: DecisionContext): number {
  const score = getHealthRatio(target) < WEAK_TARGET_HEALTH ? POINTS.weakTarget : 0;
  const type = getMonsterType(target);
  if (type === MonsterType.Boss) return score + POINTS.boss;
  return type === MonsterType.Elite ? score + POINTS.elite : score;
}

function hasDefensiveBuff(skill: SkillData): boolean {
  return skill.buffData.some(({ id }) => {
    // Reads the cache only, so a buff that is not loaded counts as not defensive.
    // `SkillConfigManager` loads a skill's buffs before it caches the skill.
    const type = SkillBuffConfigManager.instance.getBuffDataSync(readNumber(id))?.runtimeType;
    return type === SkillBuffRuntimeType.Invincible || type === SkillBuffRuntimeType.Block;
  });
}

/**
 * The first effect with a positive radius decides. The fallback of 0 lets effects without one be
 * passed over; if none has one, the result is the skill's range, but at least the default radius.
 */
function getSkillRadius(skill: SkillData): number {
  for (const effect of skill.effectData) {
    const radius = getEffectRadius(effect, 0);
    if (radius > 0) return radius;
  }
  return Math.max(skill.range, DEFAULT_ACTIVE_AOE_RADIUS);
}

function countHostilesWithin({ unit, hostiles }: DecisionContext, radius: number): number {
  let count = 0;
  for (const hostile of hostiles) if (isBodyEdgeWithinRange(unit, hostile, radius)) count++;
  return count;
}
