/*
 * Connects the decomposition page to its model. Apart from translating the position of a toggle
 * into the switch it stands for, it only passes reads and actions on.
 */
import { BindModel, ViewModelBase } from "#framework";
import type { RuneItemData } from "../shared/RuneItemData";
import { MAX_RUNE_BREAK_QUALITY, RuneBreakModel } from "./RuneBreakModel";

/** The toggles before it stand for the qualities from 1. */
const COMPLETE_TOGGLE_INDEX = MAX_RUNE_BREAK_QUALITY;

@BindModel(RuneBreakModel)
export class RuneBreakViewModel extends ViewModelBase<RuneBreakModel> {
  get runeList() {
    return this.model.runeList;
  }

  /**
   * The model's own set, not a copy; changes belong in the model's methods.
   */
  get selectedIds() {
    return this.model.selectedIds;
  }

  get haveBreakResource() {
    return this.model.haveBreakResource;
  }

  get selectedRewardValue() {
    return this.model.selectedRewardValue;
  }

  refreshRuneList(): Promise<void> {
    return this.model.refreshRuneList();
  }

  setToggle(index: number, isOn: boolean): void {
    // Index 0 means quality 1, index 6 quality 7, and index 7 the complete runes. An index of -1
    // becomes quality 0, which the model ignores.
    if (index === COMPLETE_TOGGLE_INDEX) this.model.setIncludeCompleteRunes(isOn);
    else this.model.setQualitySelected(index + 1, isOn);
  }

  toggleRune(data: RuneItemData): void {
    this.model.toggleRune(data);
  }

  decomposeSelectedRunes(): boolean {
    return this.model.decomposeSelectedRunes();
  }
}
