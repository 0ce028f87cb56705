/*
 * Shows the ticket question and turns clicks into calls on the view model, which holds the state
 * and answers the caller. Each click first checks `canChoose`, so a choice already made can't be
 * made again. Spending a ticket takes time, and the popup may be destroyed or opened anew before
 * it ends.
 */
import { Button, type GameNode, isValid, type Label, registerComponent } from "#engine";
import { BindViewModel, ViewBase } from "#framework";
import type { AdJumpTipParam } from "./AdJumpTipModel";
import { AdJumpTipViewModel } from "./AdJumpTipViewModel";

declare module "#framework" {
  interface ScreenParams {
    AdJumpTipView: AdJumpTipParam;
  }
}

/** Asks whether to spend a ticket instead of watching an advert. */
@BindViewModel(AdJumpTipViewModel)
export class AdJumpTipView extends ViewBase<AdJumpTipViewModel, AdJumpTipParam> {
  adBtn!: GameNode;
  useBtn!: GameNode;
  tip!: Label;

  onCreate(): void {}

  override onShow(): void {
    // Comes first, because `refreshUI` reads the state that this call resets.
    this.viewModel.initFromParam(this.param);
    this.refreshUI();
  }

  async onClickUse(): Promise<void> {
    if (!this.viewModel.canChoose) return;
    const use = this.viewModel.useTicket();
    // `useTicket` sets its flags before its first await, so the buttons are already disabled here
    // while the server is asked.
    this.refreshButtons();
    try {
      await use;
    } finally {
      // Runs after a failure too. A destroyed view must not be touched.
      if (isValid(this)) this.afterUse();
    }
  }

  onClickAd(): void {
    if (!this.viewModel.canChoose) return;
    this.viewModel.watchAd();
    this.close();
  }

  onClickClose(): void {
    if (!this.viewModel.canChoose) return;
    this.viewModel.close();
    this.close();
  }

  /** Opened again meanwhile, it has another caller to answer. */
  private afterUse(): void {
    if (this.viewModel.isAnswered) this.close();
    else this.refreshUI();
  }

  private refreshUI(): void {
    this.tip.text = `是否使用1张免广告次卡获得奖励？（当前拥有${this.viewModel.ticketCount}张）`;
    this.refreshButtons();
  }

  private refreshButtons(): void {
    for (const node of [this.useBtn, this.adBtn]) {
      node.active = true;
      node.ensureComponent(Button).interactable = !this.viewModel.isUsingTicket;
    }
  }
}

registerComponent("AdJumpTipView", AdJumpTipView, ["adBtn", "useBtn", "tip"]);
