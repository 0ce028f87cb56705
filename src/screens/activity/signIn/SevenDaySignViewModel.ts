/*
 * Stands between the sign-in view with its cells and the model. Most members pass straight
 * through; the advert claim first waits for the advert, and the model sends its request only after
 * a positive answer.
 */
import { BindModel, ViewModelBase } from "#framework";
import { watchAdvert } from "#platform";
import { c2s_proto_id, type s2c_seven_day_sign_info, type t_seven_day_sign } from "#protocol";
import { type SevenDaySignItem, SevenDaySignModel } from "./SevenDaySignModel";

@BindModel(SevenDaySignModel)
export class SevenDaySignViewModel extends ViewModelBase<SevenDaySignModel> {
  readonly requestInfo = () => this.model.requestInfo();
  readonly applyInfo = (info: s2c_seven_day_sign_info) => this.model.applyInfo(info);
  readonly applyUpdate = (signInfo: t_seven_day_sign) => this.model.applyUpdate(signInfo);
  readonly requestSign = (item: SevenDaySignItem) => this.model.requestSign(item);

  get list(): readonly SevenDaySignItem[] {
    return this.model.list;
  }

  get leftTimeText(): string {
    return this.model.leftTimeText;
  }

  async requestAdSign(item: SevenDaySignItem): Promise<void> {
    const day = { base_id: item.baseId };
    // The item is the one from the tap, so the model checks the state it had before the advert.
    if (await watchAdvert("seven_day_ad_sign", c2s_proto_id.c2s_seven_day_ad_sign, day)) this.model.requestAdSign(item);
  }

  getSignDayText(day: number, fallback: number): string {
    // Day 0 means no table row, so the cell's position names the day.
    return `第${day || fallback}天`;
  }
}
