/*
 * Turns the key lists of a clip file into tracks that can be sampled at a given time.
 * `framesInClip` gathers the picture addresses a file mentions, and `readClip` looks those same
 * addresses up in the assets it is given, so the pictures must be at hand before it runs. A track
 * holds times, eases and values in parallel arrays that share one key index, and sampling leaves
 * them unchanged.
 */
import { type AssetRef, keyOf, type NamedAssets } from "../assets/AssetRef";
import type { SpriteFrame } from "../assets/pictures";
import { type Ease, eases } from "../tween";
import type { Color } from "../visuals/Color";
import { findKey } from "./findKey";

export type ClipField = "x" | "y" | "scaleX" | "scaleY" | "angle" | "active" | "opacity" | "color" | "frame";

/** The ease of a key applies to the transition to the next one. */
type KeyFile = [time: number, value: unknown, ease?: Ease];

export interface ClipFile {
  duration: number;
  loop: boolean;
  /** `node` is the path below the player, "" the player's own node. */
  tracks: { node: string; field: ClipField; keys: KeyFile[] }[];
}

/** One field of one node over time. */
export class ClipTrack {
  private readonly times: Float64Array;
  private readonly eases: ((p: number) => number)[];

  constructor(
    readonly node: string,
    readonly field: ClipField,
    keys: KeyFile[],
    private readonly values: unknown[],
  ) {
    this.times = Float64Array.from(keys, ([time]) => time);
    this.eases = keys.map(([, , ease]) => eases[ease ?? "linear"]);
  }

  /** Hot. */
  number(time: number): number {
    // Before the first key and after the last, the nearest value holds. With keys [0.5, 3,
    // "quadIn"] and [1, 1], time 0.75 is halfway, the ease makes that 0.25, and the result is 3 +
    // (1 - 3) * 0.25 = 2.5.
    const at = findKey(this.times, time);
    const from = this.values[Math.max(0, at)] as number;
    const to = this.values[at + 1] as number | undefined;
    return at < 0 || to === undefined ? from : from + (to - from) * this.ratio(at, time);
  }

  color(time: number, out: Color): Color {
    const at = findKey(this.times, time);
    const from = this.values[Math.max(0, at)] as Color;
    const to = at < 0 ? from : ((this.values[at + 1] as Color | undefined) ?? from);
    // `from === to` also covers times outside the keys, where `ratio` would find no ease to call
    // or no next time to divide by.
    const ratio = from === to ? 0 : this.ratio(at, time);
    out.r = from.r + (to.r - from.r) * ratio;
    out.g = from.g + (to.g - from.g) * ratio;
    out.b = from.b + (to.b - from.b) * ratio;
    out.a = from.a + (to.a - from.a) * ratio;
    return out;
  }

  /** The value of the latest key, for values that are not interpolated. */
  held(time: number): unknown {
    return this.values[Math.max(0, findKey(this.times, time))];
  }

  private ratio(at: number, time: number): number {
    const from = this.times[at]!;
    return this.eases[at]!((time - from) / (this.times[at + 1]! - from));
  }
}

/** Values of nodes over time, played by a `ClipPlayer`. */
export class Clip {
  constructor(
    readonly name: string,
    readonly duration: number,
    readonly loop: boolean,
    readonly tracks: readonly ClipTrack[] = [],
  ) {}
}

export function framesInClip(file: ClipFile): AssetRef[] {
  return file.tracks
    .filter(({ field }) => field === "frame")
    .flatMap(({ keys }) => keys)
    .flatMap(([, address]) => (address ? [{ address: address as string, kind: "spriteFrame" as const }] : []));
}

export function readClip(name: string, file: ClipFile, frames: NamedAssets): Clip {
  // An address that `frames` does not hold becomes null instead of an error.
  const frame = (address: unknown): SpriteFrame | null =>
    (frames.get(keyOf({ address: address as string, kind: "spriteFrame" })) as SpriteFrame) ?? null;
  const tracks = file.tracks.map(({ node, field, keys }) => {
    // Must stay in step with `keys`, because the track uses one index for both. Colours stay the
    // file's own objects.
    const values = keys.map(([, value]) => (field === "frame" ? frame(value) : value));
    return new ClipTrack(node, field, keys, values);
  });
  return new Clip(name, file.duration, file.loop, tracks);
}
