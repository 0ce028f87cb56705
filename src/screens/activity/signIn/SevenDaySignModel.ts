/*
 * Keeps the sign-in records of the week and derives from them the items that the cells show. Info
 * records and single updates first change the raw `days`; a rebuild then joins them with the table
 * rows and replaces `list`. Requests check the flags of the item they are given and send its id,
 * and the countdown is computed from the end time at each read.
 */
import { TableReaderService } from "#data";
import type { SevenDaySignRow } from "#data/rows";
import { Context, DateUtil, formatClock, ModelBase, SECONDS_PER_DAY, timestampToMs } from "#framework";
import { NetUtil, RequestGuard } from "#net";
import { c2s_proto_id, type s2c_seven_day_sign_info, type t_seven_day_sign } from "#protocol";
import { withUpdates } from "../withUpdates";

/** The state of a day's claim, the normal one and the one for an advert alike. */
export enum SevenDaySignStatus {
  Locked = 1,
  CanSign = 2,
  Signed = 3,
}

export interface SevenDaySignItem {
  baseId: number;
  /**
   * Undefined when the table has no row for the id; the item is listed all the same.
   */
  cfg: SevenDaySignRow | undefined;
  signInfo: t_seven_day_sign;
  canSign: boolean;
  canAdSign: boolean;
  adSigned: boolean;
}

const REFUSALS: Record<number, string> = {
  [SevenDaySignStatus.Signed]: "该天已签到",
  [SevenDaySignStatus.Locked]: "未到签到时间",
};

/** The days of the running week. A claim changes nothing here: the server's push does. */
export class SevenDaySignModel extends ModelBase {
  static readonly SIGN_REQUEST_KEY = "seven_day_sign:sign";
  static readonly SIGN_REQUEST_GUARD_MS = 800;

  /** In the order of their ids. */
  list: SevenDaySignItem[] = [];

  private readonly tables = Context.requireService(TableReaderService);
  private readonly guard = new RequestGuard();
  private days: t_seven_day_sign[] = [];
  /**
   * Stays 0 until the first info record, so the countdown reads as ended before that.
   */
  private endTimeMs = 0;

  get leftTimeText(): string {
    // Rounded up, so 1 ms left still shows one second and the end text waits for zero.
    const seconds = Math.ceil((this.endTimeMs - DateUtil.now()) / 1000);
    if (seconds <= 0) return "活动已结束";
    const days = Math.floor(seconds / SECONDS_PER_DAY);
    // 90,061 seconds are one day and 3,661 more, shown as 1天01:01:01.
    const clock = formatClock(seconds % SECONDS_PER_DAY);
    return days > 0 ? `结束倒计时：${days}天${clock}` : clock;
  }

  requestInfo(): void {
    NetUtil.send(c2s_proto_id.c2s_seven_day_sign_info, {});
  }

  applyInfo({ list = [], end_timestamp }: s2c_seven_day_sign_info): Promise<void> {
    this.endTimeMs = timestampToMs(end_timestamp);
    // Stored before the rebuild waits, so an update arriving during the wait is merged into these
    // days and not into the old ones.
    this.days = list;
    return this.rebuild();
  }

  applyUpdate(signInfo: t_seven_day_sign): Promise<void> {
    // The update replaces the whole record of its day, so a field it leaves out is gone.
    this.days = withUpdates(this.days, [signInfo]);
    return this.rebuild();
  }

  requestSign({ baseId, canSign, signInfo }: SevenDaySignItem): void {
    if (!canSign) {
      // A missing status becomes 0, which has no text of its own and falls back to the general
      // one.
      this.showToast(REFUSALS[signInfo.status ?? 0] ?? "当前不可签到");
    } else if (this.guard.tryCooldown(SevenDaySignModel.SIGN_REQUEST_KEY, SevenDaySignModel.SIGN_REQUEST_GUARD_MS)) {
      NetUtil.send(c2s_proto_id.c2s_seven_day_sign, { base_id: baseId });
    }
  }

  requestAdSign({ baseId, canAdSign }: SevenDaySignItem): void {
    // Unlike the normal claim, this one is dropped without a toast and has no cooldown.
    if (canAdSign) NetUtil.send(c2s_proto_id.c2s_seven_day_ad_sign, { base_id: baseId });
  }

  /** Reads `days` only after its wait, so overlapping rebuilds all end on the latest state. */
  private async rebuild(): Promise<void> {
    const rows = await this.tables.readById("base_seven_day_sign");
    const toItem = (signInfo: t_seven_day_sign): SevenDaySignItem => ({
      baseId: signInfo.base_id ?? 0,
      cfg: rows[signInfo.base_id ?? 0],
      signInfo,
      canSign: signInfo.status === SevenDaySignStatus.CanSign,
      canAdSign: signInfo.ad_status === SevenDaySignStatus.CanSign,
      adSigned: signInfo.ad_status === SevenDaySignStatus.Signed,
    });
    // Records without an id cannot be matched to a day and are left out.
    this.list = this.days
      .map(toItem)
      .filter(({ baseId }) => baseId > 0)
      .sort((a, b) => a.baseId - b.baseId);
  }
}
