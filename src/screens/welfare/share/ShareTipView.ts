/*
 * Shows the gift for a shared screenshot and starts the share on a tap. The slots are drawn at
 * creation and again on `SidebarUpdate`. Both the slots and the claim take their gift id from
 * `getWelfareId`, so what is shown is what is claimed.
 */
import { WelfareId } from "#data";
import { type GameNode, isValid, registerComponent } from "#engine";
import { BindViewModel, fillItems, GameEvent, ViewBase } from "#framework";
import type { TapTapShareConfig } from "#platform";
import { RewardSlot } from "#screens/rewards/RewardSlot";
import { ShareTipViewModel } from "./ShareTipViewModel";

export interface ShareTipParam {
  shareConfig?: TapTapShareConfig;
  /** Default `ShareReward`. */
  welfareId?: WelfareId;
  /** Left out of the picture, like the popup itself. */
  hiddenNodes?: GameNode[];
}

declare module "#framework" {
  interface ScreenParams {
    ShareTipView: ShareTipParam;
  }
}

/** Offers a gift for sharing a picture of the screen below. */
@BindViewModel(ShareTipViewModel)
export class ShareTipView extends ViewBase<ShareTipViewModel, ShareTipParam> {
  rewardNode!: GameNode;

  override onCreate(): void {
    this.listen(GameEvent.SidebarUpdate, () => this.renderReward());
    this.renderReward();
  }

  async onClickShare(): Promise<void> {
    const { shareConfig, hiddenNodes = [] } = this.param;
    // The popup's own node leads the list, so that the picture shows the screen beneath it.
    // `share` gives true for a failed share as well, so the popup stays open only when there is no
    // share service.
    if (await this.viewModel.share(this.getWelfareId(), shareConfig, [this.node, ...hiddenNodes])) this.close();
  }

  private getWelfareId(): WelfareId {
    return this.param.welfareId ?? WelfareId.ShareReward;
  }

  private async renderReward(): Promise<void> {
    const rewards = await this.viewModel.loadRewards(this.getWelfareId());
    if (isValid(this)) fillItems(this.rewardNode, RewardSlot, rewards);
  }
}

registerComponent("ShareTipView", ShareTipView, ["rewardNode"]);
