import { readFileSync } from "node:fs";
import { createRequire } from "node:module";
import type { Font, Glyph } from "opentype.js";

const FONT_FILES = {
  /** Speaks: titles and buttons. */
  title: "noto-serif-sc/files/noto-serif-sc-chinese-simplified-900-normal",
  /** Explains. */
  text: "noto-sans-sc/files/noto-sans-sc-chinese-simplified-700-normal",
  /** Counts. */
  count: "barlow-semi-condensed/files/barlow-semi-condensed-latin-700-normal",
  /** Strikes: damage over a fight. */
  damage: "barlow-semi-condensed/files/barlow-semi-condensed-latin-800-italic",
} as const;

export type FontName = keyof typeof FONT_FILES;

const require = createRequire(import.meta.url);
const { parse } = require("opentype.js") as typeof import("opentype.js");
const loaded = new Map<FontName, Font>();

function loadFont(font: FontName): Font {
  let found = loaded.get(font);
  if (!found) {
    const file = readFileSync(require.resolve(`@fontsource/${FONT_FILES[font]}.woff`));
    found = parse(file.buffer.slice(file.byteOffset, file.byteOffset + file.byteLength) as ArrayBuffer);
    loaded.set(font, found);
  }
  return found;
}

function glyph(font: FontName, character: string): Glyph {
  const found = loadFont(font).charToGlyph(character);
  if (found.index === 0) throw new Error(`The face "${font}" has no "${character}"`);
  return found;
}

/** Width of a line of text at a size. */
export function textWidth(font: FontName, text: string, size: number, spacing = 0): number {
  const scale = size / loadFont(font).unitsPerEm;
  return [...text].reduce(
    (width, character) => width + glyph(font, character).advanceWidth! * scale + spacing,
    -spacing,
  );
}

/** A line of text as the data of one path, its baseline beginning at x, y: no rasteriser needs the font. */
export function textPath(font: FontName, text: string, x: number, y: number, size: number, spacing = 0): string {
  const scale = size / loadFont(font).unitsPerEm;
  let at = x;
  let data = "";
  for (const character of text) {
    const shape = glyph(font, character);
    data += shape.getPath(at, y, size).toPathData(2);
    at += shape.advanceWidth! * scale + spacing;
  }
  return data;
}
