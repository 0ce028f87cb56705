import type { MadeSound } from "#recipe";
import { Filter } from "./filter";
import { along, finish, RATE } from "./layers";
import { randomFrom } from "./random";

interface Cry {
  length: number;
  /** Hertz, in equal steps over the cry. */
  pitch: readonly number[];
  /** The throat: three frequencies that ring, moving from the first set to the second. */
  from: readonly [number, number, number];
  to: readonly [number, number, number];
  /** Share of breath in the voice. */
  breath?: number;
  /** Beats of a rough throat, in hertz. */
  growl?: number;
  attack?: number;
}

/** A throat without words: pulses of the vocal cords and breath through three resonances. */
export function cry({ length, pitch, from, to, breath = 0.25, growl = 0, attack = 0.02 }: Cry): MadeSound {
  const samples = new Float32Array(Math.round(length * RATE));
  const random = randomFrom(31);
  const throat = from.map((_, at) => new Filter("band", RATE, 5 + at * 2));
  const soft = new Filter("low", RATE);
  let phase = 0;
  let wander = 0;
  for (let i = 0; i < samples.length; i++) {
    const ratio = i / samples.length;
    wander += (random() - 0.5) * 0.02 - wander * 0.002;
    phase += (along(pitch, ratio) * (1 + wander * 0.6)) / RATE;
    const pulse = 1 - 2 * (phase - Math.floor(phase));
    const rough = growl ? 0.55 + 0.45 * Math.sin((2 * Math.PI * growl * i) / RATE + 3 * wander) : 1;
    const source = (pulse * (1 - breath) + (random() * 2 - 1) * breath) * rough;
    let value = soft.next(source, 500) * 0.12;
    throat.forEach((filter, at) => {
      value += filter.next(source, from[at] * (to[at] / from[at]) ** ratio) / (1 + at * 0.35);
    });
    samples[i] = value * Math.min(1, i / RATE / attack) * Math.min(1, (1 - ratio) * 2.2) ** 1.5;
  }
  finish(samples);
  return { kind: "sound", samples, sampleRate: RATE };
}
