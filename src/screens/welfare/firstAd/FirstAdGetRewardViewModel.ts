/*
 * Joins the gift's rewards with its claimed state for display, and runs the path from advert to
 * claim.
 */
import { WelfareId } from "#data";
import { BindModel, ViewModelBase } from "#framework";
import { watchAdvert } from "#platform";
import { c2s_proto_id } from "#protocol";
import { type SlotReward, slotRewards } from "#screens/rewards/RewardSlot";
import { FirstAdGetRewardModel } from "./FirstAdGetRewardModel";

@BindModel(FirstAdGetRewardModel)
export class FirstAdGetRewardViewModel extends ViewModelBase<FirstAdGetRewardModel> {
  async loadRewards(): Promise<SlotReward[]> {
    await this.model.loadRewards();
    // One flag covers the whole gift, so its slots are marked as claimed together.
    return slotRewards(this.model.rewards, { isClaimed: !this.model.canReceiveReward() });
  }

  /** True when the advert was watched and the claim sent. */
  async claimByAdvert(): Promise<boolean> {
    if (!this.model.checkReceivable()) return false;
    const gift = { base_id: WelfareId.FirstAdReward };
    // `requestReward` checks the gift once more after the advert. If it was claimed in the
    // meantime, nothing is sent and the result is false.
    return (
      (await watchAdvert("first_ad_get_reward", c2s_proto_id.c2s_welfare_reward, gift)) && this.model.requestReward()
    );
  }
}
