/*
 * Makes the pictures of single items from a table, and one chest for each equipment position. The
 * chests take their sign from the shapes of the equipment icons, so a new first shape there
 * changes the chest as well.
 */
import { picture } from "#art/drawing";
import { icon, placedIcon } from "#art/icon";
import type { Tone } from "#art/palette";
import type { MadePicture, Recipe } from "#recipe";
import { SHAPES } from "../equip/looks";

const ITEMS: Record<string, [shape: string, tone: Tone]> = {
  item_110001: ["id-card", "gold"],
  item_110002: ["ticket", "ember"],
  item_110003: ["perspective-dice-six-faces-random", "violet"],
  item_110004: ["feather", "bone"],
  item_110005: ["floating-crystal", "blue"],
  item_110006: ["fire-gem", "red"],
  item_110007: ["angel-wings", "bone"],
  item_110008: ["bat-wing", "red"],
  item_110009: ["rune-stone", "blue"],
};

/** A chest that says by a small sign which position of equipment it holds. */
function box(shape: string): MadePicture {
  // SVG paints in the order of the text, so the sign has to follow the chest to lie on top of it.
  return picture(
    80,
    80,
    placedIcon("locked-chest", "leather", 37, 36, 72) + placedIcon(shape, "metal", 60, 60, 38, 64),
  );
}

const items: Recipe = () => {
  const made: Record<string, MadePicture> = {};
  for (const [name, [shape, tone]] of Object.entries(ITEMS)) made[name] = icon(shape, tone, 80);
  // The position is the key of SHAPES: box_2 shows the headband-knot, the first shape of position
  // 2.
  for (const [position, shapes] of Object.entries(SHAPES)) made[`box_${position}`] = box(shapes[0]);
  return made;
};

export default items;
