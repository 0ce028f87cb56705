/*
 * Plays whole playthroughs and holds their diaries against goals for pace and difficulty. Each
 * seed is played without and with adverts, and the report is printed before the checks, so that it
 * is there even when they fail. A second test jumps to very high stages and compares the hero's
 * power on client and server.
 */
import { expect, test, vi } from "vitest";
import { longToNumber } from "#protocol";
import { ConstId } from "#server/ids";
import { heroPower } from "#server/rules/hero/attributes";
import { constant } from "#server/tables";
import type { Diary } from "./Diary";
import { type Habits, Playthrough } from "./Playthrough";

/**
 * The seeds are separated by commas: "1,2" makes four players, two for each seed.
 */
const { BALANCE_STAGES = "30", BALANCE_SEEDS = "1", BALANCE_HOURS = "2" } = process.env;

const FIRST_STAGE_SEC = 60;
const HALF_HOUR_SEC = 1800;
const LONGEST_LULL_SEC = 360;
const MOST_TRIES = 5;
const MARKS = [1, 5, 10, 15, 20, 30, 50, 75, 100, 150, 200, 300, 400, 500, 630, Number.POSITIVE_INFINITY];

const players = BALANCE_SEEDS.split(",").flatMap((seed) =>
  [false, true].map(
    (watchesAdverts): Habits => ({ seed: Number(seed), watchesAdverts, hoursADay: Number(BALANCE_HOURS) }),
  ),
);

async function start(habits: Habits): Promise<Playthrough> {
  // The client warns of each reply that it has no use for.
  vi.spyOn(console, "warn").mockImplementation(() => {});
  return Playthrough.start(habits);
}

function checkGoals(diary: Diary): void {
  const stages = diary.of("stage");
  expect.soft(stages[0].won, "the first stage is won").toBe(true);
  expect.soft(stages[0].endSec - stages[0].startSec, "seconds of the first stage").toBeLessThan(FIRST_STAGE_SEC);
  expect.soft(diary.longestLullSec(HALF_HOUR_SEC), "seconds without news").toBeLessThan(LONGEST_LULL_SEC);
  // A run without any loss gives NaN, which is less than nothing, so it misses this goal.
  expect.soft(diary.firstLoss?.endSec ?? Number.NaN, "second of the first loss").toBeLessThan(HALF_HOUR_SEC);
  expect.soft(diary.mostTries(), "tries at the worst wall").toBeLessThanOrEqual(MOST_TRIES);
  // A kind that was never fought gives undefined and passes; only a lost first battle fails.
  for (const kind of ["treasure", "abyss", "arena"] as const) {
    expect.soft(diary.of(kind)[0]?.won, `the first ${kind} battle is won`).not.toBe(false);
  }
}

test.each(players)("seed $seed, adverts: $watchesAdverts", async (habits) => {
  const run = await start(habits);
  // Ten entries, twice the allowed tries, end the run of a player who is stuck, so that the checks
  // still take place.
  while (run.player.stage <= Number(BALANCE_STAGES) && run.player.entries < 2 * MOST_TRIES) await run.playRound();
  const who = `Seed ${habits.seed}, ${run.player.advertTotal} adverts, ${habits.hoursADay} hours a day`;
  process.stdout.write(`\n${who}\n${run.diary.table(MARKS)}\n${run.diary.summary(HALF_HOUR_SEC)}\n`);
  checkGoals(run.diary);
});

test("stages beyond the table play, and the largest numbers reach the client whole", async () => {
  const run = await start(players[0]);
  const { online } = run.battles;
  const highest = constant(ConstId.MaxLevel);
  for (const stage of [630, 631, 661, constant(ConstId.MaxStage)]) {
    online.control.set({ values: { stage, lv: highest, sacrifice_lv: highest } });
    await online.run();
    await run.fightStage();
    expect(longToNumber(online.player.playerModel?.fight)).toBe(heroPower(run.player));
  }
  // Four stages are fought, but the last result is cut off: the highest stage need not be won.
  expect(
    run.diary
      .of("stage")
      .slice(0, -1)
      .map(({ won }) => won),
  ).toEqual([true, true, true]);
});
