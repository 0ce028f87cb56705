const LONGEST_TIMEOUT = 2 ** 31 - 1;

interface Timer {
  readonly when: number;
  readonly run: () => void;
}

/** The server's time in milliseconds since 1970, and everything that waits for it. */
export class Clock {
  private ahead = 0;
  /** The soonest first. */
  private readonly timers: Timer[] = [];
  private timeout?: NodeJS.Timeout;

  now(): number {
    return Date.now() + this.ahead;
  }

  /** @returns a function that cancels it */
  at(when: number, run: () => void): () => void {
    const timer = { when, run };
    const later = this.timers.findIndex((other) => other.when > when);
    this.timers.splice(later < 0 ? this.timers.length : later, 0, timer);
    this.wait();
    return () => {
      const index = this.timers.indexOf(timer);
      if (index < 0) return;
      this.timers.splice(index, 1);
      this.wait();
    };
  }

  after(milliseconds: number, run: () => void): () => void {
    return this.at(this.now() + milliseconds, run);
  }

  /** What became due on the way happens on arrival, in order: so a year is no more work than a day. */
  moveTo(time: number): void {
    this.ahead = time - Date.now();
    this.runDue();
  }

  /** Forgets what waits, and shows the real time again. */
  reset(): void {
    this.timers.length = 0;
    this.ahead = 0;
    this.wait();
  }

  private wait(): void {
    clearTimeout(this.timeout);
    const next = this.timers[0];
    if (!next) return;
    const milliseconds = Math.min(Math.max(0, next.when - this.now()), LONGEST_TIMEOUT);
    this.timeout = setTimeout(() => this.runDue(), milliseconds);
  }

  private runDue(): void {
    while (this.timers.length > 0 && this.timers[0].when <= this.now()) {
      const { run } = this.timers.shift()!;
      try {
        run();
      } catch (error) {
        // A failure for one player must not stop the timers of the others.
        console.error("[server] a timer failed:", error);
      }
    }
    this.wait();
  }
}
