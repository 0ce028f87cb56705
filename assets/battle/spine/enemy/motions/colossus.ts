/*
 * Holds the keyframes of a heavy figure with a hammer, who strikes with the bare left arm or, in
 * the long blow, with the hammer in the right. The run is not finished as written: its keys leave
 * out the legs and pass through withGait together with the gait settings, while the blows set the
 * legs in their own keys. The death builds its last poses with a function, since they differ in
 * just two numbers. In the hammer blow the arc comes at 0.465, between the raised pose at 0.41 and
 * the event at 0.5, so all three must move together when the blow is retimed.
 */
import type { Pose } from "#art/figure";
import { type Gait, withGait } from "#art/gait";
import type { Motion } from "#art/motion";

/** The hammer hangs before him, just above the ground. */
const STAND: Pose = { "weapon-r": 82, "arm-r": -2, "arm-l": 6 };

/**
 * Goes to withGait along with the keys of run, which name no leg. Those keys stand a quarter of
 * the loop apart, 0.16 of 0.64. The body repeats after two of them, high at 0 and 0.32 and low at
 * 0.16 and 0.48, while the arms need the whole loop to swing forth and back. So the body sinks
 * twice in one loop, once for either foot, and a new length needs all four times scaled with it.
 */
const GAIT: Gait = {
  figure: "colossus",
  speed: 536,
  stance: 0.48,
  lift: 34,
  rigid: { length: 190, heel: 60, toe: 104 },
};

/** Slow breath of a furnace. */
const idle: Motion = {
  length: 1.6,
  loop: true,
  lag: { head: 0.12, hat: 0.12, "arm-r": 0.12, "arm-l": 0.16, "weapon-r": 0.2 },
  keys: [
    [0, { ...STAND, body: { y: 6, sy: 0.985, sx: 1.012 }, head: { r: 2, y: 3 } }],
    [
      0.8,
      {
        ...STAND,
        body: { y: -3, sy: 1.014, sx: 1.004 },
        head: { r: -2, y: -2 },
        "arm-r": 3,
        "arm-l": 0,
        "weapon-r": 79,
      },
    ],
  ],
};

/** Every step is a stamp. */
const run = withGait(GAIT, {
  length: 0.64,
  loop: true,
  lag: { head: 0.04, hat: 0.04, "weapon-r": 0.05 },
  keys: [
    [0, { body: { r: 9, y: -6 }, head: -5, "arm-r": 20, "arm-l": -26, "weapon-r": 74 }],
    [0.16, { body: { r: 11, y: 12, sy: 0.98 }, head: -2, "arm-r": 4, "arm-l": -4, "weapon-r": 82 }],
    [0.32, { body: { r: 9, y: -6 }, head: -5, "arm-r": -18, "arm-l": 22, "weapon-r": 88 }],
    [0.48, { body: { r: 11, y: 12, sy: 0.98 }, head: -2, "arm-r": 4, "arm-l": -4, "weapon-r": 82 }],
  ],
});

/** A blow with the bare fist. */
const normalA: Motion = {
  length: 0.6,
  event: 0.26,
  lag: { head: 0.02 },
  keys: [
    [0, STAND],
    [
      0.15,
      {
        root: { x: -10 },
        body: { r: -11, y: 4 },
        head: 6,
        "arm-l": 52,
        "arm-r": -10,
        "weapon-r": 82,
        "leg-r": 6,
        "leg-l": -8,
      },
      "out",
    ],
    [
      0.26,
      {
        root: { x: 30, y: 4 },
        body: { r: 15, x: 14, y: 6 },
        head: -9,
        "arm-l": -84,
        "arm-r": 26,
        "weapon-r": 72,
        "leg-r": 16,
        "leg-l": -16,
      },
      "in",
    ],
    [
      0.36,
      {
        root: { x: 32, y: 4 },
        body: { r: 16, x: 16, y: 8 },
        head: -10,
        "arm-l": -70,
        "arm-r": 28,
        "weapon-r": 70,
        "leg-r": 16,
        "leg-l": -16,
      },
      "out",
    ],
    [0.6, STAND, "soft"],
  ],
};

/** The hammer: up with all his might, a moment of stillness, and down on everybody. */
const skill: Motion = {
  length: 1,
  event: 0.5,
  arc: { at: 0.465, x: 30, y: 10, size: 1.1 },
  lag: { head: 0.02, hat: 0.02 },
  keys: [
    [0, STAND],
    [
      0.14,
      { root: { sy: 0.95, sx: 1.03 }, body: { r: 10, y: 10 }, head: 4, "arm-r": -60, "weapon-r": 104, "arm-l": -20 },
      "out",
    ],
    [
      0.32,
      {
        root: { x: -18, sy: 1.04, sx: 0.98 },
        body: { r: -16, y: -6 },
        head: 8,
        "arm-r": -168,
        "weapon-r": 136,
        "arm-l": -60,
        "leg-r": 6,
        "leg-l": -12,
      },
      "soft",
    ],
    [
      0.41,
      {
        root: { x: -22, sy: 1.05, sx: 0.98 },
        body: { r: -18, y: -8 },
        head: 9,
        "arm-r": -174,
        "weapon-r": 134,
        "arm-l": -64,
        "leg-r": 6,
        "leg-l": -13,
      },
      "out",
    ],
    [
      0.5,
      {
        root: { x: 36, y: 8, sy: 0.94, sx: 1.04 },
        body: { r: 24, x: 18, y: 14 },
        head: -14,
        "arm-r": -66,
        "weapon-r": 166,
        "arm-l": 40,
        "leg-r": 20,
        "leg-l": -20,
      },
      "in",
    ],
    [
      0.58,
      {
        root: { x: 36, y: 6, sy: 1.01 },
        body: { r: 21, x: 18, y: 8 },
        head: -10,
        "arm-r": -70,
        "weapon-r": 162,
        "arm-l": 34,
        "leg-r": 20,
        "leg-l": -20,
      },
      "out",
    ],
    [
      0.72,
      {
        root: { x: 34, y: 6 },
        body: { r: 22, x: 18, y: 10 },
        head: -12,
        "arm-r": -66,
        "weapon-r": 166,
        "arm-l": 36,
        "leg-r": 20,
        "leg-l": -20,
      },
      "soft",
    ],
    [0.86, { ...STAND, body: { r: 6, y: 6 }, "arm-r": -40, "weapon-r": 104 }, "soft"],
    [1, STAND, "soft"],
  ],
};

/** On the ground, legs before him. @param lift above the ground; @param bow of the trunk */
const seated = (lift: number, bow: number): Pose => ({
  root: { x: -70, y: -lift },
  body: { r: bow, y: 104 },
  head: { r: bow * 1.2, y: Math.max(0, bow) },
  "leg-r": { r: -84, y: 122 },
  "leg-l": { r: -78, y: 112 },
  "arm-r": 14 - bow,
  "weapon-r": 58,
  "arm-l": -26 - bow,
});

/** He reels and caves in where he stands: stretched out, he would leave the screen. */
const died: Motion = {
  length: 1.2,
  event: 0.7,
  fadeOut: 0.22,
  keys: [
    [0, { root: { x: -8 }, body: -10, head: -14, "arm-r": 20, "weapon-r": 78, "arm-l": -40 }],
    [
      0.34,
      { root: { x: -30, sy: 1.03 }, body: -15, head: -24, "arm-r": 44, "weapon-r": 84, "arm-l": -96, "leg-l": -22 },
      "out",
    ],
    [0.7, seated(0, -10), "in"],
    [0.8, seated(22, 4), "out"],
    [0.9, seated(0, 16), "in"],
    [1.2, seated(0, 24), "out"],
  ],
};

/**
 * In died the last four keys come from seated, where a smaller y is higher, hence the minus before
 * lift. At 0.7 a bow of -10 turns the head by -12, but its y stays 0, because Math.max stops it
 * from rising off a trunk that leans back. At 0.8 seated(22, 4) lifts the root to -22, sets the
 * head to 4.8 and 4, and the arms to 10 and -30. The bow then grows to 16 and 24 with no lift, so
 * he sinks forward on the ground.
 */
export const COLOSSUS: Record<string, Motion> = { idle, run, died, normalA, skill };
