/*
 * Shows the level rewards in a scrolling list and redraws it after each change to the pass, its
 * claims or the advert count. Only the first info record moves the list to its opening place;
 * later redraws leave the player where they were.
 */
import { isValid, registerComponent } from "#engine";
import { BindViewModel, GameEvent, type QoScrollView, ViewBase } from "#framework";
import { BattlePassRewardViewModel } from "./BattlePassRewardViewModel";

/** The page of level rewards. */
@BindViewModel(BattlePassRewardViewModel)
export class BattlePassRewardView extends ViewBase<BattlePassRewardViewModel> {
  scrollView!: QoScrollView;

  private hasShownInfo = false;

  override onCreate(): void {
    const { viewModel } = this;
    this.listen(GameEvent.BattlePassInfoUpdate, (info) => {
      this.drawAfter(viewModel.applyInfo(info), !this.hasShownInfo);
      // Set at once and not after the wait, so that a second info record arriving meanwhile does
      // not scroll the list again.
      this.hasShownInfo = true;
    });
    this.listen(GameEvent.BattlePassRewardUpdate, (update) => this.drawAfter(viewModel.applyRewardUpdate(update)));
    this.listen(GameEvent.BattlePassLvUpdate, (update) => this.drawAfter(viewModel.applyLvUpdate(update)));
    // No level changes here, but the advert total decides which luxury tracks are open.
    this.listen(GameEvent.SysAdTimesUpdate, () => this.drawAfter(viewModel.applyLvUpdate()));
    this.keepUpToDate(viewModel.requestInfo);
  }

  private async drawAfter(change: Promise<void>, isFirst = false): Promise<void> {
    await change;
    if (!isValid(this)) return;
    this.scrollView.init(this.viewModel.itemDataList, false, isFirst);
    if (isFirst) this.scrollView.scrollToIndex(this.viewModel.firstIndex, "center");
  }
}

registerComponent("BattlePassRewardView", BattlePassRewardView, ["scrollView"]);
