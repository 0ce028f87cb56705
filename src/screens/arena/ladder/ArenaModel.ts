/*
 * Keeps the latest arena data from the server and sends the arena's requests. Replies do not
 * return to the caller: they arrive as messages that the view hands to the apply methods, and the
 * view redraws afterwards. The display mode decides which of the two stored rankings is current. A
 * pending flag bars a second challenge until a failure, a reconnect or the time-out clears it.
 */
import { BattleEntry } from "#battle/driver";
import { SysAdTimesId } from "#data";
import { type Timer, timers } from "#engine";
import { EventTrigger, GameEvent, ModelBase } from "#framework";
import { NetUtil, REQUEST_TIMEOUT_MS } from "#net";
import {
  c2s_proto_id,
  type Long,
  type s2c_arena_info,
  type s2c_arena_peak_rank_info,
  type s2c_arena_rank_info,
  type s2c_arena_rank_update,
  type s2c_arena_times_update,
  type t_arena_info,
  type t_arena_rank_elem,
} from "#protocol";
import { AdvertAttempts } from "#screens/rewards/AdvertAttempts";

export enum ArenaRankDisplayMode {
  Own = 1,
  Peak = 2,
}

/** The arena as the server has described it since the screen opened. */
export class ArenaModel extends ModelBase {
  arenaInfo: t_arena_info | null = null;
  ownRankList: readonly t_arena_rank_elem[] = [];
  peakRankList: readonly t_arena_rank_elem[] = [];
  displayMode = ArenaRankDisplayMode.Own;
  challengePending = false;
  readonly advertAttempts = new AdvertAttempts(SysAdTimesId.ArenaAdAddTime);

  /**
   * Runs only while a challenge is pending.
   */
  private timeout: Timer | null = null;

  get isPeakMode(): boolean {
    return this.displayMode === ArenaRankDisplayMode.Peak;
  }

  get currentRankList(): readonly t_arena_rank_elem[] {
    return this.isPeakMode ? this.peakRankList : this.ownRankList;
  }

  requestArenaInfo(): void {
    NetUtil.send(c2s_proto_id.c2s_arena_info, {});
  }

  requestArenaRankInfo(): void {
    NetUtil.send(c2s_proto_id.c2s_arena_rank_info, {});
  }

  requestPeakRankInfo(): void {
    NetUtil.send(c2s_proto_id.c2s_arena_peak_rank_info, {});
  }

  requestWatchAdTimes(): void {
    if (this.advertAttempts.check()) NetUtil.send(c2s_proto_id.c2s_arena_watch_ad_times, {});
  }

  /** True when the request was sent. */
  requestChallenge(targetId: Long | undefined): boolean {
    // The attempts check stands last because it shows a toast; the other refusals are silent.
    if (!targetId || this.isPeakMode || this.challengePending || !this.canChallengeTimes()) return false;
    const isSent = BattleEntry.askForDuel(this.arenaInfo?.area_id ?? 0, targetId);
    // Pending is set only for a request that went out, since otherwise the buttons would stay
    // blocked for the whole time-out.
    if (isSent) this.setChallengePending(true);
    else this.showToast("请求过于频繁");
    return isSent;
  }

  canChallengeTimes(): boolean {
    const hasAttempt = (this.arenaInfo?.times ?? 0) > 0;
    if (!hasAttempt) this.showToast("挑战次数不足");
    return hasAttempt;
  }

  clearChallengePending(): void {
    this.setChallengePending(false);
  }

  applyArenaInfo({ info }: s2c_arena_info): void {
    this.arenaInfo = info ?? null;
  }

  applyRankInfo({ list = [] }: s2c_arena_rank_info): void {
    this.ownRankList = list;
    // A fresh own ranking also brings the screen back from the peak ranking.
    this.switchToOwnRank();
  }

  applyPeakRankInfo({ peak_list = [] }: s2c_arena_peak_rank_info): void {
    this.peakRankList = peak_list;
    // The mode changes with the reply and not with the request, so the peak mode starts with its
    // list in place.
    this.displayMode = ArenaRankDisplayMode.Peak;
  }

  /**
   * Leaves the display mode alone, so an update that arrives in peak mode is stored without being
   * shown.
   */
  applyRankUpdate({ update_list = [] }: s2c_arena_rank_update): void {
    this.ownRankList = update_list;
  }

  applyTimesUpdate({ total_times, times }: s2c_arena_times_update): void {
    const old = this.arenaInfo;
    // A count missing from the message keeps its old value, or 0 if there was none: 3 of 5 with
    // only times 2 becomes 2 of 5. The other fields are carried over.
    this.arenaInfo = { ...old, total_times: total_times ?? old?.total_times ?? 0, times: times ?? old?.times ?? 0 };
  }

  switchToOwnRank(): void {
    this.displayMode = ArenaRankDisplayMode.Own;
  }

  dispose(): void {
    this.timeout?.cancel();
  }

  /** A pending challenge blocks every button, the way back included, so a lost reply must not keep it pending. */
  private setChallengePending(pending: boolean): void {
    // Without this return, a repeated call would restart the time-out and raise the event for
    // nothing.
    if (pending === this.challengePending) return;
    this.challengePending = pending;
    this.timeout?.cancel();
    this.timeout = pending ? timers.after(REQUEST_TIMEOUT_MS, () => this.clearChallengePending()) : null;
    // Comes after the flag is set, because listeners redraw from it.
    EventTrigger.dispatch(GameEvent.ArenaChallengePendingChange, { pending });
  }
}
