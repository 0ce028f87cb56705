/*
 * Lists the special effects of runes together with the conditions that set them off. `effect`
 * joins an id, a text, a trigger and the effect's data into one row, and works out which number
 * grows. The rune bonds take their texts from `RUNE_EFFECTS` by index, so its order is part of the
 * data: moving an entry changes what a bond says.
 */
import type { RuneSpecialEntryRow } from "#data/rows";

interface RuneEffect {
  name: string;
  row: RuneSpecialEntryRow;
}

const AT_START = 1;
const WITH_SKILL = 2;
const ON_HIT = 4;
const HIGHEST_LEVEL = 1900;

type EffectData = RuneSpecialEntryRow["effect_data"];

/**
 * Without a `skill_id` the spread adds no such column. The number is a skill group, so it covers
 * all levels of the skill.
 */
interface Trigger {
  trigger_type: number;
  skill_id?: number;
}

const atStart: Trigger = { trigger_type: AT_START };
const withSkill = (skill_id: number): Trigger => ({ trigger_type: WITH_SKILL, skill_id });
const onBasicHit: Trigger = { trigger_type: ON_HIT, skill_id: 1001 };

/** The last number of `effect_data` is the one that grows by 1 a level. */
const effect = (id: number, name: string, desc: string, trigger: Trigger, effect_data: EffectData): RuneEffect => {
  // Object keys keep the order in which they are written, so the order of the fields decides what
  // grows. Effect 9 ends in `damage_percent`, which gives a growth of { damage_percent: 1 }; with
  // `type` at the end, that would be named instead.
  const growing = Object.keys(effect_data).at(-1) as string;
  return { name, row: { id, ...trigger, limit: HIGHEST_LEVEL, effect_data, growth_data: { [growing]: 1 }, desc } };
};

/**
 * `value` stands last so that it, and not `attr_id`, is what grows.
 */
const raise = (attr_id: number, value: number): EffectData => ({ type: "add_attribute", attr_id, value });

/** In the order of the attributes 36 to 52 that stand for them. */
export const RUNE_EFFECTS: RuneEffect[] = [
  effect(2, "战意", "造成的伤害提高%s", atStart, raise(16, 200)),
  effect(3, "坚壁", "受到的伤害降低%s", atStart, raise(34, 200)),
  effect(4, "圣盾", "战斗开始时获得生命上限%s的护盾", atStart, {
    type: "buff",
    buff_id: 1006,
    duration: -1,
    cd: 999000,
    value: 1000,
  }),
  effect(5, "背水", "每损失10%生命，攻击力提高%s", atStart, {
    type: "buff",
    buff_id: 1008,
    duration: -1,
    value1: 1000,
    value2: 100,
  }),
  effect(6, "破军", "对生命高于50%的敌人，伤害提高%s", atStart, {
    type: "buff",
    buff_id: 1009,
    duration: -1,
    condition_value: 5000,
    value: 500,
  }),
  effect(7, "荆棘", "前10次受击时，反弹所受伤害的%s", atStart, {
    type: "buff",
    buff_id: 1010,
    duration: -1,
    times: 10,
    value: 200,
  }),
  effect(8, "剑舞", "施放旋风斩后，5秒内伤害提高%s", withSkill(1008), {
    type: "buff",
    buff_id: 1011,
    target: "self",
    duration: 5000,
    value: 1000,
  }),
  effect(9, "余雷", "惊雷斩额外造成攻击力%s的伤害", withSkill(1002), { type: "damage", damage_percent: 1500 }),
  effect(10, "群影", "影分身增加1个，新分身继承%s攻击力", withSkill(1005), {
    type: "modify_summon",
    add_summon_count: 1,
    duration: 6000,
    inherit_attack: 6000,
  }),
  effect(11, "追斩", "普通攻击有几率额外造成攻击力%s的伤害", onBasicHit, {
    type: "extra_damage",
    damage_percent: 500,
    chance: 77,
  }),
  effect(12, "噬魂", "普通攻击额外造成目标当前生命%s的伤害，每5秒一次", onBasicHit, {
    type: "extra_current_hp_damage",
    cd: 5000,
    current_hp_percent: 100,
  }),
  effect(13, "灼痕", "普通攻击有几率灼烧敌人3秒，每秒造成攻击力%s的伤害", onBasicHit, {
    type: "buff",
    buff_id: 1005,
    target: "hit_target",
    duration: 3000,
    interval: 1000,
    chance: 100,
    value: 300,
  }),
  effect(14, "锐目", "暴击率提高%s", atStart, raise(8, 100)),
  effect(15, "重创", "暴击伤害提高%s", atStart, raise(9, 100)),
  effect(16, "屠魔", "对BOSS造成的伤害提高%s", atStart, raise(12, 100)),
  effect(17, "猎首", "对精英造成的伤害提高%s", atStart, raise(13, 100)),
  effect(18, "嗜血", "攻击吸取%s伤害的生命", atStart, raise(17, 100)),
];

/**
 * The names stay behind; only the rows go into the table.
 */
export const runeSpecialEntries = (): RuneSpecialEntryRow[] => RUNE_EFFECTS.map(({ row }) => row);
