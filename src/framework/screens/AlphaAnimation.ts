import { Opacity, registerComponent, stopTweens, tween } from "#engine";
import { AnimationBase } from "./AnimationBase";

const OPAQUE = 255;

/** Fades the screen. Set all three values: the defaults only delay it by two seconds. */
export class AlphaAnimation extends AnimationBase {
  /** Opacity from 0 to 1. */
  from = 1;
  to = 1;
  /** Seconds. */
  duration = 2;

  play(): void {
    const fading = this.node.ensureComponent(Opacity);
    fading.opacity = this.from * OPAQUE;
    stopTweens(fading);
    this.onStartCallBack();
    tween(fading, [{ to: { opacity: this.to * OPAQUE }, sec: this.duration, ease: "sineInOut" }], {
      onEnd: () => this.onEndCallBack(),
    });
  }
}

registerComponent("AlphaAnimation", AlphaAnimation, ["from", "to", "duration"]);
