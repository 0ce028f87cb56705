import type { AudioClip } from "../assets/kinds";

/** One sounding of a clip. */
export interface Voice {
  readonly playing: boolean;
  /** 0 to 1. */
  setVolume(volume: number): void;
  stop(): void;
}

export interface SoundOutput {
  /** @param brief an effect that makes no sense later, when nothing can be heard now */
  start(clip: AudioClip, volume: number, loop: boolean, brief: boolean): Voice;
}
