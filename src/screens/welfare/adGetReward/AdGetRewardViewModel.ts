/*
 * Hands the model's values and calls on to the view, and lets an advert start only while the
 * counter has times left. Watching and claiming are separate calls. The view makes the second one
 * only after the first has given true.
 */
import { BindModel, toast, ViewModelBase } from "#framework";
import { watchAdvert } from "#platform";
import { c2s_proto_id } from "#protocol";
import { AdGetRewardModel } from "./AdGetRewardModel";

@BindModel(AdGetRewardModel)
export class AdGetRewardViewModel extends ViewModelBase<AdGetRewardModel> {
  /**
   * This is the model's own observable, so what `init` sets later is seen here too.
   */
  readonly bgPath = this.model.bgPath;
  readonly resName = this.model.resName;
  readonly timeLabelText = this.model.timeLabelText;
  readonly addLabelText = this.model.addLabelText;
  readonly init = (sysAdTimesId: number) => this.model.init(sysAdTimesId);
  readonly refreshSysAdTimesState = () => this.model.refreshSysAdTimesState();
  readonly requestAdReward = () => this.model.requestAdReward();

  /** True when the reward may be asked for. */
  async watchAdvert(): Promise<boolean> {
    const { remainTimes, sysAdTimesId: base_id } = this.model;
    // The bare name is the import from `#platform`, not this method.
    if (remainTimes > 0) return watchAdvert("ad_resource_reward", c2s_proto_id.c2s_ad_resource_reward, { base_id });
    toast("今日次数已用完");
    return false;
  }
}
