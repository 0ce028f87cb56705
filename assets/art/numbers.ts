import type { MadeFont } from "#recipe";
import { type Box, document } from "./drawing";
import { type FontName, textPath, textWidth } from "./lettering";
import { INK } from "./palette";

/** The unit of a large number is one sign of the font, named by a letter. */
const UNITS: Record<string, string> = { g: "垓", j: "京", z: "兆", y: "亿", w: "万" };
/** The faces of units have no italic of their own. */
const SLANT = 11;

interface NumberStyle {
  size: number;
  /** Besides digits and units. */
  characters: string;
  /** Upper and lower half, parted by a hard break. */
  fill: [light: string, base: string];
}

/** Numbers over a fight: struck faces with an ink outline and a shadow below. */
export function numberFont({ size, characters, fill }: NumberStyle): MadeFont {
  const glyphs: MadeFont["glyphs"] = {};
  for (const character of `0123456789${characters}`) glyphs[character] = glyph("damage", character, size, fill);
  for (const [letter, unit] of Object.entries(UNITS)) glyphs[letter] = glyph("text", unit, size * 0.92, fill);
  return { kind: "font", lineHeight: Math.round(size * 1.3), glyphs };
}

function glyph(
  font: FontName,
  text: string,
  size: number,
  [light, base]: [string, string],
): MadeFont["glyphs"][string] {
  const outline = size * 0.16;
  const shadow = size * 0.07;
  const width = textWidth(font, text, size);
  const air = outline / 2 + size * 0.11;
  const view: Box = [-air, -size * 0.92, width + air * 2, size * 1.24];
  const path = textPath(font, text, 0, 0, size);
  const slant = font === "damage" ? "" : ` transform="skewX(${-SLANT}) translate(${-size * 0.06} 0)"`;
  const body = `<linearGradient id="fill" gradientUnits="userSpaceOnUse" x1="0" y1="${-size * 0.72}" x2="0" y2="0">
      <stop offset=".52" stop-color="${light}"/><stop offset=".54" stop-color="${base}"/>
    </linearGradient>
    <g${slant} stroke-linejoin="round">
      <path fill="${INK}" stroke="${INK}" stroke-width="${outline}" transform="translate(0 ${shadow})" d="${path}"/>
      <path fill="${INK}" stroke="${INK}" stroke-width="${outline}" d="${path}"/>
      <path fill="url(#fill)" d="${path}"/>
    </g>`;
  const [, , viewWidth, viewHeight] = view;
  return { svg: document(view, body), width: viewWidth, height: viewHeight, advance: width + size * 0.02 };
}
