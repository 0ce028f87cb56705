import { BindModel, toast, ViewModelBase } from "#framework";
import { SdkRewardAdGuard } from "#platform";
import { AdGetRewardModel } from "./AdGetRewardModel";

@BindModel(AdGetRewardModel)
export class AdGetRewardViewModel extends ViewModelBase<AdGetRewardModel> {
  readonly bgPath = this.model.bgPath;
  readonly resName = this.model.resName;
  readonly timeLabelText = this.model.timeLabelText;
  readonly addLabelText = this.model.addLabelText;
  readonly init = (sysAdTimesId: number) => this.model.init(sysAdTimesId);
  readonly refreshSysAdTimesState = () => this.model.refreshSysAdTimesState();
  readonly requestAdReward = () => this.model.requestAdReward();

  /** True when the reward may be asked for. */
  async watchAdvert(): Promise<boolean> {
    if (this.model.remainTimes > 0) return SdkRewardAdGuard.show("ad_resource_reward", toast);
    toast("今日次数已用完");
    return false;
  }
}
