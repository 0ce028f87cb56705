/*
 * Shows a list of attributes in a popup that keeps itself current. Opening sets attrParam from the
 * screen's parameter, and later events replace its list while its mode stays; showList then
 * refreshes through load and render. showAll decides which group of events may replace the list.
 */
import { AttributeItem } from "#data";
import { type GameNode, registerComponent, type ScrollView } from "#engine";
import { BindViewModel, FittedWindow, fillItems, GameEvent } from "#framework";
import { RuneViewBase } from "../shared/RuneViewBase";
import { player } from "../shared/runeState";
import type { RuneAttrParam } from "./RuneAttrModel";
import { RuneAttrViewModel } from "./RuneAttrViewModel";

/**
 * Merges the parameter's type into the framework's interface under the name of the screen.
 */
declare module "#framework" {
  interface ScreenParams {
    RuneAttr: RuneAttrParam;
  }
}

const MIN_LIST_HEIGHT = 200;

/** Attribute totals by name and value: those of the worn runes, or all of the hero's. */
@BindViewModel(RuneAttrViewModel)
export class RuneAttrView extends RuneViewBase<RuneAttrViewModel, RuneAttrParam> {
  scroll!: ScrollView;
  emptyTip!: GameNode;

  protected readonly failureText = "刷新符文属性预览失败:";
  private attrParam: RuneAttrParam = {};
  private window!: FittedWindow;

  onCreate(): void {
    this.window = new FittedWindow(this.scroll.node, { min: MIN_LIST_HEIGHT });
    this.listen([GameEvent.PlayerInfoUpdate, GameEvent.PlayerAttrUpdate], () => {
      // showAll is passed on because attrParam is replaced as a whole; without it the popup would
      // change to the other mode.
      if (this.attrParam.showAll) this.showList({ attrList: player().attrList, showAll: true });
    });
    this.listen([GameEvent.RuneInfoUpdate, GameEvent.RuneAttrListUpdate], () => {
      if (!this.attrParam.showAll) this.showList({ attrList: player().runeAttrList });
    });
  }

  override onShow(): void {
    // A new opening replaces the mode and the list left from the last one.
    this.showList(this.param);
  }

  protected load(): Promise<void> {
    return this.viewModel.refreshAttrRows(this.attrParam);
  }

  protected render(): void {
    const { attrRows } = this.viewModel;
    // The rows go in before the window is fitted, so that the fit works on the new content.
    fillItems(this.scroll.content, AttributeItem, attrRows);
    this.emptyTip.active = attrRows.length === 0;
    this.window.fitScrollContent();
  }

  private showList(param: RuneAttrParam): void {
    this.attrParam = param;
    this.refreshView();
  }
}

registerComponent("RuneAttrView", RuneAttrView, ["scroll", "emptyTip"]);
