import { power } from "./power";

/** The one curve behind monsters, hero levels and prices. */
export const LAST_STAGE = 630;
export const LAST_HERO_LEVEL = 3030;

/** How many hero levels one stage's growth is worth. */
const LEVELS_PER_STAGE = 4.8;

export const growth = (steps: number): number => power(1.025, steps);

/**
 * How far monsters are ahead of the curve: they answer the levels, skills, equipment and gems of a sensible player who
 * watches no adverts. Toughness sets the length of a fight, ferocity how much life the hero has left after it. Measured
 * with `npm run bench -- balance`; between two stages of the list both rise by a steady factor. Up to the sixth stage,
 * where the tutorial's first day ends, they spare a player who does only what the finger shows.
 */
const HARDNESS: [stage: number, toughness: number, ferocity: number][] = [
  [1, 0.75, 1.1],
  [2, 0.95, 1.1],
  [6, 1.05, 1.1],
  [7, 2.3, 5.5],
  [10, 4.2, 20],
  [15, 6, 33],
  [20, 7.6, 54],
  [30, 10, 66],
  [60, 14.5, 84],
  [100, 20, 110],
  [200, 36, 195],
  [400, 85, 900],
  [631, 170, 2600],
];

function hardnessAt(stage: number): { toughness: number; ferocity: number } {
  const next = Math.max(
    1,
    HARDNESS.findIndex(([from]) => from >= stage),
  );
  const [from, to] = [HARDNESS[next - 1], HARDNESS[next]];
  const way = (stage - from[0]) / (to[0] - from[0]);
  const between = (column: number) => from[column] * power(to[column] / from[column], way);
  return { toughness: between(1), ferocity: between(2) };
}

const LEAST_DEFENCE = 10;
/** Toughness beyond this goes into defence, since a dungeon reports its survivors' life in 32 bits. */
const TOUGHNESS_IN_LIFE = 2;

/** Divides every blow that a monster takes. */
export const monsterDefence = (stage: number): number =>
  Math.round(LEAST_DEFENCE * Math.max(1, hardnessAt(stage).toughness / TOUGHNESS_IN_LIFE));
export const monsterLife = (stage: number, factor = 1): number =>
  Math.round((119 * factor * growth(stage - 1) * hardnessAt(stage).toughness * LEAST_DEFENCE) / monsterDefence(stage));
export const monsterAttack = (stage: number, factor = 1): number =>
  Math.round(504 * factor * growth(stage - 1) * hardnessAt(stage).ferocity);
export const monsterExperience = (stage: number, factor = 1): number => Math.round(10 * factor * growth(stage - 1));

const levelGrowth = (level: number): number => growth((level - 1) / LEVELS_PER_STAGE);

/** Levels outrun the curve at first: an early one adds 2 %, so that it is felt, and a lost fight soon pays for a win. */
const LEVEL_WEIGHT = 4;
const heroGrowth = (level: number): number => 1 + LEVEL_WEIGHT * (levelGrowth(level) - 1);

export const heroAttack = (level: number): number => Math.round(800 * heroGrowth(level));
export const heroLife = (level: number): number => Math.round(3000 * heroGrowth(level));
export const levelPrice = (level: number): number => Math.round(80 * levelGrowth(level));

/** The first stage of each band of drops and equipment. */
export const BAND_STARTS = [1, 10, 30, 60, 100, 150, 210, 280, 360, 450, 540];

/** The band of a stage, from 1. */
export const bandOf = (stage: number): number => BAND_STARTS.filter((start) => start <= stage).length;

/** Whole numbers from `first` to `last`, both included. */
export const numbers = (first: number, last: number): number[] =>
  Array.from({ length: last - first + 1 }, (_, index) => first + index);
