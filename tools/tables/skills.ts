/*
 * Builds the rows of the skill and buff tables. `skill` turns one description into a row for each
 * level: it hands the description a function that raises numbers, then adds ids and defaults
 * around the result. Hero, gem and monster skills all go through it and are joined by `skills`,
 * which the guide also calls to find a name. Skills refer to buffs by id through `buff_data`; the
 * buff row says what kind of buff it is, while strength and duration stand with the skill.
 */
import { SkillTrigger } from "#battle/world/SkillData";
import { BattleAttributeId } from "#data/constants/BattleAttribute";
import { BuffEffectPos, BuffKind, BuffType } from "#data/constants/SkillBuff";
import type { SkillBuffRow, SkillRow } from "#data/rows";
import { numbers } from "./curve";

/**
 * Values of `effect_spwan`: the effect belongs at the target, as for the lightning of skill 1002,
 * or at the caster, as for the summoning of 1005.
 */
const AT_TARGET = 0;
const AT_CASTER = 1;
/** Reaches count from the edge of one body to the edge of the other. With this one the target is on the screen. */
const HERO_REACH = 210;
/** As far as the hero's sword is drawn. */
const BLADE_REACH = 80;
/**
 * Shared by the monsters' plain blow and the slam of skill 2003.
 */
const FIST_REACH = 40;

/**
 * In these three the first number stays at 10 and the second rises with the weight of the blow,
 * from the sword stroke of 1001 to the falling blade of 1006.
 */
const LIGHT_STOP: SkillRow["hit_stop_args"] = [10, 10];
const FIRM_STOP: SkillRow["hit_stop_args"] = [10, 35];
const HEAVY_STOP: SkillRow["hit_stop_args"] = [10, 50];

/**
 * What a skill writes for itself. The omitted columns come from `skill`; `icon` and `cast_range`
 * have defaults there but may be given, while a description cannot set the id, group, level or
 * active mark.
 */
type SkillLevel = Omit<SkillRow, "id" | "skill_id" | "lv" | "icon" | "is_active_skill" | "cast_range"> &
  Partial<Pick<SkillRow, "icon" | "cast_range">>;

/** One row a level; `build` gets a function that raises a number by a fifth of it with every level. */
const skill = (group: number, levels: number, build: (raised: (value: number) => number) => SkillLevel): SkillRow[] =>
  numbers(1, levels).map((lv) => {
    // Level 1 leaves a number as it is, level 2 gives 6/5 of it and level 3 gives 7/5: 30000
    // becomes 36000, then 42000. Each step is a fifth of the base, not of the level before. The
    // result is rounded, because the tables may hold whole numbers only.
    const level = build((value) => Math.round((value * (4 + lv)) / 5));
    // `level` is spread last so that its own `icon` or `cast_range` replaces the default; placed
    // first, it would be overwritten. Ids leave room for 99 levels: group 1002 at level 3 is
    // 100203.
    return {
      id: 100 * group + lv,
      skill_id: group,
      lv,
      icon: `skill_${group}`,
      // A melee attack without the mark hits nothing.
      is_active_skill: level.trigger_type === SkillTrigger.Basic || level.trigger_type === SkillTrigger.Active ? 1 : 0,
      cast_range: HERO_REACH,
      ...level,
    };
  });

/**
 * Shares are stored in hundredths of a percent, so 30000 reads 300% and 500 reads 5%.
 */
const percent = (ratio: number): string => `${ratio / 100}%`;

/**
 * Durations are in milliseconds, so 2000 is the two seconds of the text, and `chance` counts in
 * thousandths, so 200 is the 20% of skill 1007. Where a number grows, the text and the effect each
 * call `raised` on the same base; change both, or description and skill disagree. Fixed numbers,
 * such as the five attacks of skill 1003, are likewise written twice. The trigger decides which
 * columns go with it: `cd` for active skills, `trigger_param` for the counting ones.
 */
const heroSkills = (): SkillRow[] => [
  ...skill(1001, 1, () => ({
    name: "普通攻击",
    desc: "挥剑斩击，造成攻击力100%的伤害",
    trigger_type: SkillTrigger.Basic,
    cast_range: BLADE_REACH,
    action_name: ["normalA", "normalB"],
    sound: "skill_1001",
    hit_stop_args: LIGHT_STOP,
    effect_data: [{ type: "damage", damage_percent: 10000, is_single: 1 }],
  })),
  ...skill(1002, 3, (raised) => ({
    name: "惊雷斩",
    desc: `召来落雷劈中目标，造成攻击力${percent(raised(30000))}的伤害，并眩晕2秒`,
    trigger_type: SkillTrigger.Active,
    cd: 7200,
    action_name: "skill1",
    effect: "skill_1002",
    effect_spwan: AT_TARGET,
    sound: "skill_1002",
    hit_stop_args: FIRM_STOP,
    effect_data: [{ type: "damage", damage_percent: raised(30000), is_single: 1, delay: 250 }],
    buff_data: [{ id: 1003, target: "enemy", duration: 2000 }],
  })),
  ...skill(1003, 3, (raised) => ({
    name: "破势",
    desc: `每普通攻击5次，追加一击，造成攻击力${percent(raised(20000))}的伤害`,
    trigger_type: SkillTrigger.AttackCount,
    trigger_param: 5,
    sound: "skill_1003",
    effect_data: [{ type: "damage", damage_percent: raised(20000), is_single: 1 }],
  })),
  ...skill(1004, 3, (raised) => ({
    name: "圣愈",
    desc: `每受击10次，恢复生命上限${percent(raised(500))}的生命`,
    trigger_type: SkillTrigger.HurtCount,
    trigger_param: 10,
    effect: "skill_1004",
    effect_spwan: AT_CASTER,
    sound: "skill_1004",
    effect_data: [{ type: "heal", heal_type: "max_hp_percent", heal_percent: raised(500) }],
  })),
  ...skill(1005, 3, (raised) => ({
    name: "影分身",
    desc: `召唤1个分身助战6秒，继承${percent(raised(10000))}攻击力`,
    trigger_type: SkillTrigger.Active,
    cd: 12000,
    action_name: "skill2",
    effect: "skill_1005",
    effect_spwan: AT_CASTER,
    sound: "skill_1005",
    effect_data: [{ type: "summon", summon_count: 1, duration: 6000, inherit_attack: raised(10000) }],
  })),
  ...skill(1006, 3, (raised) => ({
    name: "陨刃",
    desc: `巨刃从天而降，造成攻击力${percent(raised(60000))}的伤害；目标眩晕时再加100%，并将眩晕延长至3秒`,
    trigger_type: SkillTrigger.Active,
    cd: 12000,
    action_name: "skill3",
    effect: "skill_1006",
    effect_spwan: AT_TARGET,
    sound: "skill_1006",
    hit_stop_args: HEAVY_STOP,
    effect_data: [
      {
        type: "damage_conditional",
        damage_percent: raised(60000),
        conditional_effects: [
          { condition: "target_has_status:stun", effect: "damage_bonus", value: 10000 },
          // The new stun runs beside the old one, so it lengthens only what is shorter.
          { condition: "target_has_status:stun", effect: "extend_status", status: "stun", duration: 3000 },
        ],
      },
    ],
  })),
  ...skill(1007, 3, (raised) => ({
    name: "燃刃",
    desc: `普通攻击有20%几率灼烧目标3秒，每秒造成攻击力${percent(raised(3000))}的伤害`,
    trigger_type: SkillTrigger.OnAttack,
    effect_data: [{ type: "buff" }],
    buff_data: [{ id: 1005, target: "enemy", duration: 3000, interval: 1000, chance: 200, value: raised(3000) }],
  })),
  ...skill(1008, 2, (raised) => ({
    name: "旋风斩",
    desc: `旋转挥剑，1秒内多次斩击身边所有敌人，每次造成攻击力${percent(raised(10000))}的伤害`,
    trigger_type: SkillTrigger.Active,
    cd: 7200,
    cast_range: 140,
    action_name: "skill",
    effect: "skill_1008",
    effect_spwan: AT_CASTER,
    sound: "skill_1008",
    hit_stop_args: LIGHT_STOP,
    effect_data: [{ type: "damage", damage_percent: raised(10000), duration: 1000, interval: 160 }],
  })),
  ...skill(1009, 2, (raised) => ({
    name: "鹰眼",
    desc: `暴击率提高${percent(raised(500))}`,
    trigger_type: SkillTrigger.Permanent,
    effect_data: [{ type: "attribute", ids: [BattleAttributeId.CritRate], values: [raised(500)] }],
  })),
  ...skill(1010, 2, (raised) => ({
    name: "疾刃",
    desc: `每普通攻击8次，攻击速度提高${percent(raised(2000))}，持续4秒`,
    trigger_type: SkillTrigger.AttackCount,
    trigger_param: 8,
    sound: "skill_1010",
    effect_data: [{ type: "buff" }],
    buff_data: [{ id: 1012, duration: 4000, value: raised(2000) }],
  })),
  ...skill(1011, 1, () => ({
    name: "处决",
    desc: "双刃交斩，目标失去的生命越多，伤害越高",
    trigger_type: SkillTrigger.Active,
    cd: 12000,
    action_name: "skill3",
    effect: "skill_1011",
    effect_spwan: AT_TARGET,
    sound: "skill_1011",
    hit_stop_args: HEAVY_STOP,
    effect_data: [
      {
        type: "damage_formula",
        damage_formula: "caster.attack * 3.0+ (base_damage * 0.1 * (1 - target.hp_percent) * 100)",
      },
    ],
  })),
  ...skill(1012, 1, () => ({
    name: "圣光护体",
    desc: "3秒内不受任何伤害",
    trigger_type: SkillTrigger.Active,
    cd: 12000,
    action_name: "growl",
    sound: "skill_1012",
    effect_data: [{ type: "buff" }],
    buff_data: [{ id: 1002, duration: 3000 }],
  })),
  ...skill(1013, 1, () => ({
    name: "格挡",
    desc: "每受击8次，完全挡下一次攻击",
    trigger_type: SkillTrigger.HurtCount,
    trigger_param: 8,
    sound: "skill_1013",
    effect_data: [{ type: "buff" }],
    buff_data: [{ id: 1004, value: 10000 }],
  })),
];

/** The set effects of gems: one for each equipment part, all alike. */
const gemSetSkills = (): SkillRow[] =>
  numbers(1, 6).flatMap((part) =>
    skill(1014, 1, () => ({
      name: "宝石共鸣",
      desc: "造成的伤害提高5%",
      icon: "talent_attack",
      trigger_type: SkillTrigger.Permanent,
      effect_data: [{ type: "attribute", ids: [BattleAttributeId.DamagePercent], values: [500] }],
    })).map((row) => ({ ...row, id: 101400 + part, lv: part })),
  );

/**
 * Each has one level, so the ids are 200101, 200201 and 200301. All set `cast_range`, since the
 * default is the hero's reach: 40 for the two blows, 180 for the shot.
 */
const monsterSkills = (): SkillRow[] => [
  ...skill(2001, 1, () => ({
    name: "重击",
    desc: "造成攻击力100%的伤害",
    icon: "",
    trigger_type: SkillTrigger.Basic,
    cast_range: FIST_REACH,
    action_name: "normalA",
    sound: "monster_hit",
    effect_data: [{ type: "damage", damage_percent: 10000, is_single: 1 }],
  })),
  ...skill(2002, 1, () => ({
    name: "余烬弹",
    desc: "射出火弹，造成攻击力100%的伤害",
    icon: "",
    trigger_type: SkillTrigger.Basic,
    cast_range: 180,
    action_name: "normalA",
    effect: "shot",
    effect_spwan: AT_CASTER,
    sound: "monster_shot",
    effect_data: [{ type: "damage", damage_percent: 10000, is_single: 1, bullet_speed: 800 }],
  })),
  ...skill(2003, 1, () => ({
    name: "震地",
    desc: "重锤砸地，造成攻击力200%的伤害，并降低防御3秒",
    icon: "",
    trigger_type: SkillTrigger.Active,
    cd: 7200,
    // No further than its blow: a monster that has begun to attack from just outside that reach never closes the gap.
    cast_range: FIST_REACH,
    action_name: "skill",
    sound: "boss_slam",
    hit_stop_args: FIRM_STOP,
    effect_data: [{ type: "damage", damage_percent: 20000, is_single: 1 }],
    buff_data: [{ id: 1013, target: "enemy", duration: 3000, value: 5 }],
  })),
];

/**
 * The gem rows 101401 to 101406 follow the hero rows, the last of which is 101301, and the
 * monsters start at 200101, so the ids ascend and none is used twice.
 */
export const skills = (): SkillRow[] => [...heroSkills(), ...gemSetSkills(), ...monsterSkills()];

const { Beneficial, Harmful } = BuffKind;
const { Center, Head, Foot } = BuffEffectPos;

/**
 * A buff of type Attribute names in `attr` the attribute it changes; the others have none.
 * `effect` and `pos` come together or not at all, so 1006 leaves out both. Some rows are used by
 * skills, such as 1003 for stunning, others by rune effects, such as 1009, and 1005 serves both.
 * Removing a row that is in use leaves those references dangling.
 */
export const skillBuffs = (): SkillBuffRow[] => [
  {
    id: 1001,
    buff_kind: Beneficial,
    buff_type: BuffType.Attribute,
    attr: BattleAttributeId.Attack,
    desc: "攻击提升",
    effect: "rise",
    pos: Foot,
  },
  { id: 1002, buff_kind: Beneficial, buff_type: BuffType.Invincible, desc: "无敌", effect: "invincible", pos: Center },
  { id: 1003, buff_kind: Harmful, buff_type: BuffType.Stun, desc: "眩晕", effect: "stun", pos: Head },
  { id: 1004, buff_kind: Beneficial, buff_type: BuffType.Block, desc: "格挡", effect: "block", pos: Center },
  { id: 1005, buff_kind: Harmful, buff_type: BuffType.Dot, desc: "灼烧", effect: "burn", pos: Center },
  { id: 1006, buff_kind: Beneficial, buff_type: BuffType.Shield, desc: "护盾" },
  { id: 1008, buff_kind: Beneficial, buff_type: BuffType.HpLossAttack, desc: "背水" },
  { id: 1009, buff_kind: Beneficial, buff_type: BuffType.ConditionalDamage, desc: "破军" },
  { id: 1010, buff_kind: Beneficial, buff_type: BuffType.Reflect, desc: "反伤" },
  {
    id: 1011,
    buff_kind: Beneficial,
    buff_type: BuffType.Attribute,
    attr: BattleAttributeId.DamagePercent,
    desc: "伤害提升",
    effect: "rise",
    pos: Foot,
  },
  {
    id: 1012,
    buff_kind: Beneficial,
    buff_type: BuffType.Attribute,
    attr: BattleAttributeId.AttackSpeedPercent,
    desc: "攻速提升",
    effect: "rise",
    pos: Foot,
  },
  {
    id: 1013,
    buff_kind: Harmful,
    buff_type: BuffType.Attribute,
    attr: BattleAttributeId.Defense,
    desc: "防御降低",
    effect: "fall",
    pos: Foot,
  },
];
