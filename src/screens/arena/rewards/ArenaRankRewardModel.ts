/*
 * Reads the settlement table and returns the bands of the chosen area and tab, sorted and
 * labelled; both fields must be set before the call.
 */
import { type RewardPair, TableReaderService } from "#data";
import { Context, ModelBase } from "#framework";

/** `settle_type` of `base_arena_settle`. */
export enum ArenaRankRewardTab {
  Day = 1,
  Settle = 2,
}

export interface ArenaRankRewardRow {
  rankLabel: string;
  reward: readonly RewardPair[];
}

/** The reward bands of one area for one kind of settlement. */
export class ArenaRankRewardModel extends ModelBase {
  arenaId = 0;
  currentTab = ArenaRankRewardTab.Day;

  async loadRewardList(): Promise<ArenaRankRewardRow[]> {
    // Taken before the wait, so a tab switch during the read cannot mix two selections.
    const { arenaId, currentTab } = this;
    if (arenaId <= 0) return [];
    const rows = await Context.requireService(TableReaderService).read("base_arena_settle");
    // A missing upper rank repeats the lower one: [4, 10] and [1] become "1-1", then "4-10".
    return rows
      .filter(({ area_id, settle_type }) => area_id === arenaId && settle_type === currentTab)
      .sort((a, b) => a.rank[0] - b.rank[0] || (a.rank[1] ?? 0) - (b.rank[1] ?? 0))
      .map(({ rank: [from = 0, to = from], reward }) => ({ rankLabel: `${from}-${to}`, reward }));
  }
}
