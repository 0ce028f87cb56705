import { clock } from "#engine";

const SECOND_MS = 1000;
const DAY_MS = 86_400_000;

/**
 * The clock that agrees with the server, and the next refresh times on the device's local calendar. All instants are
 * milliseconds since 1970; "today" is the local day of `now`.
 */
export class DateUtil {
  private static _serverTimeOffset = 0;

  /** @param offsetMs the server's clock minus the device's */
  static setServerTimeOffset(offsetMs: number): void {
    DateUtil._serverTimeOffset = offsetMs;
  }

  static now(): number {
    return clock.now() + DateUtil._serverTimeOffset;
  }

  /**
   * The first of the daily points (seconds after midnight, ascending) still to come today, else the first one
   * tomorrow. An empty list gets the entry 0, midnight.
   */
  static getNextRefreshDayTime(secondsList: number[]): number {
    if (secondsList.length === 0) secondsList.push(0);
    const now = DateUtil.now();
    for (const seconds of secondsList) {
      const time = DateUtil.getDayTime(seconds);
      if (time > now) return time;
    }
    return DateUtil.getDayTime(secondsList[0]) + DAY_MS;
  }

  /** @param weekdays 0 for Sunday to 6 for Saturday */
  static getNextRefreshWeekTime(weekdays: readonly number[]): number {
    return earliest(weekdays, DateUtil.getWeekTime);
  }

  static getNextRefreshMonthTime(days: readonly number[]): number {
    return earliest(days, DateUtil.getMonthTime);
  }

  /** Today's midnight and so many seconds of elapsed time. */
  static getDayTime(seconds: number): number {
    return midnightOf(DateUtil.now()) + seconds * SECOND_MS;
  }

  /** Midnight at the start of the next such weekday; today's own weekday is a week ahead. */
  static getWeekTime(weekday: number): number {
    const now = DateUtil.now();
    const ahead = weekday - new Date(now).getDay();
    return midnightOf(now + (ahead > 0 ? ahead : ahead + 7) * DAY_MS);
  }

  /** Midnight at the start of the next such day of a month. Days beyond a month's end count on into the next one. */
  static getMonthTime(day: number): number {
    const now = DateUtil.now();
    const today = new Date(now);
    const thisMonth = new Date(today.getFullYear(), today.getMonth(), day).getTime();
    return thisMonth > now ? thisMonth : new Date(today.getFullYear(), today.getMonth() + 1, day).getTime();
  }
}

function midnightOf(time: number): number {
  return new Date(time).setHours(0, 0, 0, 0);
}

function earliest(list: readonly number[], timeOf: (entry: number) => number): number {
  if (list.length === 0) {
    console.error("[DateUtil] timeList is null");
    return 0;
  }
  return Math.min(...list.map((entry) => timeOf(entry)));
}
