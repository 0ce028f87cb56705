/*
 * Builds the list of level cells by joining the server's claim states with the rows of the pass
 * table. Each change first stores its part, the level or the states, and then rebuilds the whole
 * list, so cells are replaced and not patched. Claims go out as requests only; a cell turns to
 * claimed when an update from the server says so.
 */
import type { BattlePassRow } from "#data/rows";
import { NetUtil } from "#net";
import { c2s_proto_id, type s2c_battle_pass_info, type t_battle_pass_reward } from "#protocol";
import { withUpdates } from "../../withUpdates";
import { type BattlePassLvUpdate, BattlePassModelBase } from "../BattlePassModelBase";

const CLAIMED = 2;

/** One level, with its basic ("free") and its luxury ("pay") track. */
export interface BattlePassRewardItemData {
  id: number;
  lv: number;
  cfg: BattlePassRow;
  battlePassLv: number;
  freeUnlocked: boolean;
  freeGot: boolean;
  /**
   * Needs the level and also enough adverts watched in total.
   */
  payUnlocked: boolean;
  payGot: boolean;
  isFirstLv: boolean;
  isLastLv: boolean;
  onClickFree(): void;
  onClickPay(): void;
}

/** The levels of the season. It follows the level that the server tells, not the header's own roll-over. */
export class BattlePassRewardModel extends BattlePassModelBase {
  lv = 0;
  /** From the lowest level up. */
  itemDataList: BattlePassRewardItemData[] = [];

  private states: t_battle_pass_reward[] = [];

  requestBaseReward(baseId: number): void {
    NetUtil.send(c2s_proto_id.c2s_battle_pass_base_reward, { base_id: baseId });
  }

  requestMoreReward(baseId: number): void {
    NetUtil.send(c2s_proto_id.c2s_battle_pass_more_reward, { base_id: baseId });
  }

  /**
   * The state is set before the first wait, so a later message builds on it even while this
   * rebuild is pending.
   */
  applyInfo({ lv = 0, reward_list = [] }: s2c_battle_pass_info): Promise<void> {
    this.lv = lv;
    this.states = reward_list;
    return this.rebuild();
  }

  applyRewardUpdate(update: t_battle_pass_reward): Promise<void> {
    this.states = withUpdates(this.states, [update]);
    return this.rebuild();
  }

  /**
   * Without an argument the level stays and only the cells are rebuilt. That is how a new advert
   * total opens the luxury track, as `adTimes` is read anew for each cell.
   */
  applyLvUpdate({ lv = this.lv }: BattlePassLvUpdate = {}): Promise<void> {
    this.lv = lv;
    return this.rebuild();
  }

  /** Reads the state only after its wait, so overlapping rebuilds all end on the latest one. */
  private async rebuild(): Promise<void> {
    const rows = await this.tables.readById("base_battle_pass");
    const items = this.states.flatMap((state) => {
      // A state whose row is not in the table gives no cell.
      const row = rows[state.base_id ?? 0];
      return row ? this.toItem(state, row) : [];
    });
    items.sort((a, b) => a.lv - b.lv);
    // Must follow the sort, because the server's order is not relied on.
    if (items.length > 0) items[0].isFirstLv = true;
    this.itemDataList = items;
  }

  private toItem({ base_status, more_status }: t_battle_pass_reward, cfg: BattlePassRow): BattlePassRewardItemData {
    const isReached = cfg.lv <= this.lv;
    return {
      id: cfg.id,
      lv: cfg.lv,
      cfg,
      battlePassLv: this.lv,
      freeUnlocked: isReached,
      freeGot: base_status === CLAIMED,
      payUnlocked: isReached && this.adTimes >= cfg.ad_times_limit,
      payGot: more_status === CLAIMED,
      isFirstLv: false,
      isLastLv: !cfg.lv_up_exp,
      // The claim names the row's id, not its level, since level numbers repeat from season to
      // season.
      onClickFree: () => this.requestBaseReward(cfg.id),
      onClickPay: () => this.requestMoreReward(cfg.id),
    };
  }
}
