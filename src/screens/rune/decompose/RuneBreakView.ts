import { type GameNode, type Label, registerComponent, type Toggle } from "#engine";
import { BindViewModel, GameEvent, type QoScrollView } from "#framework";
import { RuneItem } from "../shared/RuneItem";
import type { RuneItemData } from "../shared/RuneItemData";
import { RuneViewBase } from "../shared/RuneViewBase";
import { RuneBreakViewModel } from "./RuneBreakViewModel";

/** Turns runes into essence. It covers the bag until it is closed. */
@BindViewModel(RuneBreakViewModel)
export class RuneBreakView extends RuneViewBase<RuneBreakViewModel> {
  /** Its children are the toggles: seven qualities, then complete runes. */
  toggleNode!: GameNode;
  haveValue!: Label;
  rewardValue!: Label;
  bagList!: QoScrollView<RuneItemData>;
  emptyTip!: GameNode;

  protected readonly failureText = "刷新符文分解失败:";

  onCreate(): void {
    this.listen([GameEvent.RuneUpdate, GameEvent.RuneDecomposeResult], this.refreshView);
    this.listen([GameEvent.ItemListUpdate, GameEvent.ItemUpdate], () => this.renderValues());
    this.refreshView();
  }

  /** Only taps change a toggle, so toggles and model begin off and stay in step. */
  onToggle(toggle: Toggle): void {
    this.viewModel.setToggle(this.toggleNode.children.indexOf(toggle.node), toggle.checked);
    this.renderSelection();
  }

  onClickSure(): void {
    this.viewModel.decomposeSelectedRunes();
  }

  protected load(): Promise<void> {
    return this.viewModel.refreshRuneList();
  }

  protected render(): void {
    const { runeList } = this.viewModel;
    for (const data of runeList) {
      data.showSelectNode = true;
      data.onClickDetail = this.onTapRune;
    }
    this.bagList.init(runeList);
    this.emptyTip.active = runeList.length === 0;
    this.renderSelection();
  }

  /** Leaves the list where the player has scrolled it. */
  private renderSelection(): void {
    const { runeList, selectedIds } = this.viewModel;
    for (const data of runeList) data.selected = selectedIds.has(data.id);
    for (const cell of this.bagList.content.findComponents(RuneItem)) cell.refreshSelectedState();
    this.renderValues();
  }

  private renderValues(): void {
    this.haveValue.text = String(this.viewModel.haveBreakResource);
    this.rewardValue.text = String(this.viewModel.selectedRewardValue);
  }

  private readonly onTapRune = (data: RuneItemData): void => {
    this.viewModel.toggleRune(data);
    this.renderSelection();
  };
}

registerComponent("RuneBreakView", RuneBreakView, ["toggleNode", "haveValue", "rewardValue", "bagList", "emptyTip"]);
