/*
 * Passes the chosen tab on to the model, which keeps it.
 */
import { BindModel, ViewModelBase } from "#framework";
import { GemUIModel, type GemUITab } from "./GemUIModel";

@BindModel(GemUIModel)
export class GemUIViewModel extends ViewModelBase<GemUIModel> {
  readonly switchTab = (tab: GemUITab) => this.model.switchTab(tab);
}
