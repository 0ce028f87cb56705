/*
 * A tap is handed to the view model, which also closes the screen, so nothing here waits for the
 * outcome.
 */
import { registerComponent } from "#engine";
import { BindViewModel, ViewBase } from "#framework";
import { RatingViewModel } from "./RatingViewModel";

/** Asks for a review in the store. */
@BindViewModel(RatingViewModel)
export class RatingView extends ViewBase<RatingViewModel> {
  override onCreate(): void {}

  onClickGo(): void {
    this.viewModel.goRating();
  }
}

registerComponent("RatingView", RatingView);
