/*
 * Draws the reward slots of a one-time gift, and closes once the advert was watched and the claim
 * sent. The slots are loaded at creation and again on `SidebarUpdate`, because their claimed mark
 * may have changed. If the claim fails, the popup stays open.
 */
import { type GameNode, isValid, registerComponent } from "#engine";
import { BindViewModel, fillItems, GameEvent, ViewBase } from "#framework";
import { RewardSlot } from "#screens/rewards/RewardSlot";
import { FirstAdGetRewardViewModel } from "./FirstAdGetRewardViewModel";

/** Offers both wings and more for one advert, once. */
@BindViewModel(FirstAdGetRewardViewModel)
export class FirstAdGetRewardView extends ViewBase<FirstAdGetRewardViewModel> {
  rewardNode!: GameNode;

  override onCreate(): void {
    this.listen(GameEvent.SidebarUpdate, () => this.renderReward());
    this.renderReward();
  }

  async onClickAdBtn(): Promise<void> {
    if (await this.viewModel.claimByAdvert()) this.close();
  }

  private async renderReward(): Promise<void> {
    const rewards = await this.viewModel.loadRewards();
    // The load is asynchronous, so the popup may have been closed before the slots can be filled.
    if (isValid(this)) fillItems(this.rewardNode, RewardSlot, rewards);
  }
}

registerComponent("FirstAdGetRewardView", FirstAdGetRewardView, ["rewardNode"]);
