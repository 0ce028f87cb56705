/*
 * Gives the bag view read access to the model's state and passes its actions on. It keeps no state
 * of its own, so a getter shows what the model holds at that moment.
 */
import { BindModel, ViewModelBase } from "#framework";
import type { RuneBagTab, RuneItemData } from "../shared/RuneItemData";
import { RuneBagModel } from "./RuneBagModel";

@BindModel(RuneBagModel)
export class RuneBagViewModel extends ViewModelBase<RuneBagModel> {
  get slotList() {
    return this.model.slotList;
  }

  /**
   * Filtered anew at each read, so it follows the current tab without a refresh.
   */
  get bagDisplayList() {
    return this.model.bagDisplayList;
  }

  get attrTextList() {
    return this.model.attrTextList;
  }

  get activeSlotId() {
    return this.model.activeSlotId;
  }

  get pendingWearRuneData() {
    return this.model.pendingWearRuneData;
  }

  refreshRuneList(): Promise<void> {
    return this.model.refreshRuneList();
  }

  switchTab(tab: RuneBagTab): void {
    this.model.switchTab(tab);
  }

  selectSlot(slotId: number): void {
    this.model.selectSlot(slotId);
  }

  selectPendingWearRune(data: RuneItemData): boolean {
    return this.model.selectPendingWearRune(data);
  }

  wearPendingRuneToSlot(slotId: number): boolean {
    return this.model.wearPendingRuneToSlot(slotId);
  }

  /**
   * Without a slot, undefined is passed on and the model's default applies: the active slot.
   */
  wearRune(data: RuneItemData, slotId?: number): boolean {
    return this.model.wearRune(data, slotId);
  }

  takeOffRune(slotId: number): boolean {
    return this.model.takeOffRune(slotId);
  }
}
