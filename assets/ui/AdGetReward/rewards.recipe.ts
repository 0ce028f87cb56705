/*
 * Draws three reward backdrops, each a 520 by 320 card with one large shape in the light and
 * smaller copies of it around. The recipe calls one drawing function three times and varies just
 * the shape, its tone, the light and the two ground colours.
 */
import { card, rays, turned } from "#art/card";
import type { IconTone } from "#art/icon";
import type { Recipe } from "#recipe";

/** One thing in the light, with more of its kind around it. */
function shown(shape: string, tone: IconTone, light: string, [upper, lower]: [string, string]) {
  // Painted before the large shape, which therefore covers them where they meet.
  const others: [x: number, y: number, size: number, angle: number][] = [
    [110, 210, 92, -16],
    [412, 204, 100, 14],
    [66, 118, 52, 20],
    [458, 100, 56, -18],
    [172, 262, 70, 8],
    [348, 264, 74, -10],
  ];
  // A spark is a four-pointed star that reaches 9 units from its centre: [130, 60] starts at
  // 130,51 and passes through 139,60, 130,69 and 121,60.
  const sparks = [
    [130, 60],
    [392, 46],
    [222, 34],
    [476, 160],
    [42, 180],
    [312, 60],
  ]
    .map(([x, y]) => `<path fill="#FFFFFF" opacity=".8" d="M${x},${y - 9} l3,6 6,3 -6,3 -3,6 -3,-6 -6,-3 6,-3 Z"/>`)
    .join("");
  return card(
    520,
    320,
    `<linearGradient id="ground" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="${upper}"/><stop offset="1" stop-color="${lower}"/>
    </linearGradient>
    <path fill="url(#ground)" d="M0,0 H520 V320 H0 Z"/>${rays(260, 156, 330, light, 16, 0.3)}
    ${others.map(([x, y, size, angle]) => turned(shape, tone, x, y, size, angle)).join("")}
    ${turned(shape, tone, 260, 152, 190)}${sparks}`,
  );
}

const rewards: Recipe = () => ({
  img_zuanshibeijing: shown("cut-diamond", "blue", "#9CE4FF", ["#16304A", "#0E1A2A"]),
  img_tianfudianbeijing: shown("beveled-star", "gold", "#FFD98A", ["#4A3210", "#1E1610"]),
  img_choujiangbeijing: shown("perspective-dice-six-faces-random", "violet", "#D3A4FF", ["#36205A", "#18102A"]),
});

export default rewards;
