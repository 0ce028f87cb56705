/*
 * Writes an attribute as its name, a space and its value, whose format the common service picks by
 * the attribute's type.
 */
import { UICommonService } from "#data";
import { BindModel, Context, ViewModelBase } from "#framework";
import { type SkinAttrEntry, SkinAttrModel } from "./SkinAttrModel";

@BindModel(SkinAttrModel)
export class SkinAttrViewModel extends ViewModelBase<SkinAttrModel> {
  getAttrText({ name, value, type }: SkinAttrEntry): string {
    return `${name} ${Context.requireService(UICommonService).formatAttrValue(value, type, true)}`;
  }
}
