import type { GuideRow } from "#data/rows";
import { timers } from "#engine";
import { BindModel, closeScreen, ViewKeys, ViewModelBase } from "#framework";
import { ContentOffset, GuideModel, type GuideStep } from "./GuideModel";

/** Moves through the steps of one group, and closes the overlay after the last one. */
@BindModel(GuideModel)
export class GuideViewModel extends ViewModelBase<GuideModel> {
  private _closing = false;

  get currentStep(): GuideStep | undefined {
    return this.model.currentStep;
  }

  get currentIndex(): number {
    return this.model.currentIndex;
  }

  get stepCount(): number {
    return this.model.steps.length;
  }

  get content(): string {
    return this.currentStep?.content ?? "";
  }

  get contentOffset(): ContentOffset {
    return this.currentStep?.contentOffset ?? ContentOffset.Above;
  }

  get showBtnJump(): boolean {
    return !this.model.isLastStep;
  }

  get targetPath(): string | undefined {
    return this.currentStep?.targetPath;
  }

  get viewPath(): string | undefined {
    return this.currentStep?.viewPath;
  }

  initGroup(rows: readonly GuideRow[]): void {
    this.model.initGroup(rows);
  }

  advanceStep(): boolean {
    return this.model.advanceStep();
  }

  sendFinishCurrentStep(): void {
    this.model.sendFinishCurrentStep();
  }

  /** Reports the step as done; true when another one follows. */
  onInteractionComplete(): boolean {
    this.sendFinishCurrentStep();
    const hasNext = this.advanceStep();
    if (!hasNext) this.closeGuide();
    return hasNext;
  }

  onSkip(): void {
    this.closeGuide();
  }

  completeGroup(): void {
    this.closeGuide();
  }

  /** From a timer, so that no node is destroyed inside the touch handler that asked. */
  closeGuide(): void {
    if (this._closing) return;
    this._closing = true;
    timers.after(0, () => closeScreen(ViewKeys.GuideView));
  }
}
