/*
 * Holds the keyframes of a figure with a shield on the left arm and an axe on the right. The run
 * gets its legs from withGait, and the other motions that move the legs set them by hand. In the
 * blow shoe-l takes the opposite angle of leg-l, -26 against 26 at the event, so a change to one
 * needs the same change to the other.
 */
import type { Pose } from "#art/figure";
import { type Gait, withGait } from "#art/gait";
import type { Motion } from "#art/motion";

/** Shield before him in the near hand, axe high in the far one. */
const STAND: Pose = { "arm-l": -120, "weapon-l": 122, "arm-r": -30, "weapon-r": 20 };

/**
 * Used by run alone, whose four keys lie 0.115 apart in a loop of 0.46. Changing that length means
 * moving the keys as well.
 */
const GAIT: Gait = { figure: "guard", speed: 600, stance: 0.36, lift: 24 };

/**
 * The shield arm moves from -120 to -125 and the shield from 122 to 130. The shield has the
 * longest lag, 0.2 against 0.1 for its arm, so it swings after the arm.
 */
const idle: Motion = {
  length: 1.6,
  loop: true,
  lag: { head: 0.1, hat: 0.1, "arm-r": 0.12, "weapon-r": 0.16, "arm-l": 0.1, "weapon-l": 0.2 },
  keys: [
    [0, { ...STAND, body: { y: 4, sy: 0.985, sx: 1.01 }, head: { r: 1.5, y: 1 } }],
    [
      0.8,
      {
        ...STAND,
        body: { y: -2, sy: 1.012 },
        head: -1.5,
        "arm-l": -125,
        "weapon-l": 130,
        "arm-r": -34,
        "weapon-r": 23,
      },
    ],
  ],
};

/** A heavy trot behind the shield. */
const run = withGait(GAIT, {
  length: 0.46,
  loop: true,
  lag: { head: 0.03, "weapon-l": 0.05, "weapon-r": 0.03 },
  keys: [
    [0, { body: { r: 10, y: -3 }, head: -7, "arm-r": -52, "weapon-r": 40, "arm-l": -100, "weapon-l": 100 }],
    [0.115, { body: { r: 11, y: 8 }, head: -5, "arm-r": -44, "weapon-r": 32, "arm-l": -114, "weapon-l": 112 }],
    [0.23, { body: { r: 10, y: -3 }, head: -7, "arm-r": -38, "weapon-r": 26, "arm-l": -130, "weapon-l": 120 }],
    [0.345, { body: { r: 11, y: 8 }, head: -5, "arm-r": -44, "weapon-r": 32, "arm-l": -114, "weapon-l": 112 }],
  ],
});

/** The shield opens, the axe comes down over it. */
const normalA: Motion = {
  length: 0.6,
  event: 0.26,
  lag: { head: 0.02 },
  keys: [
    [0, STAND],
    [
      0.16,
      {
        root: { x: -10 },
        body: { r: -13, y: 3 },
        head: 8,
        "leg-r": 8,
        "shoe-r": -8,
        "leg-l": -12,
        "shoe-l": 12,
        "arm-l": -176,
        "weapon-l": 130,
        "arm-r": -6,
        "weapon-r": 0,
      },
      "out",
    ],
    [
      0.26,
      {
        root: { x: 26, y: 10 },
        body: { r: 18, x: 6 },
        head: -11,
        "leg-r": 28,
        "shoe-r": -8,
        "leg-l": -26,
        "shoe-l": 26,
        "arm-l": -92,
        "weapon-l": 178,
        "arm-r": 26,
        "weapon-r": -20,
      },
      "in",
    ],
    [
      0.36,
      {
        root: { x: 28, y: 11 },
        body: { r: 21, x: 7, y: 4 },
        head: -12,
        "leg-r": 29,
        "shoe-r": -8,
        "leg-l": -27,
        "shoe-l": 27,
        "arm-l": -70,
        "weapon-l": 186,
        "arm-r": 30,
        "weapon-r": -24,
      },
      "out",
    ],
    [0.6, STAND, "soft"],
  ],
};

/**
 * Where the fall ends, with the root turned almost a quarter back. The later keys of died start
 * from it and change the root, the head and the left leg.
 */
const LYING: Pose = {
  root: { r: -88, x: -60, y: -92 },
  head: 6,
  "arm-l": -40,
  "weapon-l": 120,
  "arm-r": 10,
  "weapon-r": 6,
  "leg-l": -22,
};

/**
 * He is knocked back, buckles forward at 0.32 and lies at 0.7, on the event. The bounce lifts the
 * root by 10, from -92 to -102, and carries x from -60 to -62. The last two keys repeat -62, since
 * the plain pose would pull him back by 2.
 */
const died: Motion = {
  length: 1.2,
  event: 0.7,
  fadeOut: 0.22,
  keys: [
    [
      0,
      {
        root: { x: -8 },
        body: -14,
        head: -12,
        "arm-l": -150,
        "weapon-l": 120,
        "arm-r": 10,
        "weapon-r": 10,
        "leg-r": 8,
        "leg-l": -10,
      },
    ],
    [
      0.32,
      {
        root: { r: -8, x: -22, y: 8 },
        body: { r: 12, y: 8 },
        head: 16,
        "arm-l": -60,
        "weapon-l": 130,
        "arm-r": 0,
        "leg-r": -16,
        "shoe-r": 22,
        "leg-l": -24,
        "shoe-l": 28,
      },
      "out",
    ],
    [0.7, LYING, "in"],
    [0.82, { ...LYING, root: { r: -85, x: -62, y: -102 }, head: -4, "leg-l": -30 }, "out"],
    [0.94, { ...LYING, root: { r: -88, x: -62, y: -92 } }, "in"],
    [1.2, { ...LYING, root: { r: -88, x: -62, y: -92 }, head: 8, "leg-l": -16 }, "out"],
  ],
};

/**
 * The constants lend their names to the motions, so renaming one changes the name by which it is
 * found.
 */
export const GUARD: Record<string, Motion> = { idle, run, died, normalA };
