import {
  AttackComponent,
  BattleAttributesComponent,
  DamageAdjustmentComponent,
  DefenseComponent,
  HealthComponent,
  MonsterAttackGrowthComponent,
  MonsterIdComponent,
  StatusEffectComponent,
  type StatusEffectType,
} from "#battle/world";
import { BattleAttributeId as Attr, clampBattleAttribute, RATIO_SCALE } from "#data";
import type { Entity } from "#ecs";
import { readNumber } from "../config/tableValues";
import { getRuneRuntime } from "../runes/RuneSpecialEffectComponent";
import type { DamageActorSnapshot } from "./BattleDamageCalculator";

/** No slow stops a unit's attacks altogether. */
const MIN_ATTACK_SPEED_MULTIPLIER = 0.1;
const NOT_A_MONSTER = -1;

const FORMULA_ATTRIBUTES: readonly Attr[] = [
  Attr.AttackPercent,
  Attr.DefensePercent,
  Attr.CritRate,
  Attr.CritDamage,
  Attr.BossDamagePercent,
  Attr.EliteDamagePercent,
  Attr.DamagePercent,
  Attr.SkillDamagePercent,
  Attr.AdOffset,
  Attr.PeakDamagePercent,
  Attr.PeakDamageReductionPercent,
  Attr.LuckyHitRate,
  Attr.LuckyHitDamagePercent,
  Attr.ComboRate,
  Attr.DefensePenetrationPercent,
  Attr.CritResistancePercent,
  Attr.CritDamageResistancePercent,
  Attr.SkillDamageReductionPercent,
  Attr.SkillCritRate,
  Attr.SkillCritResistancePercent,
  Attr.SkillCritDamagePercent,
  Attr.SkillCritDamageResistancePercent,
  Attr.DamageReductionPercent,
];

/** A snapshot that can be filled again and again. */
export class ActorSnapshot implements DamageActorSnapshot {
  attack = 0;
  defense = 0;
  adjustment = 1;
  monsterType = NOT_A_MONSTER;
  readonly attrs = createAttributeTable();
}

function createAttributeTable(): Float64Array {
  return new Float64Array(Attr.DamageReductionPercent + 1);
}

/** What the unit's live buffs add to an attribute. */
export function getStatusSum(entity: Entity, id: Attr): number {
  return entity.getComponent(StatusEffectComponent)?.getAttributeValueSum(id) ?? 0;
}

/** An attribute of the unit's list, with its buffs. */
export function getAttribute(entity: Entity, id: Attr): number {
  const base = entity.getComponent(BattleAttributesComponent)?.getValue(id) ?? 0;
  return clampBattleAttribute(id, base + getStatusSum(entity, id));
}

/** Hot. */
export function buildDamageActorSnapshot(entity: Entity, out = new ActorSnapshot()): ActorSnapshot {
  const defense = (entity.getComponent(DefenseComponent)?.defense ?? 0) + getStatusSum(entity, Attr.Defense);
  out.attack = getEffectiveAttackPower(entity);
  out.defense = Math.max(0, clampBattleAttribute(Attr.Defense, defense));
  out.adjustment = readNumber(entity.getComponent(DamageAdjustmentComponent)?.adjustment, 1);
  out.monsterType = entity.getComponent(MonsterIdComponent)?.monsterType ?? NOT_A_MONSTER;
  buildBattleAttributeSnapshot(entity, out.attrs);
  return out;
}

/** Hot. The attributes that the damage formulas read, by id. */
export function buildBattleAttributeSnapshot(entity: Entity, out = createAttributeTable()): Float64Array {
  const attributes = entity.getComponent(BattleAttributesComponent);
  const status = entity.getComponent(StatusEffectComponent);
  for (let i = 0; i < FORMULA_ATTRIBUTES.length; i++) {
    const id = FORMULA_ATTRIBUTES[i]!;
    const rune = id === Attr.AttackPercent ? getHpLossAttackBonus(entity) : 0;
    out[id] = clampBattleAttribute(
      id,
      (attributes?.getValue(id) ?? 0) + (status?.getAttributeValueSum(id) ?? 0) + rune,
    );
  }
  return out;
}

/**
 * The attack percentage won in this battle from skills, runes, buffs and lost health.
 * The percentage that the unit entered with is left out: the server has already worked it into the attack.
 */
export function getGainedAttackPercent(entity: Entity): number {
  const permanent = entity.getComponent(BattleAttributesComponent)?.getGainedValue(Attr.AttackPercent) ?? 0;
  return permanent + getStatusSum(entity, Attr.AttackPercent) + getHpLossAttackBonus(entity);
}

function getHpLossAttackBonus(entity: Entity): number {
  const health = entity.getComponent(HealthComponent);
  return health ? (getRuneRuntime(entity)?.getHpLossAttackBonus(health.current, health.max) ?? 0) : 0;
}

/** The attack with flat buffs and, for a monster, with what it has grown by attacking. */
export function getEffectiveAttackPower(entity: Entity): number {
  const attack = (entity.getComponent(AttackComponent)?.attackPower ?? 0) + getStatusSum(entity, Attr.Attack);
  const base = clampBattleAttribute(Attr.Attack, Math.max(0, attack));
  return Math.max(0, entity.getComponent(MonsterAttackGrowthComponent)?.calculateAttackPower(base) ?? base);
}

export function buildFormulaAttack(entity: Entity, multiplier = 1, baseDamage = 0): number {
  return Math.max(0, getEffectiveAttackPower(entity) * readNumber(multiplier, 1) + readNumber(baseDamage));
}

export function getAttackSpeedMultiplier(entity: Entity): number {
  return Math.max(MIN_ATTACK_SPEED_MULTIPLIER, 1 + getAttribute(entity, Attr.AttackSpeedPercent) / RATIO_SCALE);
}

/** 1000 is normal speed. */
export function getAttackSpeed(entity: Entity): number {
  const base = entity.getComponent(AttackComponent)?.attackSpeed ?? 0;
  return clampBattleAttribute(Attr.AttackSpeed, base * getAttackSpeedMultiplier(entity));
}

export function hasStatus(entity: Entity, type: StatusEffectType): boolean {
  return entity.getComponent(StatusEffectComponent)?.hasEffectType(type) ?? false;
}

/** 1 for a unit whose health is not known. */
export function getHealthRatio(entity: Entity | null): number {
  const health = entity?.getComponent(HealthComponent);
  return health && health.max > 0 ? health.current / health.max : 1;
}
