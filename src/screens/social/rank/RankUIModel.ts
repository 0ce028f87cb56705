/*
 * Stores the rows and chest status of one board at a time and sends the requests for it. A full
 * reply replaces everything and may switch the board, while later updates count only if their type
 * matches the current one.
 */
import { PlayerPrefService } from "#data";
import { Context, ModelBase } from "#framework";
import { NetUtil } from "#net";
import {
  c2s_proto_id,
  longToDecimalString,
  type s2c_mine_rank_info,
  type s2c_mine_rank_status_update,
  type s2c_mine_rank_update,
  type t_mine_rank_elem,
} from "#protocol";

/** The server's `type` of a board. */
export enum RankUITab {
  Class = 1,
  Fight = 2,
}

/** The one board that is shown, as the server sent it. */
export class RankUIModel extends ModelBase {
  currentTab = RankUITab.Class;
  rewardStatus = 0;
  rawRankList: readonly t_mine_rank_elem[] = [];

  get rawMyRankEntry(): t_mine_rank_elem | undefined {
    const ownId = Context.requireService(PlayerPrefService).playerModel?.id;
    // Ids are compared as decimal strings, the form in which the player's own id is held.
    return this.rawRankList.find(({ player_id }) => longToDecimalString(player_id) === ownId);
  }

  switchTab(tab: RankUITab): void {
    // Rows and chest status stay those of the previous board until a reply is applied.
    this.currentTab = tab;
  }

  requestInfo(type: RankUITab): void {
    NetUtil.send(c2s_proto_id.c2s_mine_rank_info, { type });
  }

  requestReward(): void {
    NetUtil.send(c2s_proto_id.c2s_mine_rank_reward, { type: this.currentTab });
  }

  /** The reply decides which board is shown, whatever was asked for last. */
  applyInfo({ rank }: s2c_mine_rank_info): void {
    if (!rank) return;
    this.currentTab = rank.type ?? this.currentTab;
    // In a full reply a missing status or list means none, so the previous board's values cannot
    // linger. In an update below, a missing field means unchanged.
    this.rewardStatus = rank.status ?? 0;
    this.rawRankList = rank.list ?? [];
  }

  applyUpdate({ update = [] }: s2c_mine_rank_update): void {
    for (const { status, list } of update.filter(({ type }) => type === this.currentTab)) {
      this.rewardStatus = status ?? this.rewardStatus;
      this.rawRankList = list ?? this.rawRankList;
    }
  }

  applyStatusUpdate({ type, status = 0 }: s2c_mine_rank_status_update): void {
    if (type === this.currentTab) this.rewardStatus = status;
  }
}
