import type { Reward } from "#data";
import { ModelBase } from "#framework";

/** A granted thing as any reply carries it: a reward, a gem or a rune. */
export type DrawResult = Reward;

/** What the player just got. */
export class GemShopDrawResultModel extends ModelBase {
  rewardList: Reward[] = [];

  setDrawResult(list: readonly DrawResult[] = []): void {
    // Runes have no number: each is one.
    this.rewardList = list.map(({ base_id = 0, num = 1, quality, lv }) => ({ base_id, num, quality, lv }));
  }
}
