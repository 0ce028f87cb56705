/*
 * Connects the inbox list to the server's messages: each one is applied to the model first, and
 * then the rows are rebuilt from it. Button taps only send requests through the view model.
 */
import { type GameNode, registerComponent } from "#engine";
import { BindViewModel, GameEvent, type QoScrollView, ViewBase } from "#framework";
import { type MailListItemData, MailListViewModel } from "./MailListViewModel";

/** The inbox. */
@BindViewModel(MailListViewModel)
export class MailListView extends ViewBase<MailListViewModel> {
  mailList!: QoScrollView<MailListItemData>;
  emptyTip!: GameNode;

  onCreate(): void {
    const { model } = this.viewModel;
    this.listen(GameEvent.MailInfoUpdate, (message) => {
      model.applyInfo(message);
      // A full list scrolls back to the start, while an update below keeps the player's scroll
      // position.
      this.draw({ resetOffset: true });
    });
    this.listen(GameEvent.MailUpdate, (message) => {
      model.applyUpdate(message);
      this.draw({ resetOffset: false });
    });
    // Comes after the listeners, so that the reply finds them in place.
    this.keepUpToDate(() => model.requestInfo());
  }

  onClickOneKey(): void {
    this.viewModel.requestOneKeyReward();
  }

  onClickDelete(): void {
    this.viewModel.requestDeleteRead();
  }

  private draw({ resetOffset }: { resetOffset: boolean }): void {
    const { mailItems } = this.viewModel;
    this.mailList.init(mailItems, false, resetOffset);
    this.emptyTip.active = mailItems.length === 0;
  }
}

registerComponent("MailListView", MailListView, ["mailList", "emptyTip"]);
