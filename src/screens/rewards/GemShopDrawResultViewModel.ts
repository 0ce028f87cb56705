/*
 * Stands between the popup and its model: draw results go in through setDrawResult and come out as
 * rewardList.
 */
import { BindModel, ViewModelBase } from "#framework";
import { type DrawResult, GemShopDrawResultModel } from "./GemShopDrawResultModel";

@BindModel(GemShopDrawResultModel)
export class GemShopDrawResultViewModel extends ViewModelBase<GemShopDrawResultModel> {
  get rewardList() {
    return this.model.rewardList;
  }

  setDrawResult(list?: readonly DrawResult[]): void {
    this.model.setDrawResult(list);
  }
}
