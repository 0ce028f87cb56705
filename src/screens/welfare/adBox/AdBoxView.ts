import { isValid, type Label, registerComponent } from "#engine";
import { BindViewModel, GameEvent, type QoScrollView, ViewBase } from "#framework";
import type { t_ad_box } from "#protocol";
import { AdBoxViewModel } from "./AdBoxViewModel";

/** The flying chest, caught: its rewards, and the advert that opens it. */
@BindViewModel(AdBoxViewModel)
export class AdBoxView extends ViewBase<AdBoxViewModel> {
  scrollView!: QoScrollView;
  timeLabel!: Label;

  override onCreate(): void {
    this.listen(GameEvent.AdBoxUpdate, (adBox) => this.refreshRewardList(adBox));
    this.refreshRewardList();
  }

  async onClickAdBtn(): Promise<void> {
    if (await this.viewModel.doAdBoxReward()) this.close();
  }

  /** @param adBox null for no box; omitted, the one that the player state holds */
  private async refreshRewardList(adBox?: t_ad_box | null): Promise<void> {
    const { viewModel } = this;
    await (adBox === undefined ? viewModel.refreshFromCache() : viewModel.applyAdBox(adBox));
    if (!isValid(this)) return;
    this.timeLabel.text = viewModel.remainAdTimesText;
    this.scrollView.init(viewModel.rewardList);
  }
}

registerComponent("AdBoxView", AdBoxView, ["scrollView", "timeLabel"]);
