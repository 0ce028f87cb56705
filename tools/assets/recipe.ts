import type { ClipFile } from "#engine/animation/Clip";
import type { Slices } from "#engine/assets/pictures";

/**
 * A recipe is a module `<name>.recipe.ts` below `assets/<bundle>/`. Its default export makes assets that nobody draws or
 * records by hand: icons in many tones, skeletons put together from parts, synthesised sounds. The keys of the result are
 * addresses relative to the recipe's own folder, without ending.
 */
export type Recipe = () => Record<string, Made> | Promise<Record<string, Made>>;

export type Made = MadePicture | MadeSound | MadeClip | MadeShader | MadeSkeleton | MadeFont;

export interface MadePicture {
  kind: "picture";
  /** A whole SVG document. It is rasterised at the build's resolution, so its own `width` and `height` do not count. */
  svg: string;
  /** Size in design units. */
  width: number;
  height: number;
  slices?: Slices;
  /** Pictures as large as a screen stay files of their own instead of a place in an atlas. */
  alone?: boolean;
}

export interface MadeSound {
  kind: "sound";
  /** One channel, from -1 to 1. */
  samples: Float32Array;
  sampleRate: number;
  /** True for music that must repeat without a gap. */
  seamless?: boolean;
}

export interface MadeClip {
  kind: "clip";
  clip: ClipFile;
}

/** Only an address: the code of shaders is part of the renderer. */
export interface MadeShader {
  kind: "shader";
}

export interface MadeSkeleton {
  kind: "skeleton";
  /** The skeleton in the JSON format that the engine reads; attachments name pictures by `path`. */
  json: object;
  /** The pictures of the attachments, by their `path`. Several skeletons may name the same shared set. */
  pictures: Record<string, { svg: string; width: number; height: number }>;
}

export interface MadeFont {
  kind: "font";
  lineHeight: number;
  /** Every glyph as a drawing of its own, with its advance. */
  glyphs: Record<string, { svg: string; width: number; height: number; advance: number }>;
}
