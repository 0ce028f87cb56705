import type { AudioClip } from "../assets/kinds";
import { Component } from "../Component";
import { registerComponent } from "../registry";
import { deviceHost } from "./DeviceHost";
import type { Voice } from "./sound";

/** Plays one stoppable clip and any number of one-shot effects. While disabled it ignores both. */
export class AudioSource extends Component {
  clip: AudioClip | null = null;
  loop = false;
  private _volume = 1;
  private voice: Voice | null = null;

  /** The volume of `clip`, from 0 to 1. A change is heard at once. */
  get volume(): number {
    return this._volume;
  }

  set volume(value: number) {
    this._volume = value;
    this.voice?.setVolume(value);
  }

  get playing(): boolean {
    return this.voice?.playing ?? false;
  }

  /** Plays the clip from its beginning. */
  play(): void {
    if (!this.works) return;
    this.stop();
    if (this.clip) this.voice = deviceHost().sound.start(this.clip, this._volume, this.loop, false);
  }

  stop(): void {
    this.voice?.stop();
    this.voice = null;
  }

  playOnce(clip: AudioClip, scale: number): void {
    if (this.works) deviceHost().sound.start(clip, scale, false, true);
  }

  override onDisable(): void {
    this.stop();
  }

  /** Whether the source may play. It may before its own `onEnable`, so that another component's `onLoad` can use it. */
  private get works(): boolean {
    return this.enabled && this.node.shown && !this._destroyed;
  }
}

registerComponent("AudioSource", AudioSource, ["clip", "loop", "volume"]);
