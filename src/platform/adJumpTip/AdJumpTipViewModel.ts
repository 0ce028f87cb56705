import { BindModel, Context, ViewModelBase } from "#framework";
import { AdSkipService } from "../AdSkipService";
import { AdJumpTipModel, type AdJumpTipParam, type AdJumpTipResult } from "./AdJumpTipModel";

/** Sees to it that each opening is answered exactly once, and that the player never pays twice. */
@BindModel(AdJumpTipModel)
export class AdJumpTipViewModel extends ViewModelBase<AdJumpTipModel> {
  /** An earlier caller whose question is still open hears "close". */
  initFromParam({ onResult }: AdJumpTipParam): void {
    this.close();
    this.model.onResult = onResult ?? null;
    this.model.isAnswered = false;
  }

  get ticketCount(): number {
    return Context.getService(AdSkipService)?.getSkipTicketCount() ?? 0;
  }

  get isUsingTicket(): boolean {
    return this.model.isUsingTicket;
  }

  get isAnswered(): boolean {
    return this.model.isAnswered;
  }

  get canChoose(): boolean {
    return !this.isAnswered && !this.isUsingTicket;
  }

  /** The caller hears the outcome, whatever becomes of the popup while the server is asked. */
  async useTicket(): Promise<void> {
    const { model } = this;
    const { onResult } = model;
    model.isAnswered = true;
    model.isUsingTicket = true;
    let used = false;
    try {
      used = (await Context.getService(AdSkipService)?.useSkipTicket()) ?? false;
    } finally {
      model.isUsingTicket = false;
      onResult?.(used ? "ticket" : "close");
    }
  }

  watchAd(): void {
    this.answer("watch");
  }

  close(): void {
    this.answer("close");
  }

  override dispose(): void {
    this.close();
  }

  private answer(result: AdJumpTipResult): void {
    const { model } = this;
    if (model.isAnswered) return;
    model.isAnswered = true;
    model.onResult?.(result);
  }
}
