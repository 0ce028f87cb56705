export const SECONDS_PER_DAY = 86_400;

/** As a number of seconds this would lie 30,000 years ahead, so anything larger is milliseconds. */
const LARGEST_SECONDS = 1e12;

/** A timestamp of the server, which may be in seconds or milliseconds, in milliseconds. 0 stands for none. */
export function timestampToMs(timestamp = 0): number {
  if (timestamp <= 0) return 0;
  return timestamp > LARGEST_SECONDS ? timestamp : timestamp * 1000;
}

/** Whole seconds as "hh:mm:ss". */
export function formatClock(seconds: number): string {
  const parts = [seconds / 3600, (seconds / 60) % 60, seconds % 60];
  return parts.map((part) => String(Math.floor(part)).padStart(2, "0")).join(":");
}
