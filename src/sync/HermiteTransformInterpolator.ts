import { type Vec2, v2, v2Copy, v2Set } from "#framework";

/** One authoritative state of a remote player. */
export interface TransformSnapshot {
  tick: number;
  /** On the logical time line of the game clock. */
  timeMs: number;
  pos: Vec2;
  /** World units per second. */
  vel: Vec2;
}

const LONGEST_EXTRAPOLATION_MS = 80;

/** Plays a remote player's snapshots back along a curve that keeps their positions and velocities. */
export class HermiteTransformInterpolator {
  static readonly MAX_BUFFER = 30;

  /** Strictly ascending by time. */
  private readonly _snapshots: TransformSnapshot[] = [];

  get snapshotCount(): number {
    return this._snapshots.length;
  }

  /** Drops a snapshot that is not later than the newest. */
  pushSnapshot(snap: TransformSnapshot): void {
    const snapshots = this._snapshots;
    if (snapshots.length > 0 && snap.timeMs <= snapshots[snapshots.length - 1].timeMs) return;
    snapshots.push(snap);
    if (snapshots.length > HermiteTransformInterpolator.MAX_BUFFER) snapshots.shift();
  }

  /** Hot. Null without any snapshot. */
  sampleInto(renderTimeMs: number, out: Vec2 = v2()): Vec2 | null {
    const snapshots = this._snapshots;
    if (snapshots.length === 0) return null;
    let low = 0;
    let high = snapshots.length - 1;
    if (renderTimeMs <= snapshots[low].timeMs) return v2Copy(snapshots[low].pos, out);
    if (renderTimeMs >= snapshots[high].timeMs) return extrapolate(snapshots[high], renderTimeMs, out);
    while (low < high - 1) {
      const middle = (low + high) >> 1;
      if (snapshots[middle].timeMs <= renderTimeMs) low = middle;
      else high = middle;
    }
    return this.hermite(snapshots[low], snapshots[high], renderTimeMs, out);
  }

  sample(renderTimeMs: number): Vec2 | null {
    return this.sampleInto(renderTimeMs);
  }

  hermite(s0: TransformSnapshot, s1: TransformSnapshot, t: number, out: Vec2): Vec2 {
    const intervalMs = s1.timeMs - s0.timeMs;
    if (intervalMs <= 0) return v2Copy(s0.pos, out);
    const a = (t - s0.timeMs) / intervalMs;
    const toEnd = a * a * (3 - 2 * a);
    // The tangents are velocities per second, so their weights carry the interval.
    const startTangent = (a * (a - 1) * (a - 1) * intervalMs) / 1000;
    const endTangent = (a * a * (a - 1) * intervalMs) / 1000;
    out.x = (1 - toEnd) * s0.pos.x + startTangent * s0.vel.x + toEnd * s1.pos.x + endTangent * s1.vel.x;
    out.y = (1 - toEnd) * s0.pos.y + startTangent * s0.vel.y + toEnd * s1.pos.y + endTangent * s1.vel.y;
    return out;
  }

  clear(): void {
    this._snapshots.length = 0;
  }
}

function extrapolate({ timeMs, pos, vel }: TransformSnapshot, renderTimeMs: number, out: Vec2): Vec2 {
  const seconds = Math.min(renderTimeMs - timeMs, LONGEST_EXTRAPOLATION_MS) / 1000;
  return v2Set(out, pos.x + vel.x * seconds, pos.y + vel.y * seconds);
}
