import { BindModel, ViewModelBase } from "#framework";
import { RelicsModel } from "./RelicsModel";

@BindModel(RelicsModel)
export class RelicsViewModel extends ViewModelBase<RelicsModel> {
  private hasLocated = false;

  /** The entry to scroll to: the last activated relic on opening, afterwards none (-1). */
  takeOpeningIndex(): number {
    const index = this.hasLocated ? -1 : this.model.getLastActivatedRelicsIndex();
    this.hasLocated = true;
    return index;
  }
}
