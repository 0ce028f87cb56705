/*
 * Draws the closed and the open reward chest with the same argument, 92, since RankUI shows them
 * in the same spot.
 */
import { closedChest, openChest } from "#art/chest";
import type { Recipe } from "#recipe";

const chests: Recipe = () => ({
  "texture/chest": closedChest(92),
  "texture/chestOpen": openChest(92),
});

export default chests;
