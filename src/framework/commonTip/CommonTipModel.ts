/*
 * Holds the dialog's texts, button choice and callback, with defaults for omitted options.
 */
import { ModelBase } from "../screens/ModelBase";

export type TipResult = "sure" | "cancel";

export class CommonTipModel extends ModelBase {
  title = "温馨提示";
  tip = "";
  cancelLabel = "取消";
  sureLabel = "确认";
  showCancel = true;
  onResult: ((result: TipResult) => void) | null = null;
}
