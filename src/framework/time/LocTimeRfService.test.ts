/*
 * Drives the refresh service by hand: the device clock is frozen at 13:00, a fake store stands in
 * for the remembered times, and `tick` is called directly where a game would do so once a frame.
 * The tests compare how often handlers fire with the next time held in the service and in the
 * store.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Context } from "../Context";
import { RefreshTimes } from "../ports";
import { LocTimeRfService, TimeRegType } from "./LocTimeRfService";

const at = (text: string) => new Date(text).getTime();

class FakePlayer extends RefreshTimes {
  times = new Map<string, number>();
  getNextLocTimeRfRecord(key: string) {
    return this.times.get(key);
  }
  setNextLocTimeRfRecord(key: string, time: number) {
    this.times.set(key, time);
  }
}

let player: FakePlayer;
beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"], now: at("2026-04-10T13:00:00") });
  player = new FakePlayer();
  Context.getContainer().register(player);
});
afterEach(() => {
  vi.useRealTimers();
  Context.getContainer().dispose();
});

test.each([
  [undefined, 1, "2026-04-10T19:00:00"],
  ["2026-04-10T19:00:00", 0, "2026-04-10T19:00:00"],
  ["2026-04-10T12:00:00", 1, "2026-04-10T19:00:00"],
  ["2026-04-11T19:00:00", 0, "2026-04-10T19:00:00"],
])("with %s remembered, a daily entry registered at 13:00 fires %d times and waits for %s", (known, fired, next) => {
  // With nothing remembered the entry is due at once. A remembered time later than the computed
  // one, as in the last row, is pulled back to 19:00 without firing.
  if (known) player.times.set("dailySignInRf", at(known));
  const service = new LocTimeRfService();
  const refresh = vi.fn();
  service.register(TimeRegType.DailySignIn, refresh);
  service.tick();
  service.tick();
  expect(refresh).toHaveBeenCalledTimes(fired);
  expect(service.getRefreshTime("dailySignInRf")).toBe(at(next));
  expect(player.times.get("dailySignInRf")).toBe(at(next));
});

test("a single instant fires once; entries made in a pass wait for the next one", () => {
  const service = new LocTimeRfService();
  const late = vi.fn();
  // Time 0 counts as due, yet `late` must wait, because `tick` fixes its entry count before it
  // calls any handler.
  const first = vi.fn(() => service.registerOnce("late", 0, late));
  service.registerOnce("first", at("2026-04-10T13:00:05"), first);
  service.tick();
  vi.setSystemTime(at("2026-04-10T13:00:05"));
  service.tick();
  expect([first, late].map((fn) => fn.mock.calls.length)).toEqual([1, 0]);
  service.tick();
  service.tick();
  expect([first, late].map((fn) => fn.mock.calls.length)).toEqual([1, 1]);
  // A fired single entry is removed, so its key reads as unregistered.
  expect(service.getRefreshTime("first")).toBe(0);
});
