/** The one curve behind monsters, hero levels and prices. */
export const LAST_STAGE = 630;
export const LAST_HERO_LEVEL = 3030;

/** How many hero levels one stage's growth is worth. */
const LEVELS_PER_STAGE = 4.8;

export const growth = (steps: number): number => 1.025 ** steps;

/**
 * Levels alone carry a hero through the first ten stages. Behind them monsters also answer the skills, equipment and
 * gems that he can have by then. Whoever falls there is paid for his kills, and wins a few levels later.
 */
const hardness = (stage: number): number => Math.max(1, stage / 10) ** 0.75;

export const monsterLife = (stage: number, factor = 1): number => Math.round(119 * factor * growth(stage - 1));
export const monsterAttack = (stage: number, factor = 1): number =>
  Math.round(504 * factor * hardness(stage) ** 2 * growth(stage - 1));
/** Divides every blow that a monster takes. */
export const monsterDefence = (stage: number): number => Math.round(10 * hardness(stage));
export const monsterExperience = (stage: number, factor = 1): number => Math.round(10 * factor * growth(stage - 1));

const levelGrowth = (level: number): number => growth((level - 1) / LEVELS_PER_STAGE);

export const heroAttack = (level: number): number => Math.round(800 * levelGrowth(level));
export const heroLife = (level: number): number => Math.round(3000 * levelGrowth(level));
export const levelPrice = (level: number): number => Math.round(80 * levelGrowth(level));

/** The first stage of each band of drops and equipment. */
export const BAND_STARTS = [1, 10, 30, 60, 100, 150, 210, 280, 360, 450, 540];

/** The band of a stage, from 1. */
export const bandOf = (stage: number): number => BAND_STARTS.filter((start) => start <= stage).length;

/** Whole numbers from `first` to `last`, both included. */
export const numbers = (first: number, last: number): number[] =>
  Array.from({ length: last - first + 1 }, (_, index) => first + index);
