import { BindModel, toast, ViewModelBase } from "#framework";
import { SdkRewardAdGuard } from "#platform";
import { type SlotReward, slotRewards } from "#screens/rewards/RewardSlot";
import { FirstAdGetRewardModel } from "./FirstAdGetRewardModel";

@BindModel(FirstAdGetRewardModel)
export class FirstAdGetRewardViewModel extends ViewModelBase<FirstAdGetRewardModel> {
  async loadRewards(): Promise<SlotReward[]> {
    await this.model.loadRewards();
    return slotRewards(this.model.rewards, { isClaimed: !this.model.canReceiveReward() });
  }

  /** True when the advert was watched and the claim sent. */
  async claimByAdvert(): Promise<boolean> {
    if (!this.model.checkReceivable()) return false;
    return (await SdkRewardAdGuard.show("first_ad_get_reward", toast)) && this.model.requestReward();
  }
}
