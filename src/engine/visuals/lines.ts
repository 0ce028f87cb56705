/*
 * Turns styled pieces of text and inline pictures into measured lines, and those into positioned
 * runs for drawing. `breakLines` splits the pieces into paragraphs and measures each as a whole;
 * only one that is too wide is cut into units, wrapped and joined again. `placeLines` later takes
 * the lines with the box and sets each run relative to the node's point. The width of a part
 * carries the letter spacing after its last letter, and whoever sums such widths takes one spacing
 * off, so both sides must change together.
 */
import type { BitmapFont, SpriteFrame } from "../assets/pictures";
import type { Box } from "../layout/Box";
import type { Color } from "./Color";
import { graphemesOf } from "./graphemes";
import type { Outline, TextBlock, TextRun } from "./TextBlock";
import { type FontRole, textMeasure } from "./textMeasure";

/** A run of text in one style, or an inline picture. */
export interface Piece {
  readonly text: string;
  readonly image: { readonly frame: SpriteFrame | null; readonly width: number; readonly height: number } | null;
  readonly size: number;
  readonly color: Color | null;
  readonly outline: Outline | null;
}

/** The style of a whole text. */
export interface Script {
  readonly font: FontRole;
  readonly bold: boolean;
  readonly spacing: number;
  readonly fontSize: number;
  readonly lineHeight: number;
  readonly bitmapFont: BitmapFont | null;
  /** The default, unless a tag overrides it. */
  readonly outline: Outline | null;
}

interface Part {
  readonly piece: Piece;
  readonly text: string;
  /** With the spacing after the last letter. */
  readonly width: number;
}

export interface Line {
  readonly parts: Part[];
  readonly width: number;
  readonly height: number;
  /** The largest font size on the line. */
  readonly size: number;
}

const LINE_HEIGHT = 1.4;
/** Tolerance for rounding errors when widths of parts are summed. */
const TOLERANCE = 0.01;
/** Height of the middle of the letters over the baseline, as a ratio of the font size. */
const MIDDLE: Record<FontRole, number> = { text: 0.38, title: 0.38, count: 0.35 };

/** Breaks at line feeds and, with a `maxWidth` above 0, wherever a line would get too long. */
export function breakLines(pieces: readonly Piece[], script: Script, maxWidth: number): Line[] {
  const lines: Line[] = [];
  for (const paragraph of paragraphsOf(pieces)) {
    const parts = paragraph.map((piece) => partOf(piece, piece.text, script));
    const whole = lineOf(parts, script);
    if (maxWidth <= 0 || whole.width <= maxWidth + TOLERANCE) lines.push(whole);
    else for (const units of wrap(unitsOf(paragraph, script), script, maxWidth)) lines.push(join(units, script));
  }
  return lines;
}

/** The line without the letters at its end that do not fit. */
export function cutLine(line: Line, script: Script, maxWidth: number): Line {
  if (line.width <= maxWidth + TOLERANCE) return line;
  // A part of a wrapped line still refers to the whole piece, so each copy gets just the text on
  // this line.
  const pieces = line.parts.map(({ piece, text }) => ({ ...piece, text }));
  const units = unitsOf(pieces, script);
  // Starting one spacing below zero leaves out the gap after the last letter. With four letters of
  // 20, no spacing and a `maxWidth` of 70, the fourth reaches 80 and three remain.
  let width = -script.spacing;
  const end = units.findIndex((unit) => {
    width += unit.width;
    return width > maxWidth + TOLERANCE;
  });
  return join(end < 0 ? units : units.slice(0, end), script);
}

export function widthOf(lines: readonly Line[]): number {
  return lines.reduce((widest, line) => Math.max(widest, line.width), 0);
}

export function heightOf(lines: readonly Line[]): number {
  return lines.reduce((sum, line) => sum + line.height, 0);
}

/** Puts the lines into the middle of the box's height. */
export function placeLines(
  lines: readonly Line[],
  script: Script,
  box: Box,
  align: "left" | "center" | "right",
  scale = 1,
): TextBlock {
  const runs: TextRun[] = [];
  const width = widthOf(lines) * scale;
  const height = heightOf(lines) * scale;
  const left = -box._width * box._anchorX;
  // The y axis points up, so the first line starts half the text's height above the middle of the
  // box. For two lines of 40 in a box of 80 anchored at its middle, `top` is 40, then 0.
  let top = box._height * (0.5 - box._anchorY) + height / 2;
  for (const line of lines) {
    const spare = box._width - line.width * scale;
    const middle = top - (line.height * scale) / 2;
    const baseline = middle - line.size * scale * MIDDLE[script.font];
    let x = left + (align === "left" ? 0 : align === "right" ? spare : spare / 2);
    for (const part of line.parts) {
      placePart(part, script, x, baseline, middle, scale, runs);
      x += part.width * scale;
    }
    top -= line.height * scale;
  }
  return { runs, width, height };
}

function placePart(
  part: Part,
  script: Script,
  x: number,
  baseline: number,
  middle: number,
  scale: number,
  runs: TextRun[],
): void {
  const { piece, text } = part;
  const { color, image } = piece;
  const outline = piece.outline ?? script.outline;
  const spacing = script.spacing * scale;
  const look = { size: piece.size * scale, spacing, color, outline };
  if (image) {
    const width = image.width * scale;
    const height = image.height * scale;
    // Without a frame nothing is drawn, but `placeLines` still moves on by the part's width, so
    // the gap stays.
    if (image.frame) runs.push({ ...look, text: "", frame: image.frame, x, y: middle - height / 2, width, height });
  } else if (script.bitmapFont) {
    let at = x;
    for (const letter of text) {
      const glyph = script.bitmapFont.glyphs.get(letter);
      if (!glyph) continue;
      const width = glyph.frame.width * scale;
      const height = glyph.frame.height * scale;
      runs.push({ ...look, text: "", frame: glyph.frame, x: at, y: middle - height / 2, width, height });
      at += glyph.advance * scale + spacing;
    }
  } else if (text !== "") {
    const width = part.width * scale - spacing;
    runs.push({ ...look, text, frame: null, x, y: baseline, width, height: look.size });
  }
}

function paragraphsOf(pieces: readonly Piece[]): Piece[][] {
  const paragraphs: Piece[][] = [[]];
  for (const piece of pieces) {
    // Text before the first line feed continues the current paragraph, and each later share opens
    // a new one. An empty share becomes a paragraph without parts, which `lineOf` still gives a
    // height, so two line feeds between two letters make three rows.
    const [first, ...more] = piece.text.split(/\r?\n/);
    if (first !== "" || piece.image) paragraphs.at(-1)!.push({ ...piece, text: first! });
    for (const text of more) paragraphs.push(text === "" ? [] : [{ ...piece, text }]);
  }
  return paragraphs;
}

function partOf(piece: Piece, text: string, script: Script): Part {
  return { piece, text, width: piece.image ? piece.image.width + script.spacing : lengthOf(text, piece.size, script) };
}

function lengthOf(text: string, size: number, script: Script): number {
  const { bitmapFont, font, bold, spacing } = script;
  const gaps = spacing === 0 ? 0 : spacing * graphemesOf(text).length;
  if (bitmapFont === null) return textMeasure.width(text, size, font, bold) + gaps;
  let width = gaps;
  for (const letter of text) width += bitmapFont.glyphs.get(letter)?.advance ?? 0;
  return width;
}

function lineOf(parts: Part[], script: Script): Line {
  let width = parts.length > 0 ? -script.spacing : 0;
  let size = 0;
  let image = 0;
  for (const part of parts) {
    width += part.width;
    if (part.piece.image) image = Math.max(image, part.piece.image.height);
    else size = Math.max(size, part.piece.size);
  }
  // Blank lines and lines of pictures alone take the default size, which the height and the
  // baseline are derived from.
  if (size === 0) size = script.fontSize;
  // Zero counts as unset: the bitmap font's height comes next, then 1.4 times the largest size, so
  // 20 gives 28. A taller picture stretches the line even when the height is fixed.
  const height = script.lineHeight || script.bitmapFont?.lineHeight || Math.round(size * LINE_HEIGHT);
  return { parts, width, size, height: Math.max(height, image) };
}

// Wrapping

/** A grapheme or a picture. */
type Unit = Part;

const NEVER_FIRST = "、。，．！？；：）」』】》〉〕…—～·,.!?;:)]}%’”";
const NEVER_LAST = "（「『【《〈〔“‘([{";

function unitsOf(pieces: readonly Piece[], script: Script): Unit[] {
  return pieces.flatMap((piece) =>
    piece.image
      ? [partOf(piece, "", script)]
      : graphemesOf(piece.text).map((grapheme) => partOf(piece, grapheme, script)),
  );
}

function wrap(units: readonly Unit[], script: Script, maxWidth: number): Unit[][] {
  const lines: Unit[][] = [];
  let start = 0;
  let width = 0;
  let lastBreak = 0;
  for (let i = 0; i < units.length; i++) {
    const unit = units[i]!;
    if (i > start && mayBreak(units[i - 1]!, unit)) lastBreak = i;
    const fits = width + unit.width - script.spacing <= maxWidth + TOLERANCE;
    // The first unit is taken even when it is too wide, or the loop would never move on. A space
    // may hang over the edge, since `withoutSpaces` drops it if the line ends there.
    if (fits || i === start || unit.text === " ") {
      width += unit.width;
      continue;
    }
    // Without a possible break since `start` the word itself is split: "abcdefgh" at 10 a letter
    // and a limit of 50 gives "abcde" and "fgh".
    const end = lastBreak > start ? lastBreak : i;
    lines.push(withoutSpaces(units.slice(start, end)));
    start = end;
    width = 0;
    // The loop adds one, so the units after the break are measured again for the next line.
    i = start - 1;
  }
  lines.push(units.slice(start));
  return lines;
}

function withoutSpaces(units: Unit[]): Unit[] {
  let end = units.length;
  while (end > 0 && units[end - 1]!.text === " ") end--;
  return units.slice(0, end);
}

/** Between words and beside ideographs and pictures, but no closing mark begins a line and no opening one ends it. */
function mayBreak(before: Unit, after: Unit): boolean {
  if (after.text === " ") return false;
  if (before.text === " ") return true;
  // Pictures have empty text, and `includes` finds an empty string in any string, hence the check
  // here and below.
  if (after.text !== "" && NEVER_FIRST.includes(after.text)) return false;
  if (before.text !== "" && NEVER_LAST.includes(before.text)) return false;
  return isWide(before) || isWide(after);
}

/**
 * The same bound as for full-width characters in `textMeasure`; an emoji such as 👍 (0x1f44d) lies
 * above it too.
 */
const isWide = (unit: Unit): boolean => unit.piece.image !== null || unit.text.codePointAt(0)! >= 0x2e80;

/** Merges the graphemes of one run into one part again, measured as a whole. */
function join(units: readonly Unit[], script: Script): Line {
  const parts: Part[] = [];
  for (let i = 0; i < units.length; ) {
    // Pieces are compared by identity, so two pieces of equal style stay separate parts. The
    // merged text is measured anew because real font metrics need not equal the sum of the single
    // letters.
    const { piece } = units[i]!;
    let text = "";
    do text += units[i++]!.text;
    while (i < units.length && units[i]!.piece === piece);
    parts.push(partOf(piece, text, script));
  }
  return lineOf(parts, script);
}
