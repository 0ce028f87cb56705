import { findKey } from "./findKey";
import type { KeyFile } from "./SkeletonFile";

/** Points of a Bézier curve at equal steps of time, so that playing needs no solving. */
const STEPS = 32;
const LINEAR = null;
const STEPPED = new Float32Array(STEPS + 1);

type Curve = Float32Array | null;

const made = new Map<string, Float32Array>();

function curveOf({ curve, c2 = 0, c3 = 1, c4 = 1 }: KeyFile): Curve {
  if (curve === undefined) return LINEAR;
  if (curve === "stepped") return STEPPED;
  const key = `${curve} ${c2} ${c3} ${c4}`;
  let points = made.get(key);
  if (!points) {
    points = Float32Array.from({ length: STEPS + 1 }, (_, i) => bezier(c2, c4, solve(curve, c3, i / STEPS)));
    made.set(key, points);
  }
  return points;
}

/** One axis of a curve from 0 to 1. */
function bezier(first: number, second: number, t: number): number {
  const rest = 1 - t;
  return 3 * rest * rest * t * first + 3 * rest * t * t * second + t * t * t;
}

/** The curve parameter at which the time is `x`. Time is monotonic, so bisection finds it. */
function solve(first: number, second: number, x: number): number {
  let low = 0;
  let high = 1;
  for (let i = 0; i < 24; i++) {
    const middle = (low + high) / 2;
    if (bezier(first, second, middle) < x) low = middle;
    else high = middle;
  }
  return (low + high) / 2;
}

export const timesOf = (keys: KeyFile[]) => Float64Array.from(keys, ({ time }) => time ?? 0);

/** Keys of several numbers each. */
export class KeyedValues {
  private readonly times: Float64Array;
  private readonly curves: Curve[];
  /** The index of the key found last, and the progress from 0 to 1 towards the next one. */
  private at = -1;
  private ratio = 0;

  constructor(
    keys: KeyFile[],
    private readonly width: number,
    private readonly values: Float32Array,
  ) {
    this.times = timesOf(keys);
    this.curves = keys.map(curveOf);
  }

  /** Hot. False before the first key, where the setup pose holds. Then `value` gives the numbers. */
  seek(time: number): boolean {
    const { times, curves } = this;
    const at = findKey(times, time);
    this.at = at;
    if (at < 0) return false;
    if (at === times.length - 1) {
      this.ratio = 0;
      return true;
    }
    const from = times[at]!;
    const progress = (time - from) / (times[at + 1]! - from);
    const curve = curves[at]!;
    this.ratio = curve === LINEAR ? progress : onCurve(curve, progress);
    return true;
  }

  value(index: number): number {
    const { values, width, ratio } = this;
    const place = this.at * width + index;
    const from = values[place]!;
    return ratio === 0 ? from : from + (values[place + width]! - from) * ratio;
  }
}

function onCurve(curve: Float32Array, progress: number): number {
  const step = progress * STEPS;
  const at = Math.min(STEPS - 1, Math.floor(step));
  const from = curve[at]!;
  return from + (curve[at + 1]! - from) * (step - at);
}
