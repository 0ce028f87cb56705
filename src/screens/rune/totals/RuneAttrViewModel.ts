/*
 * Hands RuneAttrModel's rows to the view and the view's refresh calls to the model; without a
 * parameter the model's defaults apply.
 */
import { BindModel, ViewModelBase } from "#framework";
import type { RuneAttrParam } from "./RuneAttrModel";
import { RuneAttrModel } from "./RuneAttrModel";

@BindModel(RuneAttrModel)
export class RuneAttrViewModel extends ViewModelBase<RuneAttrModel> {
  get attrRows() {
    return this.model.attrRows;
  }

  refreshAttrRows(param?: RuneAttrParam): Promise<void> {
    return this.model.refreshAttrRows(param);
  }
}
