import { WelfareId } from "#data";
import type { RewardPair } from "#data/rows";
import { logger, ModelBase } from "#framework";
import { canClaimWelfare, claimWelfare } from "#platform";
import { readGift } from "../readGift";

const log = logger("FirstAdGetRewardModel");

/** The gift for the player's first advert. */
export class FirstAdGetRewardModel extends ModelBase {
  rewards: readonly RewardPair[] = [];

  async loadRewards(): Promise<void> {
    this.rewards = await readGift(WelfareId.FirstAdReward, log);
  }

  canReceiveReward(): boolean {
    return canClaimWelfare(WelfareId.FirstAdReward);
  }

  /** When the answer is false, the player has been told why. */
  checkReceivable(): boolean {
    if (!this.canReceiveReward()) this.showToast("奖励已领取");
    return this.canReceiveReward();
  }

  /** True when the claim was sent. */
  requestReward(): boolean {
    if (!this.checkReceivable()) return false;
    claimWelfare(WelfareId.FirstAdReward);
    return true;
  }
}
