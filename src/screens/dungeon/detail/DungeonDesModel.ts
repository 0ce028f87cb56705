/*
 * Works out which dungeon level the detail screen shows, and sends the entry and advert requests
 * for it. A complete parameter is returned as it is; a partial one is completed from the player's
 * dungeon list and the `base_dungeon` table. Failures are logged and end in null, so callers need
 * no error handling of their own.
 */
import { type DungeonRow, DungeonType, SysAdTimesId, TableReaderService } from "#data";
import { Context, logger } from "#framework";
import type { t_dungeon } from "#protocol";
import { AdvertAttempts } from "#screens/rewards/AdvertAttempts";
import { DungeonModelBase, findDungeon } from "../DungeonModelBase";

const log = logger("DungeonDesModel");

export interface DungeonLevel {
  dungeonInfo: t_dungeon;
  config: DungeonRow;
}

/** The dungeon list passes the level; the result screen of a run passes the type and the level that was fought. */
export interface DungeonDesParam extends Partial<DungeonLevel> {
  dungeonType?: number;
  fallbackBaseId?: number;
}

export class DungeonDesModel extends DungeonModelBase {
  /** The level to show; null when there is none. */
  async resolveParam({
    dungeonInfo,
    config,
    dungeonType,
    fallbackBaseId = 0,
  }: DungeonDesParam): Promise<DungeonLevel | null> {
    if (dungeonInfo && config) return { dungeonInfo, config };
    const type = dungeonType ?? dungeonInfo?.type ?? 0;
    // The player's own record comes first because it holds the current progress; the one passed in
    // only stands in for it.
    const record = findDungeon(type) ?? dungeonInfo;
    // A `base_id` of 0 counts as missing too, so 0 with a fallback of 5 resolves to level 5.
    const level = record?.base_id || fallbackBaseId;
    if (!record || level <= 0) {
      log.warn("缺少可恢复的副本详情参数:", type, level);
      return null;
    }
    try {
      const row = await Context.requireService(TableReaderService).readOne("base_dungeon", "id", level);
      // The copy carries the resolved level, because `enterDungeon` sends the `base_id` of this
      // record. The player's own record stays unchanged.
      if (row) return { dungeonInfo: { ...record, base_id: level }, config: row };
      log.warn("未找到副本详情配置:", level);
    } catch (error) {
      log.warn("恢复副本详情参数失败:", error);
    }
    return null;
  }

  advertAttemptsOf({ type }: t_dungeon): AdvertAttempts {
    return new AdvertAttempts(type === DungeonType.TYPE1 ? SysAdTimesId.Dungeon1ADAddTime : undefined);
  }

  enterDungeon(dungeon: t_dungeon): void {
    this.enter(dungeon, dungeon.base_id ?? 0);
  }

  async watchAdvert(dungeon: t_dungeon): Promise<void> {
    if (this.isAdvertTooSoon) this.showToast("请求过于频繁");
    else await this.requestAdAddTimes(dungeon.type ?? 0, this.advertAttemptsOf(dungeon), "dungeon_ad_total_times");
  }
}
