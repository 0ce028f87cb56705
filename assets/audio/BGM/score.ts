/** The piece: 32 bars of four beats in D minor, in four parts. Notes are numbered in half tones, 60 is the middle C. */
export const BEAT = 0.75;
export const BARS = 32;

interface Chord {
  root: number;
  third: number;
  fifth: number;
  /** As the choir sings it: close together, so that it hardly moves from chord to chord. */
  sung: readonly number[];
}

const Dm: Chord = { root: 50, third: 3, fifth: 7, sung: [57, 62, 65] };
const F: Chord = { root: 53, third: 4, fifth: 7, sung: [57, 60, 65] };
const Bb: Chord = { root: 46, third: 4, fifth: 7, sung: [58, 62, 65] };
const C: Chord = { root: 48, third: 4, fifth: 7, sung: [55, 60, 64] };
const Gm: Chord = { root: 55, third: 3, fifth: 7, sung: [55, 58, 62] };
const A: Chord = { root: 45, third: 4, fifth: 7, sung: [57, 61, 64] };
const Asus: Chord = { root: 45, third: 5, fifth: 7, sung: [57, 62, 64] };

// biome-ignore format: one part of the piece in each line
export const CHORDS: readonly Chord[] = [
  Dm, Dm, Bb, F, Gm, Dm, C, A,
  Dm, F, Bb, C, Gm, Bb, Asus, A,
  Bb, C, Dm, Dm, Bb, C, F, A,
  Dm, C, Bb, F, Gm, Dm, Asus, A,
];

/** Steps on the ladder of a chord's tones for the eight half beats of a bar; -1 rests. */
const SPARSE = [0, -1, 2, 3, -1, 4, 3, -1];
const ROCKING = [0, 1, 2, 3, 4, 3, 2, 1];
const RISING = [0, 2, 3, 4, 5, 4, 3, 2];
const FLOWING = [0, 1, 3, 2, 4, 3, 5, 4];
const ENDING = [0, 1, 2, 3, 4, -1, -1, -1];

// biome-ignore format: one part of the piece in each line
export const FIGURES: readonly (readonly number[])[] = [
  SPARSE, SPARSE, SPARSE, SPARSE, ROCKING, ROCKING, ROCKING, ENDING,
  RISING, ROCKING, RISING, ROCKING, RISING, ROCKING, SPARSE, ENDING,
  FLOWING, FLOWING, RISING, RISING, FLOWING, FLOWING, RISING, ENDING,
  RISING, ROCKING, RISING, ROCKING, SPARSE, SPARSE, SPARSE, ENDING,
];

/** The ladder: open below, the third only from the second octave on. */
export function ladder({ root, third, fifth }: Chord): number[] {
  return [root, root + fifth, root + 12, root + 12 + third, root + 12 + fifth, root + 24, root + 24 + third];
}

/** Bar from 0, then pairs of note and beats; 0 rests. */
export const MELODY: readonly [bar: number, ...notes: [note: number, beats: number][]][] = [
  [8, [69, 3], [67, 1], [65, 2], [64, 1], [65, 1], [62, 3], [65, 1], [67, 3], [64, 1]],
  [12, [70, 2], [69, 1], [67, 1], [65, 2], [62, 2], [64, 3], [65, 0.5], [64, 0.5], [61, 3.5]],
  [16, [74, 2], [72, 1], [70, 1], [72, 2], [67, 2], [69, 3], [70, 0.5], [69, 0.5], [65, 2.5], [0, 0.5], [69, 1]],
  [20, [74, 2], [77, 2], [76, 2], [72, 2], [72, 3], [70, 1], [69, 3.5]],
  [24, [69, 3], [67, 1], [64, 2], [67, 2], [65, 3], [62, 1], [60, 3], [62, 1]],
  [28, [62, 2], [67, 2], [65, 3], [64, 1], [62, 3], [64, 1], [61, 3]],
];

/** Beats of the drum in a bar, with their strength, by part: it comes late and goes early. */
export const DRUM: readonly (readonly [beat: number, strength: number][])[] = [
  [[0, 0.7]],
  [
    [0, 0.85],
    [2.5, 0.4],
  ],
  [
    [0, 1],
    [1.5, 0.4],
    [2, 0.7],
    [3.5, 0.5],
  ],
  [
    [0, 0.75],
    [2.5, 0.35],
  ],
];
