import { BindModel, toast, ViewModelBase } from "#framework";
import { SdkRewardAdGuard } from "#platform";
import type { t_ad_box } from "#protocol";
import { AdBoxModel } from "./AdBoxModel";

@BindModel(AdBoxModel)
export class AdBoxViewModel extends ViewModelBase<AdBoxModel> {
  readonly refreshFromCache = () => this.model.refreshFromCache();
  readonly applyAdBox = (adBox: t_ad_box | null) => this.model.applyAdBox(adBox);

  private isRewardRequesting = false;

  get rewardList() {
    return this.model.rewardList;
  }

  get remainAdTimesText(): string {
    return `今日剩余次数：${this.model.remainAdTimes}`;
  }

  /** True when the advert was watched and the claim sent. Whether the box is still there is the server's decision. */
  async doAdBoxReward(): Promise<boolean> {
    if (this.isRewardRequesting) return false;
    this.isRewardRequesting = true;
    try {
      const isWatched = await SdkRewardAdGuard.show("ad_box_reward", toast);
      if (isWatched) this.model.requestReward();
      return isWatched;
    } finally {
      this.isRewardRequesting = false;
    }
  }
}
