/*
 * Draws the small pictures of the hero pages: six hints for empty equipment slots, an arrow, a
 * selection frame and a glow. The slot images are generated from a list of shapes, so their order
 * decides which hint BagView shows at which position.
 */
import { picture } from "#art/drawing";
import { icon } from "#art/icon";
import { INK } from "#art/palette";
import type { Recipe } from "#recipe";

/** What belongs into an empty slot, from position 1 on. */
const SLOT_SHAPES = ["broadsword", "visored-helm", "breastplate", "ring", "trousers", "boots"];

/**
 * The bracket for the upper left corner of a box of 120 by 120.
 */
const CORNER = "M4,40 V22 L22,4 H40";
/**
 * Turns the bracket about the box's center at 60,60 to get four corners; at 90 degrees the start
 * point 4,40 lands on 80,4.
 */
const corners = (stroke: string, width: number) =>
  [0, 90, 180, 270]
    .map(
      (angle) =>
        `<path d="${CORNER}" transform="rotate(${angle} 60 60)" fill="none" stroke="${stroke}" stroke-width="${width}" stroke-linecap="square"/>`,
    )
    .join("");

/**
 * The ink corners are 12 wide and lie under orange ones of 6, which leaves an outline of 3 on
 * either side. The view starts at -4 so that the center 60,60 falls in the middle of the 128
 * picture and the strokes are not cut.
 */
const marks: Recipe = () => ({
  ...Object.fromEntries(SLOT_SHAPES.map((shape, at) => [`slot_${at + 1}`, icon(shape, ["#3A5266", "#2A3D4E"], 68)])),
  /** Leads on. */
  chevron: picture(
    28,
    44,
    `<path fill="none" stroke="${INK}" stroke-width="12" stroke-linejoin="round" stroke-linecap="round" d="M7,7 L21,22 L7,37"/>
    <path fill="none" stroke="#D9A441" stroke-width="6" d="M6,6 L21,22 L6,38"/>`,
  ),
  /** Around the chosen cell. */
  selection: picture(128, 128, corners(INK, 12) + corners("#FFB05C", 6), { view: [-4, -4, 128, 128] }),
  /** Behind what is active. */
  glow: picture(
    128,
    128,
    `<radialGradient id="glow"><stop offset=".3" stop-color="#FFB05C" stop-opacity=".7"/>
    <stop offset="1" stop-color="#E8642A" stop-opacity="0"/></radialGradient><circle cx="64" cy="64" r="64" fill="url(#glow)"/>`,
  ),
});

export default marks;
