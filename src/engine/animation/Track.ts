import type { SkeletonAnimation, SkeletonEvent } from "./timelines";

/** Tolerance for rounding errors in summed frame times. */
const TOLERANCE = 1e-6;
/** Earlier than the first key, so that events at time 0 fire too. */
const BEFORE = -1;

/** Receives the events that a track passes, and null for each completion. */
export type TrackListener = (track: Track, event: SkeletonEvent | null) => void;

/** One playback of one animation. It stays readable after its end. */
export class Track {
  /** Seconds since the beginning of the animation, or of its present loop. */
  time = 0;
  private begun = false;
  private over = false;

  constructor(
    readonly animation: SkeletonAnimation,
    public loop: boolean,
    readonly _born: number,
  ) {}

  /** Hot. False when nothing has moved. */
  _advance(dt: number, passes: TrackListener): boolean {
    const first = !this.begun;
    if (!first && (dt <= 0 || (this.over && !this.loop))) return false;
    this.begun = true;
    const { duration } = this.animation;
    let from = first ? BEFORE : this.time;
    let to = this.time + dt;
    while (to + TOLERANCE >= duration) {
      this.pass(from, duration, passes);
      if (!this.loop) {
        this.time = duration;
        this.over = true;
        passes(this, null);
        return true;
      }
      // A single pose repeats without ever coming to an end.
      if (duration === 0) return first;
      if (!this.over) passes(this, null);
      this.over = false;
      to = Math.max(0, to - duration);
      from = BEFORE;
    }
    this.pass(from, to, passes);
    this.time = to;
    return true;
  }

  private pass(from: number, to: number, passes: TrackListener): void {
    const { events } = this.animation;
    for (let i = 0; i < events.length; i++) {
      const { time } = events[i]!;
      if (time > from + TOLERANCE && time <= to + TOLERANCE) passes(this, events[i]!);
    }
  }
}
