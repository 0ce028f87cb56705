import { createRequire } from "node:module";
import type { MadePicture } from "#recipe";
import { type Box, picture } from "./drawing";
import { INK, TONES, type Tone } from "./palette";

interface IconSet {
  icons: Record<string, { body: string }>;
}

const shapes = (createRequire(import.meta.url)("@iconify-json/game-icons/icons.json") as IconSet).icons;

/** Shapes fill 512 units; the outline needs some air around them. */
const VIEW: Box = [-26, -26, 564, 564];
const OUTLINE = 44;

/** The outline's path of a shape from the icon collection. */
export function shapePath(shape: string): string {
  const path = /d="([^"]*)"/.exec(shapes[shape]?.body ?? "")?.[1];
  if (!path) throw new Error(`The icon collection has no shape "${shape}"`);
  return path;
}

/** A named tone, or a light and a base colour of its own. */
export type IconTone = Tone | readonly [light: string, base: string];

/** An icon in its 512 units: one silhouette in two flat tones, parted by a slanted line, over an ink outline. */
export function iconBody(shape: string, tone: IconTone, outline = OUTLINE): string {
  const [light, base] = typeof tone === "string" ? TONES[tone] : tone;
  const id = `tone-${light.slice(1)}-${base.slice(1)}`;
  const path = shapePath(shape);
  return `<linearGradient id="${id}" gradientUnits="userSpaceOnUse" x1="220" y1="0" x2="292" y2="512">
      <stop offset=".497" stop-color="${light}"/><stop offset=".503" stop-color="${base}"/>
    </linearGradient>
    <path fill="${INK}" stroke="${INK}" stroke-width="${outline}" stroke-linejoin="round" d="${path}"/>
    <path fill="url(#${id})" d="${path}"/>`;
}

export function icon(shape: string, tone: IconTone, size: number): MadePicture {
  return picture(size, size, iconBody(shape, tone), { view: VIEW });
}

/** An icon of a size inside another drawing, by its centre. */
export function placedIcon(
  shape: string,
  tone: IconTone,
  x: number,
  y: number,
  size: number,
  outline = OUTLINE,
): string {
  const scale = size / VIEW[2];
  const corner = 256 * scale;
  return `<g transform="translate(${x - corner} ${y - corner}) scale(${scale})">${iconBody(shape, tone, outline)}</g>`;
}

/** The outline of a skill icon, in a square of 128. */
export const SKILL_DISC = "M64,1 L94,13 L115,34 L127,64 L115,94 L94,115 L64,127 L34,115 L13,94 L1,64 L13,34 L34,13 Z";
