/*
 * Sets the area and tab that the model's next load uses, and words the settlement time to match;
 * the view has to redraw after a change.
 */
import { BindModel, ViewModelBase } from "#framework";
import { ArenaRankRewardModel, ArenaRankRewardTab } from "./ArenaRankRewardModel";

@BindModel(ArenaRankRewardModel)
export class ArenaRankRewardViewModel extends ViewModelBase<ArenaRankRewardModel> {
  get tipText(): string {
    return this.model.currentTab === ArenaRankRewardTab.Settle ? "每周三、六22点结算" : "每日22点结算";
  }

  init(arenaId: number): void {
    this.model.arenaId = arenaId;
    // Each new area starts on the daily rewards.
    this.switchTab(ArenaRankRewardTab.Day);
  }

  switchTab(tab: ArenaRankRewardTab): void {
    this.model.currentTab = tab;
  }
}
