/*
 * Makes three background panels for each map; panels count from 0 but names from 1, so map1 gives
 * map1/bg/1 to map1/bg/3.
 */
import { battleground, type Ground } from "#art/battleground";
import type { MadePicture, Recipe } from "#recipe";

const MAPS: Record<string, Ground> = {
  map1: "ruins",
  map2: "ash",
  map3: "temple",
  map4: "abyss",
  default: "ruins",
};

const maps: Recipe = () => {
  const made: Record<string, MadePicture> = {};
  for (const [map, ground] of Object.entries(MAPS)) {
    for (let panel = 0; panel < 3; panel++) made[`${map}/bg/${panel + 1}`] = battleground(ground, panel);
  }
  return made;
};

export default maps;
