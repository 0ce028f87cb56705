const LONGEST_TIMEOUT = 2 ** 31 - 1;

interface Appointment {
  readonly when: number;
  readonly run: () => void;
}

/** The server's time in milliseconds since 1970, and everything that waits for it. */
export class Clock {
  private ahead = 0;
  /** The soonest first. */
  private readonly appointments: Appointment[] = [];
  private timer?: NodeJS.Timeout;

  now(): number {
    return Date.now() + this.ahead;
  }

  /** @returns what calls it off */
  at(when: number, run: () => void): () => void {
    const appointment = { when, run };
    const later = this.appointments.findIndex((other) => other.when > when);
    this.appointments.splice(later < 0 ? this.appointments.length : later, 0, appointment);
    this.wait();
    return () => {
      const index = this.appointments.indexOf(appointment);
      if (index < 0) return;
      this.appointments.splice(index, 1);
      this.wait();
    };
  }

  after(milliseconds: number, run: () => void): () => void {
    return this.at(this.now() + milliseconds, run);
  }

  /** What became due on the way happens on arrival, in order: so a year is no more work than a day. */
  moveTo(time: number): void {
    this.ahead = time - Date.now();
    this.keep();
  }

  /** Forgets what waits, and shows the real time again. */
  reset(): void {
    this.appointments.length = 0;
    this.ahead = 0;
    this.wait();
  }

  private wait(): void {
    clearTimeout(this.timer);
    const next = this.appointments[0];
    if (!next) return;
    const milliseconds = Math.min(Math.max(0, next.when - this.now()), LONGEST_TIMEOUT);
    this.timer = setTimeout(() => this.keep(), milliseconds);
  }

  private keep(): void {
    while (this.appointments.length > 0 && this.appointments[0].when <= this.now()) {
      const { run } = this.appointments.shift()!;
      try {
        run();
      } catch (error) {
        // One player's trouble is not that of all others.
        console.error("[server] what was due failed:", error);
      }
    }
    this.wait();
  }
}
