import type { AudioClip } from "../assets/kinds";

/** One playback of a clip. */
export interface Voice {
  readonly playing: boolean;
  /** 0 to 1. */
  setVolume(volume: number): void;
  stop(): void;
}

export interface SoundOutput {
  /** @param brief a short effect that is dropped, not delayed, while audio is unavailable */
  start(clip: AudioClip, volume: number, loop: boolean, brief: boolean): Voice;
}
