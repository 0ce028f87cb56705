/*
 * Lays out the runs of a text block as quads, in separate passes over all runs for shadow, outline
 * and fill. Each pass sets the colour and `paintRun` does the placing, in screen pixels that are
 * divided back into design units. The passes share the same pen steps, so their glyphs line up.
 */
import type { Color } from "../../visuals/Color";
import { graphemesOf } from "../../visuals/graphemes";
import type { Text } from "../../visuals/Text";
import { type Outline, TEXT_SHADOW, type TextRun } from "../../visuals/TextBlock";
import { fontOf } from "../fonts";
import type { Glyphs } from "../Glyphs";
import { packColor, packPoint, type Quads } from "../Quads";
import { areaOf } from "./sprite";

/** A text as glyph quads: first all shadows, then all outlines, then all letters, so that none covers another. */
export function paintText(text: Text, quads: Quads, glyphs: Glyphs, pixels: number): void {
  const { runs } = text.block;
  quads.elastic = true;
  quads.age = glyphs.age;
  const { color } = text;
  if (text.shadow) {
    quads.color = pack(TEXT_SHADOW.color, color.a);
    for (const run of runs) paintRun(text, run, run.outline, quads, glyphs, pixels, -TEXT_SHADOW.below);
  }
  for (const run of runs) {
    if (run.outline === null) continue;
    quads.color = pack(run.outline.color, color.a);
    paintRun(text, run, run.outline, quads, glyphs, pixels, 0);
  }
  for (const run of runs) {
    // The text's alpha must count once: its own colour already contains it, while a run's colour
    // is multiplied by it.
    quads.color = run.color === null ? pack(color, 255) : pack(run.color, color.a);
    paintRun(text, run, null, quads, glyphs, pixels, 0);
  }
}

/**
 * Both alphas run from 0 to 255, so 128 under 128 gives about 64.
 */
function pack({ r, g, b, a }: Readonly<Color>, alpha: number): number {
  return packColor(r, g, b, (a * alpha) / 255);
}

function paintRun(
  text: Text,
  run: TextRun,
  outline: Outline | null,
  quads: Quads,
  glyphs: Glyphs,
  pixels: number,
  lift: number,
): void {
  if (run.frame !== null) {
    // A picture within the text is painted in the fill pass only, without outline or shadow.
    if (outline !== null || lift !== 0) return;
    const { sheet, u, v, width, height } = areaOf(run.frame);
    const start = packPoint(u, v);
    quads.picture(sheet, run.x, run.y, run.x + run.width, run.y + run.height, start, packPoint(u + width, v + height));
    return;
  }
  const template = fontOf(text.font, text.bold);
  // Sizes snap to quarter pixels, so that nearly equal sizes share a glyph set: 30.45 becomes
  // 30.5.
  const size = Math.round(run.size * pixels * 4) / 4;
  const plain = glyphs.set(template, size, 0);
  // An outline snaps to half pixels and is at least 1 wide: 1.8 becomes 2, and 0.6 becomes 1.
  const reach = outline === null ? 0 : Math.max(1, Math.round(outline.width * pixels * 2) / 2);
  const drawn = reach === 0 ? plain : glyphs.set(template, size, reach);
  const ink = quads.color;
  // Outlines and shadows are tinted even for emoji.
  const ownColor = outline === null && lift === 0 ? (ink | 0xffffff) >>> 0 : ink;

  // The pen snaps to whole pixels, to keep the glyphs sharp.
  const graphemes = graphemesOf(run.text);
  const base = Math.round((run.y + lift) * pixels);
  // The pen itself stays unrounded, so rounding errors don't add up along the run. Positions 10.4
  // and 20.8 are drawn at 10 and 21.
  let pen = run.x * pixels;
  for (let i = 0; i < graphemes.length; i++) {
    const glyph = drawn.glyph(graphemes[i]!);
    if (glyph !== null) {
      const left = (Math.round(pen) + glyph.left) / pixels;
      const bottom = (base + glyph.bottom) / pixels;
      const right = left + glyph.width / pixels;
      const top = bottom + glyph.height / pixels;
      quads.color = glyph.colored ? ownColor : ink;
      quads.picture(glyph.sheet, left, bottom, right, top, glyph.start, glyph.end);
    }
    // Steps come from the plain glyphs even when outlined ones are drawn, and a grapheme without a
    // glyph still takes its space.
    pen += plain.advance(graphemes[i]!, graphemes[i + 1] ?? "") + run.spacing * pixels;
  }
  quads.color = ink;
}
