import type { Clip } from "../animation/Clip";
import type { SkeletonData } from "../animation/SkeletonData";
import type { Prefab } from "./Prefab";
import type { BitmapFont, Slices, SpriteFrame, Texture } from "./pictures";

/** A sound that can be played. */
export class AudioClip {
  constructor(
    readonly name: string,
    /** Seconds between which a seamless sound repeats, null for the whole of it. */
    readonly loop: readonly [start: number, end: number] | null,
    /** What the platform decoded, or null where there is no audio. */
    readonly source: unknown,
  ) {}
}

/** A shader that a `Material` may use. Its code is part of the renderer. */
export class Shader {
  constructor(readonly name: string) {}
}

interface AssetKinds {
  prefab: Prefab;
  spriteFrame: SpriteFrame;
  texture: Texture;
  json: unknown;
  audio: AudioClip;
  clip: Clip;
  skeleton: SkeletonData;
  font: BitmapFont;
  shader: Shader;
}

export type Kind = keyof AssetKinds;
export type AssetOf<K extends Kind> = AssetKinds[K];

/** One line of a bundle's `index.json`. */
export interface IndexEntry {
  kind: Kind;
  /** Relative to the bundle. For a picture in an atlas it is the page. */
  file: string;
  /** Size in design units. */
  width?: number;
  height?: number;
  /** File with the regions: of a picture by its own path, of a skeleton by the paths of its attachments. */
  atlas?: string;
  slices?: Slices;
  loop?: [start: number, end: number];
}

/** Regions in pixels: x, y, width, height. */
export interface AtlasFile {
  image: string;
  regions: Record<string, [number, number, number, number]>;
}
