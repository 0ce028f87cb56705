/*
 * Turns the roulette model's numbers into label texts and passes the view's requests and records
 * on. It also opens the popup with the drawn rewards, which the view calls for when the wheel has
 * come to rest.
 */
import { BindModel, openScreen, ViewKeys, ViewModelBase } from "#framework";
import type { s2c_lucky_roulette_draw, s2c_lucky_roulette_info } from "#protocol";
import { LuckyRouletteModel } from "./LuckyRouletteModel";

@BindModel(LuckyRouletteModel)
export class LuckyRouletteViewModel extends ViewModelBase<LuckyRouletteModel> {
  readonly requestInfo = () => this.model.requestInfo();
  readonly requestDraw = (times: number) => this.model.requestDraw(times);
  readonly applyInfo = (info: s2c_lucky_roulette_info) => this.model.applyInfo(info);
  readonly applyDraw = (draw: s2c_lucky_roulette_draw) => this.model.applyDraw(draw);
  readonly openAdGetReward = () => this.model.openAdGetReward();

  get list() {
    return this.model.list;
  }

  get guaranteeText(): string {
    return `${this.model.guaranteeTimes}次内必中豪华大奖`;
  }

  get ticketText(): string {
    return `x ${this.model.ticketCount}`;
  }

  /** The rewards of all ten draws go into one popup. */
  showResult({ list = [] }: s2c_lucky_roulette_draw): void {
    // Slots 3 and 5 with one reward each give a list of two; a slot without rewards adds nothing.
    const drawResult = list.flatMap(({ reward_list = [] }) => reward_list);
    // A draw that granted nothing opens no popup.
    if (drawResult.length > 0) openScreen(ViewKeys.GemShopDrawResultView, { drawResult });
  }
}
