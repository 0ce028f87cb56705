import type { Recipe } from "../../../tools/assets/recipe";
import { closedChest, openChest } from "../../art/chest";

const chests: Recipe = () => ({
  "texture/chest": closedChest(92),
  "texture/chestOpen": openChest(92),
});

export default chests;
