/*
 * Shows the daily chest as closed or opened and passes taps on. Whether it can be claimed is asked
 * anew at each draw, on show and on a sidebar update, so the view keeps no flag that could go
 * stale.
 */
import { type GameNode, registerComponent } from "#engine";
import { BindViewModel, GameEvent, ViewBase } from "#framework";
import { DayGiftViewModel } from "./DayGiftViewModel";

/** The daily gift: a chest that hops until it is opened. */
@BindViewModel(DayGiftViewModel)
export class DayGiftView extends ViewBase<DayGiftViewModel> {
  btnGet!: GameNode;
  hadGet!: GameNode;
  btnGo!: GameNode;
  chest!: GameNode;
  openChest!: GameNode;

  override onCreate(): void {
    this.btnGo.active = this.viewModel.hasLink;
    this.listen(GameEvent.SidebarUpdate, () => this.drawState());
  }

  override onShow(): void {
    this.drawState();
  }

  onClickGet(): void {
    // Nothing is redrawn here; the next sidebar update does that.
    this.viewModel.requestReward();
  }

  onClickGo(): void {
    this.viewModel.requestGo();
  }

  private drawState(): void {
    const { canReceiveReward } = this.viewModel;
    // Read once above, so the two pairs cannot disagree.
    this.btnGet.active = this.chest.active = canReceiveReward;
    this.hadGet.active = this.openChest.active = !canReceiveReward;
  }
}

registerComponent("DayGiftView", DayGiftView, ["btnGet", "hadGet", "btnGo", "chest", "openChest"]);
