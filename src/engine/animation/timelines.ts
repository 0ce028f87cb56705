/*
 * Turns the animations of the skeleton file into timelines that write into a pose. `readAnimation`
 * builds one for each non-empty list of keys, and the constructors convert the keys up front, so
 * that applying takes a key search and a few writes. Before its first key a timeline leaves the
 * pose alone. Those of bones build on the values already there, so `SkeletonPose.begin` has to run
 * before each round; the others overwrite. Events do not touch the pose: `Track` reads them from
 * the animation and fires them.
 */
import { KeyedValues, timesOf } from "./curves";
import { findKey } from "./findKey";
import { BONE, colorNumbers, type Rig } from "./Rig";
import type { BoneKind, KeyFile } from "./SkeletonFile";
import type { SkeletonPose } from "./SkeletonPose";

export interface SkeletonEvent {
  readonly time: number;
  readonly data: { readonly name: string };
}

/**
 * One animated property. Timelines of attachments have `slotIndex` and `attachmentNames`, those of bones
 * `boneIndex`, that of the events `events`.
 */
export interface Timeline {
  readonly slotIndex?: number;
  readonly attachmentNames?: (string | null)[];
  readonly boneIndex?: number;
  readonly events?: SkeletonEvent[];
  /** Hot. Applies the value at the pose's time. The pose is the setup pose plus what other timelines wrote. */
  apply(pose: SkeletonPose): void;
}

class RotateTimeline implements Timeline {
  private readonly keys: KeyedValues;

  constructor(
    readonly boneIndex: number,
    keys: KeyFile[],
  ) {
    this.keys = new KeyedValues(keys, 1, shorterWay(keys.map(({ angle }) => angle ?? 0)));
  }

  apply({ bones, time }: SkeletonPose): void {
    // Adds to the rotation, so applying twice without a reset in between turns the bone twice as
    // far.
    if (this.keys.seek(time)) bones[this.boneIndex * BONE.size + BONE.rotation]! += this.keys.value(0);
  }
}

/** Unwraps the angles, so that each key is at most half a turn from the one before. */
function shorterWay(angles: number[]): Float32Array {
  const result = new Float32Array(angles.length);
  for (let i = 0; i < angles.length; i++) {
    // Compares with the unwrapped angle before, not the one in the file, so results may leave the
    // range of a full turn: 170, -170, 0 becomes 170, 190, 360.
    const before = i === 0 ? angles[0]! : result[i - 1]!;
    const turn = angles[i]! - before;
    // Takes out whole turns. From 10 to 350 the turn is 340, which rounds to one full turn, and
    // the result is 10 + 340 - 360 = -10.
    result[i] = before + turn - 360 * Math.round(turn / 360);
  }
  return result;
}

/** Moves, scales and shears: scale multiplies the setup pose, the others add to it. */
class PairTimeline implements Timeline {
  private readonly keys: KeyedValues;
  private readonly offset: number;
  private readonly multiplies: boolean;

  constructor(
    readonly boneIndex: number,
    kind: Exclude<BoneKind, "rotate">,
    keys: KeyFile[],
  ) {
    // The neutral value of the operation: 1 for a factor, 0 for a sum.
    const missing = kind === "scale" ? 1 : 0;
    // Two numbers per key, in the order that `value(0)` and `value(1)` read them. A scale key with
    // only `x` 2 becomes 2, 1.
    this.keys = new KeyedValues(keys, 2, Float32Array.from(keys.flatMap(({ x, y }) => [x ?? missing, y ?? missing])));
    // The place of the x number. `apply` takes the next place for y, so in `BONE` each y member
    // must directly follow its x member.
    this.offset = boneIndex * BONE.size + { translate: BONE.x, scale: BONE.scaleX, shear: BONE.shearX }[kind];
    this.multiplies = kind === "scale";
  }

  apply({ bones, time }: SkeletonPose): void {
    const { keys, offset } = this;
    if (!keys.seek(time)) return;
    if (this.multiplies) {
      // A setup scale of 0.5 and a key of 2 give 1.
      bones[offset]! *= keys.value(0);
      bones[offset + 1]! *= keys.value(1);
    } else {
      bones[offset]! += keys.value(0);
      bones[offset + 1]! += keys.value(1);
    }
  }
}

class ColorTimeline implements Timeline {
  private readonly keys: KeyedValues;

  constructor(
    readonly slotIndex: number,
    keys: KeyFile[],
  ) {
    this.keys = new KeyedValues(keys, 4, Float32Array.from(keys.flatMap(({ color }) => colorNumbers(color))));
  }

  apply({ colors, time }: SkeletonPose): void {
    if (!this.keys.seek(time)) return;
    // Replaces the slot's colour instead of tinting it. The attachment's own colour is multiplied
    // in later, by `paint`.
    for (let i = 0; i < 4; i++) colors[this.slotIndex * 4 + i] = this.keys.value(i);
  }
}

class AttachmentTimeline implements Timeline {
  readonly attachmentNames: (string | null)[];
  private readonly times: Float64Array;

  constructor(
    readonly slotIndex: number,
    keys: KeyFile[],
  ) {
    this.times = timesOf(keys);
    // One entry per key, in step with `times`; null empties the slot.
    this.attachmentNames = keys.map(({ name }) => name ?? null);
  }

  apply({ attachments, time }: SkeletonPose): void {
    const at = findKey(this.times, time);
    // No blending between keys: the last name reached holds. Before the first key the slot keeps
    // whatever it had, as `begin` does not reset attachments.
    if (at >= 0) attachments[this.slotIndex] = this.attachmentNames[at]!;
  }
}

class OrderTimeline implements Timeline {
  private readonly times: Float64Array;
  private readonly orders: Uint16Array[];

  constructor(keys: KeyFile[], slotNames: string[]) {
    this.times = timesOf(keys);
    // Each key holds a complete order, worked out here from the setup order, so keys do not build
    // on one another and any of them can be reached directly.
    this.orders = keys.map(({ offsets }) => moved(offsets ?? [], slotNames));
  }

  apply({ order, time }: SkeletonPose): void {
    const at = findKey(this.times, time);
    if (at >= 0) order.set(this.orders[at]!);
  }
}

/** Slots with an offset move by so many places, the others keep their order in what is left. */
function moved(offsets: { slot: string; offset: number }[], slotNames: string[]): Uint16Array {
  // -1 marks a place that no moved slot has claimed.
  const order = new Array<number>(slotNames.length).fill(-1);
  const placed = new Set<number>();
  for (const { slot, offset } of offsets) {
    const index = slotNames.indexOf(slot);
    // Offsets count from the setup place, whatever the other entries do. With slots a, b, c, d and
    // offset -2 for c, index 2 goes to place 0.
    order[index + offset] = index;
    placed.add(index);
  }
  const rest = slotNames.map((_, index) => index).filter((index) => !placed.has(index));
  // Fills the free places from the back of the picture forwards. In the example above, 0, 1 and 3
  // are left, and the order becomes 2, 0, 1, 3, that is c, a, b, d.
  return Uint16Array.from(order, (index) => (index >= 0 ? index : rest.shift()!));
}

class EventTimeline implements Timeline {
  readonly events: SkeletonEvent[];

  constructor(keys: KeyFile[]) {
    this.events = keys.map(({ time, name }) => ({ time: time ?? 0, data: { name: name ?? "" } }));
  }

  /**
   * Empty, because an event belongs to a span of time that was passed, while a pose knows only one
   * moment.
   */
  apply(): void {}
}

export interface SkeletonAnimation {
  readonly name: string;
  /** The time of the latest key. */
  readonly duration: number;
  readonly timelines: Timeline[];
  readonly events: readonly SkeletonEvent[];
}

/** Timelines of bones and slots that the skeleton lacks are left out. */
export function readAnimation(name: string, rig: Rig): SkeletonAnimation {
  // The name must be one of the file's animations; destructuring an undefined entry throws.
  const { bones = {}, slots = {}, drawOrder, events } = rig.file.animations![name]!;
  const timelines: Timeline[] = [];
  let duration = 0;
  const add = (keys: KeyFile[] | undefined, make: (keys: KeyFile[]) => Timeline) => {
    // An empty list makes no timeline, so the constructors can count on at least one key.
    if (!keys?.length) return;
    // Keys ascend, so the last one is the latest of its list. With rotation ending at 0.5 and an
    // event at 1.2, the animation lasts 1.2.
    duration = Math.max(duration, keys.at(-1)!.time ?? 0);
    timelines.push(make(keys));
  };
  for (const [bone, lines] of Object.entries(bones)) {
    const index = rig.boneNames.indexOf(bone);
    // Skipped before `add`, so the keys of an absent bone do not lengthen the animation either.
    if (index < 0) continue;
    add(lines.rotate, (keys) => new RotateTimeline(index, keys));
    for (const kind of ["translate", "scale", "shear"] as const) {
      add(lines[kind], (keys) => new PairTimeline(index, kind, keys));
    }
  }
  for (const [slot, lines] of Object.entries(slots)) {
    const index = rig.slotNames.indexOf(slot);
    if (index < 0) continue;
    add(lines.attachment, (keys) => new AttachmentTimeline(index, keys));
    add(lines.color, (keys) => new ColorTimeline(index, keys));
  }
  add(drawOrder, (keys) => new OrderTimeline(keys, rig.slotNames));
  add(events, (keys) => new EventTimeline(keys));
  // Only `EventTimeline` has `events`, and at most one is made; without it the list is empty.
  return { name, duration, timelines, events: timelines.find((line) => line.events)?.events ?? [] };
}
