/*
 * Draws the cavern behind the head of the gem shop and the open chest that stands before it. Both
 * are built back to front, as later SVG shapes cover earlier ones.
 */
import { turned } from "#art/card";
import { BLUE_CRYSTAL, cavern, cavernFloor, crystals, VIOLET_CRYSTAL } from "#art/cavern";
import { CHEST_BODY, CHEST_LID } from "#art/chest";
import { picture } from "#art/drawing";
import { INK, type Tone } from "#art/palette";
import type { Recipe } from "#recipe";

type Gem = [tone: Tone, x: number, y: number, size: number, angle: number];

/**
 * Gems inside the chest, painted before its front so that the body can cover their lower parts.
 */
const HEAP: Gem[] = [
  ["green", -58, -100, 52, -18],
  ["gold", 60, -100, 50, 16],
  ["blue", -26, -116, 60, -6],
  ["red", 28, -114, 60, 12],
  ["violet", 0, -96, 50, 0],
];
/**
 * Gems beside the chest, painted after its body and so in front of it.
 */
const SPILLED: Gem[] = [
  ["red", -112, -12, 36, -20],
  ["blue", 110, -10, 32, 24],
];

/**
 * The tuple is spread straight into `turned`, so its fields must keep the order of that function's
 * parameters.
 */
const gems = (list: Gem[]) => list.map((gem) => turned("emerald", ...gem)).join("");

/**
 * The lid is pressed to 0.62 of its height and moved to -132, the upper edge of the opening. The
 * chest's view reaches from -184 to 6, so y 0 lies just above its lower edge.
 */
const vault: Recipe = () => ({
  /** Behind the head of the shop; the upper part shows on tall screens only. */
  vault: picture(
    720,
    820,
    cavern(820, "#7A4A8C", 520, 660) +
      crystals(40, 790, 130, VIOLET_CRYSTAL) +
      crystals(682, 790, 250, BLUE_CRYSTAL) +
      crystals(372, 794, 60, VIOLET_CRYSTAL) +
      cavernFloor(784, 820),
  ),
  gemChest: picture(
    280,
    190,
    `<g transform="translate(0 -132) scale(1 .62)">${CHEST_LID}</g>
    <path fill="${INK}" d="M-90,-84 L-94,-132 H94 L90,-84 Z"/><path fill="#5A2A14" d="M-84,-84 L-87,-126 H87 L84,-84 Z"/>
    ${gems(HEAP)}${CHEST_BODY}${gems(SPILLED)}`,
    { view: [-140, -184, 280, 190] },
  ),
});

export default vault;
