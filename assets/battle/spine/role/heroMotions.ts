/*
 * Holds the keyframes of the hero: the loops for rest and run, his blows and skills, the roar, and
 * what he does when struck or killed. Most one-off motions go from the resting pose through a
 * windup to a key that falls exactly on the event, then swing out and return to rest. Two of them
 * start already struck instead, and one builds most of its keys with a function that fakes a spin.
 * Poses are shared through object spread, which replaces a joint whole, so an override of root or
 * body must repeat what it wants to keep. A smaller y is higher.
 */
import type { Pose } from "#art/figure";
import { type Gait, withGait } from "#art/gait";
import type { Motion } from "#art/motion";

/** At rest: the sword hangs before him, the wings are folded. Every blow starts and ends here. */
const STAND: Pose = { "arm-r": 12, "weapon-r": 116, "arm-l": -10, "weapon-l": 70, "wing-r": 8, "wing-l": 12 };

/**
 * The figure is the same rig whose joints the recipe gives to the skeleton, so the one gait serves
 * him in all his costumes. The keys of run name neither legs nor shoes and leave them to withGait.
 */
const GAIT: Gait = { figure: "hero-a", speed: 400, stance: 0.42, lift: 26 };

/** Hair and wings come after the body. */
const TRAIL = { head: 0.02, hat: 0.05, "wing-r": 0.05, "wing-l": 0.06 };

/**
 * Two keys half a loop apart make one breath. The second changes the arms, weapons and wings by a
 * few degrees, the right arm from 12 to 16 and its weapon from 116 to 111. The lags spread this
 * small movement out: the body has none, the right arm 0.1 and the weapon in it 0.24. The right
 * wing has a lag and the left none, so the two do not move as one.
 */
const idle: Motion = {
  length: 1.6,
  loop: true,
  lag: { head: 0.12, hat: 0.22, "arm-r": 0.1, "arm-l": 0.16, "weapon-r": 0.24, "weapon-l": 0.24, "wing-r": 0.2 },
  keys: [
    [0, { ...STAND, body: { y: 4, sy: 0.985, sx: 1.01 }, head: { r: 1.5, y: 1 }, hat: 0.8 }],
    [
      0.8,
      {
        ...STAND,
        body: { y: -2, sy: 1.015, sx: 1.005 },
        head: { r: -1, y: -1 },
        hat: -0.8,
        "arm-r": 16,
        "arm-l": -14,
        "weapon-r": 111,
        "weapon-l": 66,
        "wing-r": 0,
        "wing-l": 2,
      },
    ],
  ],
};

/**
 * Four keys, each a quarter of the loop apart. The body, hat and wings are the same at 0 and 0.28
 * and again at 0.14 and 0.42, so they beat twice in a loop, once for either foot. The arms swing
 * just once and against each other: 40 and -56 at 0, then -34 and 38 at 0.28. Whoever changes the
 * length must scale the four times too, or the bounce drifts away from the steps.
 */
const run = withGait(GAIT, {
  length: 0.56,
  loop: true,
  lag: { head: 0.03, hat: 0.07, "weapon-r": 0.03, "weapon-l": 0.03, "wing-r": 0.06, "wing-l": 0.08 },
  keys: [
    [
      0,
      {
        body: { r: 11, y: -4 },
        head: -7,
        hat: -3,
        "arm-r": 40,
        "weapon-r": 62,
        "arm-l": -56,
        "weapon-l": 110,
        "wing-r": -6,
        "wing-l": -4,
      },
    ],
    [
      0.14,
      {
        body: { r: 12, y: 8 },
        head: -5,
        hat: 4,
        "arm-r": 8,
        "weapon-r": 88,
        "arm-l": -10,
        "weapon-l": 90,
        "wing-r": 14,
        "wing-l": 18,
      },
    ],
    [
      0.28,
      {
        body: { r: 11, y: -4 },
        head: -7,
        hat: -3,
        "arm-r": -34,
        "weapon-r": 120,
        "arm-l": 38,
        "weapon-l": 60,
        "wing-r": -6,
        "wing-l": -4,
      },
    ],
    [
      0.42,
      {
        body: { r: 12, y: 8 },
        head: -5,
        hat: 4,
        "arm-r": 4,
        "weapon-r": 92,
        "arm-l": -8,
        "weapon-l": 84,
        "wing-r": 14,
        "wing-l": 18,
      },
    ],
  ],
});

/** A cut from above: he leans back, steps in, and the blade runs on after the blow. */
const normalA: Motion = {
  length: 0.6,
  event: 0.26,
  lag: TRAIL,
  arc: { at: 0.235, x: -34, size: 0.96 },
  keys: [
    [0, STAND],
    [0.08, { ...STAND, body: { r: -4, y: 6 }, "arm-r": -60, "weapon-r": 118 }, "soft"],
    [
      0.17,
      {
        root: { x: -8 },
        body: { r: -14, x: -4 },
        head: 9,
        "leg-r": 10,
        "shoe-r": -8,
        "leg-l": -14,
        "shoe-l": 10,
        "arm-r": -162,
        "weapon-r": 122,
        "arm-l": -46,
        "weapon-l": 80,
        "wing-r": 26,
        "wing-l": 28,
      },
      "out",
    ],
    [
      0.26,
      {
        root: { x: 26, y: 13 },
        body: { r: 15, x: 6 },
        head: -9,
        "leg-r": 30,
        "shoe-r": -8,
        "leg-l": -28,
        "shoe-l": 26,
        "arm-r": -78,
        "weapon-r": 150,
        "arm-l": 40,
        "weapon-l": 70,
        "wing-r": -14,
        "wing-l": -10,
      },
      "in",
    ],
    [
      0.34,
      {
        root: { x: 30, y: 14 },
        body: { r: 19, x: 8, y: 3 },
        head: -11,
        "leg-r": 31,
        "shoe-r": -8,
        "leg-l": -29,
        "shoe-l": 27,
        "arm-r": -44,
        "weapon-r": 164,
        "arm-l": 48,
        "weapon-l": 66,
        "wing-r": -4,
        "wing-l": -2,
      },
      "out",
    ],
    [0.6, STAND, "soft"],
  ],
};

/** The way back: from behind the hip upwards. */
const normalB: Motion = {
  length: 0.6,
  event: 0.26,
  lag: TRAIL,
  arc: { at: 0.235, rising: true, x: -30, y: 6, size: 0.94 },
  keys: [
    [0, STAND],
    [
      0.15,
      {
        root: { x: -4, y: 4 },
        body: { r: 12, x: -6, y: 6 },
        head: -6,
        "leg-r": 14,
        "shoe-r": -6,
        "leg-l": -16,
        "shoe-l": 14,
        "arm-r": 66,
        "weapon-r": 158,
        "arm-l": -64,
        "weapon-l": 96,
        "wing-r": -10,
        "wing-l": -8,
      },
      "out",
    ],
    [
      0.26,
      {
        root: { x: 22, y: 9 },
        body: { r: -4, x: 8 },
        head: 3,
        "leg-r": 26,
        "shoe-r": 4,
        "leg-l": -22,
        "shoe-l": 20,
        "arm-r": -66,
        "weapon-r": 156,
        "arm-l": 34,
        "weapon-l": 60,
        "wing-r": 24,
        "wing-l": 26,
      },
      "in",
    ],
    [
      0.35,
      {
        root: { x: 24, y: 8 },
        body: { r: -10, x: 8, y: -3 },
        head: 7,
        "leg-r": 25,
        "shoe-r": 6,
        "leg-l": -21,
        "shoe-l": 19,
        "arm-r": -116,
        "weapon-r": 146,
        "arm-l": 40,
        "weapon-l": 60,
        "wing-r": 12,
        "wing-l": 14,
      },
      "out",
    ],
    [0.46, { ...STAND, root: { x: 8, y: 3 }, "arm-r": -64, "weapon-r": 124, "leg-r": 8, "leg-l": -8 }, "soft"],
    [0.6, STAND, "soft"],
  ],
};

/**
 * Both arms flung out to opposite sides, -84 and 86. It names no root, because each key that uses
 * it brings its own: turns puts the height and the mirroring there. Anything added under root here
 * would be lost in the spread.
 */
const SPIN: Pose = {
  body: { r: 2, y: -2 },
  "arm-r": -84,
  "weapon-r": 172,
  "arm-l": 86,
  "weapon-l": -160,
  "leg-r": 12,
  "leg-l": -14,
  "shoe-r": 12,
  "shoe-l": 14,
  "wing-r": 30,
  "wing-l": 32,
};

/** Turns on the spot: quick mirroring stands for the half that shows his back. */
function turns(from: number, half: number, count: number): Motion["keys"] {
  // The part of a half turn in which the figure narrows, flips and widens again. It has to stay
  // below half, or the first key of one half turn would fall before the last key of the one before
  // it. With half at 0.09 it is 0.036, which leaves 0.054 at almost full width.
  const flip = half * 0.4;
  // Two half turns make a full one, so count 3 gives 6 steps of four keys, 24 in all. The even
  // number also brings him back to the side he started from: the last step ends with sx at 1. The
  // return type makes the compiler check the entries as keys, and flat then joins the six groups
  // into a single list.
  return Array.from({ length: count * 2 }, (_, at): Motion["keys"] => {
    // The side he faces when this half turn begins. Each one ends on -side, which is where the
    // next begins, so the groups join without a jump.
    const side = at % 2 === 0 ? 1 : -1;
    // The height depends on the step and not on the time within it, so the four keys of a group
    // share one y. With count 3 it runs -14, -19, -22.7, -24, -22.7, -19: he rises to the middle
    // of the spin and sinks again.
    const pose = (sx: number): Pose => ({ ...SPIN, root: { y: -14 - 10 * Math.sin((at / count / 2) * Math.PI), sx } });
    // The moment at which this half turn is complete. With from 0.2 and half 0.09 the first ends
    // at 0.29 and the sixth at 0.74.
    const time = from + half * (at + 1);
    // For the first half turn the keys are 0.254 at 0.9, 0.272 at 0.55, 0.273 at -0.55 and 0.29 at
    // -1. The gap of 0.001 must stay smaller than half of flip, here 0.018, or the third key would
    // pass the fourth. Linear easing keeps the narrowing even on both sides of the flip.
    return [
      [time - flip, pose(side * 0.9), "linear"],
      // The mirroring itself falls between two frames: edge on, he would be a line.
      [time - flip / 2, pose(side * 0.55), "linear"],
      [time - flip / 2 + 0.001, pose(-side * 0.55), "linear"],
      [time, pose(-side), "linear"],
    ];
  }).flat();
}

/**
 * The event falls on the first spinning pose, at 0.2, and not on a final blow. The same 0.2 is
 * passed to turns as its start, so the key, the event and that argument must change together. The
 * generated keys run from 0.254 to 0.74 and have to end before the landing at 0.84. A fourth turn
 * at the same pace would end at 0.92 and put the keys out of order.
 */
const skill: Motion = {
  length: 1,
  event: 0.2,
  keys: [
    [0, STAND],
    [
      0.12,
      {
        ...STAND,
        root: { sy: 0.94, sx: 1.04 },
        body: { r: -10, y: 8 },
        head: 8,
        "arm-r": 62,
        "weapon-r": 150,
        "arm-l": -70,
        "leg-r": 8,
        "leg-l": -10,
      },
      "out",
    ],
    [0.2, { ...SPIN, root: { y: -10 } }, "in"],
    ...turns(0.2, 0.09, 3),
    [0.84, { ...SPIN, root: { y: 6, sy: 0.94, sx: 1.04 }, body: { r: 10, y: 8 }, "arm-r": -46, "arm-l": 50 }, "out"],
    [1, STAND, "soft"],
  ],
};

/** He raises the sword, and lightning answers. */
const skill1: Motion = {
  length: 0.8,
  event: 0.35,
  lag: TRAIL,
  keys: [
    [0, STAND],
    [
      0.16,
      {
        ...STAND,
        root: { sy: 0.93, sx: 1.04 },
        body: { r: 10, y: 10 },
        head: 8,
        "arm-r": -40,
        "weapon-r": 110,
        "arm-l": 20,
        "wing-r": -16,
        "wing-l": -14,
      },
      "out",
    ],
    [
      0.35,
      {
        root: { sy: 1.05, sx: 0.98 },
        body: { r: -7, y: -5 },
        head: -12,
        "leg-r": 6,
        "shoe-r": -6,
        "leg-l": -8,
        "shoe-l": 8,
        "arm-r": -208,
        "weapon-r": 202,
        "arm-l": 26,
        "weapon-l": 90,
        "wing-r": 34,
        "wing-l": 36,
      },
      "in",
    ],
    [
      0.54,
      {
        root: { sy: 1.02, sx: 0.99 },
        body: { r: -5, y: -3 },
        head: -10,
        "leg-r": 6,
        "shoe-r": -6,
        "leg-l": -8,
        "shoe-l": 8,
        "arm-r": -203,
        "weapon-r": 198,
        "arm-l": 22,
        "weapon-l": 88,
        "wing-r": 26,
        "wing-l": 28,
      },
      "over",
    ],
    [0.66, { ...STAND, body: { r: 2, y: 5 }, "arm-r": -70, "weapon-r": 140 }, "soft"],
    [0.8, STAND, "soft"],
  ],
};

/** He gathers himself and throws both arms open: the call for his doubles. */
const skill2: Motion = {
  length: 0.8,
  event: 0.4,
  lag: TRAIL,
  keys: [
    [0, STAND],
    [
      0.2,
      {
        root: { sy: 0.94, sx: 1.03 },
        body: { r: 16, y: 10 },
        head: 12,
        "arm-r": -58,
        "weapon-r": 190,
        "arm-l": -74,
        "weapon-l": 130,
        "wing-r": -22,
        "wing-l": -20,
      },
      "out",
    ],
    [
      0.4,
      {
        root: { sy: 1.05, sx: 1 },
        body: { r: -12, y: -4 },
        head: -14,
        "leg-r": 10,
        "shoe-r": -10,
        "leg-l": -12,
        "shoe-l": 12,
        "arm-r": 72,
        "weapon-r": 176,
        "arm-l": -104,
        "weapon-l": 80,
        "wing-r": 36,
        "wing-l": 40,
      },
      "in",
    ],
    [
      0.56,
      {
        root: { sy: 1.02, sx: 1 },
        body: { r: -9, y: -2 },
        head: -10,
        "leg-r": 10,
        "shoe-r": -10,
        "leg-l": -12,
        "shoe-l": 12,
        "arm-r": 64,
        "weapon-r": 170,
        "arm-l": -96,
        "weapon-l": 80,
        "wing-r": 28,
        "wing-l": 30,
      },
      "over",
    ],
    [0.8, STAND, "soft"],
  ],
};

/** A leap, and the whole weight behind the blade. */
const skill3: Motion = {
  length: 0.9,
  event: 0.5,
  lag: TRAIL,
  arc: { at: 0.47, x: -6, y: -40, size: 1.1 },
  keys: [
    [0, STAND],
    [
      0.16,
      {
        ...STAND,
        root: { sy: 0.88, sx: 1.06 },
        body: { r: 16, y: 14 },
        head: -4,
        "arm-r": 44,
        "weapon-r": 100,
        "arm-l": 30,
        "wing-r": -24,
        "wing-l": -22,
      },
      "out",
    ],
    [
      0.25,
      {
        root: { x: 6, y: -70, sy: 1.08, sx: 0.96 },
        body: { r: 0, y: -4 },
        "leg-r": 22,
        "shoe-r": 30,
        "leg-l": 10,
        "shoe-l": 30,
        "arm-r": -70,
        "weapon-r": 110,
        "arm-l": -60,
        "weapon-l": 90,
        "wing-r": 10,
        "wing-l": 12,
      },
      "in",
    ],
    [
      0.38,
      {
        root: { x: 16, y: -128 },
        body: { r: -18 },
        head: 14,
        "leg-r": 40,
        "shoe-r": 24,
        "leg-l": -34,
        "shoe-l": 30,
        "arm-r": -172,
        "weapon-r": 118,
        "arm-l": -84,
        "weapon-l": 90,
        "wing-r": 40,
        "wing-l": 44,
      },
      "out",
    ],
    [
      0.5,
      {
        root: { x: 42, y: 18, sy: 0.94, sx: 1.04 },
        body: { r: 24, x: 8, y: 6 },
        head: -14,
        "leg-r": 36,
        "shoe-r": -6,
        "leg-l": -34,
        "shoe-l": 32,
        "arm-r": -66,
        "weapon-r": 156,
        "arm-l": 54,
        "weapon-l": 66,
        "wing-r": -10,
        "wing-l": -6,
      },
      "in",
    ],
    [
      0.66,
      {
        root: { x: 42, y: 18 },
        body: { r: 21, x: 8, y: 4 },
        head: -12,
        "leg-r": 36,
        "shoe-r": -6,
        "leg-l": -34,
        "shoe-l": 32,
        "arm-r": -54,
        "weapon-r": 156,
        "arm-l": 50,
        "weapon-l": 66,
        "wing-r": 2,
        "wing-l": 4,
      },
      "over",
    ],
    [0.9, STAND, "soft"],
  ],
};

/**
 * Held from the event at 0.4 until 0.58 in growl. The shaking comes from the three keys after the
 * first, 0.06 apart and linear: root x jumps 3, -3, 2, while the head and the right arm jerk
 * along. Each of them replaces root whole and so gives sy and sx again, without which the stretch
 * of the roar would be gone from those keys.
 */
const ROAR: Pose = {
  root: { sy: 1.05, sx: 1.02 },
  body: { r: -14, y: -4 },
  head: -18,
  "leg-r": 14,
  "shoe-r": -14,
  "leg-l": -16,
  "shoe-l": 16,
  "arm-r": 54,
  "weapon-r": 150,
  "arm-l": -78,
  "weapon-l": 70,
  "wing-r": 38,
  "wing-l": 42,
};

/** A roar that shakes him from head to heel. */
const growl: Motion = {
  length: 0.8,
  event: 0.4,
  lag: TRAIL,
  keys: [
    [0, STAND],
    [
      0.22,
      {
        ...STAND,
        root: { sy: 0.92, sx: 1.04 },
        body: { r: 18, y: 12 },
        head: 14,
        "arm-r": -20,
        "weapon-r": 130,
        "arm-l": -40,
        "wing-r": -20,
        "wing-l": -18,
      },
      "out",
    ],
    [0.4, ROAR, "in"],
    [0.46, { ...ROAR, root: { x: 3, sy: 1.03, sx: 1.02 }, head: -12, "arm-r": 48 }, "linear"],
    [0.52, { ...ROAR, root: { x: -3, sy: 1.05, sx: 1.02 }, head: -19, "arm-r": 56 }, "linear"],
    [0.58, { ...ROAR, root: { x: 2, sy: 1.03, sx: 1.01 }, head: -13, "arm-r": 50 }, "linear"],
    [0.8, STAND, "soft"],
  ],
};

/**
 * The first key of both hit and died, so a blow that kills starts with the same recoil as one that
 * does not. It stands at time 0 with no key of rest before it, and the answer to the blow shows at
 * once.
 */
const STRUCK: Pose = {
  root: { x: -8 },
  body: { r: -14, x: -4 },
  head: -12,
  "arm-r": 34,
  "weapon-r": 90,
  "arm-l": -60,
  "weapon-l": 60,
  "leg-r": 12,
  "shoe-r": -12,
  "leg-l": -12,
  "shoe-l": 12,
  "wing-r": -16,
  "wing-l": -14,
};

/**
 * The shortest motion here, and the one without an event. The recoil deepens until 0.07, root x
 * from -8 to -14 and the body from -14 to -17, and the rest of the time brings him back to the
 * resting pose.
 */
const hit: Motion = {
  length: 0.2,
  keys: [
    [0, STRUCK],
    [0.07, { ...STRUCK, root: { x: -14 }, body: { r: -17, x: -6 } }, "out"],
    [0.2, STAND, "soft"],
  ],
};

/** He reels, goes down backwards and comes to rest after one small bounce. */
const died: Motion = {
  length: 1.2,
  event: 0.7,
  fadeOut: 0.22,
  keys: [
    [0, STRUCK],
    [
      0.3,
      {
        root: { r: -10, x: -24, y: 10, sy: 0.97 },
        body: { r: 12, y: 8 },
        head: 16,
        "arm-r": 24,
        "weapon-r": 120,
        "arm-l": -20,
        "weapon-l": 60,
        "leg-r": -20,
        "shoe-r": 26,
        "leg-l": -26,
        "shoe-l": 30,
        "wing-r": 12,
        "wing-l": 14,
      },
      "out",
    ],
    [
      0.56,
      {
        root: { r: -58, x: -36, y: -22 },
        body: -8,
        head: -16,
        "arm-r": 66,
        "weapon-r": 80,
        "arm-l": -92,
        "weapon-l": 40,
        "leg-r": -18,
        "leg-l": -44,
        "wing-r": -20,
        "wing-l": -16,
      },
      "in",
    ],
    [
      0.7,
      {
        root: { r: -88, x: -64, y: -60 },
        head: 6,
        "arm-r": 20,
        "weapon-r": 150,
        "arm-l": -30,
        "weapon-l": 110,
        "leg-r": -6,
        "leg-l": -28,
        "wing-r": 10,
        "wing-l": 12,
      },
      "in",
    ],
    [
      0.82,
      {
        root: { r: -84, x: -66, y: -74 },
        head: -4,
        "arm-r": 34,
        "weapon-r": 142,
        "arm-l": -44,
        "weapon-l": 110,
        "leg-r": -12,
        "leg-l": -34,
        "wing-r": 4,
        "wing-l": 6,
      },
      "out",
    ],
    [
      0.94,
      {
        root: { r: -88, x: -66, y: -60 },
        head: 6,
        "arm-r": 16,
        "weapon-r": 158,
        "arm-l": -26,
        "weapon-l": 116,
        "leg-r": -4,
        "leg-l": -22,
        "wing-r": 10,
        "wing-l": 12,
      },
      "in",
    ],
    [
      1.2,
      {
        root: { r: -88, x: -66, y: -60 },
        head: 8,
        "arm-r": 14,
        "weapon-r": 160,
        "arm-l": -24,
        "weapon-l": 116,
        "leg-r": -3,
        "leg-l": -20,
        "wing-r": 10,
        "wing-l": 12,
      },
      "out",
    ],
  ],
};

/**
 * The recipe hands this table to the skeleton as its motions, and the names of the constants
 * become the names there. When a motion is retimed, its event has to move with the key it stands
 * on. The blows with an arc have a third time to keep: the arc comes shortly before the event,
 * 0.235 against 0.26 in the two plain cuts and 0.47 against 0.5 in the leap.
 */
export const HERO_MOTIONS: Record<string, Motion> = {
  idle,
  run,
  died,
  normalA,
  normalB,
  skill,
  skill1,
  skill2,
  skill3,
  growl,
  hit,
};
