/*
 * Turns the state of the abyss model into texts and list entries. It stores nothing itself, so
 * each value reflects the model at the moment it is read.
 */
import type { DungeonRow } from "#data";
import { BindModel, ViewModelBase } from "#framework";
import { Dungeon2ListModel } from "./Dungeon2ListModel";

export interface Dungeon2LayerItemData {
  config: DungeonRow;
  unlocked: boolean;
  selected: boolean;
  onSelect(baseId: number): void;
}

@BindModel(Dungeon2ListModel)
export class Dungeon2ListViewModel extends ViewModelBase<Dungeon2ListModel> {
  /** -1 when no layer is selected. */
  get selectedIndex(): number {
    return this.model.layers.findIndex(({ id }) => id === this.model.selectedBaseId);
  }

  get levelTip(): string {
    // Without a selection the index is -1, which finds no layer and gives an empty tip.
    return this.model.layers[this.selectedIndex]?.level_tip ?? "";
  }

  get remainTimesText(): string {
    const { times = 0, total_times = 0 } = this.model.getDungeonInfo() ?? {};
    // With 1 of 5 attempts used this shows 4/5. The lower bound keeps the number from going
    // negative when more were used than the total.
    return `今日次数：${Math.max(0, total_times - times)}/${total_times}`;
  }

  buildItems(onSelect: (baseId: number) => void): Dungeon2LayerItemData[] {
    const { model } = this;
    return model.layers.map((config) => ({
      config,
      unlocked: model.isReached(config.id),
      selected: config.id === model.selectedBaseId,
      onSelect,
    }));
  }
}
