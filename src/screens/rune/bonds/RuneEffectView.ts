/*
 * Shows the bond groups that its model has loaded. Creation and the rune events start a refresh
 * through the base class; load fills the groups and render writes each into the label and the list
 * at the same index.
 */
import { type Color, type GameNode, Label, registerComponent } from "#engine";
import { BindViewModel, fillRows, GameEvent } from "#framework";
import { RuneViewBase } from "../shared/RuneViewBase";
import { RuneEffectViewModel } from "./RuneEffectViewModel";

const ACTIVE_COLOR: Color = { r: 92, g: 255, b: 92, a: 255 };
const INACTIVE_COLOR: Color = { r: 230, g: 110, b: 99, a: 255 };

const RUNE_REFRESH_EVENTS = [GameEvent.RuneUpdate, GameEvent.RuneSlotUpdate, GameEvent.RuneBondUpdate] as const;

/** For each bloodline the total level of its worn runes and its bonds, the active ones in green. */
@BindViewModel(RuneEffectViewModel)
export class RuneEffectView extends RuneViewBase<RuneEffectViewModel> {
  /** Both in the order of the bloodlines. */
  levels: Label[] = [];
  /**
   * Needs an entry for each group, as does levels, because render indexes both without a check.
   */
  bondLists: GameNode[] = [];

  protected readonly failureText = "刷新符文羁绊失败:";

  onCreate(): void {
    this.listen(RUNE_REFRESH_EVENTS, this.refreshView);
    this.refreshView();
  }

  protected load(): Promise<void> {
    return this.viewModel.refreshBondList();
  }

  protected render(): void {
    this.viewModel.bondGroups.forEach(({ totalLevel, rows }, index) => {
      this.levels[index].text = String(totalLevel);
      fillRows(this.bondLists[index], rows, (node, { text, active }) => {
        // Text, colour and light are set for both states, so a row kept from an earlier render
        // cannot show an old one.
        const label = node.findComponent(Label)!;
        label.text = text;
        label.color = active ? ACTIVE_COLOR : INACTIVE_COLOR;
        node.child("lit")!.active = active;
      });
    });
  }
}

registerComponent("RuneEffectView", RuneEffectView, ["levels", "bondLists"]);
