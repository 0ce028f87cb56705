/*
 * Draws the flat parts of the battle screens: the deck, the layers of a skill slot and the banner
 * for the result. The empty plate, cooldown and ready flash share one disc outline, so they fit
 * over each other in a slot.
 */
import { picture } from "#art/drawing";
import { SKILL_DISC } from "#art/icon";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

/** The plate under the skills, with a brass line along its upper edge. */
const deck = `<linearGradient id="night" x1="0" y1="0" x2="0" y2="1">
    <stop offset="0" stop-color="#223345"/><stop offset="1" stop-color="#101823"/>
  </linearGradient>
  <path fill="url(#night)" d="M0,0 H24 V340 H0 Z"/><path fill="${INK}" d="M0,0 H24 V9 H0 Z"/>
  <path fill="#D9A441" d="M0,3 H24 V7 H0 Z"/><path fill="#FFE0A0" d="M0,3 H24 V4.5 H0 Z"/>`;

/**
 * The deck is a strip 24 wide to be stretched; its dark and brass edge takes the upper 9 units,
 * within the slice of 12. The ready flash is shrunk about its centre, 64,64, to make room for its
 * stroke: a point at 128 moves to 121.6, and half the stroke adds 4.5. The banner is built of
 * nested hexagons, each covering the middle of the one before, so that rims of 5, 7 and 4 units
 * remain at the tips.
 */
const plates: Recipe = () => ({
  "texture/deck": picture(24, 340, deck, { slices: [12, 6, 6, 6] }),
  "texture/emptySlot": picture(
    128,
    128,
    `<path fill="#101823" d="${SKILL_DISC}"/><path fill="#17222F" d="M64,44 L84,64 L64,84 L44,64 Z"/>
    <path fill="#213142" d="M64,44 L84,64 H44 Z"/>`,
  ),
  "texture/cooldown": picture(128, 128, `<path fill="${INK}" opacity=".72" d="${SKILL_DISC}"/>`),
  "texture/ready": picture(
    128,
    128,
    `<path fill="#FFE0A0" fill-opacity=".3" stroke="#FFF6D8" stroke-width="10" d="${SKILL_DISC}"
      transform="translate(64 64) scale(.9) translate(-64 -64)"/>`,
  ),
  /** Bears the verdict of a battle: dark, so that both of its colours can be read. */
  "texture/banner": picture(
    520,
    112,
    `<linearGradient id="brass" x1="0" y1="0" x2="0" y2="1">
      <stop offset="0" stop-color="#FFE0A0"/><stop offset=".4" stop-color="#D9A441"/><stop offset="1" stop-color="#8C5A22"/>
    </linearGradient>
    <path fill="${INK}" d="M0,56 L46,0 H474 L520,56 L474,112 H46 Z"/>
    <path fill="url(#brass)" d="M5,56 L48,4 H472 L515,56 L472,108 H48 Z"/>
    <path fill="${INK}" d="M12,56 L51,9 H469 L508,56 L469,103 H51 Z"/>
    <path fill="#17222F" d="M16,56 L52,12 H468 L504,56 L468,100 H52 Z"/>
    <path fill="#213142" d="M16,56 L52,12 H468 L504,56 Z"/>
    <path fill="#D9A441" d="M44,56 L56,44 L68,56 L56,68 Z M452,56 L464,44 L476,56 L464,68 Z"/>
    <path fill="#FFE0A0" d="M44,56 L56,44 L68,56 Z M452,56 L464,44 L476,56 Z"/>`,
  ),
});

export default plates;
