/*
 * Passes the chosen tab to the model, which keeps it as `currentTab`.
 */
import { BindModel, ViewModelBase } from "#framework";
import { RoleUIModel, type RoleUITab } from "./RoleUIModel";

@BindModel(RoleUIModel)
export class RoleUIViewModel extends ViewModelBase<RoleUIModel> {
  readonly switchTab = (tab: RoleUITab) => this.model.switchTab(tab);
}
