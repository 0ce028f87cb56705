/*
 * Switches between a button for the visit and one for the gift. A tap only passes the request on;
 * the buttons change when `SidebarUpdate` arrives or the popup is shown again. Both states are
 * read afresh each time.
 */
import { type GameNode, registerComponent } from "#engine";
import { BindViewModel, GameEvent, ViewBase } from "#framework";
import { TTSlideBarDesViewModel } from "./TTSlideBarDesViewModel";

/** The poster of the sidebar gift, with the button of the step that is next. */
@BindViewModel(TTSlideBarDesViewModel)
export class TTSlideBarDesView extends ViewBase<TTSlideBarDesViewModel> {
  btnGet!: GameNode;
  btnGo!: GameNode;

  override onCreate(): void {
    this.listen(GameEvent.SidebarUpdate, () => this.refreshButtonState());
  }

  override onShow(): void {
    this.refreshButtonState();
  }

  onClickGo(): void {
    this.viewModel.visitSidebar();
  }

  onClickGet(): void {
    this.viewModel.requestReward();
  }

  private refreshButtonState(): void {
    // The two are not active together, as a visit is offered only while the gift can't be claimed.
    // Once it is received and no longer claimable, both are off.
    this.btnGo.active = this.viewModel.offersVisit;
    this.btnGet.active = this.viewModel.offersGift;
  }
}

registerComponent("TTSlideBarDesView", TTSlideBarDesView, ["btnGet", "btnGo"]);
