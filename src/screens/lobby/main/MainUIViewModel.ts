/*
 * Gives the main screen the model's observables and passes its refresh calls on, with no state of
 * its own.
 */
import { BindModel, ViewModelBase } from "#framework";
import { MainUIModel } from "./MainUIModel";

@BindModel(MainUIModel)
export class MainUIViewModel extends ViewModelBase<MainUIModel> {
  /**
   * Hands out the observable itself rather than its value, so that a binding can follow later
   * changes, as with the getters below.
   */
  get nickName() {
    return this.model.nickName;
  }

  get res2() {
    return this.model.res2;
  }

  get lv() {
    return this.model.lv;
  }

  get fightPower() {
    return this.model.fightPower;
  }

  get isAwaitingPlayer() {
    return this.model.isAwaitingPlayer;
  }

  refreshAll(): void {
    this.model.refreshAll();
  }

  refreshResources(): void {
    this.model.refreshResources();
  }

  refreshLv(): void {
    this.model.refreshLv();
  }

  refreshFight(): void {
    this.model.refreshFight();
  }

  openAdGetReward(): void {
    this.model.openAdGetReward();
  }
}
