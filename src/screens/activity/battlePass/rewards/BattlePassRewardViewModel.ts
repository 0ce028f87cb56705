/*
 * Stands between the reward page and its model: it forwards changes and requests, hands out the
 * cells, and works out where the list should open.
 */
import { BindModel, ViewModelBase } from "#framework";
import type { s2c_battle_pass_info, t_battle_pass_reward } from "#protocol";
import type { BattlePassLvUpdate } from "../BattlePassModelBase";
import { BattlePassRewardModel } from "./BattlePassRewardModel";

@BindModel(BattlePassRewardModel)
export class BattlePassRewardViewModel extends ViewModelBase<BattlePassRewardModel> {
  readonly requestInfo = () => this.model.requestInfo();
  readonly applyInfo = (info: s2c_battle_pass_info) => this.model.applyInfo(info);
  readonly applyRewardUpdate = (update: t_battle_pass_reward) => this.model.applyRewardUpdate(update);
  readonly applyLvUpdate = (update?: BattlePassLvUpdate) => this.model.applyLvUpdate(update);

  get itemDataList() {
    return this.model.itemDataList;
  }

  /** Where the list opens: at the first thing to claim, else at the current level. */
  get firstIndex(): number {
    const { itemDataList: items, lv } = this.model;
    // With levels 1 to 5 fully claimed and the player on 7, this finds index 5, which is level 6.
    const claimable = items.findIndex(
      (item) => (item.freeUnlocked && !item.freeGot) || (item.payUnlocked && !item.payGot),
    );
    if (claimable >= 0) return claimable;
    // Takes the next higher level if the current one is not listed, and the last cell if none is
    // higher. An empty list gives 0.
    const current = items.findIndex((item) => item.lv >= lv);
    return current >= 0 ? current : Math.max(0, items.length - 1);
  }
}
