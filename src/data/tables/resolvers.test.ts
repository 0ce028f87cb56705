/*
 * Checks the loop, hero upgrade and constant resolvers against the table files in the assets
 * folder, so the expected numbers depend on those files. Each `shippedTables()` call builds a new
 * reader with an empty cache, so a row replaced in one test cannot reach another. The container is
 * filled before and disposed after each test, while the silenced `console.warn` is shared and has
 * just its recorded calls cleared.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Context, LoggerService } from "#framework";
import { resolveNumericLoopStage } from "./BattleConfigResolver";
import { resolveHeroUpgradeConfig } from "./HeroUpgradeConfigResolver";
import { readConstNumber, resolveNumericLoopId } from "./NumericLoopResolver";
import { shippedTables } from "./shippedTables";

const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
beforeEach(() => {
  Context.getContainer().register(new LoggerService());
  warn.mockClear();
});
afterEach(() => Context.getContainer().dispose());

// Rows 601 to 630 repeat from stage 631 on. Stage 1000 is 369 past that start: 12 whole rounds of
// 30 and 9 rows more, hence row 610 in round 13.
test.each([
  [630, null, null],
  [631, 601, 1],
  [660, 630, 1],
  [661, 601, 2],
  [1000, 610, 13],
  [0, null, null],
  [-5, null, null],
  [Number.NaN, null, null],
])("stage %d replays row %s in round %s", async (stage, mappedClassId, loopRound) => {
  const loop = await resolveNumericLoopStage(shippedTables(), "base_class", stage, "Test");
  expect([loop?.mappedClassId ?? null, loop?.loopRound ?? null]).toEqual([mappedClassId, loopRound]);
});

test("dungeons are never looped", async () => {
  expect(await resolveNumericLoopStage(shippedTables(), "base_dungeon", 700, "Test")).toBeNull();
});

// A round is three levels here: 99,999 lies 96,969 past 3030, exactly 32,323 rounds, so it opens
// round 32,324 at row 3028.
test.each([
  [-5, 1, null],
  [3029, 3029, null],
  [3030, 3028, 1],
  [3033, 3028, 2],
  [99_999, 3028, 32_324],
])("hero level %d takes row %d in round %s", async (level, row, loopRound) => {
  const step = await resolveHeroUpgradeConfig(shippedTables(), "level", level, "Test");
  expect(step).toMatchObject({ isMaxLevel: false, effectiveLv: row, config: { lv: row }, maxLv: 100_000 });
  expect(step.loop?.loopRound ?? null).toBe(loopRound);
});

test("the highest level has no next step", async () => {
  const step = await resolveHeroUpgradeConfig(shippedTables(), "sacrifice", 100_000, "Test");
  expect(step).toMatchObject({ isMaxLevel: true, config: null, effectiveLv: 100_000 });
});

test("a broken loop is told under the caller's name and switched off", async () => {
  // Replaces row 1 alone. Stage 700 is past the start at 631, so a null cannot mean that the loop
  // has not begun.
  const loop = (loop_id_range: number[]) =>
    shippedTables({ base_numeric_loop: { 1: { id: 1, loop_start_id: 631, loop_id_range } } });
  expect(await resolveNumericLoopId(loop([630, 601]), 1, 700, "Stage")).toBeNull();
  expect(await resolveNumericLoopId(loop([601]), 1, 700, "Stage")).toBeNull();
  expect(await resolveNumericLoopId(loop([601, 630]), 9, 700, "Stage")).toBeNull();
  expect(warn.mock.calls.flat()).toEqual([
    "[Stage] Invalid base_numeric_loop id=1 loop_id_range: [630,601]",
    "[Stage] base_numeric_loop id=1 loop_id_range is too short; numeric loop is disabled",
    "[Stage] base_numeric_loop id=9 is missing; numeric loop is disabled",
  ]);
});

test("constants that are no numbers give the fallback", async () => {
  const values = [7, 10, 99].map((id) => readConstNumber(shippedTables(), id, "Test", -1));
  expect(await Promise.all(values)).toEqual([100_000, -1, -1]);
});
