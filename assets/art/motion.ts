import type { Pose, Turn } from "./figure";

/** How a pose is reached: Bézier values of the way to it. */
const EASES = {
  linear: null,
  /** Sets off and arrives gently. */
  soft: [0.45, 0, 0.55, 1],
  /** Arrives gently: follow-through, settling. */
  out: [0.15, 0.65, 0.35, 1],
  /** Gathers speed: a fall, the start of a blow. */
  in: [0.6, 0, 0.9, 0.5],
  /** Shoots past the pose and comes back to it. */
  over: [0.2, 1.25, 0.5, 1.1],
} as const;

export type Ease = keyof typeof EASES;

export interface Motion {
  length: number;
  /** The moment of the blow. An attack has exactly one, because its sound plays there. */
  event?: number;
  /** Poses with their seconds. A looping motion runs smoothly through them and back to the first; others hold the last. */
  keys: [time: number, pose: Pose, reached?: Ease][];
  loop?: boolean;
  /** Seconds by which joints trail behind the others: heads, wings, weapons. */
  lag?: Record<string, number>;
  /** Joints of a looping motion that follow a rule of time instead of the poses. */
  paths?: Record<string, (time: number) => Turn>;
  /** Seconds at its end in which the figure fades away. */
  fadeOut?: number;
  /** A trail of light along the way of the weapon. */
  arc?: { at: number; size?: number; angle?: number; rising?: boolean; x?: number; y?: number };
}

interface Values {
  r: number;
  x: number;
  y: number;
  sx: number;
  sy: number;
}

type Key = { time?: number; curve?: number; c2?: number; c3?: number; c4?: number } & Record<string, unknown>;
export type BoneTimelines = Record<string, Key[]>;

const REST: Values = { r: 0, x: 0, y: 0, sx: 1, sy: 1 };
/** Keys per second of a looping motion. */
const LOOP_RATE = 24;
/** Keys per cycle of a joint that follows a rule. */
const PATH_STEPS = 40;

export function valuesOf(turn: Turn | undefined): Values {
  return typeof turn === "object" ? { ...REST, ...turn } : { ...REST, r: turn ?? 0 };
}

const round = (value: number) => Math.round(value * 1000) / 1000;

/** The timelines of one joint; y and turns change sign, because the skeleton's y points upwards. */
export function boneTimelines(motion: Motion, joint: string): BoneTimelines {
  const track = motion.loop ? loopTrack(motion, joint) : shotTrack(motion, joint);
  const line = (uses: (keyof Values)[], make: (values: Values) => object): Key[] | null =>
    track.every(({ values }) => uses.every((field) => values[field] === REST[field]))
      ? null
      : track.map(({ time, values, curve }) => ({ time: round(time), ...make(values), ...curve }));

  const rotate = line(["r"], ({ r }) => ({ angle: round(-r) }));
  const translate = line(["x", "y"], ({ x, y }) => ({ x: round(x), y: round(-y) }));
  const scale = line(["sx", "sy"], ({ sx, sy }) => ({ x: round(sx), y: round(sy) }));
  return { ...(rotate && { rotate }), ...(translate && { translate }), ...(scale && { scale }) };
}

interface TrackKey {
  time: number;
  values: Values;
  curve?: object;
}

function shotTrack({ keys, length, lag }: Motion, joint: string): TrackKey[] {
  const late = lag?.[joint] ?? 0;
  return keys.map(([time, pose], at) => {
    const between = at > 0 && at < keys.length - 1;
    const next = keys[at + 1];
    const shifted = between ? Math.min(time + late, (time + (next?.[0] ?? length)) / 2) : time;
    return { time: shifted, values: valuesOf(pose[joint]), curve: curveOf(next?.[2]) };
  });
}

function curveOf(ease: Ease = "soft"): object | undefined {
  const curve = EASES[ease];
  return curve ? { curve: curve[0], c2: curve[1], c3: curve[2], c4: curve[3] } : undefined;
}

/** A closed curve through the poses, written down as close linear keys, so that it has no corner at its seam. */
function loopTrack({ keys, length, lag, paths }: Motion, joint: string): TrackKey[] {
  const path = paths?.[joint];
  const points = keys.map(([time, pose]) => ({ time, values: valuesOf(pose[joint]) }));
  const steps = path ? PATH_STEPS : Math.max(8, Math.round(length * LOOP_RATE));
  return Array.from({ length: steps + 1 }, (_, step) => {
    const time = (step / steps) * length;
    return { time, values: path ? valuesOf(path(time)) : along(points, length, time - (lag?.[joint] ?? 0)) };
  });
}

function along(points: { time: number; values: Values }[], length: number, at: number): Values {
  const time = ((at % length) + length) % length;
  const count = points.length;
  const from = points.findLastIndex((point) => point.time <= time);
  const point = (index: number) => {
    const turns = Math.floor(index / count);
    const { time, values } = points[index - turns * count];
    return { time: time + turns * length, values };
  };
  const [before, start, end, after] = [from - 1, from, from + 1, from + 2].map(point);
  const ratio = (time - start.time) / (end.time - start.time);
  const result = { ...REST };
  for (const field of Object.keys(REST) as (keyof Values)[]) {
    const slope = (a: typeof start, b: typeof start) =>
      ((b.values[field] - a.values[field]) / (b.time - a.time)) * (end.time - start.time);
    result[field] = hermite(start.values[field], end.values[field], slope(before, end), slope(start, after), ratio);
  }
  return result;
}

function hermite(from: number, to: number, out: number, into: number, p: number): number {
  const p2 = p * p;
  const p3 = p2 * p;
  return (2 * p3 - 3 * p2 + 1) * from + (p3 - 2 * p2 + p) * out + (3 * p2 - 2 * p3) * to + (p3 - p2) * into;
}
