import { readFileSync } from "node:fs";
import { createRequire } from "node:module";
import type { Font, Glyph } from "opentype.js";

const FACES = {
  /** Speaks: titles and buttons. */
  title: "noto-serif-sc/files/noto-serif-sc-chinese-simplified-900-normal",
  /** Explains. */
  text: "noto-sans-sc/files/noto-sans-sc-chinese-simplified-700-normal",
  /** Counts. */
  count: "barlow-semi-condensed/files/barlow-semi-condensed-latin-700-normal",
  /** Strikes: damage over a fight. */
  damage: "barlow-semi-condensed/files/barlow-semi-condensed-latin-800-italic",
} as const;

export type Face = keyof typeof FACES;

const require = createRequire(import.meta.url);
const { parse } = require("opentype.js") as typeof import("opentype.js");
const fonts = new Map<Face, Font>();

function font(face: Face): Font {
  let found = fonts.get(face);
  if (!found) {
    const file = readFileSync(require.resolve(`@fontsource/${FACES[face]}.woff`));
    found = parse(file.buffer.slice(file.byteOffset, file.byteOffset + file.byteLength) as ArrayBuffer);
    fonts.set(face, found);
  }
  return found;
}

function glyph(face: Face, character: string): Glyph {
  const found = font(face).charToGlyph(character);
  if (found.index === 0) throw new Error(`The face "${face}" has no "${character}"`);
  return found;
}

/** Width of a line of text at a size. */
export function textWidth(face: Face, text: string, size: number, spacing = 0): number {
  const scale = size / font(face).unitsPerEm;
  return [...text].reduce(
    (width, character) => width + glyph(face, character).advanceWidth! * scale + spacing,
    -spacing,
  );
}

/** A line of text as the data of one path, its baseline beginning at x, y: no rasteriser needs the font. */
export function textPath(face: Face, text: string, x: number, y: number, size: number, spacing = 0): string {
  const scale = size / font(face).unitsPerEm;
  let at = x;
  let data = "";
  for (const character of text) {
    const shape = glyph(face, character);
    data += shape.getPath(at, y, size).toPathData(2);
    at += shape.advanceWidth! * scale + spacing;
  }
  return data;
}
