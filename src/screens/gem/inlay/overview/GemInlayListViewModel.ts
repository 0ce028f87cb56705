/*
 * Gives the overview its refresh and the list that the refresh leaves in the model.
 */
import { BindModel, ViewModelBase } from "#framework";
import { GemInlayListModel } from "./GemInlayListModel";

@BindModel(GemInlayListModel)
export class GemInlayListViewModel extends ViewModelBase<GemInlayListModel> {
  readonly refreshData = () => this.model.refreshData();

  get partList() {
    return this.model.partList;
  }
}
