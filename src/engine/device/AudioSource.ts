import type { AudioClip } from "../assets/kinds";
import { Component } from "../Component";
import { registerComponent } from "../registry";
import { deviceHost } from "./DeviceHost";
import type { Voice } from "./sound";

/** Plays one clip that can be stopped, and any number of effects above it. While it is off, it ignores both. */
export class AudioSource extends Component {
  clip: AudioClip | null = null;
  loop = false;
  private _volume = 1;
  private voice: Voice | null = null;

  /** Of `clip`, 0 to 1. Works at once. */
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

  /** From the beginning. */
  play(): void {
    if (!this._on || this._destroyed) return;
    this.stop();
    if (this.clip) this.voice = deviceHost().sound.start(this.clip, this._volume, this.loop, false);
  }

  stop(): void {
    this.voice?.stop();
    this.voice = null;
  }

  playOnce(clip: AudioClip, scale: number): void {
    if (this._on && !this._destroyed) deviceHost().sound.start(clip, scale, false, true);
  }

  override onDisable(): void {
    this.stop();
  }
}

registerComponent("AudioSource", AudioSource, ["clip", "loop", "volume"]);
