/*
 * Checks the platform, asks for the review, and then either shows the error or closes the screen.
 */
import { BindModel, closeScreen, ViewKeys, ViewModelBase } from "#framework";
import { RatingModel } from "./RatingModel";

@BindModel(RatingModel)
export class RatingViewModel extends ViewModelBase<RatingModel> {
  async goRating(): Promise<void> {
    if (!this.model.isTapTapPlatform()) return this.showToast("当前平台不支持评价");
    const { success, errMsg } = await this.model.review();
    // Only `false` itself counts as a failure; any other value closes the screen.
    if (success === false) this.showToast(errMsg);
    else closeScreen(ViewKeys.RatingView);
  }
}
