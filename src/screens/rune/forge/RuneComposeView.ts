/*
 * Shows the forge page and keeps it in step with the server and the player's picks. Server events
 * start a full refresh through load and render, while putting a fragment in or taking one out only
 * renders again, as the owned runes stay the same. Picking goes through the detail popup, which
 * calls back into this view.
 */
import { AttributeItem } from "#data";
import { type GameNode, isValid, registerComponent } from "#engine";
import { BindViewModel, fillItems, GameEvent, openScreen, type QoScrollView, ViewKeys } from "#framework";
import { drawRuneIcon } from "../shared/RuneItem";
import type { RuneItemData } from "../shared/RuneItemData";
import { RuneViewBase } from "../shared/RuneViewBase";
import { RuneComposeViewModel } from "./RuneComposeViewModel";

/** The forge: two places, the preview of their rune, and the fragments to choose from. */
@BindViewModel(RuneComposeViewModel)
export class RuneComposeView extends RuneViewBase<RuneComposeViewModel> {
  /** The icon hosts of the two places. */
  placeIcons: GameNode[] = [];
  baseAttrNode!: GameNode;
  randAttrNode!: GameNode;
  previewTip!: GameNode;
  bagList!: QoScrollView<RuneItemData>;
  emptyTip!: GameNode;

  protected readonly failureText = "刷新符文合成失败:";

  onCreate(): void {
    this.listen(GameEvent.RuneUpdate, this.refreshView);
    this.listen(GameEvent.RuneComposeResult, ({ data, errorCode }) => {
      // After a refusal the picks stay, so the player can try again.
      if (errorCode === 0 && data.ret === 1) this.viewModel.clearSelectedRunes();
      this.refreshView();
    });
    this.refreshView();
  }

  onClickCost1(): void {
    this.takeOut(0);
  }

  onClickCost2(): void {
    this.takeOut(1);
  }

  onClickCompose(): void {
    this.viewModel.composeSelectedRunes();
  }

  protected load(): Promise<void> {
    return this.viewModel.refreshRuneList();
  }

  protected render(): void {
    const { fragmentList, selectedRunes, baseAttrRows, rareAttrRows } = this.viewModel;
    // Needed at each render, because a refresh builds new data objects that carry no handler.
    for (const data of fragmentList) data.onClickDetail = this.openDetail;
    this.bagList.init(fragmentList);
    this.emptyTip.active = fragmentList.length === 0;
    this.placeIcons.forEach((icon, index) => {
      // The picks have no gaps: with one pick the second place is undefined and its icon is
      // hidden.
      const pick = selectedRunes.at(index);
      icon.active = pick !== undefined;
      if (pick) drawRuneIcon(icon, pick);
    });
    fillItems(this.baseAttrNode, AttributeItem, baseAttrRows);
    fillItems(this.randAttrNode, AttributeItem, rareAttrRows);
    // The tip fills the preview while there is no row of either kind.
    this.previewTip.active = baseAttrRows.length + rareAttrRows.length === 0;
  }

  private takeOut(place: number): void {
    this.viewModel.removeSelectedRuneAt(place);
    this.render();
  }

  private readonly openDetail = (data: RuneItemData): void => {
    const onSelect = (item: RuneItemData) => {
      // The popup may outlive this page, hence the check. A refused pick changes nothing and needs
      // no render.
      if (isValid(this) && this.viewModel.selectRune(item)) this.render();
    };
    // The source makes the popup offer its push button in place of the equip button.
    openScreen(ViewKeys.RuneDes, { data, source: "compose", onSelect });
  };
}

registerComponent("RuneComposeView", RuneComposeView, [
  "placeIcons",
  "baseAttrNode",
  "randAttrNode",
  "previewTip",
  "bagList",
  "emptyTip",
]);
