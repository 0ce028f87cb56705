/*
 * Lists the battle pass tasks of one type under a matching title. Server records and a change of
 * type both go to the view model, whose model rebuilds its rows asynchronously, and the scroll
 * list is filled when that promise resolves.
 */
import { isValid, type Label, registerComponent } from "#engine";
import { BindViewModel, GameEvent, type QoScrollView, ViewBase } from "#framework";
import { BattlePassTaskViewModel } from "./BattlePassTaskViewModel";

export interface BattlePassTaskParam {
  /** 1 daily, the default; 2 weekly. */
  taskType?: number;
}

declare module "#framework" {
  interface ScreenParams {
    BattlePassTask: BattlePassTaskParam;
  }
}

/** The page of both task tabs. Between the two it is shown again, and filters what it has. */
@BindViewModel(BattlePassTaskViewModel)
export class BattlePassTaskView extends ViewBase<BattlePassTaskViewModel, BattlePassTaskParam> {
  scrollView!: QoScrollView;
  title!: Label;

  override onCreate(): void {
    const { viewModel } = this;
    this.listen(GameEvent.BattlePassInfoUpdate, (info) => this.drawAfter(viewModel.applyInfo(info)));
    this.listen(GameEvent.BattlePassTaskUpdate, (tasks) => this.drawAfter(viewModel.applyTaskUpdate(tasks)));
    this.keepUpToDate(viewModel.requestInfo);
  }

  override onShow(): void {
    this.drawAfter(this.viewModel.setTaskType(this.param.taskType));
    // Right without waiting, because the model stores the new type before its first await.
    this.title.text = this.viewModel.titleText;
  }

  private async drawAfter(change: Promise<void>): Promise<void> {
    await change;
    // The table read can outlast the view, so a view destroyed meanwhile leaves its list alone.
    if (isValid(this)) this.scrollView.init(this.viewModel.itemDataList);
  }
}

registerComponent("BattlePassTaskView", BattlePassTaskView, ["scrollView", "title"]);
