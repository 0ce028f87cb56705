/*
 * Merges a caller's options into the model, offers the result to the view through getters, and
 * passes the clicked answer to the stored callback.
 */
import { BindModel, ViewModelBase } from "../screens/ViewModelBase";
import { CommonTipModel, type TipResult } from "./CommonTipModel";

/** The dialog's options; an omitted one keeps its current value. */
export interface CommonTipParam {
  title?: string;
  /** Rich text. */
  tip?: string;
  cancelLabel?: string;
  sureLabel?: string;
  showCancel?: boolean;
  onResult?: (result: TipResult) => void;
}

/**
 * `as const` keeps the literal names, so each one can index both the options and the model.
 */
const TEXTS = ["title", "tip", "cancelLabel", "sureLabel"] as const;

@BindModel(CommonTipModel)
export class CommonTipViewModel extends ViewModelBase<CommonTipModel> {
  initFromParam(param: CommonTipParam): void {
    for (const field of TEXTS) {
      const text = param[field];
      // A missing or non-string value leaves the text alone, but "" is a string and clears it.
      if (typeof text === "string") this.model[field] = text;
    }
    if (typeof param.showCancel === "boolean") this.model.showCancel = param.showCancel;
    // Unlike the other options, an omitted callback is reset, so an earlier caller can't receive a
    // later answer.
    this.model.onResult = param.onResult ?? null;
  }

  get title(): string {
    return this.model.title;
  }

  get tip(): string {
    return this.model.tip;
  }

  get cancelLabel(): string {
    return this.model.cancelLabel;
  }

  get sureLabel(): string {
    return this.model.sureLabel;
  }

  get showCancel(): boolean {
    return this.model.showCancel;
  }

  sure(): void {
    this.model.onResult?.("sure");
  }

  cancel(): void {
    this.model.onResult?.("cancel");
  }
}
