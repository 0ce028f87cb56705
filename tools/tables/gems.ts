/*
 * Builds the tables for gems, the bonuses and slots for setting them into equipment, the gem pool
 * and the gem shop. Types, parts and pool levels are list positions counted from 1, and row ids
 * are computed from them, so reordering a list changes what an existing id means.
 */
import type { GemInlayEffectRow, GemInlayPosRow, GemPoolLevelRow, GemPoolRow, GemRow, GemShopRow } from "#data/rows";
import { attributeText } from "./attributes";
import { numbers } from "./curve";
import { power } from "./power";

const HIGHEST_GEM = 12;
const GEM_KINDS = [
  { name: "红宝石", attribute: 5 },
  { name: "绿宝石", attribute: 7 },
  { name: "蓝宝石", attribute: 6 },
  { name: "黄宝石", attribute: 8 },
  { name: "紫宝石", attribute: 9 },
  { name: "橙宝石", attribute: 16 },
];

/**
 * Each type reserves 30 ids and uses twelve: type 1 ends at 300012, type 2 starts at 300031.
 */
export const gemId = (type: number, lv: number): number => 300000 + 30 * (type - 1) + lv;

/**
 * Rounding comes before the factor of ten, so values stay multiples of ten: level 1 gives 200,
 * level 2 gives 270.
 */
export const gems = (): GemRow[] =>
  GEM_KINDS.flatMap(({ name, attribute }, index) =>
    numbers(1, HIGHEST_GEM).map((lv) => ({
      id: gemId(index + 1, lv),
      name: `${lv}级${name}`,
      icon: `gem_${index + 1}_${Math.ceil(lv / 3)}`,
      quality: Math.ceil(lv / 2),
      type: index + 1,
      lv,
      attr_list: [[attribute, Math.round(20 * power(1.35, lv - 1)) * 10]],
    })),
  );

/**
 * The spans join without gaps; a total below 5 matches none.
 */
const EFFECT_LEVELS: GemInlayEffectRow["total_lv"][] = [
  [5, 11],
  [12, 17],
  [18, 26],
  [27, 45],
  [46, 999],
];
/** By equipment part. */
const EFFECT_ATTRIBUTES = [5, 7, 6, 8, 7, 9];

export const gemInlayEffects = (): GemInlayEffectRow[] =>
  EFFECT_ATTRIBUTES.flatMap((attribute, index) =>
    EFFECT_LEVELS.map((total_lv, step) => {
      // The last step alone adds a skill, one per part, and its text names the extra damage.
      const last = step === EFFECT_LEVELS.length - 1;
      const value = 500 * (step + 1);
      return {
        id: 5 * index + step + 1,
        pos_type: index + 1,
        quality: 1,
        desc: attributeText(attribute, value) + (last ? "，造成的伤害+5%" : ""),
        total_lv,
        attr_list: [[attribute, value]],
        ...(last && { skill_list: [101401 + index] }),
      };
    }),
  );

const BY_STAGE = 1;
const BY_ADVERT = 2;

export const gemInlayPositions = (): GemInlayPosRow[] =>
  numbers(1, 6).flatMap((part) =>
    numbers(1, 5).map((index) => {
      const unlock_type = index <= 3 ? BY_STAGE : BY_ADVERT;
      // Part 1 opens all its slots at stage 2. Part 3 opens three at stage 40 and its two advert
      // slots at 60.
      const stage_limit = part === 1 ? 2 : 20 * (part - 1) + (unlock_type === BY_ADVERT ? 20 : 0);
      return { id: 5 * (part - 1) + index, pos_type: part, index, unlock_type, stage_limit };
    }),
  );

/**
 * The length sets the number of pool levels for gemPool too.
 */
const POOL_EXPERIENCE = [3, 20, 20, 30, 30, 30, 40, 40, 40, 40, 50, 50, 50, 50, 50, 60, 60, 60, 60, 0];

export const gemPoolLevels = (): GemPoolLevelRow[] =>
  POOL_EXPERIENCE.map((exp, index) => ({ pool_lv: index + 1, exp }));

export const gemPool = (): GemPoolRow[] =>
  POOL_EXPERIENCE.flatMap((_, index) => {
    const pool_lv = index + 1;
    // Rises by one every four pool levels. At pool levels 1 to 3 the weight of 30 falls on gem
    // level 0, which has no row, so 60 and 10 remain.
    const common = 1 + Math.floor(pool_lv / 4);
    const weights = new Map([
      [common - 1, 30],
      [common, 60],
      [common + 1, 10],
    ]);
    return numbers(1, HIGHEST_GEM).map((gem_lv) => ({
      id: HIGHEST_GEM * index + gem_lv,
      pool_lv,
      gem_lv,
      weight: weights.get(gem_lv) ?? 0,
    }));
  });

export const gemShop = (): GemShopRow[] => [
  { id: 1, type: 1, buy_limit: 3, cd: 1800, cost: 0, exp: 3 },
  { id: 2, type: 2, buy_limit: 0, cd: 0, cost: 399, exp: 3 },
  { id: 3, type: 3, buy_limit: 0, cd: 0, cost: 0, exp: 10 },
  { id: 4, type: 4, buy_limit: 0, cd: 0, cost: 1200, exp: 10 },
];
