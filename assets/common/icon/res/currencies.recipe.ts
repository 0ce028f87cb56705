/*
 * Gives five fixed names their icons, 80 wide; the two blue ones differ by shape alone.
 */
import { icon } from "#art/icon";
import type { Recipe } from "#recipe";

const currencies: Recipe = () => ({
  res_1: icon("two-coins", "gold", 80),
  res_2: icon("cut-diamond", "blue", 80),
  res_3: icon("star-swirl", "blue", 80),
  res_4: icon("candle-flame", "violet", 80),
  res_5: icon("beveled-star", "gold", 80),
});

export default currencies;
