/*
 * Hands the tab chosen in the view on to the model, which keeps it.
 */
import { BindModel, ViewModelBase } from "#framework";
import type { RuneUITab } from "./RuneUIModel";
import { RuneUIModel } from "./RuneUIModel";

@BindModel(RuneUIModel)
export class RuneUIViewModel extends ViewModelBase<RuneUIModel> {
  switchTab(tab: RuneUITab): void {
    this.model.switchTab(tab);
  }
}
