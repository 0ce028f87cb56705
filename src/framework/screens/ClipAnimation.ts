import { type Clip, ClipPlayer, registerComponent } from "#engine";
import { AnimationBase } from "./AnimationBase";

/** Plays a clip on the screen's node, once even if the clip loops. */
export class ClipAnimation extends AnimationBase {
  clip: Clip | null = null;

  play(): void {
    const { clip } = this;
    this.onStartCallBack();
    if (!clip) {
      this.onEndCallBack();
      return;
    }
    const player = this.node.ensureComponent(ClipPlayer);
    player.defaultClip = clip;
    player.play();
    const state = player.state(clip.name);
    if (state) state.loop = false;
    player.finished.on(this.onFinished, this);
  }

  private onFinished(player: ClipPlayer, name: string): void {
    // The show and hide animations use the same clip player, so this may be the other one's clip.
    if (name !== this.clip?.name) return;
    player.finished.off(this.onFinished, this);
    this.onEndCallBack();
  }
}

registerComponent("ClipAnimation", ClipAnimation, ["clip"]);
