import type { BattleResultParam, ReturnView } from "#battle/driver";
import { type Reward, TableReaderService } from "#data";
import { Context, logger, ModelBase, Observable, ViewKeys } from "#framework";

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

  setResult(param: BattleResultParam): void {
    const { rewards = [], returnViews = [], returnViewKey = ViewKeys.MainUI } = param;
    this.isWin = param.win === true;
    this.rewardList = rewards.filter(({ base_id, num = 0 }) => base_id && Number.isFinite(num) && num > 0);
    this.hideClass = param.hideClass === true;
    this.returnViews = returnViews.length > 0 ? [...returnViews] : [{ key: returnViewKey }];
    void this.refreshClassLabel(param);
  }

  private async refreshClassLabel({ currClass = 1, battleConfigTable = "base_class" }: BattleResultParam) {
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
