/*
 * Makes one row for each wing type and level, from level 0, which costs nothing and gives no
 * attributes, up to LAST_LEVEL, whose next_id of 0 ends the chain.
 */
import type { RewardPair, WingRow } from "#data/rows";
import { numbers } from "./curve";
import { wingLook } from "./equipment";

const LAST_LEVEL = 70;
const LEVELS_PER_STAGE = 10;
const FEATHER = 110004;
/** By wing type: what the first level of a new stage costs besides. */
const STAGE_STONES = [110005, 110006];

const wingLevel = (type: number, lv: number): WingRow => {
  const id = 1000 * (type - 1) + lv + 1;
  // Level 0 is lifted into stage 1; levels 1 to 10 are stage 1 and 11 starts stage 2. Level 11 of
  // type 1 thus costs 130 feathers and 2 of item 110005.
  const stage = Math.max(1, Math.ceil(lv / LEVELS_PER_STAGE));
  const { id: lookId, name, icon } = wingLook(type, stage);
  const entersStage = lv % LEVELS_PER_STAGE === 1;
  const price: RewardPair[] = [[FEATHER, 20 + 10 * lv]];
  if (entersStage && stage > 1) price.push([STAGE_STONES[type - 1], stage]);
  return {
    id,
    type,
    lv,
    stage_lv: stage,
    name,
    icon,
    next_id: lv < LAST_LEVEL ? id + 1 : 0,
    attr_list:
      lv === 0
        ? []
        : [
            [5, 100 * lv],
            [7, 100 * lv],
          ],
    deduct_reward: lv === 0 ? [] : price,
    ...(entersStage && { appearance_id: lookId }),
  };
};

export const wings = (): WingRow[] => [1, 2].flatMap((type) => numbers(0, LAST_LEVEL).map((lv) => wingLevel(type, lv)));
