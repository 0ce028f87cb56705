import type { AudioClip } from "../assets/kinds";
import type { SoundOutput, Voice } from "./sound";

/** Browsers allow audio only after the first touch. Mobile ones unlock it when the finger lifts. */
const GESTURES = ["pointerdown", "pointerup", "touchend", "keydown"];
/** Effects of this many milliseconds before the first touch belong to that touch. */
const STILL_FRESH = 500;
/** The same effect again within so many milliseconds, as when a crowd strikes at once, would only be louder. */
const SAME_MOMENT = 30;

/** One playback of a clip through a Web Audio context. */
export class WebVoice implements Voice {
  playing = true;
  private readonly asked = performance.now();
  private source: AudioBufferSourceNode | null = null;
  private gain: GainNode | null = null;

  constructor(
    private readonly clip: AudioClip,
    private volume: number,
    private readonly loop: boolean,
    private readonly brief: boolean,
  ) {}

  get age(): number {
    return performance.now() - this.asked;
  }

  get isOutdated(): boolean {
    return !this.playing || (this.brief && this.age > STILL_FRESH);
  }

  begin(context: AudioContext): void {
    if (this.isOutdated) {
      this.playing = false;
      return;
    }
    this.gain = context.createGain();
    this.gain.gain.value = this.volume;
    this.gain.connect(context.destination);
    const source = context.createBufferSource();
    source.buffer = this.clip.source as AudioBuffer;
    source.loop = this.loop;
    const [start, end] = this.clip.loop ?? [0, 0];
    source.loopStart = start;
    source.loopEnd = end;
    source.onended = () => this.stop();
    source.connect(this.gain);
    source.start(0, this.loop ? start : 0);
    this.source = source;
  }

  setVolume(volume: number): void {
    this.volume = volume;
    if (this.gain) this.gain.gain.value = volume;
  }

  stop(): void {
    if (!this.playing) return;
    this.playing = false;
    this.source?.stop();
    this.gain?.disconnect();
  }
}

/** Plays through the browser. What is requested while audio is locked waits for the first touch. */
export class WebSound implements SoundOutput {
  private context: AudioContext | null = null;
  private waiting: WebVoice[] = [];
  private readonly latestEffects = new WeakMap<AudioClip, WebVoice>();

  constructor() {
    for (const gesture of GESTURES) addEventListener(gesture, () => this.wake(), { capture: true, passive: true });
    document.addEventListener("visibilitychange", () => {
      if (document.hidden) this.context?.suspend();
      else this.context?.resume();
    });
    if (navigator.userActivation?.hasBeenActive) this.wake();
  }

  start(clip: AudioClip, volume: number, loop: boolean, brief: boolean): Voice {
    const latest = brief ? this.latestEffects.get(clip) : undefined;
    if (latest && latest.age < SAME_MOMENT) return latest;
    const voice = new WebVoice(clip, volume, loop, brief);
    if (brief) this.latestEffects.set(clip, voice);
    if (this.context?.state === "running") voice.begin(this.context);
    else this.waiting = [...this.waiting.filter(({ isOutdated }) => !isOutdated), voice];
    return voice;
  }

  /** Starts the sound at the first touch, and again after a call or an alarm has silenced the page. */
  private wake(): void {
    if (!this.context) {
      this.context = new AudioContext();
      this.context.onstatechange = () => this.beginWaiting();
    }
    if (this.context.state === "running") this.beginWaiting();
    else this.context.resume();
  }

  private beginWaiting(): void {
    const { context, waiting } = this;
    if (context?.state !== "running" || waiting.length === 0) return;
    this.waiting = [];
    for (const voice of waiting) voice.begin(context);
  }
}
