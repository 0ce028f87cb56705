/*
 * Crosses every trouble with every moment and battle, and plays each combination as a separately
 * seeded test.
 */
import { test } from "vitest";
import { BATTLES, MOMENTS, playTroubledBattle, TROUBLES } from "#test/troubledBattles";

/** Another value gives other moments, choices and fights. */
const FIRST_SEED = Number(process.env.SOAK_SEED ?? 1000);

const battles = Object.keys(BATTLES) as (keyof typeof BATTLES)[];
const moments = Object.keys(MOMENTS) as (keyof typeof MOMENTS)[];

/**
 * Seeds follow list position, the third case getting 1002 by default, so inserting an entry shifts
 * the seeds after it.
 */
const cases = Object.entries(TROUBLES)
  .flatMap(([name, trouble]) =>
    moments.flatMap((moment) => battles.map((battle) => ({ name, trouble, moment, battle }))),
  )
  .map((one, index) => ({ ...one, seed: FIRST_SEED + index }));

test.each(cases)("$name $moment of $battle (seed $seed)", playTroubledBattle);
