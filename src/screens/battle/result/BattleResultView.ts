import type { BattleResultParam } from "#battle/driver";
import type { Reward } from "#data";
import { type Box, type GameNode, type Label, registerComponent } from "#engine";
import { Binder, BindViewModel, LabelAdapter, LatestOnly, type QoScrollView, ViewBase } from "#framework";
import { playRewardSound, springIn } from "#screens/rewards/reveal";
import { BattleResultViewModel } from "./BattleResultViewModel";

/** Ends every battle. However it is closed, the battle is left. */
@BindViewModel(BattleResultViewModel)
export class BattleResultView extends ViewBase<BattleResultViewModel, BattleResultParam> {
  resultLabel!: Label;
  classLabel!: Label;
  scrollView!: QoScrollView<Reward>;
  emptyTip!: GameNode;
  /** Hangs from its upper edge; the confirm button stands on the lower one. */
  panel!: Box;
  confirmButton!: GameNode;
  /** The figures of a win and of a loss. */
  img_juese1!: GameNode;
  img_juese2!: GameNode;
  /** Ways to grow stronger, after a loss. */
  img_bianqiangdi!: GameNode;

  private readonly rendering = new LatestOnly(this);

  onCreate(): void {
    Binder.bind(this.viewModel.classLabel, new LabelAdapter(this.classLabel));
  }

  override onShow(): void {
    void playRewardSound("BattleResultView");
    this.viewModel.setResult(this.param);
    this.applyDisplayState();
    void this.renderRewardList();
  }

  /** Not awaited: the exit opens screens, and those wait in the queue behind this close. */
  override onHide(): void {
    void this.viewModel.onConfirm();
  }

  private applyDisplayState(): void {
    const { resultText, resultColor, confirmButtonY, showWinNodes, hideClass } = this.viewModel.display;
    this.resultLabel.text = resultText;
    this.resultLabel.color = resultColor;
    this.classLabel.node.active = !hideClass;
    this.confirmButton.y = confirmButtonY;
    this.panel.height = this.panel.node.y - confirmButtonY;
    this.img_juese1.active = showWinNodes;
    this.img_juese2.active = !showWinNodes;
    this.img_bianqiangdi.active = !showWinNodes;
  }

  private async renderRewardList(): Promise<void> {
    const isLatest = this.rendering.begin();
    const rewards = await this.viewModel.sortedRewards();
    if (!isLatest()) return;
    this.emptyTip.active = rewards.length === 0;
    this.scrollView.init(rewards, true);
    springIn(this.scrollView);
  }
}

registerComponent("BattleResultView", BattleResultView, [
  "resultLabel",
  "classLabel",
  "scrollView",
  "emptyTip",
  "panel",
  "confirmButton",
  "img_juese1",
  "img_juese2",
  "img_bianqiangdi",
]);
