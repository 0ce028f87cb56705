/*
 * Draws the header of the season pass and hosts its three tabs. Each game event starts a change in
 * the view model, and the labels are drawn once that change has finished. The pages beneath get
 * only their parameters from here, so header and pages take in the same events separately.
 */
import { isValid, type Label, type ProgressBar, registerComponent } from "#engine";
import { BindViewModel, GameEvent, TabHostView, type TabPage, ViewKeys } from "#framework";
import { BattlePassUIViewModel } from "./BattlePassUIViewModel";

/** For the two task tabs also the type of their tasks. */
export enum BattlePassUITab {
  Reward = 0,
  DayTask = 1,
  WeekTask = 2,
}

/** The season pass: level and experience above the pages of rewards and tasks. */
@BindViewModel(BattlePassUIViewModel)
export class BattlePassUIView extends TabHostView<BattlePassUIViewModel> {
  bar!: ProgressBar;
  lvLabel!: Label;
  progressLabel!: Label;
  timeLabel!: Label;
  adTimeLabel!: Label;

  /**
   * Both task tabs name the same view key and differ only in `taskType`, so they share one page.
   */
  protected override readonly pages: readonly TabPage[] = [
    { key: ViewKeys.BattlePassReward, param: {} },
    { key: ViewKeys.BattlePassTask, param: { taskType: BattlePassUITab.DayTask } },
    { key: ViewKeys.BattlePassTask, param: { taskType: BattlePassUITab.WeekTask } },
  ];

  override onCreate(): void {
    const { viewModel } = this;
    this.listen(GameEvent.BattlePassInfoUpdate, (info) => this.drawAfter(viewModel.applyInfo(info)));
    this.listen(GameEvent.BattlePassLvUpdate, (update) => this.drawAfter(viewModel.applyLvUpdate(update)));
    this.listen(GameEvent.SysAdTimesUpdate, () => this.drawAfter(viewModel.refreshSysAdTimesState()));
    // The listeners stand before the request, so that its answer finds them. `requestInfo` can be
    // handed over bare because it is an arrow function bound to its view model.
    this.keepUpToDate(viewModel.requestInfo);
    this.openTab(BattlePassUITab.Reward);
  }

  onClickAdUpLv(): void {
    this.viewModel.levelUpByAdvert();
  }

  /**
   * The change is already running when it arrives here. The screen may be destroyed during the
   * wait, hence the check before any label is touched. Values are read after the wait, so
   * overlapping calls draw the state as it is by then.
   */
  private async drawAfter(change: Promise<void>): Promise<void> {
    await change;
    if (!isValid(this)) return;
    const { viewModel } = this;
    this.lvLabel.text = viewModel.lvText;
    this.progressLabel.text = viewModel.expProgressText;
    this.bar.progress = viewModel.expRatio;
    this.timeLabel.text = viewModel.freeLvUpText;
    this.adTimeLabel.text = viewModel.adTimesText;
  }
}

registerComponent("BattlePassUIView", BattlePassUIView, [
  "bar",
  "lvLabel",
  "progressLabel",
  "timeLabel",
  "adTimeLabel",
]);
