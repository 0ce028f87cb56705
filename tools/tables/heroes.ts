/*
 * Builds the heroes and what each level or sacrifice costs and gives, all from the shared curve. A
 * level's row holds the step from that level to the next, so the starting attributes plus the rows
 * of levels 1 to n give the curve's value at level n + 1.
 */
import type { AttributePair, HeroLevelUpRow, HeroRow, HeroSacrificeUpRow } from "#data/rows";
import { heroAttack, heroLife, LAST_HERO_LEVEL, levelPrice, numbers } from "./curve";

const ADVERT = 2;

export const heroes = (): HeroRow[] =>
  [1001, 1002].map((id) => ({
    id,
    model_id: "juese001",
    model_size: [120, 230],
    skill_list: [100101],
    sound1: "death1",
    sound2: "fall1",
    init_attr: [
      [1, heroAttack(1)],
      [2, 20],
      [3, heroLife(1)],
      [8, 500],
      [9, 5000],
      [14, 200],
      [15, 1000],
      [35, 1],
    ],
  }));

/** What one level adds to attack and life. */
const levelGain = (level: number) => ({
  attack: heroAttack(level + 1) - heroAttack(level),
  life: heroLife(level + 1) - heroLife(level),
});

/**
 * The longer lists in the rows below pass 2 here to double the gain.
 */
const gains = (attack: number, life: number, times: number): AttributePair[] => [
  [1, times * attack],
  [3, times * life],
];

export const heroLevelUps = (): HeroLevelUpRow[] =>
  numbers(1, LAST_HERO_LEVEL).map((lv) => {
    const { attack, life } = levelGain(lv);
    return {
      lv,
      cost_exp: levelPrice(lv),
      type: ADVERT,
      attr_list: gains(attack, life, 1),
      more_attr_list: gains(attack, life, 2),
    };
  });

/**
 * Rounding up keeps small gains above zero. It happens before doubling: a gain of 17 attack gives
 * 5, and 10 when doubled, not 9.
 */
const quarter = (value: number): number => Math.ceil(value / 4);

/** A sacrifice is a quarter of a level, in price and in gain. */
export const heroSacrificeUps = (): HeroSacrificeUpRow[] =>
  numbers(1, LAST_HERO_LEVEL).map((lv) => {
    const { attack, life } = levelGain(lv);
    return {
      lv,
      cost: quarter(levelPrice(lv)),
      type: ADVERT,
      attr_list: gains(quarter(attack), quarter(life), 1),
      more_attr_list: gains(quarter(attack), quarter(life), 2),
    };
  });
