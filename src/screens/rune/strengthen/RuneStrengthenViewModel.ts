/*
 * Passes the view's reads and calls straight to RuneStrengthenModel, which holds the state.
 * strengthenSlot gives no id, so the model uses the slot that is picked.
 */
import { BindModel, ViewModelBase } from "#framework";
import { RuneStrengthenModel } from "./RuneStrengthenModel";

@BindModel(RuneStrengthenModel)
export class RuneStrengthenViewModel extends ViewModelBase<RuneStrengthenModel> {
  get slotList() {
    return this.model.slotList;
  }

  get selectedSlot() {
    return this.model.selectedSlot;
  }

  refreshSlotList(): Promise<void> {
    return this.model.refreshSlotList();
  }

  selectSlot(slotId: number): boolean {
    return this.model.selectSlot(slotId);
  }

  strengthenSlot(): boolean {
    return this.model.strengthenSlot();
  }
}
