/*
 * Mixes the score into one loop of background music. Each player writes its notes into a Loop of
 * its own, and that loop is then used twice: directly in the mix, and slightly later in a second
 * loop that feeds the hall. The hall can only be added once all players have sent their share, and
 * the level is set at the very end, over the whole sum.
 */
import { hall } from "#art/sound/hall";
import { bowed, choir, drone, drum, glass, pluck } from "#art/sound/instruments";
import { Loop } from "#art/sound/Loop";
import { normalise, RATE } from "#art/sound/layers";
import { randomFrom } from "#art/sound/random";
import type { Recipe } from "#recipe";
import { BARS, BEAT, CHORDS, DRUM, FIGURES, ladder, MELODY } from "./score";

const BAR = BEAT * 4;
const PART = 8;
/**
 * Whole bars only: 32 bars of 3 seconds make 96, so the end meets the beginning on the beat.
 */
const SECONDS = BARS * BAR;
/** Loudness of the choir in the four parts, and how far it opens its mouth. */
const CHOIR = [0, 0.55, 1, 0.5];
const OPEN = [0, 0.1, 0.7, 0.25];

const partOf = (bar: number) => Math.floor(bar / PART);

function strings(loop: Loop): void {
  const random = randomFrom(7);
  for (let bar = 0; bar < BARS; bar++) {
    const tones = ladder(CHORDS[bar]);
    FIGURES[bar].forEach((step, half) => {
      if (step < 0) return;
      const accent = half === 0 ? 1 : half % 2 === 0 ? 0.72 : 0.58;
      // A step lasts half a beat, 0.375 seconds: step 3 of bar 1 falls at 3 + 1.125 = 4.125, plus
      // up to 12 milliseconds so that the notes are not stiffly even.
      const time = bar * BAR + (half * BEAT) / 2 + random() * 0.012;
      const note = pluck(tones[step], 2.6, 0.34 + 0.16 * accent + random() * 0.06, bar * 8 + half + 1);
      loop.add(note, time, accent * (0.9 + random() * 0.2));
    });
  }
}

function ground(loop: Loop): void {
  for (let bar = 0; bar < BARS; bar += 2) loop.add(drone(38, BAR * 2, bar + 1), bar * BAR, 0.5);
  CHORDS.forEach(({ root }, bar) => {
    // Roots above 50 go down an octave, F from 53 to 41 and Gm from 55 to 43, which keeps the
    // ground low. Each tone starts 0.6 seconds before its bar, so the first one is added at a
    // negative time.
    loop.add(drone(root > 50 ? root - 12 : root, BAR, bar + 50), bar * BAR - 0.6, 0.42);
  });
}

function singers(loop: Loop): void {
  for (let bar = 0; bar < BARS; bar++) {
    const part = partOf(bar);
    if (CHOIR[part] === 0) continue;
    CHORDS[bar].sung.forEach((note, voice) => {
      // Only the third part doubles each voice an octave higher, at 0.3 of its loudness.
      const all = part === 2 ? [note, note + 12] : [note];
      all.forEach((sung, octave) => {
        const gain = CHOIR[part] * (octave === 1 ? 0.3 : 1);
        loop.add(choir(sung, BAR, OPEN[part], bar * 10 + voice * 2 + octave + 1), bar * BAR - 0.5, gain);
      });
    });
  }
}

function melody(loop: Loop): void {
  for (const [bar, ...notes] of MELODY) {
    // Phrases run on over the bar lines from here: the one at bar 8 has 16 beats and ends where
    // bar 12 begins.
    let time = bar * BAR;
    notes.forEach(([note, beats], at) => {
      if (note > 0)
        loop.add(bowed(note, beats * BEAT - 0.06, bar * 16 + at + 1), time - 0.05, partOf(bar) === 2 ? 1 : 0.85);
      // Rests must move the time on too, or the notes after them would come early.
      time += beats * BEAT;
    });
  }
}

function beats(loop: Loop): void {
  for (let bar = 0; bar < BARS; bar++) {
    // The first bars leave every second one silent.
    if (bar < 4 && bar % 2 === 1) continue;
    DRUM[partOf(bar)].forEach(([beat, strength], at) => {
      loop.add(drum(strength, bar * 8 + at + 1), bar * BAR + beat * BEAT, strength);
    });
  }
}

function bells(loop: Loop): void {
  for (const [bar, beat, note] of [
    [0, 0, 86],
    [2, 2, 81],
    [4, 0, 86],
    [7, 2, 85],
    [16, 0, 89],
    [20, 0, 93],
    [24, 0, 86],
    [29, 2, 81],
    [31, 2, 88],
  ]) {
    loop.add(glass(note, 4), bar * BAR + beat * BEAT, 1);
  }
}

/** Wood that cracks in the fire, far apart. */
function embers(loop: Loop): void {
  const random = randomFrom(99);
  // The next crack follows after 0.25 to 1.95 seconds, and each lasts only 4 to 14 milliseconds.
  for (let time = 0; time < SECONDS; time += 0.25 + random() * 1.7) {
    const crack = new Float32Array(Math.round((0.004 + random() * 0.01) * RATE));
    for (let i = 0; i < crack.length; i++) crack[i] = (random() * 2 - 1) * (1 - i / crack.length) ** 3;
    loop.add(crack, time, 0.3 + random() * 0.7);
  }
}

/** How loud everybody is directly, and how much of it goes into the hall: what rings more stands further away. */
const PLAYERS: [play: (loop: Loop) => void, direct: number, hall: number][] = [
  [strings, 0.42, 0.13],
  [ground, 0.16, 0.03],
  [singers, 0.04, 0.068],
  [melody, 0.065, 0.06],
  [beats, 0.34, 0.1],
  [bells, 0.01, 0.04],
  [embers, 0.1, 0.03],
];

/** The night watch by the last fire. */
const music: Recipe = () => {
  const mixed = new Loop(SECONDS);
  const sent = new Loop(SECONDS);
  for (const [play, direct, toHall] of PLAYERS) {
    const loop = new Loop(SECONDS);
    play(loop);
    mixed.add(loop.samples, 0, direct);
    sent.add(loop.samples, 0.03, toHall);
  }
  mixed.add(hall(sent.samples, 3.4), 0, 1);
  // This comes after the hall, which changes the peak of the sum; -4 decibels is about 0.63 of
  // full scale.
  normalise(mixed.samples, -4);
  return { BGM: { kind: "sound", samples: mixed.samples, sampleRate: RATE, seamless: true } };
};

export default music;
