/*
 * Shows the reward of one advert counter and starts the advert on a tap. `onShow` takes the
 * counter id from the parameters, has the view model load its data and then copies the values into
 * the nodes by hand. A later counter update renews the times label alone.
 */
import { BundleName, type SysAdTimesId } from "#data";
import { isValid, type Label, registerComponent, type Sprite } from "#engine";
import { BindViewModel, GameEvent, loadPicture, ViewBase } from "#framework";
import { AdGetRewardViewModel } from "./AdGetRewardViewModel";

export interface AdGetRewardParam {
  SysAdTimesId?: SysAdTimesId;
  /** Read when `SysAdTimesId` is absent. */
  sysAdTimesId?: SysAdTimesId;
}

declare module "#framework" {
  interface ScreenParams {
    AdGetRewardView: AdGetRewardParam;
  }
}

/** Offers diamonds, a talent point or a roulette ticket for one advert. */
@BindViewModel(AdGetRewardViewModel)
export class AdGetRewardView extends ViewBase<AdGetRewardViewModel, AdGetRewardParam> {
  bg!: Sprite;
  resName!: Label;
  timeLabel!: Label;
  addLabel!: Label;

  override onCreate(): void {
    this.listen(GameEvent.SysAdTimesUpdate, () => {
      this.viewModel.refreshSysAdTimesState();
      this.timeLabel.text = this.viewModel.timeLabelText.value;
    });
  }

  override async onShow(): Promise<void> {
    // With neither spelling given the value is 0. The negated test below turns away NaN as well,
    // which `counter <= 0` would let through.
    const counter = Number(this.param.SysAdTimesId ?? this.param.sysAdTimesId ?? 0);
    if (!(counter > 0)) return;
    await this.viewModel.init(counter);
    // The popup may have been closed while the tables were read, and its nodes are then gone.
    if (isValid(this)) this.renderAll();
  }

  async onClickAdBtn(): Promise<void> {
    const { viewModel } = this;
    if (!(await viewModel.watchAdvert())) return;
    // The claim needs only the view model taken above, so it also goes out when the popup was
    // closed while the advert played.
    this.close();
    viewModel.requestAdReward();
  }

  private renderAll(): void {
    const { bgPath, resName, timeLabelText, addLabelText } = this.viewModel;
    if (bgPath.value) loadPicture(this.bg, BundleName.UI, `AdGetReward/${bgPath.value}`, "keep");
    this.resName.text = resName.value;
    this.timeLabel.text = timeLabelText.value;
    this.addLabel.text = addLabelText.value;
  }
}

registerComponent("AdGetRewardView", AdGetRewardView, ["bg", "resName", "timeLabel", "addLabel"]);
