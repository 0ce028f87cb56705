/*
 * Animates a progress bar towards each value it is given instead of jumping there.
 */
import { type ProgressBar, stopTweens, tween } from "#engine";
import { ProgressBarAdapter } from "./adapters";

const GLIDE_SEC = 0.35;

/** Lets the filling glide to each new value. */
export class GlidingBarAdapter extends ProgressBarAdapter {
  constructor(private readonly glidingBar: ProgressBar) {
    super(glidingBar);
  }

  override setValue(progress: number): void {
    // Without this, an earlier glide could still be moving `progress` towards its old target.
    stopTweens(this.glidingBar);
    tween(this.glidingBar, [{ to: { progress }, sec: GLIDE_SEC, ease: "cubicOut" }]);
  }
}
