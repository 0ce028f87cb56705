/*
 * Turns the screen's parameter into the tab to open first.
 */
import { BindModel, ViewModelBase } from "#framework";
import { WingTab } from "../wing/WingTab";
import { WingSkinModel } from "./WingSkinModel";

/** The wing whose looks show first. */
export interface WingSkinParam {
  type?: number | string;
}

@BindModel(WingSkinModel)
export class WingSkinViewModel extends ViewModelBase<WingSkinModel> {
  tabOf(param: WingSkinParam | number): WingTab {
    // The text "2" selects Devil; a missing or unreadable type becomes NaN and ends at Angel, as
    // does any other number.
    const type = typeof param === "number" ? param : Number(param.type);
    return type === WingTab.Devil ? WingTab.Devil : WingTab.Angel;
  }
}
