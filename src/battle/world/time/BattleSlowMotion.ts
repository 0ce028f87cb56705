import { clock } from "#engine";
import { clamp } from "#framework";

export interface SlowMotionSegment {
  readonly scale: number;
  /** Real seconds. */
  readonly durationSec: number;
}

const SLOWEST = 0.01;

/** The segments still to come, the current one first. */
let plan: { readonly scale: number; readonly endAtMs: number }[] = [];
let currentReason = "";

/** Slows the whole battle for a span of wall-clock time. Every request replaces the one before. */
export class BattleSlowMotion {
  /** A scale of 1 or a length of 0 only cancels. */
  static begin(scale: number, durationSec: number, reason?: string): void {
    BattleSlowMotion.beginSequence([{ scale, durationSec }], reason);
  }

  /** Segments that would slow nothing are skipped and take no time. */
  static beginSequence(segments: readonly SlowMotionSegment[], reason = "slow_motion"): void {
    let endAtMs = clock.now();
    plan = [];
    currentReason = reason;
    for (const { scale, durationSec } of segments) {
      if (!Number.isFinite(scale) || scale >= 1 || !Number.isFinite(durationSec) || durationSec <= 0) continue;
      endAtMs += durationSec * 1000;
      plan.push({ scale: clamp(scale, SLOWEST, 1), endAtMs });
    }
  }

  static clear(): void {
    plan = [];
  }

  /** Hot. */
  static getScale(): number {
    while (plan.length > 0 && clock.now() >= plan[0]!.endAtMs) plan.shift();
    return plan.length > 0 ? plan[0]!.scale : 1;
  }

  static scaleDeltaTime(deltaTime: number): number {
    return deltaTime * BattleSlowMotion.getScale();
  }

  static isActive(): boolean {
    return BattleSlowMotion.getScale() < 1;
  }

  static getReason(): string {
    return BattleSlowMotion.isActive() ? currentReason : "";
  }
}
