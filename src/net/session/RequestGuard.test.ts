/*
 * Checks by simulated time how a RequestGuard holds back repeated requests. A cooldown ends by
 * itself, a pending key only when it is left.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { DateUtil } from "#framework";
import { RequestGuard } from "..";

let game: HeadlessGame;
let guard: RequestGuard;

beforeEach(async () => {
  game = await startHeadless();
  guard = new RequestGuard();
});

afterEach(() => DateUtil.setServerTimeOffset(0));

test("a key cools down, and is free again exactly when the time is up", async () => {
  expect(guard.isCoolingDown("draw")).toBe(false);
  expect(guard.tryCooldown("draw")).toBe(true);
  // The default cooldown is 800 ms: refused at 799, free at 800.
  await game.step(0.799);
  expect(guard.tryCooldown("draw")).toBe(false);
  await game.step(0.001);
  expect(guard.isCoolingDown("draw")).toBe(false);
  expect(guard.tryCooldown("draw")).toBe(true);

  // The corrected time is now 1 s before the last use, although 4 s have passed. The key stays
  // blocked, so the guard counts by DateUtil's time.
  DateUtil.setServerTimeOffset(-5000);
  await game.step(4);
  expect(guard.tryCooldown("draw")).toBe(false);
});

test("a pending key stays until it is left, and has been used by then", async () => {
  expect(guard.tryPending("start")).toBe(true);
  await game.step(60);
  expect(guard.tryPending("start")).toBe(false);
  guard.leavePending("start");
  guard.markRequest("start");
  // The interval refuses a key used just now. Without one, the running cooldown doesn't matter.
  expect(guard.tryPending("start", 500)).toBe(false);
  expect(guard.tryPending("start")).toBe(true);
  expect(guard.isCoolingDown("start")).toBe(true);
});

test("an empty key never passes", () => {
  for (const key of ["", undefined]) {
    guard.markRequest(key);
    // A missing key reports that it is cooling down, which agrees with both refusals.
    expect([guard.tryCooldown(key), guard.tryPending(key), guard.isCoolingDown(key)]).toEqual([false, false, true]);
  }
});
