/*
 * Words a page's price and button, and checks a raise before it is sent. `levelUp` fetches its own
 * page, so it judges by the bag at the tap and not by what was last drawn.
 */
import { BindModel, ViewModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";
import { MAX_LEVEL_TEXT, type WingCostRow, WingModel, type WingPageData } from "./WingModel";

const ENOUGH = "#FFFFFF";
const SHORT = "#FF4040";

/**
 * Only the held amount turns red: 37 of 100 gives a red 37 and a white /100.
 */
const costMarkup = ({ itemId, have, cost, isEnough }: WingCostRow): string =>
  `<img src=${itemId} width=40 height=40><color=${isEnough ? ENOUGH : SHORT}>${have}</color><color=${ENOUGH}>/${cost}</color>`;

@BindModel(WingModel)
export class WingViewModel extends ViewModelBase<WingModel> {
  getCostText({ costRows }: WingPageData): string {
    return costRows.map(costMarkup).join("  ");
  }

  getButtonText({ isMaxLevel, isAdvance }: WingPageData): string {
    if (isMaxLevel) return MAX_LEVEL_TEXT;
    return isAdvance ? "进阶" : "升级";
  }

  /** Raises the wing that was shown at the tap, even when the tab changes meanwhile. */
  async levelUp(): Promise<void> {
    const { type, isMaxLevel, costRows } = await this.model.refreshPageData();
    // Must come first: at the highest level the price list is empty, so the check for materials
    // would pass and a request would go out.
    if (isMaxLevel) this.showToast(MAX_LEVEL_TEXT);
    else if (costRows.some(({ isEnough }) => !isEnough)) this.showToast("材料不足");
    else NetUtil.send(c2s_proto_id.c2s_wing_lv_up, { type });
  }
}
