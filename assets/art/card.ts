/*
 * Builds SVG markup for framed pictures: nested boards with cut corners make a metal rim around a
 * scene, and the light fan and the turned icon are strings that can go into such a scene. `card`
 * returns a finished picture, the rest return path data or markup for the caller to place.
 */
import type { MadePicture } from "#recipe";
import { picture } from "./drawing";
import { iconBody } from "./icon";
import { INK } from "./palette";

/** A board with cut corners. */
export function board(width: number, height: number, inset: number, corner = 16): string {
  // The cut shrinks as the board moves inwards, so nested rims keep a similar width at the
  // corners: with corner 16, inset 8 gives 12.8. It turns negative once the inset passes 2.5 times
  // the corner.
  const c = corner - inset * 0.4;
  const [l, t, r, b] = [inset, inset, width - inset, height - inset];
  return `M${l + c},${t} H${r - c} L${r},${t + c} V${b - c} L${r - c},${b} H${l + c} L${l},${b - c} V${t + c} Z`;
}

export const BRASS_RIM = ["#FFE0A0", "#D9A441", "#8C5A22"] as const;
export const STEEL_RIM = ["#A9BBCB", "#64788C", "#2F3F50"] as const;

/** A scene behind a metal rim. */
export function card(
  width: number,
  height: number,
  scene: string,
  [light, base, dark]: readonly [string, string, string] = BRASS_RIM,
  alone = false,
): MadePicture {
  // Painted from the outside in: ink from 0, metal from 3, ink again from 6, and the scene clipped
  // at 8. The scene's own ids must not be "rim" or "face".
  return picture(
    width,
    height,
    `<linearGradient id="rim" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="${light}"/><stop offset=".4" stop-color="${base}"/><stop offset="1" stop-color="${dark}"/>
    </linearGradient>
    <clipPath id="face"><path d="${board(width, height, 8)}"/></clipPath>
    <path fill="${INK}" d="${board(width, height, 0)}"/><path fill="url(#rim)" d="${board(width, height, 3)}"/>
    <path fill="${INK}" d="${board(width, height, 6)}"/><g clip-path="url(#face)">${scene}</g>`,
    { alone },
  );
}

/** Light that fans out from a point behind a reward. */
export function rays(x: number, y: number, reach: number, colour: string, count = 12, opacity = 0.22): string {
  // With 12 rays a step is 30 degrees; each ray fills half of it and leaves 15 degrees dark.
  const step = (Math.PI * 2) / count;
  const point = (angle: number) =>
    `${(x + Math.cos(angle) * reach).toFixed(1)},${(y + Math.sin(angle) * reach).toFixed(1)}`;
  const fan = Array.from({ length: count }, (_, at) => {
    const angle = at * step + 0.1;
    return `M${x},${y} L${point(angle)} L${point(angle + step * 0.5)} Z`;
  });
  const fading = (
    id: string,
    ratio: number,
  ) => `<radialGradient id="${id}" gradientUnits="userSpaceOnUse" cx="${x}" cy="${y}" r="${reach * ratio}">
      <stop offset="0" stop-color="${colour}" stop-opacity="${Math.min(1, opacity * 2.4)}"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/>
    </radialGradient>`;
  // The ids hold x alone, so two fans in one picture need different x.
  return `${fading(`rays-${x}`, 1)}${fading(`halo-${x}`, 0.6)}<path fill="url(#rays-${x})" d="${fan.join(" ")}"/>
    <circle cx="${x}" cy="${y}" r="${reach * 0.6}" fill="url(#halo-${x})"/>`;
}

/** An icon turned about its middle. */
export function turned(
  shape: string,
  tone: Parameters<typeof iconBody>[1],
  x: number,
  y: number,
  size: number,
  angle = 0,
): string {
  // 564 is the icon's 512 units plus 26 of air on either side, so `size` includes that air.
  const scale = size / 564;
  return `<g transform="translate(${x} ${y}) rotate(${angle}) scale(${scale}) translate(-256 -256)">${iconBody(shape, tone)}</g>`;
}
