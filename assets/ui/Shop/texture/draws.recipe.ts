/*
 * Draws the two card pictures of the gem shop, named `three` and `ten`. Both go through `draw`,
 * which lays a gradient ground, rays of light and then the gems of a list.
 */
import { card, rays, STEEL_RIM, turned } from "#art/card";
import type { Tone } from "#art/palette";
import type { Recipe } from "#recipe";

type Gem = [tone: Tone, x: number, y: number, size: number, angle: number];

/**
 * The order is the paint order: the large blue gem comes last and lies over the other two.
 */
const THREE: Gem[] = [
  ["green", 400, 112, 104, -14],
  ["red", 566, 112, 104, 14],
  ["blue", 482, 132, 138, 0],
];

/**
 * Eleven gems, from the small outer ones to the violet one of 126 that lies on top in the middle.
 */
const TEN: Gem[] = [
  ["gold", 352, 86, 62, -20],
  ["blue", 420, 62, 66, 10],
  ["green", 548, 60, 66, -12],
  ["red", 616, 88, 62, 18],
  ["ember", 330, 162, 72, 12],
  ["violet", 640, 162, 72, -10],
  ["red", 398, 142, 92, -8],
  ["blue", 566, 142, 92, 12],
  ["green", 438, 196, 84, 20],
  ["gold", 530, 196, 84, -16],
  ["violet", 484, 132, 126, 0],
];

/** Gems in the light on the right; words and buttons have the left side and the lower edge. */
function draw(gems: Gem[], light: string, [upper, lower]: [string, string], rim?: readonly [string, string, string]) {
  // The rays start at 482,132, the place of the largest gem in both lists, so a move of that gem
  // has to move them too. If `rim` is left out, as for `ten`, `card` gets undefined and settles
  // the rim itself.
  return card(
    680,
    300,
    `<linearGradient id="ground" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="${upper}"/><stop offset="1" stop-color="${lower}"/>
    </linearGradient>
    <path fill="url(#ground)" d="M0,0 H680 V300 H0 Z"/>${rays(482, 132, 320, light, 16, 0.24)}
    ${gems.map(([tone, x, y, size, angle]) => turned("emerald", tone, x, y, size, angle)).join("")}`,
    rim,
  );
}

const draws: Recipe = () => ({
  three: draw(THREE, "#9CE4FF", ["#1E3A50", "#121E2C"], STEEL_RIM),
  ten: draw(TEN, "#FFC46A", ["#5A2418", "#22121A"]),
});

export default draws;
