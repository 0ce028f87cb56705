import { BattleEntry } from "#battle/driver";
import { DungeonName, PlayerPrefService } from "#data";
import { Context, ModelBase } from "#framework";
import { NetUtil, RequestGuard } from "#net";
import { c2s_proto_id, type t_dungeon } from "#protocol";
import type { AdvertAttempts } from "#screens/rewards/AdvertAttempts";

const ENTER_REQUEST_KEY = "dungeon:enter";
const AD_ADD_TIMES_REQUEST_KEY = "dungeon:adAddTimes";

export const dungeonNameOf = (type = 0): string => DungeonName[type] ?? "未知副本";

export const findDungeon = (type: number): t_dungeon | undefined =>
  Context.requireService(PlayerPrefService).dungeonList.find((dungeon) => (dungeon.type ?? 0) === type);

/** The requests that the screens of both dungeons share. */
export abstract class DungeonModelBase extends ModelBase {
  private readonly requestGuard = new RequestGuard();

  /** Empty when the player may enter. A `total_times` of 0 means no limit. */
  getEnterDenyReason({ times = 0, total_times = 0 }: t_dungeon): string {
    return total_times > 0 && times >= total_times ? "今日次数已用完" : "";
  }

  protected enter(dungeon: t_dungeon, base_id: number): void {
    const isBusy = BattleEntry.isBusy || this.requestGuard.isCoolingDown(ENTER_REQUEST_KEY);
    const refusal = isBusy ? "请求过于频繁" : this.getEnterDenyReason(dungeon);
    if (refusal) {
      this.showToast(refusal);
      return;
    }
    this.requestGuard.markRequest(ENTER_REQUEST_KEY);
    BattleEntry.askForDungeon({ type: dungeon.type ?? 0, base_id });
  }

  /** Asked before the advert, so that a watched one always pays. */
  protected get isAdvertTooSoon(): boolean {
    return this.requestGuard.isCoolingDown(AD_ADD_TIMES_REQUEST_KEY);
  }

  /** Plays the advert first, and asks only when it has been watched. */
  protected async requestAdAddTimes(type: number, attempts: AdvertAttempts, scene: string): Promise<void> {
    if (!(await attempts.earn(scene, c2s_proto_id.c2s_dungeon_ad_total_times, { type }))) return;
    this.requestGuard.markRequest(AD_ADD_TIMES_REQUEST_KEY);
    NetUtil.send(c2s_proto_id.c2s_dungeon_ad_total_times, { type });
  }
}
