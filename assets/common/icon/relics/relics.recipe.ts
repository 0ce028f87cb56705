/*
 * Numbers the relics in one run through all tones: the shapes repeat in bone, then gold, then
 * violet.
 */
import { icon } from "#art/icon";
import type { Tone } from "#art/palette";
import type { MadePicture, Recipe } from "#recipe";

const SHAPES = [
  "jeweled-chalice",
  "holy-grail",
  "crystal-ball",
  "ankh",
  "crown",
  "hourglass",
  "pocket-watch",
  "dragon-head",
  "scarab-beetle",
  "totem",
  "eye-shield",
  "magic-lamp",
  "gem-pendant",
  "skull-staff",
  "harp",
  "compass",
  "crystal-wand",
  "stone-tablet",
];
const TONES: Tone[] = ["bone", "gold", "violet"];

/** Twice the size of other icons, because the shared item cell halves relics. */
const SIZE = 160;

const relics: Recipe = () => {
  const made: Record<string, MadePicture> = {};
  TONES.forEach((tone, band) => {
    SHAPES.forEach((shape, index) => {
      // With 18 shapes the bands are 1 to 18, 19 to 36 and 37 to 54; relic_20 is band 1, index 1,
      // the golden holy-grail. One more shape would shift every number in the later bands.
      made[`relic_${band * SHAPES.length + index + 1}`] = icon(shape, tone, SIZE);
    });
  });
  return made;
};

export default relics;
