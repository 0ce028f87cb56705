import { document, drawing } from "#art/drawing";
import type { Recipe } from "#recipe";

/** The quality frames of the kit, at the addresses that the tables name. Their body is 112 wide, with 8 of air around it. */
const frames: Recipe = () => {
  const made: ReturnType<Recipe> = {};
  for (let quality = 1; quality <= 7; quality++) {
    const { view, body } = drawing(`../resources/kit/quality-${quality}`);
    const svg = document(view, body);
    made[`img_wupindi_pinzhi${quality}`] = { kind: "picture", svg, width: 128, height: 128 };
  }
  return made;
};

export default frames;
