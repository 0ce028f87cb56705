/*
 * Draws the shade behind the HUD, the check for a cleared wave and the boss icon, each under the
 * name its prefab uses.
 */
import { picture } from "#art/drawing";
import { placedIcon } from "#art/icon";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

/**
 * Stroked twice, 10 wide in ink and then 5 wide in green, which leaves an ink rim of 2.5 on each
 * side before scaling.
 */
const CHECK = "M5,16 L12,23 L27,6";

/**
 * The shade changes only downwards, so 16 units of width are enough to stretch across the screen.
 */
const hud: Recipe = () => ({
  /** Keeps the HUD readable against a pale sky. */
  "ui/shade": picture(
    16,
    256,
    `<linearGradient id="fade" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="${INK}" stop-opacity=".92"/><stop offset=".5" stop-color="${INK}" stop-opacity=".6"/>
      <stop offset="1" stop-color="${INK}" stop-opacity="0"/>
    </linearGradient><path fill="url(#fade)" d="M0,0 H16 V256 H0 Z"/>`,
  ),
  "ui/cleared": picture(
    32,
    30,
    `<path fill="none" stroke="${INK}" stroke-width="10" stroke-linecap="square" d="${CHECK}" transform="translate(2 2) scale(.88)"/>
    <path fill="none" stroke="#7BD65A" stroke-width="5" stroke-linecap="square" d="${CHECK}" transform="translate(2 2) scale(.88)"/>`,
  ),
  "ui/boss": picture(64, 64, placedIcon("crowned-skull", "ember", 32, 32, 60)),
});

export default hud;
