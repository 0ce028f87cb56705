/*
 * Numbers the attributes of a battle, tells plain amounts from ten-thousandths, and reads and caps
 * their values. A value is taken out of a protocol list by id, and a sum is cut to the bound found
 * under the same id in the info table. The two steps are separate: reading does not cap. Nothing
 * here changes state, so the functions may be called in any order.
 */
import { longToNumber, type t_attr } from "#protocol";

/** 100 per cent, in the ten-thousandths that attributes, chances and factors are counted in. */
export const RATIO_SCALE = 10_000;

/**
 * Tells how to read the number: 1250 is 1250 as `Flat`, but 12.5 per cent as `Percent`, since 1250
 * / 10,000 = 0.125.
 */
export enum BattleAttributeValueType {
  /** A plain amount. */
  Flat = 0,
  /** Ten-thousandths: `RATIO_SCALE` is 100 per cent. */
  Percent = 1,
}

/**
 * These numbers are compared with the `id` of protocol entries, so renumbering a member makes it
 * read another attribute's value. A new member also needs a row in `BattleAttributeInfo`; as that
 * is keyed by plain numbers, the compiler does not ask for one.
 */
export enum BattleAttributeId {
  Attack = 1,
  Defense = 2,
  MaxHp = 3,
  HpRegen = 4,
  AttackPercent = 5,
  DefensePercent = 6,
  MaxHpPercent = 7,
  /**
   * A percentage despite the name, as are the other rates: 2500 means 25 per cent.
   */
  CritRate = 8,
  CritDamage = 9,
  AttackSpeedPercent = 10,
  ExpPercent = 11,
  BossDamagePercent = 12,
  EliteDamagePercent = 13,
  MoveSpeed = 14,
  /**
   * The one attribute with an upper bound, 4000. `AttackSpeedPercent` is a separate id and has
   * none.
   */
  AttackSpeed = 15,
  DamagePercent = 16,
  LifestealPercent = 17,
  SkillDamagePercent = 18,
  AdOffset = 19,
  DodgePercent = 20,
  PeakDamagePercent = 21,
  PeakDamageReductionPercent = 22,
  LuckyHitRate = 23,
  LuckyHitDamagePercent = 24,
  ComboRate = 25,
  DefensePenetrationPercent = 26,
  CritResistancePercent = 27,
  CritDamageResistancePercent = 28,
  SkillDamageReductionPercent = 29,
  SkillCritRate = 30,
  SkillCritResistancePercent = 31,
  SkillCritDamagePercent = 32,
  SkillCritDamageResistancePercent = 33,
  DamageReductionPercent = 34,
  /**
   * A plain amount, unlike the ids just before it.
   */
  LevelAdjustment = 35,
}

interface AttributeInfo {
  name: string;
  valueType: BattleAttributeValueType;
  /** Upper bound in battle. */
  threshold?: number;
}

/**
 * Without `threshold` the attribute has no upper bound.
 */
const flat = (name: string, threshold?: number): AttributeInfo => ({
  name,
  valueType: BattleAttributeValueType.Flat,
  threshold,
});
/**
 * Takes no bound, so percentages pass `clampBattleAttribute` unchanged, even above `RATIO_SCALE`.
 */
const percent = (name: string): AttributeInfo => ({ name, valueType: BattleAttributeValueType.Percent });

/** For the battle, which must not wait for a table. Screens read `base_magic_attr` instead. */
export const BattleAttributeInfo: Readonly<Record<number, Readonly<AttributeInfo>>> = {
  [BattleAttributeId.Attack]: flat("攻击力"),
  [BattleAttributeId.Defense]: flat("防御力"),
  [BattleAttributeId.MaxHp]: flat("生命值"),
  [BattleAttributeId.HpRegen]: flat("生命恢复"),
  [BattleAttributeId.AttackPercent]: percent("攻击力百分比"),
  [BattleAttributeId.DefensePercent]: percent("防御力百分比"),
  [BattleAttributeId.MaxHpPercent]: percent("生命百分比"),
  [BattleAttributeId.CritRate]: percent("暴击率"),
  [BattleAttributeId.CritDamage]: percent("暴击伤害"),
  [BattleAttributeId.AttackSpeedPercent]: percent("攻击速度百分比"),
  [BattleAttributeId.ExpPercent]: percent("经验增加百分比"),
  [BattleAttributeId.BossDamagePercent]: percent("对BOSS造成伤害增加"),
  [BattleAttributeId.EliteDamagePercent]: percent("对精英造成伤害增加"),
  [BattleAttributeId.MoveSpeed]: flat("移动速度"),
  [BattleAttributeId.AttackSpeed]: flat("攻击速度", 4000),
  [BattleAttributeId.DamagePercent]: percent("增伤百分比"),
  [BattleAttributeId.LifestealPercent]: percent("吸血百分比"),
  [BattleAttributeId.SkillDamagePercent]: percent("技能伤害增加"),
  [BattleAttributeId.AdOffset]: percent("广告修正值"),
  [BattleAttributeId.DodgePercent]: percent("闪避百分比"),
  [BattleAttributeId.PeakDamagePercent]: percent("巅峰增伤"),
  [BattleAttributeId.PeakDamageReductionPercent]: percent("巅峰减伤"),
  [BattleAttributeId.LuckyHitRate]: percent("幸运一击"),
  [BattleAttributeId.LuckyHitDamagePercent]: percent("幸运一击伤害"),
  [BattleAttributeId.ComboRate]: percent("连击概率"),
  [BattleAttributeId.DefensePenetrationPercent]: percent("防御穿透"),
  [BattleAttributeId.CritResistancePercent]: percent("暴击抗性"),
  [BattleAttributeId.CritDamageResistancePercent]: percent("暴击伤害抵抗"),
  [BattleAttributeId.SkillDamageReductionPercent]: percent("技能伤害减免"),
  [BattleAttributeId.SkillCritRate]: percent("技能暴击"),
  [BattleAttributeId.SkillCritResistancePercent]: percent("技能暴击抵抗"),
  [BattleAttributeId.SkillCritDamagePercent]: percent("技能爆伤"),
  [BattleAttributeId.SkillCritDamageResistancePercent]: percent("技能爆伤抵抗"),
  [BattleAttributeId.DamageReductionPercent]: percent("伤害减免"),
  [BattleAttributeId.LevelAdjustment]: flat("等级修正值"),
};

/** The value of the first entry with this id. */
export function getBattleAttributeValue(attrList: readonly t_attr[] | undefined, id: number, fallback = 0): number {
  // Duplicates are not added up: later entries with the same id are ignored. An entry without an
  // id counts as id 0.
  const entry = attrList?.find((attr) => (attr.id ?? 0) === id);
  // The fallback serves twice: when no entry matches, and, passed on, when the entry found has no
  // value.
  return entry ? longToNumber(entry.val, fallback) : fallback;
}

export function getBattleAttributeThreshold(id: number): number {
  // Infinity stands for "no bound" and also answers for unknown ids, so the caller can take a
  // minimum without a special case.
  return BattleAttributeInfo[id]?.threshold ?? Number.POSITIVE_INFINITY;
}

/** Hot: runs for every attribute sum of a battle. */
export function clampBattleAttribute(id: number, value: number): number {
  // Cuts from above only: for attack speed 5000 becomes 4000, while -1 stays -1.
  return Math.min(value, getBattleAttributeThreshold(id));
}
