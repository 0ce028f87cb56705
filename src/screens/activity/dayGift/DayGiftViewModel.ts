/*
 * Gives the view the gift's claim state and its two actions.
 */
import { BindModel, ViewModelBase } from "#framework";
import { DayGiftModel } from "./DayGiftModel";

@BindModel(DayGiftModel)
export class DayGiftViewModel extends ViewModelBase<DayGiftModel> {
  /**
   * Fixed at construction, while the claim state below stays live.
   */
  readonly hasLink = this.model.link !== "";
  readonly requestReward = () => this.model.requestReward();
  readonly requestGo = () => this.model.requestGo();

  get canReceiveReward(): boolean {
    return this.model.canReceiveReward();
  }
}
