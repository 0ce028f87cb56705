/*
 * Builds the talent tree from two compact lists: talents that grant a skill, and attribute talents
 * that follow the last of them. Skill talents take their name and icon from the skills table, so a
 * renamed skill renames its talent as well. Both lists share one run of numbers, which talentId
 * turns into row ids, so a number must not occur twice across them.
 */
import { BattleAttributeId } from "#data/constants/BattleAttribute";
import { TalentType } from "#data/constants/Talent";
import type { AttributePair, TalentRow } from "#data/rows";
import { skills } from "./skills";

const { Points: POINTS, Advert: ADVERT } = TalentType;
/**
 * Indexed by skill level less one, so level 1 adds no mark and level 3 adds the last. A skill of
 * level 4 would need another entry here.
 */
const LEVEL_MARKS = ["", "Ⅱ", "Ⅲ"];

/**
 * Number (its id less 400000), type, cost, prerequisites, position, granted skill.
 *
 * The next one takes the number 30: 27 to 29 are the attribute talents below, which saves and the client know by id.
 */
const SKILL_TALENTS: [number, number, number, number[], [number, number], number][] = [
  [0, POINTS, 0, [], [0, -1578], 100801],
  [1, POINTS, 1, [0], [-200, -1418], 100201],
  [2, POINTS, 2, [1], [-200, -1238], 100202],
  [3, ADVERT, 0, [2], [-200, -1058], 100203],
  [4, POINTS, 1, [0], [200, -1418], 100301],
  [5, POINTS, 2, [4], [200, -1238], 100302],
  [6, ADVERT, 0, [5], [200, -1058], 100303],
  [7, POINTS, 2, [2, 5], [0, -1238], 101301],
  [8, POINTS, 2, [7], [0, -899], 100901],
  [9, POINTS, 2, [8], [0, -657], 101001],
  [10, ADVERT, 0, [9], [-200, -497], 100501],
  [11, ADVERT, 0, [10], [-200, -317], 100502],
  [12, ADVERT, 0, [11], [-200, -137], 100503],
  [13, POINTS, 1, [9], [200, -497], 100401],
  [14, POINTS, 2, [13], [200, -317], 100402],
  [15, ADVERT, 0, [14], [200, -137], 100403],
  [16, POINTS, 2, [11, 14], [0, -317], 101101],
  [17, POINTS, 2, [16], [0, 22], 101002],
  [18, POINTS, 3, [17], [0, 263], 100802],
  [19, ADVERT, 0, [18], [-200, 423], 100601],
  [20, ADVERT, 0, [19], [-200, 603], 100602],
  [21, ADVERT, 0, [20], [-200, 783], 100603],
  [22, POINTS, 2, [18], [200, 423], 100701],
  [23, POINTS, 3, [22], [200, 603], 100702],
  [24, POINTS, 3, [23], [200, 783], 100703],
  [25, POINTS, 3, [20, 23], [0, 603], 101201],
  [26, POINTS, 3, [25], [0, 942], 100902],
];

/** These can be raised again and again. */
const ATTRIBUTE_TALENTS: [number, string, string, number, AttributePair][] = [
  [27, "力量", "talent_attack", -200, [BattleAttributeId.AttackPercent, 300]],
  [28, "坚韧", "talent_defence", 0, [BattleAttributeId.DefensePercent, 300]],
  [29, "活力", "talent_life", 200, [BattleAttributeId.MaxHpPercent, 300]],
];

/**
 * Also applied to prerequisites, which the lists give as short numbers: talent 7 becomes 400007
 * and its prerequisites 2 and 5 become 400002 and 400005.
 */
const talentId = (number: number): number => 400000 + number;

export const talents = (): TalentRow[] => {
  const skillOf = new Map(skills().map((row) => [row.id, row]));
  return [
    ...SKILL_TALENTS.map(([number, type, cost, before, [PosX, PosY], skill_id]) => {
      const skill = skillOf.get(skill_id);
      // Stops the whole table when the list and the skills disagree, as the name and icon below
      // cannot be filled in without the skill.
      if (!skill) throw new Error(`Talent ${talentId(number)} grants the unknown skill ${skill_id}`);
      return {
        id: talentId(number),
        name: skill.name + LEVEL_MARKS[skill.lv - 1],
        icon: skill.icon,
        type,
        cost,
        pre_id: before.map(talentId),
        pos: { PosX, PosY },
        skill_id,
      };
    }),
    ...ATTRIBUTE_TALENTS.map(([number, name, icon, PosX, attribute]) => ({
      id: talentId(number),
      name,
      icon,
      type: POINTS,
      cost: 1,
      pre_id: [talentId(26)],
      pos: { PosX, PosY: 1262 },
      skill_id: 0,
      reset: 1,
      attr_list: [attribute],
    })),
  ];
};
