import type { TimeHost, Timer } from "../time";

interface Waiting {
  /** In milliseconds since the start of the game. */
  due: number;
  order: number;
  period: number;
  fn: () => void;
  cancelled: boolean;
}

/** Tolerance for rounding errors in summed frame times. */
const TOLERANCE = 1e-6;

/** A manually advanced clock with its timers, and seeded random numbers. */
export class FakeTime implements TimeHost {
  private elapsed = 0;
  private started = 0;
  private waiting: Waiting[] = [];

  constructor(
    private readonly startMs: number,
    private seed: number,
  ) {}

  now(): number {
    return this.startMs + Math.floor(this.elapsed + TOLERANCE);
  }

  random(): number {
    this.seed = (this.seed + 0x6d2b79f5) | 0;
    let mixed = Math.imul(this.seed ^ (this.seed >>> 15), 1 | this.seed);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  }

  after(ms: number, fn: () => void): Timer {
    return this.start(ms, 0, fn);
  }

  every(ms: number, fn: () => void): Timer {
    return this.start(ms, ms, fn);
  }

  /** Moves the clock on, with a stop at every timer on the way. */
  async pass(ms: number, settle: () => Promise<void>): Promise<void> {
    const end = this.elapsed + ms;
    for (let next = this.first(); next !== undefined && next.due <= end + TOLERANCE; next = this.first()) {
      this.elapsed = Math.max(this.elapsed, next.due);
      this.fire(next);
      await settle();
    }
    this.elapsed = end;
  }

  /** Runs one timer whose time has come, if there is one. */
  runDue(): boolean {
    const next = this.first();
    if (next === undefined || next.due > this.elapsed + TOLERANCE) return false;
    this.fire(next);
    return true;
  }

  private start(ms: number, period: number, fn: () => void): Timer {
    const entry: Waiting = { due: this.elapsed + ms, order: this.started++, period, fn, cancelled: false };
    this.waiting.push(entry);
    return {
      cancel: () => {
        entry.cancelled = true;
        this.waiting = this.waiting.filter((other) => other !== entry);
      },
    };
  }

  private first(): Waiting | undefined {
    let best: Waiting | undefined;
    for (const entry of this.waiting) {
      if (!best || entry.due < best.due || (entry.due === best.due && entry.order < best.order)) best = entry;
    }
    return best;
  }

  private fire(entry: Waiting): void {
    this.waiting = this.waiting.filter((other) => other !== entry);
    entry.fn();
    if (entry.period === 0 || entry.cancelled) return;
    entry.due += entry.period;
    entry.order = this.started++;
    this.waiting.push(entry);
  }
}
