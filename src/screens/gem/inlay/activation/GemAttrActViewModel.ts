/*
 * Hands the effects to the model and words them for the popup.
 */
import { BindModel, ViewModelBase } from "#framework";
import { type AnnouncedEffect, GemAttrActModel } from "./GemAttrActModel";

@BindModel(GemAttrActModel)
export class GemAttrActViewModel extends ViewModelBase<GemAttrActModel> {
  readonly setEffectList = (effects: readonly AnnouncedEffect[]) => this.model.setEffectList(effects);

  get effectList() {
    return this.model.effectList;
  }

  /**
   * Level "12" gives "Lv12：" and the description; without a level the description stands alone.
   */
  getEffectText({ totalLvText, desc = "" }: AnnouncedEffect): string {
    return totalLvText ? `Lv${totalLvText}：${desc}` : desc;
  }
}
