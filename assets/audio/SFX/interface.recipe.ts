/*
 * Makes the sounds of the interface and of items put on or picked up. Most are short sine tones
 * with a touch of filtered noise, described as layers and rendered by effect. Bell serves both the
 * level-up and the gem, while coins scatters its tones by a random generator with a fixed seed.
 */
import { effect, type Layer } from "#art/sound/layers";
import { randomFrom } from "#art/sound/random";
import type { Recipe } from "#recipe";

/** A struck bell: a tone and its bright, shorter overtones. */
function bell(at: number, pitch: number, length: number, gain = 1): Layer[] {
  // All three tones start together, but the upper ones end at 0.6 and 0.3 of the length, so the
  // strike is bright and the ring is pure. The highest is 5.4 times the pitch and must stay below
  // half the sample rate, which limits the pitch to about 4080 hertz.
  return [
    { wave: "sine", at, pitch, length, gain, decay: 4 },
    { wave: "sine", at, pitch: pitch * 2.76, length: length * 0.6, gain: gain * 0.34, decay: 5 },
    { wave: "sine", at, pitch: pitch * 5.4, length: length * 0.3, gain: gain * 0.16, decay: 5 },
  ];
}

/** Coins and rings: small bells that fall close after each other and bounce. */
function coins(): Layer[] {
  const random = randomFrom(5);
  return Array.from({ length: 11 }, (_, at): Layer[] => {
    // The power widens the gaps from about 28 to 53 milliseconds before the random shift. The last
    // coin starts before 0.5 seconds and so fits the 0.7 of chainarmor. The gains below fall with
    // each coin and would drop below zero after sixteen.
    const time = 0.02 + 0.5 * (at / 11) ** 1.2 + random() * 0.03;
    const pitch = 2600 + random() * 2400;
    return [
      { wave: "sine", at: time, pitch, length: 0.13, gain: 0.7 - at * 0.045, decay: 4 },
      { wave: "sine", at: time, pitch: pitch * 1.53, length: 0.09, gain: 0.4 - at * 0.025, decay: 4 },
      { wave: "noise", at: time, length: 0.012, gain: 0.3, filter: { kind: "high", at: 5000 } },
    ];
  }).flat();
}

/**
 * Only the button sets its own peak: -18 is 12 decibels under the common level, about a quarter of
 * the amplitude. In levelup the four bells start 0.11 seconds apart, and the last ends at 0.95,
 * just inside its second.
 */
const interfaceSounds: Recipe = () => ({
  /** It sounds at every touch, so it is hardly there. */
  button: effect(
    0.06,
    [
      { wave: "sine", pitch: [820, 560], length: 0.045, decay: 4 },
      { wave: "triangle", pitch: [1640, 1180], length: 0.02, gain: 0.3, decay: 4 },
      { wave: "noise", length: 0.008, gain: 0.25, filter: { kind: "band", at: 2200 } },
    ],
    { peak: -18 },
  ),
  levelup: effect(
    1,
    [
      ...[293.66, 440, 659.26, 987.77].flatMap((pitch, step) => bell(step * 0.11, pitch, 0.62, 0.8)),
      {
        wave: "saw",
        at: 0.3,
        pitch: 587.33,
        length: 0.68,
        gain: 0.14,
        attack: 0.08,
        filter: { kind: "low", at: [900, 3200] },
      },
      {
        wave: "noise",
        at: 0.32,
        length: 0.66,
        gain: 0.12,
        attack: 0.12,
        decay: 2,
        filter: { kind: "band", at: [5200, 9500], resonance: 3 },
      },
    ],
    { room: 0.5 },
  ),
  belt: effect(0.3, [
    {
      wave: "noise",
      length: 0.12,
      attack: 0.02,
      decay: 2,
      gain: 0.8,
      filter: { kind: "band", at: [420, 1100], resonance: 1.6 },
    },
    {
      wave: "noise",
      at: 0.1,
      length: 0.07,
      attack: 0.01,
      gain: 0.6,
      filter: { kind: "band", at: [900, 500], resonance: 1.6 },
    },
    { wave: "sine", at: 0.15, pitch: 2350, length: 0.1, gain: 0.4, decay: 4 },
    { wave: "sine", at: 0.152, pitch: 3710, length: 0.08, gain: 0.28, decay: 4 },
    { wave: "sine", at: 0.19, pitch: 2780, length: 0.1, gain: 0.24, decay: 4 },
  ]),
  gem: effect(0.4, [...bell(0, 1864.66, 0.4), ...bell(0.035, 2793.83, 0.34, 0.5)], { room: 0.35 }),
  chainarmor: effect(0.7, coins(), { room: 0.3 }),
});

export default interfaceSounds;
