import type { SpriteFrame } from "../assets/pictures";
import type { Color } from "./Color";

export interface Outline {
  color: Color;
  /** Outline width in design units. */
  width: number;
}

/** One piece of a text that is laid out, from the node's own point, y up. Either `text` or `frame` is drawn. */
export interface TextRun {
  readonly text: string;
  /** A picture in the text or a glyph of a drawn font, over the whole `width` and `height`. */
  readonly frame: SpriteFrame | null;
  /** Left edge. */
  readonly x: number;
  /** The baseline of text, or the lower edge of a picture. */
  readonly y: number;
  readonly width: number;
  readonly height: number;
  /** Font size. */
  readonly size: number;
  /** Letter spacing. */
  readonly spacing: number;
  /** Null: the component's own. */
  readonly color: Color | null;
  /** Null: none. */
  readonly outline: Outline | null;
}

/** A laid-out text; the same in the browser and headless. */
export interface TextBlock {
  readonly runs: readonly TextRun[];
  readonly width: number;
  readonly height: number;
}

/** The shadow of texts with `shadow`: the whole text, outline included, in this colour and so far below. */
export const TEXT_SHADOW = { color: { r: 11, g: 14, b: 20, a: 255 }, below: 4 } as const;
