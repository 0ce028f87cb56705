import { Component, registerComponent } from "#engine";
import { type IAnimation, ViewBase } from "./ViewBase";

export enum AnimationType {
  Enter = 0,
  Exit = 1,
}

/** The show or hide animation of the screen on the same node. */
export abstract class AnimationBase extends Component implements IAnimation {
  animationType = AnimationType.Enter;

  private startCallback: (() => void) | null = null;
  private endCallback: (() => void) | null = null;
  private playing = false;

  override onEnable(): void {
    const view = this.node.getComponent(ViewBase);
    if (!view) return;
    if (this.animationType === AnimationType.Enter) view.EnterAnimation = this;
    else view.ExitAnimation = this;
  }

  /** Hiding or destroying the screen completes its hide animation, since nothing else would report the end. */
  override onDisable(): void {
    if (this.playing && this.animationType === AnimationType.Exit) this.onEndCallBack();
  }

  onStart(callback: () => void): void {
    this.startCallback = callback;
  }

  onEnd(callback: () => void): void {
    this.endCallback = callback;
  }

  abstract play(): void;

  /** A callback that throws stays until it is replaced. */
  protected onStartCallBack(): void {
    this.playing = true;
    try {
      this.startCallback?.();
      this.startCallback = null;
    } catch (error) {
      console.error("[AnimationBase] Error setting OnStart callback:", error);
    }
  }

  protected onEndCallBack(): void {
    this.playing = false;
    try {
      this.endCallback?.();
      this.endCallback = null;
    } catch (error) {
      console.error("[AnimationBase] Error setting OnEnd callback:", error);
    }
  }
}

registerComponent("AnimationBase", AnimationBase, ["animationType"]);
