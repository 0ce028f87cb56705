/*
 * Fills a cell for each day of the week and keeps the countdown running. Both kinds of server
 * record go through the view model, and the cells are drawn after its rebuild. The countdown has
 * its own one-second timer, because it changes without any record.
 */
import { type GameNode, isValid, type Label, registerComponent } from "#engine";
import { BindViewModel, fillRows, GameEvent, ViewBase } from "#framework";
import { SevenDaySignCell } from "./SevenDaySignCell";
import { SevenDaySignViewModel } from "./SevenDaySignViewModel";

/** The seven-day sign-in: a cell for each day, and the time that the week has left. */
@BindViewModel(SevenDaySignViewModel)
export class SevenDaySignView extends ViewBase<SevenDaySignViewModel> {
  content!: GameNode;
  leftTime!: Label;

  override onCreate(): void {
    const { viewModel } = this;
    this.listen(GameEvent.SevenDaySignInfoUpdate, (info) => this.drawAfter(viewModel.applyInfo(info)));
    this.listen(GameEvent.SevenDaySignUpdate, (day) => this.drawAfter(viewModel.applyUpdate(day)));
    this.every(1, () => this.drawCountdown());
    this.keepUpToDate(viewModel.requestInfo);
  }

  private async drawAfter(change: Promise<void>): Promise<void> {
    await change;
    // The view may be gone by the time the table has been read.
    if (!isValid(this)) return;
    const { viewModel } = this;
    // Shows a new end time at once instead of at the next tick.
    this.drawCountdown();
    fillRows(this.content, viewModel.list, (cell, item, index) =>
      cell.getComponent(SevenDaySignCell)!.draw(item, index + 1, viewModel),
    );
  }

  private drawCountdown(): void {
    this.leftTime.text = this.viewModel.leftTimeText;
  }
}

registerComponent("SevenDaySignView", SevenDaySignView, ["content", "leftTime"]);
