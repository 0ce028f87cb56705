/*
 * Crosses six tones with four cuts into 24 pictures. Both numbers in a name count from 1, so
 * gem_5_2 is the violet rupee, and reordering either list moves names to other pictures.
 */
import { icon } from "#art/icon";
import type { Tone } from "#art/palette";
import type { MadePicture, Recipe } from "#recipe";

const TYPES: Tone[] = ["red", "green", "blue", "gold", "violet", "ember"];
const CUTS = ["ore", "rupee", "emerald", "crystal-shine"];

const gems: Recipe = () => {
  const made: Record<string, MadePicture> = {};
  TYPES.forEach((tone, type) => {
    CUTS.forEach((shape, cut) => {
      made[`gem_${type + 1}_${cut + 1}`] = icon(shape, tone, 80);
    });
  });
  return made;
};

export default gems;
