/*
 * Lets a monkey play once for each seed and adds up, over all runs, which screens it came to. A
 * run fails only if playMonkey throws; the totals at the end are a report and check nothing.
 */
import { afterAll, test } from "vitest";
import { type MonkeyRun, playMonkey, REACHABLE_SCREENS } from "#test/monkey/playMonkey";

/** A seed that failed is played again by `SOAK_SEED=1234 MONKEY_RUNS=1 npm run soak -- monkey`. */
const FIRST_SEED = Number(process.env.SOAK_SEED ?? 1000);
const RUNS = Number(process.env.MONKEY_RUNS ?? 60);
const ROUNDS = Number(process.env.MONKEY_ROUNDS ?? 30);
const PLAYERS: readonly MonkeyRun["player"][] = ["rich", "late", "new", "rich", "poor"];

/**
 * The player follows from the seed and not from the position, so a seed played alone gets the same
 * one: 1234 % 5 is 4, the poor player, in any run.
 */
const runs = Array.from({ length: RUNS }, (_, index) => FIRST_SEED + index).map((seed) => ({
  seed,
  player: PLAYERS[seed % PLAYERS.length],
  rounds: ROUNDS,
}));

/**
 * Starts every screen at 0, so that those never reached appear among the rarest.
 */
const visits = new Map(REACHABLE_SCREENS.map((name) => [name, 0]));
let actions = 0;

test.each(runs)("a monkey plays a $player player (seed $seed)", async (run) => {
  const { seen, diary } = await playMonkey(run);
  for (const name of seen) visits.set(name, visits.get(name)! + 1);
  actions += diary.length;
});

afterAll(() => {
  const reached = [...visits].filter(([, count]) => count > 0);
  const rarest = [...visits].sort((a, b) => a[1] - b[1]).slice(0, 10);
  process.stdout.write(`${actions} actions reached ${reached.length} of ${visits.size} screens.\n`);
  process.stdout.write(`The rarest, in runs: ${rarest.map((entry) => entry.join(" ")).join(", ")}\n`);
});
