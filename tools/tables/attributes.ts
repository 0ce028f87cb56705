/*
 * Builds the attribute rows and the text that shows an attribute's value. Ids 1 to 35 are battle
 * attributes named by their place in NAMES, and ids 36 to 52 stand for rune effects. Other tables
 * refer to these ids by number, so the order of NAMES must not change.
 */
import type { AttributeRow } from "#data/rows";
import { numbers } from "./curve";
import { RUNE_EFFECTS } from "./runeEffects";

const NAMES = [
  "攻击力",
  "防御力",
  "生命值",
  "生命恢复",
  "攻击力百分比",
  "防御力百分比",
  "生命百分比",
  "暴击率",
  "暴击伤害",
  "攻击速度百分比",
  "经验增加百分比",
  "对BOSS造成伤害增加",
  "对精英造成伤害增加",
  "移动速度",
  "攻击速度",
  "增伤百分比",
  "吸血百分比",
  "技能伤害增加",
  "广告修正值",
  "闪避百分比",
  "巅峰增伤",
  "巅峰减伤",
  "幸运一击",
  "幸运一击伤害",
  "连击概率",
  "防御穿透",
  "暴击抗性",
  "暴击伤害抵抗",
  "技能伤害减免",
  "技能暴击",
  "技能暴击抵抗",
  "技能爆伤",
  "技能爆伤抵抗",
  "伤害减免",
  "等级修正值",
];

/**
 * Ids outside this set count as shares, held in ten-thousandths: 500 is 5 %.
 */
const PLAIN = new Set([1, 2, 3, 4, 14, 15, 35]);
const HIDDEN = new Set([4, 19, 35]);
const HIDDEN_SORT = 999;
/**
 * Leads from a percentage attribute to the flat one it raises, such as 10 to 15.
 */
const TARGETS: Record<number, number[]> = { 5: [1], 6: [2], 7: [3], 10: [15] };

/** Each picture and the attributes that share it. */
const ICONS: [icon: number, ids: number[]][] = [
  [1, [1, 5]],
  [2, [2, 6]],
  [3, [3, 7]],
  [4, [4]],
  [8, [8, 30]],
  [9, [9, 32]],
  [10, [10, 15]],
  [11, [11, 19, 35]],
  [12, [12]],
  [13, [13]],
  [14, [14]],
  [16, [16, 18, 21]],
  [17, [17]],
  [20, [20]],
  [22, [22, 27, 28, 29, 31, 33, 34]],
  [23, [23, 24]],
  [25, [25]],
  [26, [26]],
  [36, numbers(36, 47)],
];
/**
 * Turns the list round, from id to picture. Ids 48 to 52 are not in it, so their rows get no icon
 * field.
 */
const ICON_OF = new Map(ICONS.flatMap(([icon, ids]) => ids.map((id) => [id, `attr_${icon}`] as const)));

const isShare = (id: number): boolean => !PLAIN.has(id);

/** Shares among the 34 attributes that an affix may raise. */
export const AFFIX_ATTRIBUTES = numbers(5, 34).filter((id) => isShare(id) && id !== 19);

/**
 * The percent sign replaces the word for it in the name: id 5 with 500 gives 攻击力+5%, id 1 with 120
 * gives 攻击力+120.
 */
export const attributeText = (id: number, value: number): string =>
  isShare(id) ? `${NAMES[id - 1].replace("百分比", "")}+${value / 100}%` : `${NAMES[id - 1]}+${value}`;

const icon = (id: number) => {
  const name = ICON_OF.get(id);
  return name ? { icon: name } : {};
};

const battleAttribute = (id: number): AttributeRow => ({
  id,
  name: NAMES[id - 1],
  type: isShare(id) ? 1 : 0,
  show: HIDDEN.has(id) ? 0 : 1,
  sort: HIDDEN.has(id) ? HIDDEN_SORT : id,
  ...icon(id),
  ...(TARGETS[id] && { target_ids: TARGETS[id] }),
  ...(id === 15 && { threshold: 5000 }),
});

/** A rune effect stands among the attributes; its value is the effect's level. */
const runeAttribute = (id: number): AttributeRow => {
  // Id 36 is the first effect; a list shorter than seventeen would make the next line throw.
  const effect = RUNE_EFFECTS[id - 36];
  return { id, name: effect.name, type: 1, show: 0, sort: HIDDEN_SORT, ...icon(id), rune_special_id: effect.row.id };
};

export const attributes = (): AttributeRow[] => [
  ...numbers(1, 35).map(battleAttribute),
  ...numbers(36, 52).map(runeAttribute),
];
