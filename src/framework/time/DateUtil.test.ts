/*
 * Checks the next daily, weekly and monthly refresh against a frozen device clock. The table gives
 * the current time, the kind of refresh, its list and the expected instant; the last test moves
 * the server's clock across midnight.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { DateUtil } from "./DateUtil";

/**
 * Without a zone suffix the text is read as local time, matching the local calendar in `DateUtil`.
 */
const at = (text: string) => new Date(text).getTime();
const HOUR = 3600;

beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"] }));
afterEach(() => {
  // The offset is static and would leak into the next test.
  DateUtil.setServerTimeOffset(0);
  vi.useRealTimers();
});

test.each([
  ["2026-04-10T12:00:00", "day", [10 * HOUR, 20 * HOUR], "2026-04-10T20:00:00"],
  ["2026-04-10T21:00:00", "day", [10 * HOUR, 20 * HOUR], "2026-04-11T10:00:00"],
  ["2026-04-10T20:00:00", "day", [10 * HOUR, 20 * HOUR], "2026-04-11T10:00:00"],
  ["2026-04-10T08:00:00", "day", [20 * HOUR, 10 * HOUR], "2026-04-10T20:00:00"],
  ["2026-04-12T12:00:00", "week", [1], "2026-04-13T00:00:00"],
  ["2026-04-13T00:00:01", "week", [1], "2026-04-20T00:00:00"],
  ["2026-04-14T12:00:00", "week", [1, 4], "2026-04-16T00:00:00"],
  ["2026-12-15T12:00:00", "month", [1], "2027-01-01T00:00:00"],
  ["2026-05-01T00:00:00", "month", [1], "2026-06-01T00:00:00"],
  ["2026-04-10T12:00:00", "month", [31], "2026-05-01T00:00:00"],
  ["2026-05-31T12:00:00", "month", [31], "2026-07-01T00:00:00"],
] as const)("at %s the next %s refresh of %j is %s", (now, kind, list, next) => {
  vi.setSystemTime(at(now));
  const find = {
    day: DateUtil.getNextRefreshDayTime,
    week: DateUtil.getNextRefreshWeekTime,
    month: DateUtil.getNextRefreshMonthTime,
  }[kind];
  expect(new Date(find([...list]))).toEqual(new Date(at(next)));
});

test("the server's clock decides which day is today, and an empty daily list means midnight", () => {
  vi.setSystemTime(at("2026-04-10T23:55:00"));
  // 23:55 plus ten minutes is 00:05 on the 11th, whose midnight has passed, so the 12th is next.
  DateUtil.setServerTimeOffset(10 * 60_000);
  const list: number[] = [];
  expect(DateUtil.getNextRefreshDayTime(list)).toBe(at("2026-04-12T00:00:00"));
  expect(list).toEqual([0]);
});
