/*
 * Keeps the rewards of the gift whose id is passed in; the list is empty before loading, and also
 * after a failed read, since `readGift` catches the error.
 */
import type { WelfareId } from "#data";
import type { RewardPair } from "#data/rows";
import { logger, ModelBase } from "#framework";
import { readGift } from "../readGift";

const log = logger("ShareTipModel");

/** The gift for sharing a screenshot. */
export class ShareTipModel extends ModelBase {
  rewards: readonly RewardPair[] = [];

  async loadRewards(welfareId: WelfareId): Promise<void> {
    this.rewards = await readGift(welfareId, log);
  }
}
