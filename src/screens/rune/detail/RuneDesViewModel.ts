/*
 * Passes the popup's state and commands straight to RuneDesModel and keeps nothing itself. Each
 * getter reads the model anew, so values taken before a refresh has finished may belong to the
 * previous rune.
 */
import { BindModel, ViewModelBase } from "#framework";
import type { RuneDesParam } from "./RuneDesModel";
import { RuneDesModel } from "./RuneDesModel";

@BindModel(RuneDesModel)
export class RuneDesViewModel extends ViewModelBase<RuneDesModel> {
  get data() {
    return this.model.data;
  }

  get source() {
    return this.model.source;
  }

  get baseRows() {
    return this.model.baseRows;
  }

  get rareRows() {
    return this.model.rareRows;
  }

  get specialRows() {
    return this.model.specialRows;
  }

  get materialRows() {
    return this.model.materialRows;
  }

  get canWear() {
    return this.model.canWear;
  }

  get canTakeOff() {
    return this.model.canTakeOff;
  }

  /**
   * Await this before reading the getters.
   */
  refresh(param: RuneDesParam): Promise<void> {
    return this.model.refresh(param);
  }

  wear(): void {
    this.model.wear();
  }

  takeOff(): void {
    this.model.takeOff();
  }
}
