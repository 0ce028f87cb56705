import { type DungeonRow, DungeonType, SysAdTimesId, TableReaderService } from "#data";
import { Context } from "#framework";
import type { t_dungeon } from "#protocol";
import { AdvertAttempts } from "#screens/rewards/AdvertAttempts";
import { DungeonModelBase, findDungeon } from "../DungeonModelBase";

/** The layers of the abyss, and the one that the player has picked. */
export class Dungeon2ListModel extends DungeonModelBase {
  layers: readonly DungeonRow[] = [];
  /** 0 for none. */
  selectedBaseId = 0;
  readonly advertAttempts = new AdvertAttempts(SysAdTimesId.Dungeon2ADAddTime);

  /** The highest layer that was reached at the last load. */
  private lastMaxUnlockedBaseId = -1;

  getDungeonInfo(): t_dungeon | undefined {
    return findDungeon(DungeonType.TYPE2);
  }

  isReached(baseId: number): boolean {
    return baseId <= this.lastMaxUnlockedBaseId && this.layers.some(({ id }) => id === baseId);
  }

  /** Selects the highest reached layer at first and whenever that changes; otherwise the player's pick stays. */
  async loadState(): Promise<void> {
    this.layers = await this.readLayers();
    const reach = this.getDungeonInfo()?.base_id ?? 0;
    if (reach === this.lastMaxUnlockedBaseId && this.isReached(this.selectedBaseId)) return;
    this.lastMaxUnlockedBaseId = reach;
    this.selectedBaseId = this.layers.findLast(({ id }) => id <= reach)?.id ?? 0;
  }

  /** True when the selection changed. */
  selectDungeon(baseId: number): boolean {
    if (!this.isReached(baseId)) {
      this.showToast("该层尚未解锁");
      return false;
    }
    if (baseId === this.selectedBaseId) return false;
    this.selectedBaseId = baseId;
    return true;
  }

  enterSelectedDungeon(): void {
    const dungeon = this.getDungeonInfo();
    if (dungeon && this.isReached(this.selectedBaseId)) this.enter(dungeon, this.selectedBaseId);
    else this.showToast("暂无可挑战的副本");
  }

  async watchAdvert(): Promise<void> {
    if (!this.isAdvertTooSoon)
      await this.requestAdAddTimes(DungeonType.TYPE2, this.advertAttempts, "dungeon2_ad_total_times");
  }

  private async readLayers(): Promise<DungeonRow[]> {
    try {
      const rows = await Context.requireService(TableReaderService).read("base_dungeon");
      return rows
        .filter(({ type }) => type === DungeonType.TYPE2)
        .sort((a, b) => (a.layer ?? 0) - (b.layer ?? 0) || a.id - b.id);
    } catch (error) {
      this.logWarn("Dungeon2ListModel", "加载深渊地牢配置失败:", error);
      return [];
    }
  }
}
