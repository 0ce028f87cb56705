/*
 * Loads the gift's slots with their claimed state, and shares a screenshot before it claims the
 * gift. The claim depends on a successful share and on the gift still being claimable. A failed
 * share is only logged, while a missing service is told to the player.
 */
import type { WelfareId } from "#data";
import type { GameNode } from "#engine";
import { BindModel, Context, logger, ViewModelBase } from "#framework";
import { canClaimWelfare, claimWelfare, type TapTapShareConfig, TapTapShareService } from "#platform";
import { type SlotReward, slotRewards } from "#screens/rewards/RewardSlot";
import { ShareTipModel } from "./ShareTipModel";

const log = logger("ShareTipView");

@BindModel(ShareTipModel)
export class ShareTipViewModel extends ViewModelBase<ShareTipModel> {
  async loadRewards(welfareId: WelfareId): Promise<SlotReward[]> {
    await this.model.loadRewards(welfareId);
    return slotRewards(this.model.rewards, { isClaimed: !canClaimWelfare(welfareId) });
  }

  /** Shares, and claims the gift after the first success. False when there is no service to try it with. */
  async share(welfareId: WelfareId, config: TapTapShareConfig | undefined, hiddenNodes: GameNode[]): Promise<boolean> {
    const service = Context.getService(TapTapShareService);
    if (!service) {
      this.showToast("分享服务不可用");
      return false;
    }
    const result = await service.shareGameWithScreenshot({ config, hiddenNodes, requestShareReward: false });
    if (result.success) {
      log.info("分享成功", result.imagePath);
      // A gift that is already claimed doesn't stop the player from sharing again; only the claim
      // is left out.
      if (canClaimWelfare(welfareId)) claimWelfare(welfareId);
    } else {
      log.warn("分享失败", result.errMsg || "未知错误");
    }
    // True means that a share was tried, not that it succeeded.
    return true;
  }
}
