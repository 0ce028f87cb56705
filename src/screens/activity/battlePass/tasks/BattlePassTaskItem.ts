/*
 * Draws one row of the task list from its data and forwards a tap on the claim button to the
 * callback in that data. The status picks which of three nodes is shown: claim button, claimed
 * mark or unfinished mark.
 */
import { type GameNode, type Label, type ProgressBar, registerComponent } from "#engine";
import { Item } from "#framework";
import { type BattlePassTaskItemData, BattlePassTaskStatus } from "./BattlePassTaskModel";

/** A task with its progress and its experience. */
export class BattlePassTaskItem extends Item<BattlePassTaskItemData> {
  taskDes!: Label;
  bar!: ProgressBar;
  progressLabel!: Label;
  expValue!: Label;
  btnGet!: GameNode;
  Got!: GameNode;
  notGet!: GameNode;

  private data: BattlePassTaskItemData | null = null;

  override init(data: BattlePassTaskItemData): void {
    this.data = data;
    const { desc, progress, maxProgress, exp, status } = data;
    this.taskDes.text = desc;
    // The bar stops at full while the text keeps the raw count: 5 of 3 fills it and reads "5/3".
    this.bar.progress = maxProgress > 0 ? Math.min(1, progress / maxProgress) : 0;
    this.progressLabel.text = `${progress}/${maxProgress}`;
    this.expValue.text = String(exp);
    this.btnGet.active = status === BattlePassTaskStatus.Complete;
    this.Got.active = status === BattlePassTaskStatus.Claimed;
    this.notGet.active = status === BattlePassTaskStatus.Running;
  }

  /**
   * Does nothing before the first `init`.
   */
  onClickGet(): void {
    this.data?.onClickGet();
  }
}

registerComponent("BattlePassTaskItem", BattlePassTaskItem, [
  "taskDes",
  "bar",
  "progressLabel",
  "expValue",
  "btnGet",
  "Got",
  "notGet",
]);
