import { attempt } from "./report";

export interface Timer {
  cancel(): void;
}

/** The source of time and random numbers. The browser's is built in; the headless harness brings its own. */
export interface TimeHost {
  now(): number;
  random(): number;
  after(ms: number, fn: () => void): Timer;
  every(ms: number, fn: () => void): Timer;
}

/** About 25 days. Browsers treat a longer delay as 0. */
const LONGEST_MS = 2 ** 31 - 1;

const realHost: TimeHost = {
  now: () => Date.now(),
  random: () => Math.random(),
  after(ms, fn) {
    const id = setTimeout(fn, Math.min(LONGEST_MS, ms));
    return { cancel: () => clearTimeout(id) };
  },
  every(ms, fn) {
    const id = setInterval(fn, Math.min(LONGEST_MS, ms));
    return { cancel: () => clearInterval(id) };
  },
};

let host = realHost;

/** Without an argument it restores the device's own clock. */
export function setTimeHost(next: TimeHost = realHost): void {
  host = next;
}

/** The device clock, in whole milliseconds since 1970. */
export const clock = {
  now(): number {
    return Math.floor(host.now());
  },
};

/** Uniform random numbers, 0 included, 1 excluded. */
export const random = {
  next(): number {
    return host.random();
  },
};

/** Timers that run whatever is paused, hidden or destroyed. They fire between frames. */
export const timers = {
  after(ms: number, fn: () => void): Timer {
    return host.after(Math.max(0, ms), () => attempt(fn));
  },
  every(ms: number, fn: () => void): Timer {
    return host.every(Math.max(1, ms), () => attempt(fn));
  },
};
