/*
 * Keeps all timers in one list and calls those that are due whenever `advance` is given the time
 * of a frame. Cancelling only clears `fn`, and a later `advance` drops the entry, so a callback
 * may start or cancel timers while the loop runs.
 */
import type { Component } from "./Component";
import { frameCount } from "./frameCount";
import { attempt } from "./report";

interface ComponentTimer {
  owner: Component;
  fn: (() => void) | null;
  period: number;
  repeats: boolean;
  elapsed: number;
  born: number;
}

/** Tolerance for rounding errors in summed frame times, so that a timer does not fire a frame late. */
const TOLERANCE = 1e-6;

let running: ComponentTimer[] = [];

/** The timers of `Component.after` and `Component.every`, in order of their start. */
export const componentTimers = {
  start(owner: Component, sec: number, fn: () => void, repeats: boolean): void {
    // Starting the same function again for the same owner replaces its timer.
    this.cancel(owner, fn);
    running.push({ owner, fn, period: Math.max(0, sec), repeats, elapsed: 0, born: frameCount.value });
  },

  cancel(owner: Component, fn: () => void): void {
    for (const timer of running) if (timer.owner === owner && timer.fn === fn) timer.fn = null;
  },

  advance(dt: number): void {
    // Timers that a callback starts are appended beyond this count and wait.
    const count = running.length;
    let ended = false;
    for (let i = 0; i < count; i++) {
      const timer = running[i]!;
      if (timer.fn === null || timer.owner._destroyed) {
        ended = true;
        continue;
      }
      if (!timer.owner._on || timer.born === frameCount.value) continue;
      timer.elapsed += dt;
      if (timer.elapsed + TOLERANCE < timer.period) continue;
      const fn = timer.fn;
      // Missed periods are not made up for: with a period of 1 and 2.5 elapsed, it fires once and
      // keeps 0.5.
      if (timer.repeats)
        timer.elapsed = timer.period > 0 ? Math.max(0, timer.elapsed - timer.period) % timer.period : 0;
      else timer.fn = null;
      attempt(fn, timer.owner);
    }
    if (ended) running = running.filter((timer) => timer.fn !== null && !timer.owner._destroyed);
  },
};
