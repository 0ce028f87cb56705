import { WelfareId } from "#data";
import { app } from "#engine";
import { ModelBase } from "#framework";
import { canClaimWelfare, claimWelfare } from "#platform";

/** The chest that opens once a day, and the link beside it. */
export class DayGiftModel extends ModelBase {
  /** Empty unless the build names a secure page. */
  get link(): string {
    const link = import.meta.env.VITE_DAY_GIFT_URL ?? "";
    return link.startsWith("https://") ? link : "";
  }

  canReceiveReward(): boolean {
    return canClaimWelfare(WelfareId.DayGiftReward);
  }

  requestReward(): void {
    if (this.canReceiveReward()) claimWelfare(WelfareId.DayGiftReward);
    else this.showToast("今日奖励已领取");
  }

  requestGo(): void {
    if (this.link) app.openUrl(this.link);
  }
}
