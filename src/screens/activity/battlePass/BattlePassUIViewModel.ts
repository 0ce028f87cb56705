/*
 * Turns the numbers of the header's model into texts and a bar ratio, and passes the view's
 * changes on to the model. It also decides whether an advert may be offered for a free level, and
 * asks the server for that level only after the advert was watched.
 */
import { BindModel, toast, ViewModelBase } from "#framework";
import { watchAdvert } from "#platform";
import { c2s_proto_id, type s2c_battle_pass_info } from "#protocol";
import type { BattlePassLvUpdate } from "./BattlePassModelBase";
import { BattlePassUIModel } from "./BattlePassUIModel";

@BindModel(BattlePassUIModel)
export class BattlePassUIViewModel extends ViewModelBase<BattlePassUIModel> {
  readonly requestInfo = () => this.model.requestInfo();
  readonly applyInfo = (info: s2c_battle_pass_info) => this.model.applyInfo(info);
  readonly applyLvUpdate = (update: BattlePassLvUpdate) => this.model.applyLvUpdate(update);
  readonly refreshSysAdTimesState = () => this.model.refreshSysAdTimesState();

  get lvText(): string {
    return `Lv.${this.model.lv}`;
  }

  /**
   * The top level has no experience to reach, so the check also keeps the division from having a
   * zero below the line.
   */
  get expRatio(): number {
    return this.isTopLevel ? 1 : this.model.exp / this.model.nextLvExp;
  }

  get expProgressText(): string {
    return this.isTopLevel ? "已满级" : `${this.model.exp}/${this.model.nextLvExp}`;
  }

  get freeLvUpText(): string {
    return `${this.model.freeLvUpTimes}/${this.model.dailyAdLimit}`;
  }

  get adTimesText(): string {
    return `累计观看广告数：${this.model.adTimes}`;
  }

  /** A watched advert pays, also when the screen has been closed meanwhile. */
  async levelUpByAdvert(): Promise<void> {
    // Both refusals come before the advert, so that nobody watches one for nothing.
    if (this.model.freeLvUpTimes <= 0) toast("今日免费次数已用完");
    else if (this.isTopLevel) toast("已满级");
    else if (await watchAdvert("battle_pass_ad_up_lv", c2s_proto_id.c2s_battle_pass_free_lv_up)) {
      this.model.requestFreeLvUp();
    }
  }

  /**
   * Also true while no info record has arrived, since no level is found then.
   */
  private get isTopLevel(): boolean {
    return this.model.nextLvExp <= 0;
  }
}
