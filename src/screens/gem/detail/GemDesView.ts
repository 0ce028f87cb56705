/*
 * Shows one gem and offers the action that the view model names for it. Opening passes the
 * parameter on, picks the button and then loads the description, so the button is set before the
 * texts arrive.
 */
import { AttributeItem } from "#data";
import { type GameNode, type Label, registerComponent } from "#engine";
import { BindViewModel, FittedWindow, fillItems, LatestOnly, ViewBase } from "#framework";
import { GemItem } from "../GemItem";
import { type GemDesParam, GemDesViewModel } from "./GemDesViewModel";

declare module "#framework" {
  interface ScreenParams {
    GemDesView: GemDesParam;
  }
}

/** One gem with its attributes and one action. It closes right after the action, before any answer. */
@BindViewModel(GemDesViewModel)
export class GemDesView extends ViewBase<GemDesViewModel, GemDesParam> {
  /** Holds a gem cell. */
  icon!: GameNode;
  nameLabel!: Label;
  attrList!: GameNode;
  composeBtn!: GameNode;
  equipBtn!: GameNode;
  unEquipBtn!: GameNode;

  private readonly rendering = new LatestOnly(this);
  private window!: FittedWindow;

  onCreate(): void {
    // Created once and used again by each refresh, since it belongs to the list node and not to a
    // gem.
    this.window = new FittedWindow(this.attrList);
  }

  override onShow(): void {
    // Handed over before `action` is read, so that the buttons are chosen for this opening. At
    // most one of the three matches.
    this.viewModel.param = this.param;
    const { action } = this.viewModel;
    this.composeBtn.active = action === "compose";
    this.equipBtn.active = action === "inlay";
    this.unEquipBtn.active = action === "takeOff";
    this.refreshView();
  }

  onClickCompose(): void {
    this.viewModel.compose();
    this.close();
  }

  onClickEquip(): void {
    // A false result leaves the window open, unlike the other two actions, which close it in any
    // case.
    if (this.viewModel.inlayGem()) this.close();
  }

  onClickUnEquip(): void {
    this.viewModel.takeOffGem();
    this.close();
  }

  private async refreshView(): Promise<void> {
    const isLatest = this.rendering.begin();
    const { base_id = 0, num } = this.param.data ?? {};
    if (base_id) this.icon.findComponent(GemItem)!.init({ base_id, num });
    const { name, attributes } = await this.viewModel.describe(base_id);
    // Drops the description of an earlier gem if the window was opened for another one meanwhile.
    if (!isLatest()) return;
    this.nameLabel.text = name;
    fillItems(this.attrList, AttributeItem, attributes);
    // Comes after `fillItems`, because the window has to fit the rows that were just filled in.
    this.window.fitRows();
  }
}

registerComponent("GemDesView", GemDesView, ["icon", "nameLabel", "attrList", "composeBtn", "equipBtn", "unEquipBtn"]);
