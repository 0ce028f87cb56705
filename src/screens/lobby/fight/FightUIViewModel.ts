/*
 * Stands between the fight screen and `FightUIModel`, passing every read and call on unchanged. It
 * keeps no state of its own, so a rule about fights, growth or rewards belongs in the model. The
 * getters hand out the model's own bindable values, which the view binds once and which then carry
 * later changes to it.
 */
import { BindModel, ViewModelBase } from "#framework";
import type { t_ad_box } from "#protocol";
import { FightUIModel } from "./FightUIModel";

@BindModel(FightUIModel)
export class FightUIViewModel extends ViewModelBase<FightUIModel> {
  get stageIdValue() {
    return this.model.stageIdValue;
  }

  get expValue() {
    return this.model.expValue;
  }

  get expProgress() {
    return this.model.expProgress;
  }

  get resValue() {
    return this.model.resValue;
  }

  get resProgress() {
    return this.model.resProgress;
  }

  get showUpLvBtn() {
    return this.model.showUpLvBtn;
  }

  get showSacrificeBtn() {
    return this.model.showSacrificeBtn;
  }

  get showOneKeyBreakBtn() {
    return this.model.showOneKeyBreakBtn;
  }

  get showExpNode() {
    return this.model.showExpNode;
  }

  get autoBattleEnabled() {
    return this.model.autoBattleEnabled;
  }

  get autoBattleCountdown() {
    return this.model.autoBattleCountdown;
  }

  refreshAll(): void {
    this.model.refreshAll();
  }

  refreshPlayerSnapshot(): void {
    this.model.refreshPlayerSnapshot();
  }

  refreshStageId(): void {
    this.model.refreshStageId();
  }

  refreshLvAndExp(): Promise<void> {
    return this.model.refreshLvAndExp();
  }

  refreshAutoBattleState(): void {
    this.model.refreshAutoBattleState();
  }

  /**
   * Takes the payload of the countdown event as it comes, untyped; making sense of it is left to
   * the model.
   */
  updateAutoBattleCountdown(seconds: unknown): void {
    this.model.updateAutoBattleCountdown(seconds);
  }

  toggleAutoBattle(): boolean {
    return this.model.toggleAutoBattle();
  }

  setAutoBattleEnabled(enabled: boolean): void {
    this.model.setAutoBattleEnabled(enabled);
  }

  canOpenSacrificeUp(): Promise<boolean> {
    return this.model.canOpenSacrificeUp();
  }

  canShowAdBox(adBox?: t_ad_box | null): Promise<boolean> {
    return this.model.canShowAdBox(adBox);
  }

  /**
   * The view locks its start button on true, so true has to mean that a request is under way.
   * `resetStartFightRequest` is the counterpart for when entering the scene fails.
   */
  startFight(): boolean {
    return this.model.startFight();
  }

  resetStartFightRequest(): void {
    this.model.resetStartFightRequest();
  }

  requestMainStageReward(): void {
    this.model.requestMainStageReward();
  }

  checkRatingTrigger(): Promise<number> {
    return this.model.checkRatingTrigger();
  }
}
