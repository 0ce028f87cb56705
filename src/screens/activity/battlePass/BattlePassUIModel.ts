import { SysAdTimesId } from "#data";
import type { BattlePassRow } from "#data/rows";
import { NetUtil } from "#net";
import { c2s_proto_id, type s2c_battle_pass_info } from "#protocol";
import { type BattlePassLvUpdate, BattlePassModelBase } from "./BattlePassModelBase";

const MOST_LEVELS_AT_ONCE = 100;

/** The header of the season pass. Each change waits for the table first and then runs at once, so none interleave. */
export class BattlePassUIModel extends BattlePassModelBase {
  lv = 0;
  /** Within the level. */
  exp = 0;
  dailyAdLimit = 0;

  /** The seasons repeat their level numbers, so a level is looked up only among the rows that the server listed. */
  private levels: BattlePassRow[] = [];

  /** 0 on the last level. */
  get nextLvExp(): number {
    return this.levels.find(({ lv }) => lv === this.lv)?.lv_up_exp ?? 0;
  }

  get freeLvUpTimes(): number {
    return this.player.getSysAdRemainTimes(SysAdTimesId.BattlePassFreeLvUp);
  }

  requestFreeLvUp(): void {
    NetUtil.send(c2s_proto_id.c2s_battle_pass_free_lv_up, {});
  }

  async applyInfo({ lv = 0, exp = 0, reward_list = [] }: s2c_battle_pass_info): Promise<void> {
    const rows = await this.tables.readById("base_battle_pass");
    this.lv = lv;
    this.exp = exp;
    this.levels = reward_list.flatMap(({ base_id = 0 }) => rows[base_id] ?? []).sort((a, b) => a.lv - b.lv);
    await this.refreshSysAdTimesState();
  }

  async applyLvUpdate({ lv, exp, expDelta = 0 }: BattlePassLvUpdate): Promise<void> {
    // The same wait as that of an info record, so that an update does not overtake one.
    await this.tables.readById("base_battle_pass");
    this.lv = lv ?? this.lv;
    this.exp = exp ?? this.exp;
    if (expDelta > 0) this.addExp(expDelta);
    await this.refreshSysAdTimesState();
  }

  async refreshSysAdTimesState(): Promise<void> {
    this.dailyAdLimit = await this.player.getSysAdTimesLimit(SysAdTimesId.BattlePassFreeLvUp);
  }

  /** The server's own roll-over, until its next info record replaces the result. */
  private addExp(gained: number): void {
    this.exp += gained;
    for (let risen = 0; risen < MOST_LEVELS_AT_ONCE; risen++) {
      const need = this.nextLvExp;
      const next = this.levels.find(({ lv }) => lv > this.lv);
      if (need <= 0 || this.exp < need || !next) return;
      this.exp -= need;
      this.lv = next.lv;
    }
  }
}
