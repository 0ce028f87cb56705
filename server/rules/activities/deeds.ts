import { changed, type Player } from "../../state";

/** What the tasks of the season pass count: the column `type` of `base_battle_pass_task`. */
export enum Deed {
  DungeonEntered = 1,
  StageEntered = 2,
  AdvertWatched = 3,
  SignedIn = 4,
  GemsDrawn = 5,
  LevelGained = 7,
  Sacrificed = 8,
  MonsterKilled = 9,
}

export function countDeed(player: Player, deed: Deed, times = 1): void {
  player.deedsToday = changed(player.deedsToday, deed, times);
  player.deedsThisWeek = changed(player.deedsThisWeek, deed, times);
}
