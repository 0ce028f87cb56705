import { type GameNode, type Tween, tween } from "#engine";
import { TARGET_PULSE_DURATION, TARGET_PULSE_GROW_RATIO, TARGET_PULSE_SCALE } from "./config";

/** The bag in the HUD that drops fly into. */
export class DropTarget {
  private readonly baseX: number;
  private readonly baseY: number;
  private pulse: Tween | null = null;

  constructor(readonly node: GameNode) {
    this.baseX = node.scaleX;
    this.baseY = node.scaleY;
  }

  /** Starts from the resting size, however many pieces arrive at once. */
  playPulse(): void {
    this.stopPulse();
    const { baseX, baseY } = this;
    const growSec = TARGET_PULSE_DURATION * TARGET_PULSE_GROW_RATIO;
    this.pulse = tween(this.node, [
      { to: { scaleX: baseX * TARGET_PULSE_SCALE, scaleY: baseY * TARGET_PULSE_SCALE }, sec: growSec, ease: "backOut" },
      { to: { scaleX: baseX, scaleY: baseY }, sec: TARGET_PULSE_DURATION - growSec, ease: "sineInOut" },
    ]);
  }

  stopPulse(): void {
    this.pulse?.stop();
    this.pulse = null;
    this.node.scaleX = this.baseX;
    this.node.scaleY = this.baseY;
  }
}
