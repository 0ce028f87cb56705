import type { Player } from "../state";

const DAY_MS = 86_400_000;
export const DAYS_PER_WEEK = 7;

/** The local day of a moment, in days since 1970. */
export function dayOf(time: number): number {
  const date = new Date(time);
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY_MS;
}

/** Midnights from one moment to another. */
export const daysBetween = (from: number, to: number): number => dayOf(to) - dayOf(from);

/** The moment at which a day begins. */
export function startOf(day: number): number {
  const date = new Date(day * DAY_MS);
  return new Date(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate()).getTime();
}

/** Weeks begin on Monday. Day 0 was a Thursday. */
export const calendarWeekOf = (day: number): number => Math.floor((day + 3) / DAYS_PER_WEEK);

/** 0 on the day on which the role was made. */
export const daysPlayed = ({ day, created }: Player): number => Math.max(0, day - dayOf(created));
