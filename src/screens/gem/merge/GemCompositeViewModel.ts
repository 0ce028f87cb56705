/*
 * Hands the merge page's calls and reads on to the model and keeps no state of its own.
 */
import { BindModel, ViewModelBase } from "#framework";
import type { GemItemData } from "../GemItemData";
import { GemCompositeModel } from "./GemCompositeModel";

@BindModel(GemCompositeModel)
export class GemCompositeViewModel extends ViewModelBase<GemCompositeModel> {
  readonly refreshGemList = () => this.model.refreshGemList();
  readonly selectGem = (entry: GemItemData) => this.model.selectGem(entry);
  readonly removeSelectedGem = (slot: number) => this.model.removeSelectedGem(slot);
  readonly oneKeyPut = () => this.model.oneKeyPut();
  readonly composeSelectedGem = () => this.model.composeSelectedGem();
  readonly oneKeyComposite = () => this.model.oneKeyComposite();

  get bagDisplayList() {
    return this.model.bagDisplayList;
  }

  /**
   * A getter rather than a field, because the model replaces this array when it clears or fills
   * the slots; a stored reference would go stale.
   */
  get selectedGems() {
    return this.model.selectedGems;
  }
}
