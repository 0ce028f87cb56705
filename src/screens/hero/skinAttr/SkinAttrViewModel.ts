import { type AttributeLine, describeAttributes } from "#data";
import { BindModel, ViewModelBase } from "#framework";
import { SkinAttrModel } from "./SkinAttrModel";

@BindModel(SkinAttrModel)
export class SkinAttrViewModel extends ViewModelBase<SkinAttrModel> {
  async refreshAttrList(): Promise<AttributeLine[]> {
    return describeAttributes([...(await this.model.sumSuitAttributes())], (attrId) => `attr${attrId}`);
  }
}
