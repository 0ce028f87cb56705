/*
 * Builds the tables of runes, bonds, rare entries, slots and slot upgrades by arithmetic over
 * small lists. Many ids are computed from a position, so reordering or resizing those lists gives
 * existing ids another meaning. Places on the ring come from mirroring one quarter, and prices
 * from a curve through four fixed points.
 */
import type {
  AttributePair,
  RuneBondRow,
  RuneRareEntryRow,
  RuneRow,
  RuneSlotRow,
  RuneSlotStrengthenRow,
} from "#data/rows";

import { AFFIX_ATTRIBUTES } from "./attributes";
import { numbers } from "./curve";
import { logarithm, power } from "./power";
import { RUNE_EFFECTS } from "./runeEffects";

const ESSENCE = 110009;
const TYPES = [2001, 2002, 2003];
const TYPE_WORDS = ["赤", "苍", "翠"];
const BLOODLINES = ["狼", "鹰", "龙"];
const FRAGMENT = 1;
const COMPLETE = 2;

const TYPE_ATTRIBUTES: AttributePair[][] = [
  [
    [1, 10],
    [5, 100],
  ],
  [
    [2, 1],
    [6, 50],
  ],
  [
    [3, 40],
    [7, 100],
  ],
];

/**
 * The 63 runes of a form take consecutive ids. Quality 7, third type, bond 3 gives 700000 + 54 + 6
 * + 3 = 700063, or 700163 when complete, so the two ranges do not meet.
 */
const runesOf = (form: number): RuneRow[] =>
  numbers(1, 7).flatMap((quality) =>
    TYPES.flatMap((type, typeIndex) =>
      numbers(1, 3).map((bond_type) => ({
        id: 700000 + 9 * (quality - 1) + 3 * typeIndex + bond_type + (form === COMPLETE ? 100 : 0),
        name: `${TYPE_WORDS[typeIndex]}${BLOODLINES[bond_type - 1]}${form === COMPLETE ? "符文" : "碎片"}`,
        icon: `rune_${typeIndex + 1}_${bond_type}_${form}`,
        lv: 1,
        rune_form: form,
        type,
        bond_type,
        break_reward: [[ESSENCE, 16 * quality]],
        attr_list: TYPE_ATTRIBUTES[typeIndex],
      })),
    ),
  );

export const runes = (): RuneRow[] => [...runesOf(FRAGMENT), ...runesOf(COMPLETE)];

const BOND_LEVELS = [10, 30, 60, 100];

/**
 * There are four bonds to a type. Id 5 gives type 2, level 10, attribute 40 and the effect at
 * index 4, so texts and attributes step together.
 */
export const runeBonds = (): RuneBondRow[] =>
  numbers(1, 12).map((id) => ({
    id,
    type: Math.ceil(id / BOND_LEVELS.length),
    special_base_ids: [35 + id],
    desc: `${BOND_LEVELS[(id - 1) % BOND_LEVELS.length]}级：${RUNE_EFFECTS[id - 1].row.desc}`,
    num: BOND_LEVELS[(id - 1) % BOND_LEVELS.length],
  }));

/** Resistance to critical damage counts only against monsters, and no monster strikes critically. */
const RETIRED_AFFIX = 28;

export const runeRareEntries = (): RuneRareEntryRow[] =>
  AFFIX_ATTRIBUTES.map((attr_id) => ({
    id: 1000 + attr_id,
    attr_id,
    range: [20, 50],
    ...(attr_id === RETIRED_AFFIX && { retired: 1 }),
  }));

const SLOT_COUNT = 12;
/** The upper right quarter of the ring, clockwise from the top. It is wide and low, to leave the bag its room. */
const RING_QUARTER = [
  [0, 150],
  [118, 142],
  [232, 110],
  [298, 0],
];
const STAGE_PASSED = 2;

/**
 * Folds the ring twice onto one quarter, then restores the signs. Index 8 lies 4 from the top and
 * 2 from the nearer pole, takes [232, 110] and, being left and below, becomes [-232, -110].
 */
function slotPosition(index: number): [x: number, y: number] {
  const fromTop = Math.min(index, SLOT_COUNT - index);
  const fromPole = Math.min(fromTop, SLOT_COUNT / 2 - fromTop);
  const [x, y] = RING_QUARTER[fromPole];
  return [index === fromTop ? x : -x, fromTop === fromPole ? y : -y];
}

export const runeSlots = (): RuneSlotRow[] =>
  numbers(1, SLOT_COUNT).map((id) => {
    const stage = id === 1 ? 1 : 30 * (id - 1);
    return {
      id,
      desc: `通过第${stage}关`,
      pos: slotPosition(id - 1),
      unlock_type: STAGE_PASSED,
      args: [stage],
    };
  });

const HIGHEST_SLOT_LEVEL = 100;
/** The chance of success, with one entry for every ten levels. */
const CHANCES = [10000, 9400, 9000, 8600, 8200, 7800, 7400, 7000, 6600, 5500];
const PRICE_POINTS = [
  [1, 16],
  [2, 33],
  [10, 437],
  [100, 32012],
];

/** Runs straight between the price points on a doubly logarithmic scale. */
const slotPrice = (lv: number): number => {
  // Level 1 matches the first point, which has none before it, so the index is raised to 1. Levels
  // above 100 have no stretch of their own and must not be asked for.
  const next = Math.max(
    1,
    PRICE_POINTS.findIndex(([level]) => level >= lv),
  );
  const [fromLevel, fromPrice] = PRICE_POINTS[next - 1];
  const [toLevel, toPrice] = PRICE_POINTS[next];
  // Level 5 lies about 0.569 of the way from 2 to 10, so its price is 33 * 13.24 ** 0.569, rounded
  // to 144.
  const way = logarithm(lv / fromLevel) / logarithm(toLevel / fromLevel);
  return Math.round(fromPrice * power(toPrice / fromPrice, way));
};

export const runeSlotStrengthens = (): RuneSlotStrengthenRow[] =>
  numbers(1, SLOT_COUNT).flatMap((slot_id) =>
    numbers(1, HIGHEST_SLOT_LEVEL).map((lv) => {
      // Levels 1 to 10 take the first entry and 91 to 100 the last; without the - 1, level 100
      // would run past the end.
      const chance = CHANCES[Math.floor((lv - 1) / 10)];
      return {
        id: HIGHEST_SLOT_LEVEL * (slot_id - 1) + lv,
        slot_id,
        lv,
        rate: 100 * lv,
        cli_prob: chance,
        prob: chance,
        deduct_reward: lv < HIGHEST_SLOT_LEVEL ? [ESSENCE, slotPrice(lv)] : -1,
      };
    }),
  );
