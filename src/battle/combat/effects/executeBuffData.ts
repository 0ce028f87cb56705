/*
 * Turns the buff records of a skill into status effects. A record supplies chance, duration and
 * value, while the buff's configuration, looked up by id, supplies its kind and attribute. Targets
 * are chosen first, then each one passes the roll and goes to applyBuff, which translates the kind
 * into arguments for addEffect.
 */
import { StatusEffectComponent, StatusEffectType } from "#battle/world";
import { type SkillBuffRecord, SkillBuffRuntimeType } from "#data";
import type { Entity } from "#ecs";
import { castLog } from "../casting/castLog";
import { SkillBuffConfigManager } from "../config/SkillBuffConfigManager";
import { DEFAULT_TICK_INTERVAL_SEC, getSignedBuffValue } from "../config/SkillBuffData";
import { DEFAULT_ACTIVE_AOE_RADIUS, hasAreaDamage } from "../config/skillTraits";
import { getChanceDenominator, msToSec, readNumber, rollChance } from "../config/tableValues";
import type { SkillUse } from "./SkillUse";
import { collectSingleTarget, collectTargetsInCircle } from "./skillTargets";

type BuffRecord = Readonly<SkillBuffRecord>;

/**
 * A runtime type that is not listed here resolves to undefined, and applyBuff refuses the buff.
 */
const STATUS_TYPES = new Map([
  [SkillBuffRuntimeType.Attribute, StatusEffectType.ATTRIBUTE],
  [SkillBuffRuntimeType.Invincible, StatusEffectType.INVINCIBLE],
  [SkillBuffRuntimeType.Stun, StatusEffectType.STUN],
  [SkillBuffRuntimeType.Block, StatusEffectType.BLOCK],
  [SkillBuffRuntimeType.Dot, StatusEffectType.DOT],
]);

/** Puts the skill's buffs on the caster, or on its opponents when they are harmful. The chance is rolled per target. */
export function executeBuffData(use: SkillUse): void {
  for (const record of use.skill.buffData) {
    const buffId = readNumber(record.id);
    if (buffId <= 0) continue;
    for (const target of resolveBuffTargets(use, record, buffId)) {
      // The skill's hits run before its buffs and may have destroyed a target; such a target costs
      // no roll.
      if (!target.isDestroyed && rollBuffChance(record)) applyBuff(use, target, record, buffId);
    }
  }
}

function resolveBuffTargets(use: SkillUse, record: BuffRecord, buffId: number): Entity[] {
  const isHarmful =
    record.target === "enemy" || SkillBuffConfigManager.instance.getBuffDataSync(buffId)?.defaultHarmful;
  if (!isHarmful) return [use.caster];
  // The area is the default radius, not the radius of the skill's damage record.
  return hasAreaDamage(use.skill) ? collectTargetsInCircle(use, DEFAULT_ACTIVE_AOE_RADIUS) : collectSingleTarget(use);
}

/**
 * The size of the chance picks its scale: 72 counts out of 1000 and succeeds below 0.072, while
 * 1001 counts out of 10000.
 */
const rollBuffChance = (record: BuffRecord): boolean => rollChance(record, getChanceDenominator(record.chance));

const resolveStatusEffectType = (runtimeType: SkillBuffRuntimeType) => STATUS_TYPES.get(runtimeType);

function applyBuff({ caster, skill }: SkillUse, target: Entity, record: BuffRecord, buffId: number): void {
  const buff = SkillBuffConfigManager.instance.getBuffDataSync(buffId);
  const type = buff ? resolveStatusEffectType(buff.runtimeType) : undefined;
  if (!buff || type === undefined) {
    // This use goes without the buff; the preload can only help a later one.
    SkillBuffConfigManager.instance.preloadBuff(buffId);
    castLog.warn(`未识别的 Buff 配置: id=${buffId}`);
    return;
  }
  // Reached only with a known buff, so a refused one adds no component to the target.
  const status = target.getOrCreateComponent(StatusEffectComponent);
  const duration = msToSec(record.duration);
  const value = readNumber(record.value);
  switch (type) {
    case StatusEffectType.DOT: {
      const interval = msToSec(record.interval) || DEFAULT_TICK_INTERVAL_SEC;
      // A negative value becomes 0, so a tick never carries a negative amount.
      status.addEffect(buffId, type, duration, Math.max(0, value), caster.id, interval, 0, skill.id);
      break;
    }
    case StatusEffectType.ATTRIBUTE: {
      // The table value has no sign of its own: 5 on a lowering buff becomes -5.
      const change = getSignedBuffValue(buff.buffKind, value);
      status.addEffect(buffId, type, duration, change, caster.id, DEFAULT_TICK_INTERVAL_SEC, buff.attrId);
      break;
    }
    case StatusEffectType.BLOCK:
      // A block without a duration does not run out with time; the other types pass their 0 on.
      status.addEffect(buffId, type, duration || Number.POSITIVE_INFINITY, value, caster.id);
      break;
    default:
      // Stun and invincibility end up here, and they carry no value.
      status.addEffect(buffId, type, duration, 0, caster.id);
  }
}
