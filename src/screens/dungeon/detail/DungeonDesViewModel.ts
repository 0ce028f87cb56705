/*
 * Formats the attempts left and the advert attempts of the dungeon it is given.
 */
import { BindModel, ViewModelBase } from "#framework";
import type { t_dungeon } from "#protocol";
import { DungeonDesModel } from "./DungeonDesModel";

@BindModel(DungeonDesModel)
export class DungeonDesViewModel extends ViewModelBase<DungeonDesModel> {
  getRemainTimesText({ times = 0, total_times = 0 }: t_dungeon): string {
    // With 2 of 3 attempts used this reads (1/3).
    return `(${total_times - times}/${total_times})`;
  }

  getAdAddRemainTimesText(dungeon: t_dungeon): string {
    return this.model.advertAttemptsOf(dungeon).text;
  }
}
