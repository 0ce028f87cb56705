/*
 * Makes the sounds of fighting: skills, the attacks of monsters, deaths and falls. Three helpers
 * return plain layer descriptions for moving air, ringing metal and heavy impacts, and the recipe
 * combines them with single layers, shifting them in time to tell a small story such as swing,
 * then hit. Effect adds the layers up, while cry shapes a voice by itself; both end in the same
 * finishing step. As no sound here asks for a peak of its own, all of them end at the common
 * level, and a gain only weighs a layer against the others in the same effect.
 */
import { effect, type Layer } from "#art/sound/layers";
import { cry } from "#art/sound/voice";
import type { Recipe } from "#recipe";

/** A blade through the air. */
function whoosh(at: number, length: number, highest: number, gain = 1): Layer {
  // The band climbs to its highest point halfway and sinks again, as when a blade passes by: 2400
  // gives 720, 2400 and 1080 hertz. The steps between are ratios, so no value in a way may be
  // zero.
  const way = [highest * 0.3, highest, highest * 0.45];
  return {
    wave: "noise",
    at,
    length,
    gain,
    attack: length * 0.4,
    decay: 1.6,
    filter: { kind: "band", at: way, resonance: 1.8 },
  };
}

/** Steel that rings on: overtones that are no multiples of each other. */
function steel(at: number, pitch: number, length: number, gain = 1): Layer[] {
  // Higher overtones are softer and die sooner. With a length and gain of 1, the first lasts 1
  // second at 0.6, while the fifth lasts 0.48 seconds at about 0.18. The factor for the length
  // would reach zero at a ninth overtone, so the list can't grow freely.
  return [1, 1.59, 2.38, 3.31, 4.67].map((ratio, nth) => ({
    wave: "sine" as const,
    at,
    pitch: pitch * ratio,
    length: length * (1 - nth * 0.13),
    gain: (gain * 0.6) / (1 + nth * 0.6),
    decay: 3.5,
  }));
}

/** Something heavy meets stone; the knock above the weight is what small speakers play. */
function thud(at: number, pitch: number, length: number, gain = 1): Layer[] {
  // Three layers start together: a sinking sine as the weight, a shorter triangle as the knock,
  // and a burst of noise as the grit. A pitch of 62 drops from about 149 through 62 to 50 hertz,
  // with the knock going from 310 to 161. The noise is capped at 0.16 seconds, so a long thud gets
  // a longer boom but no long hiss.
  return [
    { wave: "sine", at, pitch: [pitch * 2.4, pitch, pitch * 0.8], length, gain: gain * 0.8, decay: 2.5 },
    { wave: "triangle", at, pitch: [pitch * 5, pitch * 2.6], length: length * 0.45, gain: gain * 0.5, decay: 3 },
    {
      wave: "noise",
      at,
      length: Math.min(0.16, length * 0.6),
      gain: gain * 1.5,
      decay: 3,
      filter: { kind: "band", at: [1500, 380], resonance: 0.9 },
    },
  ];
}

/**
 * The first number of an effect is the length of its buffer, and it does not grow: whatever a
 * layer or the room would play beyond it is cut off. A layer therefore has to fit with its start
 * included, as in skill_1006, where the thud begins at 0.28, lasts 0.5 and ends at 0.78 of 0.8
 * seconds. The random numbers of a layer depend on its place in the list, so putting a new layer
 * in front also changes the noise of those behind it. In skill_1008 six whooshes start 0.11
 * seconds apart but last 0.2, so they overlap into one whirl.
 */
const fight: Recipe = () => ({
  // Skills, in the order of the table.
  skill_1001: effect(0.15, [whoosh(0, 0.15, 2400)]),
  skill_1002: effect(
    0.7,
    [
      { wave: "noise", length: 0.05, gain: 0.5, decay: 2, filter: { kind: "high", at: 1800 } },
      {
        wave: "noise",
        at: 0.03,
        length: 0.16,
        gain: 0.9,
        decay: 3,
        filter: { kind: "band", at: [3200, 700], resonance: 0.8 },
      },
      {
        wave: "noise",
        at: 0.06,
        length: 0.62,
        gain: 2.6,
        decay: 1.8,
        filter: { kind: "low", at: [900, 160] },
        shake: [17, 0.5],
      },
      { wave: "square", length: 0.1, pitch: [1900, 240], gain: 0.25, decay: 3 },
    ],
    { room: 0.3 },
  ),
  skill_1003: effect(0.5, [whoosh(0, 0.2, 3400, 0.9), ...steel(0.07, 1320, 0.42, 0.6)]),
  skill_1004: effect(
    0.8,
    [523.25, 659.26, 783.99, 1046.5].flatMap((pitch, at): Layer[] => [
      { wave: "sine", at: at * 0.08, pitch, length: 0.55, gain: 0.6, attack: 0.006, decay: 3 },
      { wave: "sine", at: at * 0.08, pitch: pitch * 3, length: 0.24, gain: 0.14, decay: 4 },
    ]),
    { room: 0.5 },
  ),
  skill_1005: effect(
    0.7,
    [
      {
        wave: "saw",
        pitch: [110, 220],
        length: 0.7,
        gain: 0.5,
        attack: 0.45,
        decay: 0.7,
        filter: { kind: "low", at: [300, 2600], resonance: 2 },
      },
      {
        wave: "saw",
        pitch: [166, 331],
        length: 0.7,
        gain: 0.4,
        attack: 0.45,
        decay: 0.7,
        filter: { kind: "low", at: [300, 2600], resonance: 2 },
      },
      {
        wave: "noise",
        length: 0.66,
        gain: 0.3,
        attack: 0.45,
        decay: 0.8,
        filter: { kind: "band", at: [700, 5200], resonance: 2 },
      },
    ],
    { room: 0.3 },
  ),
  skill_1006: effect(0.8, [
    { wave: "sine", pitch: [1900, 520], length: 0.3, gain: 0.16, attack: 0.1, decay: 0.8 },
    whoosh(0, 0.3, 1800, 0.5),
    ...thud(0.28, 62, 0.5, 1.2),
    ...steel(0.28, 640, 0.32, 0.25),
  ]),
  skill_1008: effect(
    0.8,
    Array.from({ length: 6 }, (_, turn) => whoosh(turn * 0.11, 0.2, 2000 + turn * 180, 0.9 - turn * 0.07)),
  ),
  skill_1010: effect(0.3, [whoosh(0, 0.15, 3000), whoosh(0.12, 0.17, 3800)]),
  skill_1011: effect(0.45, [
    whoosh(0, 0.13, 4200, 0.8),
    ...steel(0.05, 1760, 0.2, 0.35),
    whoosh(0.14, 0.15, 5000, 0.9),
    ...steel(0.2, 2090, 0.25, 0.4),
    ...thud(0.2, 90, 0.2, 0.7),
  ]),
  skill_1012: cry({
    length: 0.7,
    pitch: [120, 185, 170, 105],
    from: [520, 950, 2400],
    to: [720, 1180, 2600],
    breath: 0.3,
    growl: 34,
    attack: 0.05,
  }),
  skill_1013: effect(0.55, [...steel(0, 520, 0.55, 1), ...thud(0, 140, 0.12, 0.7)], { room: 0.25 }),

  monster_hit: effect(0.2, [...thud(0, 96, 0.2), whoosh(0, 0.09, 1400, 0.5)]),
  monster_shot: effect(0.3, [
    {
      wave: "noise",
      length: 0.3,
      gain: 0.9,
      attack: 0.03,
      decay: 2,
      filter: { kind: "band", at: [5200, 1600], resonance: 1.4 },
    },
    { wave: "saw", pitch: [420, 150], length: 0.2, gain: 0.3, decay: 2, filter: { kind: "low", at: [1800, 500] } },
  ]),
  boss_slam: effect(0.6, [
    ...thud(0, 44, 0.6, 1.3),
    {
      wave: "noise",
      at: 0.02,
      length: 0.56,
      gain: 0.8,
      decay: 2,
      filter: { kind: "low", at: [900, 200] },
      shake: [23, 0.6],
    },
    { wave: "noise", at: 0.05, length: 0.3, gain: 0.2, decay: 3, filter: { kind: "band", at: [2600, 900] } },
  ]),

  // Cries of the hero, a minion, an elite, a boss and an angel.
  death1: cry({ length: 0.6, pitch: [210, 240, 150, 95], from: [760, 1250, 2600], to: [430, 900, 2300], breath: 0.3 }),
  death2: cry({
    length: 0.4,
    pitch: [520, 760, 380],
    from: [900, 2300, 3600],
    to: [600, 1500, 3000],
    breath: 0.2,
    growl: 58,
  }),
  death3: cry({
    length: 0.6,
    pitch: [680, 900, 610, 260],
    from: [1100, 1900, 3800],
    to: [520, 1300, 2800],
    breath: 0.42,
    growl: 44,
  }),
  death4: cry({
    length: 0.9,
    pitch: [86, 112, 74, 42],
    from: [420, 820, 1900],
    to: [260, 560, 1500],
    breath: 0.34,
    growl: 27,
    attack: 0.05,
  }),
  death5: effect(
    0.9,
    [
      ...[880, 1174.66, 1396.91].map(
        (pitch): Layer => ({
          wave: "sine",
          pitch: [pitch, pitch * 0.97, pitch * 0.62],
          length: 0.9,
          gain: 0.34,
          attack: 0.05,
          decay: 1.4,
          shake: [6.5, 0.3],
        }),
      ),
      ...thud(0.34, 120, 0.26, 0.5),
      {
        wave: "noise",
        at: 0.34,
        length: 0.4,
        gain: 0.34,
        decay: 2.5,
        filter: { kind: "band", at: [3200, 900], resonance: 1.2 },
        shake: [31, 0.8],
      },
    ],
    { room: 0.5 },
  ),

  fall1: effect(0.2, thud(0, 88, 0.2)),
  fall2: effect(0.5, [...thud(0, 48, 0.5, 1.2), ...thud(0.13, 60, 0.3, 0.4)]),
});

export default fight;
