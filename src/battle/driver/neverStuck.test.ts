import { test } from "vitest";
import { BATTLE_PREFABS, BATTLES, breakPrefab, MOMENTS, playTroubledBattle, TROUBLES } from "#test/troubledBattles";

const battles = Object.keys(BATTLES) as (keyof typeof BATTLES)[];
const moments = Object.keys(MOMENTS) as (keyof typeof MOMENTS)[];

// Every trouble at every moment, with the kinds of battle in turn. The long run has every combination.
const cases = Object.entries(TROUBLES)
  .flatMap(([name, trouble]) => moments.map((moment) => ({ name, trouble, moment })))
  .map((one, seed) => ({ ...one, seed, battle: battles[seed % battles.length]! }));

test.each(cases)("$name $moment of $battle", playTroubledBattle);

test.each(BATTLE_PREFABS)("$path fails to load", (prefab) =>
  playTroubledBattle({
    battle: "a stage with a chase",
    trouble: () => breakPrefab(prefab),
    moment: "before the request",
    seed: 1,
  }),
);
