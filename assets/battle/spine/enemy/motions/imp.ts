/*
 * Holds the keyframes of a small, quick figure with a tail. The blow is a leap carried by root: it
 * peaks at y -64 on the event, lands at 0.36, and goes home in a second, lower hop at 0.48, with x
 * running 96, 88, 48 and back to none. That is why its last key eases "in", like a landing, and
 * not "soft". The run leaves the legs to withGait.
 */
import type { Pose } from "#art/figure";
import { type Gait, withGait } from "#art/gait";
import type { Motion } from "#art/motion";

/** Here and in the other figures `wing-r` is whatever trails behind: the imp's tail. */
const STAND: Pose = { "weapon-r": 40, "arm-r": 20, "arm-l": -50 };

/**
 * Given to withGait with the keys of run, which set the body, arms and tail but no leg.
 */
const GAIT: Gait = { figure: "imp", speed: 600, stance: 0.34, lift: 16, rigid: { length: 58, heel: 14, toe: 36 } };

/** A restless bounce; the tail never keeps still. */
const idle: Motion = {
  length: 1.6,
  loop: true,
  lag: { head: 0.1, hat: 0.14, "arm-r": 0.08, "arm-l": 0.14, "weapon-r": 0.16 },
  keys: [
    [0, { ...STAND, body: { y: 5, sy: 0.97, sx: 1.02 }, head: { r: 3, y: 2 }, "wing-r": -14 }],
    [0.4, { ...STAND, body: { y: -2, sy: 1.02 }, head: { r: -2 }, "arm-r": 28, "arm-l": -60, "wing-r": 12 }],
    [0.8, { ...STAND, body: { y: 5, sy: 0.97, sx: 1.02 }, head: { r: -4, y: 2 }, "weapon-r": 34, "wing-r": -14 }],
    [1.2, { ...STAND, body: { y: -2, sy: 1.02 }, head: { r: 2 }, "arm-r": 16, "arm-l": -42, "wing-r": 12 }],
  ],
};

/**
 * The body and the tail repeat after 0.16, half the loop, so they beat twice while the arms swing
 * once. If the length changes, the keys must stay at quarters of it, or the two halves become
 * uneven.
 */
const run = withGait(GAIT, {
  length: 0.32,
  loop: true,
  lag: { head: 0.03, hat: 0.04, "weapon-r": 0.04 },
  keys: [
    [0, { body: { r: 14, y: -8 }, head: -10, "arm-r": 60, "weapon-r": 10, "arm-l": -90, "wing-r": 18 }],
    [0.08, { body: { r: 16, y: 8 }, head: -6, "arm-r": 20, "weapon-r": 40, "arm-l": -50, "wing-r": -10 }],
    [0.16, { body: { r: 14, y: -8 }, head: -10, "arm-r": -30, "weapon-r": 80, "arm-l": 10, "wing-r": 18 }],
    [0.24, { body: { r: 16, y: 8 }, head: -6, "arm-r": 20, "weapon-r": 40, "arm-l": -50, "wing-r": -10 }],
  ],
});

/** He jumps at his victim, bone first. */
const normalA: Motion = {
  length: 0.6,
  event: 0.26,
  lag: { hat: 0.03, "wing-r": 0.05 },
  keys: [
    [0, STAND],
    [
      0.15,
      {
        root: { x: -10, sy: 0.92, sx: 1.05 },
        body: { r: -14, y: 4 },
        head: 10,
        "arm-r": -130,
        "weapon-r": 60,
        "arm-l": -20,
        "leg-r": 8,
        "leg-l": -8,
        "wing-r": -24,
      },
      "out",
    ],
    [
      0.26,
      {
        root: { x: 96, y: -64 },
        body: { r: 22, x: 6 },
        head: -14,
        "arm-r": -88,
        "weapon-r": 140,
        "arm-l": 30,
        "leg-r": 42,
        "leg-l": 20,
        "wing-r": 22,
      },
      "in",
    ],
    [
      0.36,
      {
        root: { x: 88, sy: 0.93, sx: 1.04 },
        body: { r: 20, x: 6, y: 4 },
        head: -10,
        "arm-r": -52,
        "weapon-r": 150,
        "arm-l": 34,
        "leg-r": 22,
        "leg-l": -20,
        "wing-r": 8,
      },
      "out",
    ],
    [0.48, { ...STAND, root: { x: 48, y: -34 }, "leg-r": -16, "leg-l": -24, "wing-r": 20 }, "out"],
    [0.6, STAND, "in"],
  ],
};

/**
 * The root turns a little past a quarter, to -94, after passing -40 in the air at 0.36. In died
 * the bounce at 0.82 lifts it by 14, from -78 to -92, and slides x from -60 to -66. The two keys
 * after it keep -66, so he does not slip back.
 */
const LYING: Pose = {
  root: { r: -94, x: -60, y: -78 },
  head: 8,
  "arm-r": 30,
  "weapon-r": 120,
  "arm-l": -20,
  "leg-l": -24,
};

/** Thrown off his feet, he turns over once in the air. */
const died: Motion = {
  length: 1.2,
  event: 0.7,
  fadeOut: 0.22,
  keys: [
    [0, { root: { x: -6 }, body: -16, head: -14, "arm-r": 50, "weapon-r": 40, "arm-l": -90 }],
    [
      0.36,
      {
        root: { r: -40, x: -40, y: -80 },
        body: -10,
        head: -18,
        "arm-r": 80,
        "arm-l": -110,
        "leg-r": -40,
        "leg-l": -60,
        "wing-r": 30,
      },
      "out",
    ],
    [0.7, LYING, "in"],
    [0.82, { ...LYING, root: { r: -88, x: -66, y: -92 }, head: -6, "leg-r": -14, "leg-l": -40 }, "out"],
    [0.94, { ...LYING, root: { r: -94, x: -66, y: -78 } }, "in"],
    [1.2, { ...LYING, root: { r: -94, x: -66, y: -78 }, head: 10, "leg-l": -18 }, "out"],
  ],
};

/**
 * Each motion is found by the name of its constant. The event of died, at 0.7, is the moment he
 * reaches the ground.
 */
export const IMP: Record<string, Motion> = { idle, run, died, normalA };
