/*
 * Holds the keyframes of a winged figure with a spear: two loops for resting and moving, and two
 * motions that play through once, for a thrust and a death. A key is a time, a pose and often an
 * easing name, and within a motion the times rise from 0 towards its length. The motions share
 * named poses through object spread, which replaces a joint whole, so an override of root or body
 * has to give again each value it wants to keep. Where a motion has an event, it falls exactly on
 * a key, so the two must be retimed together.
 */
import type { Pose } from "#art/figure";
import type { Motion } from "#art/motion";

/** Upright, the spear planted beside her. */
const STAND: Pose = { "arm-r": 14, "weapon-r": -30, "arm-l": -50, "wing-r": 8, "wing-l": 4 };

/** Stone that hardly breathes: only the wings open, and the halo sways behind the head. */
const idle: Motion = {
  length: 1.6,
  loop: true,
  lag: { head: 0.1, hat: 0.3, "arm-l": 0.14, "wing-r": 0.1, "wing-l": 0.16 },
  keys: [
    [0, { ...STAND, body: { y: 3 }, hat: -3 }],
    [
      0.8,
      { ...STAND, body: { y: -5 }, head: -1.5, hat: 3, "arm-l": -56, "weapon-r": -31, "wing-r": -8, "wing-l": -10 },
    ],
  ],
};

/** She glides: no step, one beat of the wings. */
const run: Motion = {
  length: 0.56,
  loop: true,
  lag: { "leg-r": 0.05, "leg-l": 0.07, hat: 0.05, "wing-l": 0.03 },
  keys: [
    [
      0,
      {
        body: { r: 14, y: -16 },
        head: -9,
        hat: 2,
        "leg-r": 14,
        "leg-l": 20,
        "arm-r": 36,
        "weapon-r": 24,
        "arm-l": -74,
        "wing-r": 30,
        "wing-l": 28,
      },
    ],
    [
      0.28,
      {
        body: { r: 16, y: -30 },
        head: -10,
        hat: -2,
        "leg-r": 24,
        "leg-l": 30,
        "arm-r": 30,
        "weapon-r": 30,
        "arm-l": -66,
        "wing-r": -30,
        "wing-l": -28,
      },
    ],
  ],
};

/** One thrust, the whole body behind the point. */
const normalA: Motion = {
  length: 0.6,
  event: 0.26,
  lag: { hat: 0.03, "wing-l": 0.02 },
  keys: [
    [0, STAND],
    [
      0.16,
      {
        root: { x: -14 },
        body: { r: -8, x: -8, y: -4 },
        head: 5,
        "arm-r": 62,
        "weapon-r": 24,
        "arm-l": -92,
        "wing-r": 30,
        "wing-l": 28,
      },
      "out",
    ],
    [
      0.26,
      {
        root: { x: 40 },
        body: { r: 15, x: 10, y: 2 },
        head: -10,
        "leg-r": 14,
        "leg-l": 20,
        "arm-r": -84,
        "weapon-r": 149,
        "arm-l": 30,
        "wing-r": -26,
        "wing-l": -24,
      },
      "in",
    ],
    [
      0.36,
      {
        root: { x: 44 },
        body: { r: 13, x: 8, y: 2 },
        head: -9,
        "leg-r": 8,
        "leg-l": 12,
        "arm-r": -78,
        "weapon-r": 146,
        "arm-l": 24,
        "wing-r": -12,
        "wing-l": -10,
      },
      "out",
    ],
    [0.6, STAND, "soft"],
  ],
};

/**
 * The pose in which the fall ends, shared by the last four keys of died. The root lies almost a
 * quarter turn back. The key at 0.8 replaces root whole, so it repeats r and x beside the new y:
 * -112 against -104 lifts her by 8, and the plain pose at 0.9 drops her again. The last key leaves
 * root alone and lets just the hat and the left arm settle.
 */
const LYING: Pose = {
  root: { r: -88, x: -60, y: -104 },
  head: 4,
  hat: 10,
  "arm-r": 10,
  "weapon-r": 10,
  "arm-l": -30,
  "wing-r": 20,
  "wing-l": 12,
};

/** A statue that topples: stiff, slow, then all at once. */
const died: Motion = {
  length: 1.2,
  event: 0.7,
  fadeOut: 0.22,
  keys: [
    [0, { ...STAND, root: { r: -3 }, body: -8, head: -10, "arm-l": -80, "wing-r": -12, "wing-l": -10 }],
    [
      0.34,
      { ...STAND, root: { r: -12, x: -10 }, body: -4, head: -12, hat: 8, "arm-l": -96, "wing-r": 34, "wing-l": 36 },
      "soft",
    ],
    [0.7, LYING, "in"],
    [0.8, { ...LYING, root: { r: -86, x: -62, y: -112 } }, "out"],
    [0.9, LYING, "in"],
    [1.2, { ...LYING, hat: 16, "arm-l": -24 }, "out"],
  ],
};

/**
 * The names of the constants become the names of the motions, so renaming a constant renames its
 * motion too. The type accepts any set of names, and the compiler will not report one that is left
 * out.
 */
export const ANGEL: Record<string, Motion> = { idle, run, died, normalA };
