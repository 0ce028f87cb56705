/*
 * Draws the parts of a cave as SVG strings: clusters of crystals, walls with a glow behind them,
 * and a floor. Each crystal is built upright around its foot and then turned and moved, while
 * walls and floor use page coordinates 720 wide. The floor comes apart from the walls, so the
 * caller decides what stands between them and must keep the order from back to front.
 */
import { INK } from "./palette";

/** Lit face, shaded face, tip. */
type Facets = readonly [light: string, base: string, tip: string];

export const VIOLET_CRYSTAL: Facets = ["#7A55B4", "#4A3478", "#B48CE8"];
export const BLUE_CRYSTAL: Facets = ["#3C7FA8", "#24506E", "#7CC4E8"];

/** A pointed prism with its foot at x, y. */
function crystal(x: number, y: number, height: number, angle: number, [light, base, tip]: Facets): string {
  // Up is negative: a crystal 100 high is 30 wide at its shoulder, which lies at -76, with the
  // point at -100. Its base reaches 20 below the foot, so that a tilted crystal can still sink
  // into the ground.
  const half = height * 0.15;
  const shoulder = -height * 0.76;
  return `<g transform="translate(${x} ${y}) rotate(${angle})">
    <path fill="${base}" d="M${-half * 0.7},20 L${-half},${shoulder} L0,${-height} L${half},${shoulder} L${half * 0.7},20 Z"/>
    <path fill="${light}" d="M${-half * 0.7},20 L${-half},${shoulder} L0,${shoulder + half * 0.5} V20 Z"/>
    <path fill="${tip}" d="M${-half},${shoulder} L0,${-height} V${shoulder + half * 0.5} Z"/></g>`;
}

/** Crystals that fan out from one spot. */
export function crystals(x: number, y: number, height: number, facets: Facets): string {
  // Later crystals cover earlier ones: the two leaning ones stand behind the tall one, the
  // smallest in front.
  return [
    crystal(x - height * 0.16, y, height * 0.66, -24, facets),
    crystal(x + height * 0.18, y, height * 0.58, 26, facets),
    crystal(x, y, height, 2, facets),
    crystal(x + height * 0.08, y, height * 0.34, 8, facets),
  ].join("");
}

/** The walls of a cave 720 wide, dark above and lit around `glowX`, `glowY`. */
export function cavern(height: number, glow: string, glowX: number, glowY: number): string {
  // The left wall's edge as multiples of `reach`: 130 gives 221 at the roof and narrows to 65 at
  // 82% of the height.
  const wall = (reach: number) =>
    `M0,0 H${reach * 1.7} L${reach * 1.2},${height * 0.16} L${reach * 1.3},${height * 0.3} L${reach * 0.7},${height * 0.46}
     L${reach * 0.9},${height * 0.66} L${reach * 0.5},${height * 0.82} L${reach * 0.8},${height} H0 Z`;
  // The right wall is the same outline mirrored across the 720 width, a tenth narrower so that the
  // sides don't match exactly.
  const walls = (reach: number, fill: string) =>
    `<path fill="${fill}" d="${wall(reach)}"/><path fill="${fill}" transform="translate(720 0) scale(-1 1)" d="${wall(reach * 0.9)}"/>`;
  // The glow lies on the backdrop before the walls, which therefore stand dark against it; the
  // roof's shadow comes last, darkens the walls too and is gone at 40% of the height. The ids are
  // fixed, so one SVG document can hold one cavern unless its ids are renamed.
  return `<radialGradient id="glow" gradientUnits="userSpaceOnUse" cx="${glowX}" cy="${glowY}" r="380">
      <stop offset="0" stop-color="${glow}" stop-opacity=".62"/><stop offset="1" stop-color="${glow}" stop-opacity="0"/>
    </radialGradient>
    <linearGradient id="roof" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="${INK}" stop-opacity=".8"/><stop offset=".4" stop-color="${INK}" stop-opacity="0"/>
    </linearGradient>
    <path fill="#141C2C" d="M0,0 H720 V${height} H0 Z"/><path fill="url(#glow)" d="M0,0 H720 V${height} H0 Z"/>
    ${walls(130, "#161E30")}${walls(70, "#101724")}<path fill="url(#roof)" d="M0,0 H720 V${height} H0 Z"/>`;
}

/** The floor of the cave from `y` down; it ends in the colour of the page. */
export const cavernFloor = (y: number, height: number): string =>
  `<path fill="#2A3450" d="M0,${y} L120,${y + 6} L300,${y - 2} L520,${y + 5} L720,${y - 3} V${height} H0 Z"/>
   <path fill="#1A2338" d="M0,${y + 5} L120,${y + 11} L300,${y + 3} L520,${y + 10} L720,${y + 2} V${height} H0 Z"/>
   <path fill="#101823" d="M0,${y + 26} L200,${y + 32} L460,${y + 24} L720,${y + 30} V${height} H0 Z"/>`;
