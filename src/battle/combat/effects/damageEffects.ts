/*
 * Turns the damage records of a skill into hits. The execute functions mostly plan: they hand
 * ticks to scheduleSkillTask, and a tick looks for its targets and works out its damage only when
 * it falls due. Records with a prefab differ, as they take one snapshot at the start and spawn
 * effect entities that do the hitting later. The direct ticks all end in CombatAPI.applyRawHit.
 */
import { isStunned, StatusEffectComponent, StatusEffectType } from "#battle/world";
import { RATIO_SCALE } from "#data";
import type { Entity } from "#ecs";
import { random } from "#engine";
import { canAct } from "../casting/castState";
import { STUN_BUFF_ID } from "../config/SkillBuffData";
import { type EffectRecord, getDamageFactor, getEffectRadius, isSingleTarget } from "../config/skillTraits";
import { isRecord, msToSec, readList, readNumber, readPositive } from "../config/tableValues";
import { CombatAPI } from "../damage/CombatAPI";
import { evaluateDamageFormula } from "../damage/evaluateDamageFormula";
import { type SkillUse, scheduleSkillTask } from "./SkillUse";
import { collectSingleTarget, collectTargetsInCircle, resolveTarget } from "./skillTargets";
import { createPrefabEffectSpawnSnapshot, spawnEffectPrefab } from "./spawnEffectPrefab";

/**
 * Upper bound for one record: a count of 100 still gives 50 ticks.
 */
const MAX_EFFECT_TICKS = 50;
const PREFAB_EFFECT_RANDOM_INTERVAL_MIN_SEC = 0.03;
const PREFAB_EFFECT_RANDOM_INTERVAL_MAX_SEC = 0.12;
/** Keeps 0.6 / 0.2 at three ticks, where floating point gives 2.9999999999999996. */
const TICK_COUNT_EPSILON = 1e-9;

/** A "damage" record of a skill without a prefab: direct hits. Without an interval all ticks fall together. */
export function executeDamageEffect(use: SkillUse, effect: EffectRecord): void {
  // Small table values already count as seconds: a delay of 1 is 1 s, while an interval of 200 is
  // 0.2 s.
  const delay = msToSec(effect.delay);
  const interval = msToSec(effect.interval);
  const tick = () => executeDamageEffectTick(use, effect);
  // All ticks are planned up front. Delay 1 and interval 200 with three ticks give 1, 1.2 and 1.4
  // s; a tick without delay runs inside this loop.
  for (let i = 0, count = getEffectTickCount(effect); i < count; i++)
    scheduleSkillTask(use, delay + i * interval, tick);
}

function executeDamageEffectTick(use: SkillUse, effect: EffectRecord): void {
  const { scene, caster, skill } = use;
  const targets = isSingleTarget(effect)
    ? collectSingleTarget(use)
    : collectTargetsInCircle(use, getEffectRadius(effect));
  // Built once per tick from the caster as it is now, and shared by all targets of that tick.
  const raw = CombatAPI.buildFormulaAttack(caster, getDamageFactor(skill, effect), skill.baseDamage);
  for (const target of targets) CombatAPI.applyRawHit(scene, caster, target, skill, raw);
}

/**
 * A count above 1 wins over the duration; a count of 1 does not. Count 1, duration 1000 and
 * interval 160 give 6.25, so 6 ticks. Without an interval there is one tick, and the result stays
 * between 1 and MAX_EFFECT_TICKS.
 */
function getEffectTickCount(effect: EffectRecord): number {
  const count = readNumber(effect.count);
  const interval = msToSec(effect.interval);
  const byDuration = interval > 0 ? msToSec(effect.duration) / interval + TICK_COUNT_EPSILON : 1;
  return Math.min(MAX_EFFECT_TICKS, Math.max(1, Math.floor(count > 1 ? count : byDuration)));
}

/** A "damage" record of a skill with a prefab: one effect entity for each tick, all at the place of the first. */
export function executePrefabDamageEffect(use: SkillUse, effect: EffectRecord): void {
  const collisionMode = isSingleTarget(effect) ? "single_target" : "all";
  // Taken once, before the first tick, and passed to every spawn; without it the record does
  // nothing.
  const snapshot = createPrefabEffectSpawnSnapshot(use, collisionMode);
  if (!snapshot) return;
  const spawn = () => {
    // Asked anew at each tick, so a caster that cannot act loses that tick but not the later ones.
    if (canAct(use.caster)) spawnEffectPrefab(use, { effect, collisionMode, snapshot });
  };
  const interval = msToSec(effect.interval);
  let dueSec = 0;
  for (let i = 0, count = getEffectTickCount(effect); i < count; i++) {
    // The first tick is due at 0, and the gaps add up. Without an interval each gap is drawn anew,
    // so the effects do not all appear together. The record's own delay is not added here but goes
    // to the spawn with the record.
    if (i > 0) dueSec += interval || drawRandomInterval();
    scheduleSkillTask(use, dueSec, spawn);
  }
}

/**
 * A random number of 0.5 gives 0.03 + 0.5 * 0.09 = 0.075 s.
 */
function drawRandomInterval(): number {
  const span = PREFAB_EFFECT_RANDOM_INTERVAL_MAX_SEC - PREFAB_EFFECT_RANDOM_INTERVAL_MIN_SEC;
  return PREFAB_EFFECT_RANDOM_INTERVAL_MIN_SEC + random.next() * span;
}

/** One hit on the current target, made stronger by the record's conditions that hold for it. */
export function executeConditionalDamageEffect(use: SkillUse, effect: EffectRecord): void {
  scheduleSkillTask(use, msToSec(effect.delay), () => executeConditionalDamageEffectTick(use, effect));
}

function executeConditionalDamageEffectTick(use: SkillUse, effect: EffectRecord): void {
  const { scene, caster, skill } = use;
  const target = resolveTarget(use);
  if (!target) return;
  // Bonuses are added to the factor, not multiplied: on a factor of 2, two values of half
  // RATIO_SCALE give 3. The hit comes after the loop, so that all of them count.
  let factor = getDamageFactor(skill, effect);
  for (const conditional of readList(effect.conditional_effects).filter(isRecord)) {
    if (!checkCondition(conditional.condition, target)) continue;
    if (conditional.effect === "damage_bonus") factor += readPositive(conditional.value) / RATIO_SCALE;
    if (conditional.effect === "extend_status" && conditional.status === "stun") {
      extendStun(caster, target, msToSec(conditional.duration));
    }
  }
  CombatAPI.applyRawHit(scene, caster, target, skill, CombatAPI.buildFormulaAttack(caster, factor, skill.baseDamage));
}

/**
 * This is the one condition known here; a record with any other text is passed over.
 */
function checkCondition(condition: unknown, target: Entity): boolean {
  return condition === "target_has_status:stun" && isStunned(target);
}

/** A stun of its own that runs beside the others: the target stays stunned for at least this long. */
function extendStun(caster: Entity, target: Entity, seconds: number): void {
  if (seconds <= 0) return;
  target
    .getOrCreateComponent(StatusEffectComponent)
    .addEffect(STUN_BUFF_ID, StatusEffectType.STUN, seconds, 0, caster.id);
}

/** One hit on the current target, for as much as the record's formula gives. */
export function executeFormulaDamageEffect(use: SkillUse, effect: EffectRecord): void {
  scheduleSkillTask(use, msToSec(effect.delay), () => executeFormulaDamageEffectTick(use, effect));
}

function executeFormulaDamageEffectTick(use: SkillUse, effect: EffectRecord): void {
  const { scene, caster, skill } = use;
  const target = resolveTarget(use);
  const raw = target ? evaluateDamageFormula(caster, target, String(effect.damage_formula ?? "")) : 0;
  // A result of 0 or less makes no hit at all, and a missing target ends up here as 0.
  if (raw > 0) CombatAPI.applyRawHit(scene, caster, target, skill, raw);
}
