/*
 * Stands between the forge page and RuneComposeModel. It forwards everything unchanged except the
 * fragment list, from which it leaves out the picks.
 */
import { BindModel, ViewModelBase } from "#framework";
import type { RuneItemData } from "../shared/RuneItemData";
import { RuneComposeModel } from "./RuneComposeModel";

@BindModel(RuneComposeModel)
export class RuneComposeViewModel extends ViewModelBase<RuneComposeModel> {
  /** The fragments that are not in the forge. */
  get fragmentList(): RuneItemData[] {
    // Filtered at each read, so a picked fragment leaves the list and one taken out returns
    // without a new refresh.
    return this.model.fragmentList.filter((data) => !this.model.isPicked(data));
  }

  get selectedRunes() {
    return this.model.selectedRunes;
  }

  get baseAttrRows() {
    return this.model.baseAttrRows;
  }

  get rareAttrRows() {
    return this.model.rareAttrRows;
  }

  refreshRuneList(): Promise<void> {
    return this.model.refreshRuneList();
  }

  selectRune(data: RuneItemData): boolean {
    return this.model.selectRune(data);
  }

  removeSelectedRuneAt(index: number): void {
    this.model.removeSelectedRuneAt(index);
  }

  clearSelectedRunes(): void {
    this.model.clearSelectedRunes();
  }

  composeSelectedRunes(): boolean {
    return this.model.composeSelectedRunes();
  }
}
