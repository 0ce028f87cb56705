import { RATE } from "./layers";

/** Lengths that share no factor, so that the echoes never fall together. */
const DELAYS = [1427, 1777, 2069, 2411, 2749, 3163, 3557, 3943];

/** The sound of a loop in a great stone hall. It runs twice, so that the end rings into the start. */
export function hall(dry: Float32Array, seconds: number, softness = 0.32): Float32Array {
  const lines = DELAYS.map((length) => new Float32Array(length));
  const feedback = DELAYS.map((length) => 10 ** ((-3 * length) / (seconds * RATE)));
  const dulled = new Float32Array(DELAYS.length);
  const places = new Int32Array(DELAYS.length);
  const wet = new Float32Array(dry.length);
  for (let round = 0; round < 2; round++) {
    for (let i = 0; i < dry.length; i++) {
      let sum = 0;
      let heard = 0;
      for (let line = 0; line < lines.length; line++) {
        dulled[line] += (lines[line][places[line]] * feedback[line] - dulled[line]) * (1 - softness);
        sum += dulled[line];
        heard += line % 2 === 0 ? dulled[line] : -dulled[line];
      }
      // Every line hears all others: that is what makes it dense.
      const shared = (sum * 2) / lines.length;
      for (let line = 0; line < lines.length; line++) {
        lines[line][places[line]] = dry[i] + dulled[line] - shared;
        places[line] = places[line] + 1 === lines[line].length ? 0 : places[line] + 1;
      }
      wet[i] = heard * 0.35;
    }
  }
  return wet;
}
