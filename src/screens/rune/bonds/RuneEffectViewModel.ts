/*
 * Lets the view start a refresh of the bonds and read the resulting groups from the model.
 */
import { BindModel, ViewModelBase } from "#framework";
import { RuneEffectModel } from "./RuneEffectModel";

@BindModel(RuneEffectModel)
export class RuneEffectViewModel extends ViewModelBase<RuneEffectModel> {
  get bondGroups() {
    return this.model.bondGroups;
  }

  refreshBondList(): Promise<void> {
    return this.model.refreshBondList();
  }
}
