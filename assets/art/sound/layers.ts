import type { MadeSound } from "#recipe";
import { Filter } from "./filter";
import { randomFrom } from "./random";

export const RATE = 44100;

type Way = number | readonly number[];

/** One voice of an effect. A way through several values is taken in equal steps over its length. */
export interface Layer {
  wave: "sine" | "triangle" | "saw" | "square" | "noise";
  length: number;
  at?: number;
  gain?: number;
  /** Hertz. */
  pitch?: Way;
  /** Seconds until it is loud. */
  attack?: number;
  /** How steeply it dies away: 1 evenly, more sooner. */
  decay?: number;
  filter?: { kind: "low" | "band" | "high"; at: Way; resonance?: number };
  /** A second tone that bends this one, as multiple of the pitch and depth: bells and metal. */
  bend?: readonly [ratio: number, depth: number];
  /** Loudness that shakes, in hertz and depth: growls and whirls. */
  shake?: readonly [frequency: number, depth: number];
}

const DECIBELS_OF_EFFECTS = -6;
const FADE = 0.004;
const LOWEST = 45;
const DRIVE = 1.9;

/** A sound effect, put together from layers and brought to the common peak. */
export function effect(length: number, layers: Layer[], more: { peak?: number; room?: number } = {}): MadeSound {
  const samples = new Float32Array(Math.round(length * RATE));
  layers.forEach((layer, at) => {
    add(samples, layer, randomFrom(977 * (at + 1)));
  });
  if (more.room) echo(samples, more.room);
  finish(samples, more.peak);
  return { kind: "sound", samples, sampleRate: RATE };
}

export function along(way: Way, ratio: number): number {
  if (typeof way === "number") return way;
  const place = Math.min(0.999999, Math.max(0, ratio)) * (way.length - 1);
  const from = Math.floor(place);
  return way[from] * (way[from + 1] / way[from]) ** (place - from);
}

function add(samples: Float32Array, layer: Layer, random: () => number): void {
  const { wave, length, at = 0, gain = 1, pitch = 440, attack = 0.002, decay = 3, bend, shake } = layer;
  const filter = layer.filter && new Filter(layer.filter.kind, RATE, layer.filter.resonance);
  const start = Math.round(at * RATE);
  const count = Math.min(Math.round(length * RATE), samples.length - start);
  let phase = 0;
  let bendPhase = 0;
  for (let i = 0; i < count; i++) {
    const time = i / RATE;
    const ratio = time / length;
    const frequency = along(pitch, ratio);
    const loudness = Math.min(1, time / attack) * (1 - ratio) ** decay;
    let value =
      wave === "noise" ? random() * 2 - 1 : shape(wave, phase + (bend ? bend[1] * loudness * Math.sin(bendPhase) : 0));
    phase += frequency / RATE;
    if (bend) bendPhase += (2 * Math.PI * frequency * bend[0]) / RATE;
    if (filter) value = filter.next(value, along(layer.filter!.at, ratio));
    if (shake) value *= 1 - shake[1] * (0.5 + 0.5 * Math.sin(2 * Math.PI * shake[0] * time));
    samples[start + i] += value * gain * loudness;
  }
}

function shape(wave: Exclude<Layer["wave"], "noise">, phase: number): number {
  const turn = phase - Math.floor(phase);
  if (wave === "sine") return Math.sin(turn * Math.PI * 2);
  if (wave === "triangle") return 1 - 4 * Math.abs(turn - 0.5);
  if (wave === "saw") return 2 * turn - 1;
  return turn < 0.5 ? 1 : -1;
}

/** A few early reflections of a stone hall. */
function echo(samples: Float32Array, amount: number): void {
  for (const [delay, ratio] of [
    [0.031, 0.5],
    [0.047, 0.42],
    [0.073, 0.34],
  ]) {
    const steps = Math.round(delay * RATE);
    for (let i = steps; i < samples.length; i++) samples[i] += samples[i - steps] * ratio * amount;
  }
}

/** Takes away what no speaker plays, rounds the sharpest peaks off so that the rest is heard, and sets the level. */
export function finish(samples: Float32Array, decibels = DECIBELS_OF_EFFECTS): void {
  const rumble = new Filter("high", RATE);
  for (let i = 0; i < samples.length; i++) samples[i] = rumble.next(samples[i], LOWEST);
  normalise(samples, 0);
  for (let i = 0; i < samples.length; i++) samples[i] = Math.tanh(samples[i] * DRIVE);
  const fade = Math.round(FADE * RATE);
  for (let i = 0; i < fade; i++) samples[samples.length - 1 - i] *= i / fade;
  normalise(samples, decibels);
}

export function normalise(samples: Float32Array, decibels: number): void {
  let peak = 0;
  for (const sample of samples) peak = Math.max(peak, Math.abs(sample));
  const gain = 10 ** (decibels / 20) / peak;
  for (let i = 0; i < samples.length; i++) samples[i] *= gain;
}
