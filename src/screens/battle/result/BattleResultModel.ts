import type { BattleConfigTable, BattleResultParam, ReturnView } from "#battle/driver";
import { PlayerPrefService, type Reward, TableReaderService } from "#data";
import { Context, logger, ModelBase, Observable, ViewKeys } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";

const log = logger("BattleResultModel");

/** The name of a battle whose row has none, by its table. */
const FALLBACK_NAMES = {
  base_class: (id: number) => `第${id}关`,
  base_dungeon: (id: number) => `副本${id}`,
  base_arena_area: (id: number) => `竞技场${id}`,
};

/** How a battle ended, what it brought, and where the player goes next. */
export class BattleResultModel extends ModelBase {
  isWin = false;
  rewardList: Reward[] = [];
  hideClass = false;
  returnViews: readonly ReturnView[] = [{ key: ViewKeys.MainUI }];
  readonly classLabel = new Observable("");
  /** 0 unless a main stage was won. */
  private wonStage = 0;

  setResult(param: BattleResultParam): void {
    const { rewards = [], returnViews = [], returnViewKey = ViewKeys.MainUI } = param;
    this.isWin = param.win === true;
    this.rewardList = rewards.filter(({ base_id, num = 0 }) => base_id && Number.isFinite(num) && num > 0);
    this.hideClass = param.hideClass === true;
    this.returnViews = returnViews.length > 0 ? [...returnViews] : [{ key: returnViewKey }];
    const { battleConfigTable = "base_class", currClass = 1 } = param;
    this.wonStage = this.isWin && battleConfigTable === "base_class" ? currClass : 0;
    void this.refreshClassLabel(battleConfigTable, currClass);
  }

  /** The server holds the next stage back while a chase may be on; the lobby must not offer the won one again. */
  catchUpOnStage(): void {
    const stage = Context.requireService(PlayerPrefService).playerModel?.stage_id;
    if (stage === this.wonStage) NetUtil.send(c2s_proto_id.c2s_main_stage_info, {});
  }

  private async refreshClassLabel(battleConfigTable: BattleConfigTable, currClass: number): Promise<void> {
    this.classLabel.value = this.hideClass ? "" : FALLBACK_NAMES[battleConfigTable](currClass);
    if (this.hideClass) return;
    try {
      const row = await Context.requireService(TableReaderService).readOne(battleConfigTable, "id", currClass);
      this.classLabel.value = row?.name?.trim() || this.classLabel.value;
    } catch (error) {
      log.error(`读取 ${battleConfigTable} 失败:`, error);
    }
  }
}
