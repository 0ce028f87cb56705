/*
 * Builds the attribute signs from one table of shapes and tones, each 48 wide. The key becomes the
 * number in the picture's name, so 17 gives attr_17, a red drop. Numbers missing from the table,
 * such as 5, get no picture here.
 */
import { icon } from "#art/icon";
import type { Tone } from "#art/palette";
import type { Recipe } from "#recipe";

/** A number is that of the first attribute that shows the sign. */
const SIGNS: Record<number, [shape: string, tone: Tone]> = {
  1: ["broadsword", "ember"],
  2: ["checked-shield", "metal"],
  3: ["hearts", "red"],
  4: ["heart-plus", "green"],
  8: ["on-target", "gold"],
  9: ["sword-wound", "red"],
  10: ["quick-slash", "blue"],
  11: ["upgrade", "blue"],
  12: ["crowned-skull", "gold"],
  13: ["horned-skull", "red"],
  14: ["wingfoot", "bone"],
  16: ["fist", "ember"],
  17: ["drop", "red"],
  20: ["dodging", "green"],
  22: ["magic-shield", "blue"],
  23: ["clover", "green"],
  25: ["crossed-slashes", "ember"],
  26: ["broken-shield", "metal"],
  36: ["rune-stone", "violet"],
};

/**
 * The numeric keys come back from Object.entries as strings, which suits them, as they only go
 * into the name.
 */
const attributes: Recipe = () =>
  Object.fromEntries(Object.entries(SIGNS).map(([number, [shape, tone]]) => [`attr_${number}`, icon(shape, tone, 48)]));

export default attributes;
