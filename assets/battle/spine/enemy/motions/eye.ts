/*
 * Holds the keyframes of a winged ball. No key moves root: the body joint carries the flight, the
 * ramming and the fall, with the wings and the two trailing limbs set around it. The loops put
 * their keys at even steps and have none at the full length, where they meet key 0 again.
 */
import type { Pose } from "#art/figure";
import type { Motion } from "#art/motion";

/**
 * Also the pose in which the ramming blow starts and ends.
 */
const WINGS_UP: Pose = { "wing-r": 22, "wing-l": 20 };
/**
 * Paired in idle with the higher body, y -10 against 8, so the downstroke seems to carry the ball.
 */
const WINGS_DOWN: Pose = { "wing-r": -42, "wing-l": -38 };

/** Two slow beats of the wings; each lifts the ball a little. */
const idle: Motion = {
  length: 1.6,
  loop: true,
  lag: { head: 0.08, hat: 0.05, "leg-r": 0.14, "leg-l": 0.2, "wing-l": 0.04 },
  keys: [
    [0, { ...WINGS_UP, body: { y: 8, r: 1 }, "leg-r": -10, "leg-l": -8 }],
    [0.4, { ...WINGS_DOWN, body: { y: -10, r: -2 }, "leg-r": 10, "leg-l": 12 }],
    [0.8, { ...WINGS_UP, body: { y: 8, r: 1 }, head: { x: -3 }, "leg-r": -10, "leg-l": -8 }],
    [1.2, { ...WINGS_DOWN, body: { y: -10, r: -2 }, "leg-r": 10, "leg-l": 12 }],
  ],
};

/**
 * One beat in a loop, with the downstroke exactly halfway.
 */
const run: Motion = {
  length: 0.56,
  loop: true,
  lag: { "leg-r": 0.06, "leg-l": 0.08, "wing-l": 0.02 },
  keys: [
    [0, { "wing-r": 40, "wing-l": 38, body: { r: 14, y: 10 }, "leg-r": 30, "leg-l": 34 }],
    [0.28, { "wing-r": -40, "wing-l": -38, body: { r: 18, y: -14 }, "leg-r": 48, "leg-l": 52 }],
  ],
};

/** It draws back, stares, and rams. */
const normalA: Motion = {
  length: 0.6,
  event: 0.26,
  lag: { "leg-r": 0.04, "leg-l": 0.05 },
  keys: [
    [0, WINGS_UP],
    [
      0.16,
      { body: { r: -16, x: -44, y: -18, sx: 0.95, sy: 1.04 }, "wing-r": 46, "wing-l": 42, "leg-r": 20, "leg-l": 20 },
      "out",
    ],
    [
      0.26,
      { body: { r: 14, x: 74, y: 28, sx: 1.1, sy: 0.93 }, "wing-r": -34, "wing-l": -30, "leg-r": -40, "leg-l": -34 },
      "in",
    ],
    [
      0.34,
      { body: { r: 4, x: 60, y: 22, sx: 0.95, sy: 1.04 }, "wing-r": -44, "wing-l": -40, "leg-r": 24, "leg-l": 26 },
      "out",
    ],
    [0.6, WINGS_UP, "soft"],
  ],
};

/**
 * Its body is replaced whole in three of the four keys that use it, so the scales of 1 matter just
 * at 0.98, where it stands unchanged. The roll runs through r: 20, 44, 64, 68.
 */
const FALLEN: Pose = {
  body: { r: 64, x: -36, y: 104, sx: 1, sy: 1 },
  "wing-r": -64,
  "wing-l": -100,
  "leg-r": 30,
  "leg-l": 40,
};

/** The wings fail; the ball drops, bounces and rolls on to its side. */
const died: Motion = {
  length: 1.2,
  event: 0.7,
  fadeOut: 0.22,
  keys: [
    [0, { body: { r: -22, x: -12, y: -6 }, "wing-r": 40, "wing-l": 44, "leg-r": -30, "leg-l": -30 }],
    [0.34, { body: { r: -34, x: -26, y: -44 }, "wing-r": 60, "wing-l": 64, "leg-r": 20, "leg-l": 24 }, "out"],
    [0.7, { ...FALLEN, body: { r: 20, x: -30, y: 108, sx: 1.08, sy: 0.88 }, "wing-r": 20, "wing-l": 10 }, "in"],
    [0.84, { ...FALLEN, body: { r: 44, x: -34, y: 74 }, "wing-r": -20, "wing-l": -40 }, "out"],
    [0.98, FALLEN, "in"],
    [1.2, { ...FALLEN, body: { r: 68, x: -30, y: 104 }, "wing-r": -70 }, "out"],
  ],
};

/**
 * The death hits the ground at 0.7, on its event, squashed to 1.08 by 0.88.
 */
export const EYE: Record<string, Motion> = { idle, run, died, normalA };
