/*
 * Draws a popup for one rune: its head with icon and materials, three attribute sections and the
 * action buttons. Each showing starts an asynchronous refresh of the view model, and drawing
 * begins once that has finished and no newer refresh has started. The rows are laid out before the
 * window is fitted around them. An action runs through the view model and then closes the popup.
 */
import { AttributeItem, type AttributeLine } from "#data";
import { type GameNode, type Label, registerComponent, type ScrollView, StackLayout } from "#engine";
import { BindViewModel, FittedWindow, fillItems, LatestOnly, ViewBase } from "#framework";
import { drawRuneIcon } from "../shared/RuneItem";
import type { RuneDesParam } from "./RuneDesModel";
import { RuneDesViewModel } from "./RuneDesViewModel";

declare module "#framework" {
  interface ScreenParams {
    RuneDes: RuneDesParam;
  }
}

/** One rune with its attributes and at most one action. */
@BindViewModel(RuneDesViewModel)
export class RuneDesView extends ViewBase<RuneDesViewModel, RuneDesParam> {
  icon!: GameNode;
  runeName!: Label;
  cost1!: GameNode;
  cost2!: GameNode;
  scroll!: ScrollView;
  baseNode!: GameNode;
  baseAttrNode!: GameNode;
  randNode!: GameNode;
  randAttrNode!: GameNode;
  exNode!: GameNode;
  exAttrNode!: GameNode;
  btnEquip!: GameNode;
  btnPush!: GameNode;
  btnUnEquip!: GameNode;

  /**
   * Gives each refresh a check that tells whether a later one has begun.
   */
  private readonly refreshing = new LatestOnly(this);
  private window!: FittedWindow;

  onCreate(): void {
    this.window = new FittedWindow(this.scroll.node);
  }

  override onShow(): void {
    this.refreshView();
  }

  /**
   * The popup closes whatever came of the action, since wear() reports no result.
   */
  onClickWear(): void {
    this.viewModel.wear();
    this.close();
  }

  onClickTakeOff(): void {
    this.viewModel.takeOff();
    this.close();
  }

  /**
   * onShow does not wait for this, so two openings in quick succession can overlap here.
   */
  private async refreshView(): Promise<void> {
    const isLatest = this.refreshing.begin();
    await this.viewModel.refresh(this.param);
    // The view model is shared by all refreshes of this view, so an outdated one must not draw
    // from it.
    if (!isLatest()) return;
    this.renderHead();
    const { baseRows, rareRows, specialRows, canWear, canTakeOff, source } = this.viewModel;
    renderRows(this.baseNode, this.baseAttrNode, baseRows);
    renderRows(this.randNode, this.randAttrNode, rareRows);
    renderRows(this.exNode, this.exAttrNode, specialRows);
    // Has to follow the rows, whose number decides the height of the content.
    this.window.fitScrollContent();
    // Wearing and pushing share one permission; the source picks the button, so the two are never
    // active together.
    this.btnEquip.active = canWear && source !== "compose";
    this.btnPush.active = canWear && source === "compose";
    this.btnUnEquip.active = canTakeOff;
  }

  private renderHead(): void {
    const { data, materialRows } = this.viewModel;
    this.runeName.text = data?.name ?? "";
    this.icon.active = data !== null;
    if (data) drawRuneIcon(this.icon, data, { isEquip: data.isEquipped });
    // With one material, at(1) is undefined and the second place is hidden.
    [this.cost1, this.cost2].forEach((place, index) => {
      const material = materialRows.at(index);
      place.active = material !== undefined;
      if (material) drawRuneIcon(place, material);
    });
  }
}

/** Lays the section out at once, because the window is fitted to it. */
function renderRows(section: GameNode, container: GameNode, rows: readonly AttributeLine[]): void {
  section.active = rows.length > 0;
  fillItems(container, AttributeItem, rows);
  // The inner container goes first, because the section stacks it by its finished size.
  for (const node of [container, section]) node.getComponent(StackLayout)!.arrange();
}

// The window field is not listed, because onCreate builds it.
registerComponent("RuneDesView", RuneDesView, [
  "icon",
  "runeName",
  "cost1",
  "cost2",
  "scroll",
  "baseNode",
  "baseAttrNode",
  "randNode",
  "randAttrNode",
  "exNode",
  "exAttrNode",
  "btnEquip",
  "btnPush",
  "btnUnEquip",
]);
