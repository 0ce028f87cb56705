import { BindModel, toast, ViewModelBase } from "#framework";
import { watchAdvert } from "#platform";
import { c2s_proto_id, type t_ad_box } from "#protocol";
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

  /** True when the advert was watched and the claim sent. The server honours a box for a while after its end time. */
  async doAdBoxReward(): Promise<boolean> {
    if (this.isRewardRequesting) return false;
    if (!this.model.adBox) {
      toast("活动已结束");
      return false;
    }
    this.isRewardRequesting = true;
    try {
      const isWatched = await watchAdvert("ad_box_reward", c2s_proto_id.c2s_ad_box_reward);
      if (isWatched) this.model.requestReward();
      return isWatched;
    } finally {
      this.isRewardRequesting = false;
    }
  }
}
