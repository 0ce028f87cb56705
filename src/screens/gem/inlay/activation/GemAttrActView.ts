/*
 * Shows a popup with one line for each newly reached set effect. The opener passes the effects as
 * a parameter, the view model filters them and words each line, and the window is then fitted to
 * the rows.
 */
import { type GameNode, Label, registerComponent } from "#engine";
import { BindViewModel, FittedWindow, fillRows, ViewBase } from "#framework";
import type { AnnouncedEffect } from "./GemAttrActModel";
import { GemAttrActViewModel } from "./GemAttrActViewModel";

interface GemAttrActParam {
  effects?: readonly AnnouncedEffect[];
}

/**
 * Merges the parameter type into the framework's screen list under the name of this screen.
 */
declare module "#framework" {
  interface ScreenParams {
    GemAttrActView: GemAttrActParam;
  }
}

/** Announces the set effects that an inlay has just reached. */
@BindViewModel(GemAttrActViewModel)
export class GemAttrActView extends ViewBase<GemAttrActViewModel, GemAttrActParam> {
  content!: GameNode;

  private window!: FittedWindow;

  onCreate(): void {
    this.window = new FittedWindow(this.content);
  }

  override onShow(): void {
    const { viewModel } = this;
    viewModel.setEffectList(this.param.effects ?? []);
    fillRows(this.content, viewModel.effectList, (row, effect) => {
      row.findComponent(Label)!.text = viewModel.getEffectText(effect);
    });
    // Has to follow `fillRows`, as the fit depends on the rows that are there now.
    this.window.fitRows();
  }
}

registerComponent("GemAttrActView", GemAttrActView, ["content"]);
