/*
 * Shows the caller's options and reports which button was clicked. `onShow` stores the options in
 * the view model, and `refreshUI` then draws from the view model alone, so that order matters.
 */
import { type GameNode, Label, type RichText, registerComponent } from "#engine";
import { BindViewModel, ViewBase } from "../screens/ViewBase";
import { type CommonTipParam, CommonTipViewModel } from "./CommonTipViewModel";

const SURE_X_BESIDE_CANCEL = 120;

declare module "../screens/UIKey" {
  interface ScreenParams {
    CommonTipView: CommonTipParam;
  }
}

/** The common confirmation dialog: a title, a message, and one or two buttons that answer the caller. */
@BindViewModel(CommonTipViewModel)
export class CommonTipView extends ViewBase<CommonTipViewModel, CommonTipParam> {
  canelBtn!: GameNode;
  sureBtn!: GameNode;
  title!: Label;
  tip!: RichText;

  private cancelText: Label | null = null;
  private sureText: Label | null = null;

  onCreate(): void {
    // Looked up once; a button without a label gives null, and `refreshUI` then skips its text.
    this.cancelText = this.canelBtn.findComponent(Label);
    this.sureText = this.sureBtn.findComponent(Label);
  }

  override onShow(): void {
    this.viewModel.initFromParam(this.param);
    this.refreshUI();
  }

  refreshUI(): void {
    const { title, tip, showCancel, cancelLabel, sureLabel } = this.viewModel;
    this.title.text = title;
    this.tip.text = tip;
    this.canelBtn.active = showCancel;
    this.sureBtn.x = showCancel ? SURE_X_BESIDE_CANCEL : 0;
    if (this.cancelText) this.cancelText.text = cancelLabel;
    if (this.sureText) this.sureText.text = sureLabel;
  }

  onClickCanel(): void {
    // The answer comes before the close, so the caller's callback runs while the dialog is still
    // open.
    this.viewModel.cancel();
    this.close();
  }

  onClickSure(): void {
    this.viewModel.sure();
    this.close();
  }
}

// These four names match the fields declared with `!`, which nothing in the class assigns.
registerComponent("CommonTipView", CommonTipView, ["canelBtn", "sureBtn", "title", "tip"]);
