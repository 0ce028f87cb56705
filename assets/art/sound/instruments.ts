import { Filter } from "./filter";
import { RATE } from "./layers";
import { randomFrom } from "./random";

export const frequency = (note: number) => 440 * 2 ** ((note - 69) / 12);

/** Share of the sample before that is mixed into each one: high tones die first, and each turn lasts as much longer. */
const DAMPING = 0.28;

/** A plucked string: a burst of noise that runs round and loses its edge at every turn. */
export function pluck(note: number, seconds: number, bright: number, seed: number): Float32Array {
  const random = randomFrom(seed);
  const period = RATE / frequency(note);
  const whole = Math.floor(period - DAMPING);
  const part = period - DAMPING - whole;
  const allpass = (1 - part) / (1 + part);
  const string = new Float32Array(whole);
  let soft = 0;
  for (let i = 0; i < whole; i++) {
    soft += (random() * 2 - 1 - soft) * bright;
    string[i] = soft;
  }
  // Plucked near the end of the string: a part of the overtones is missing.
  const finger = Math.round(whole * 0.18);
  for (let i = whole - 1; i >= finger; i--) string[i] -= string[i - finger] * 0.8;

  const out = new Float32Array(Math.round(seconds * RATE));
  const loss = 0.001 ** (1 / (frequency(note) * seconds * 1.7));
  let last = 0;
  let before = 0;
  let turned = 0;
  for (let i = 0, place = 0; i < out.length; i++) {
    const value = string[place];
    const damped = (value * (1 - DAMPING) + last * DAMPING) * loss;
    last = value;
    turned = allpass * (damped - turned) + before;
    before = damped;
    string[place] = turned;
    out[i] = value * Math.min(1, (out.length - i) / 9000);
    place = place + 1 === whole ? 0 : place + 1;
  }
  return out;
}

/** One turn of a tone with these overtones. */
function wave(loudness: (overtone: number) => number, overtones: number): Float32Array {
  const table = new Float32Array(2049);
  for (let nth = 1; nth <= overtones; nth++) {
    const gain = loudness(nth);
    // Shifted against each other, they make a soft wave instead of a peak.
    for (let i = 0; i < table.length; i++)
      table[i] += gain * Math.sin((i / 2048) * Math.PI * 2 * nth + nth * nth * 0.7);
  }
  return table;
}

interface Held {
  attack: number;
  release: number;
  /** Players beside each other, never quite together. */
  voices: number;
  /** Share of the pitch by which a voice trembles. */
  vibrato: number;
  /** Seconds until the trembling sets in. */
  late?: number;
}

function held(
  table: Float32Array,
  note: number,
  seconds: number,
  { attack, release, voices, vibrato, late = 0 }: Held,
  seed: number,
) {
  const random = randomFrom(seed);
  const out = new Float32Array(Math.round((seconds + release) * RATE));
  for (let voice = 0; voice < voices; voice++) {
    const pitch = frequency(note) * (1 + (random() - 0.5) * 0.006 * Math.min(1, voices - 1));
    const speed = 4.4 + random() * 1.1;
    const shift = random() * Math.PI * 2;
    let phase = random();
    for (let i = 0; i < out.length; i++) {
      const time = i / RATE;
      const tremble =
        vibrato * Math.min(1, Math.max(0, time - late) / 0.6) * Math.sin(speed * Math.PI * 2 * time + shift);
      phase += (pitch * (1 + tremble)) / RATE;
      phase -= Math.floor(phase);
      const place = phase * 2048;
      const from = Math.floor(place);
      out[i] += table[from] + (table[from + 1] - table[from]) * (place - from);
    }
  }
  for (let i = 0; i < out.length; i++) {
    const time = i / RATE;
    const rise = Math.min(1, time / attack);
    const fall = Math.min(1, (seconds + release - time) / release);
    out[i] *= (Math.sin((rise * Math.PI) / 2) ** 2 * Math.sin((fall * Math.PI) / 2) ** 2) / voices;
  }
  return out;
}

/** How strongly a throat that sings "oo", opening to "ah", lets a frequency through. */
function throat(hertz: number, open: number): number {
  const places = [360 + 320 * open, 760 + 360 * open, 2550];
  const gains = [1, 0.5, 0.1 + 0.1 * open];
  return places.reduce((sum, place, at) => sum + gains[at] / (1 + ((hertz - place) / (90 + at * 60)) ** 2), 0.015);
}

export function choir(note: number, seconds: number, open: number, seed: number): Float32Array {
  const pitch = frequency(note);
  const table = wave((nth) => throat(pitch * nth, open) / nth ** 0.4, Math.min(24, Math.floor(5000 / pitch)));
  return held(table, note, seconds, { attack: 1.1, release: 1.5, voices: 4, vibrato: 0.005 }, seed);
}

/** A lonely bowed string that speaks slowly. */
export function bowed(note: number, seconds: number, seed: number): Float32Array {
  const table = wave((nth) => (nth % 2 === 1 ? 1 : 0.62) / nth ** 1.75, 14);
  return held(table, note, seconds, { attack: 0.16, release: 0.34, voices: 2, vibrato: 0.0055, late: 0.35 }, seed);
}

/** Deep and dark, below everything. */
export function drone(note: number, seconds: number, seed: number): Float32Array {
  const table = wave((nth) => 1 / nth ** 1.5, 10);
  return held(table, note, seconds, { attack: 2.2, release: 2.6, voices: 3, vibrato: 0.0015 }, seed);
}

/** A large frame drum, struck softly in the middle. */
export function drum(strength: number, seed: number): Float32Array {
  const random = randomFrom(seed);
  const skin = new Filter("low", RATE, 0.9);
  const out = new Float32Array(Math.round(0.9 * RATE));
  let phase = 0;
  for (let i = 0; i < out.length; i++) {
    const time = i / RATE;
    phase += (62 + 58 * Math.exp(-time * 26)) / RATE;
    const body = Math.sin(phase * Math.PI * 2) * Math.exp(-time * 5.5);
    const second = Math.sin(phase * Math.PI * 2 * 1.59) * Math.exp(-time * 11) * 0.35;
    const hand = skin.next(random() * 2 - 1, 300 + 1100 * strength) * Math.exp(-time * 34) * 1.1;
    out[i] = (body + second + hand) * Math.min(1, time / 0.003) * Math.min(1, (0.9 - time) / 0.1);
  }
  return out;
}

/** A far bell of glass. */
export function glass(note: number, seconds: number): Float32Array {
  const out = new Float32Array(Math.round(seconds * RATE));
  const partials = [
    [1, 1, 1],
    [2.76, 0.3, 2.2],
    [5.4, 0.1, 4],
  ];
  for (let i = 0; i < out.length; i++) {
    const time = i / RATE;
    for (const [ratio, gain, decay] of partials) {
      out[i] +=
        gain * Math.sin(frequency(note) * ratio * Math.PI * 2 * time) * Math.exp((-time * decay * 4.5) / seconds);
    }
    out[i] *= Math.min(1, time / 0.004) * Math.min(1, (seconds - time) / 0.1);
  }
  return out;
}
