/*
 * Passes the popup's calls on to the model and keeps no state of its own.
 */
import { BindModel, ViewModelBase } from "#framework";
import { type UpgradeStep, UpLvModel, type UpLvViewType } from "./UpLvModel";

@BindModel(UpLvModel)
export class UpLvViewModel extends ViewModelBase<UpLvModel> {
  /**
   * Read afresh each time, because loadPreview replaces the whole object.
   */
  get previewData() {
    return this.model.previewData;
  }

  loadPreview(viewType: UpLvViewType): Promise<void> {
    return this.model.loadPreview(viewType);
  }

  onUpLv(type: UpgradeStep): void {
    this.model.onUpLv(type);
  }

  onUpSacrificeLv(type: UpgradeStep): void {
    this.model.onUpSacrificeLv(type);
  }
}
