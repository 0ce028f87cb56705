/*
 * Holds what the server last reported about dungeons, talents, opened functions, adverts, gifts,
 * privileges and wings, and answers questions about them. Full-list messages replace a held list,
 * incremental ones edit it in place by key, and the handlers then dispatch an event. Advert, gift
 * and wing entries pass through the normal forms before they are stored, so their readers can
 * compare plain numbers. The getters fall back to empty lists or zero while there is no player
 * model; the advert box lives in the service itself, outside that model.
 */
import { clock } from "#engine";
import { Context, EventTrigger, GameEvent } from "#framework";
import {
  longToNumber,
  type s2c_dungeon_update,
  type s2c_func_open_info,
  type s2c_func_open_update,
  type s2c_privilege_info,
  type s2c_privilege_update,
  type s2c_sys_ad_times_info,
  type s2c_sys_ad_times_update,
  type s2c_talent_info,
  type s2c_talent_skill_info,
  type s2c_talent_update,
  type s2c_welfare_info,
  type s2c_welfare_update,
  type t_ad_box,
  type t_dungeon,
  type t_privilege,
  type t_sys_ad_times,
  type t_welfare,
  type t_wing,
} from "#protocol";
import { TableReaderService } from "../tables/TableReaderService";
import { upsert } from "./lists";
import {
  baseIdOf,
  normalizeSysAdTimes,
  normalizeSysAdTimesList,
  normalizeWelfare,
  normalizeWelfareList,
  normalizeWing,
  normalizeWingList,
  type SysAdTimes,
  typeOf,
  type Welfare,
  type Wing,
} from "./normalForms";
import { PlayerBelongings } from "./PlayerBelongings";
import { WelfareId, WelfareStatus } from "./WelfareId";

export interface SidebarStatus {
  click_status: number;
  reward_status: number;
}

export interface SysAdTimesState {
  baseId: number;
  remainTimes: number;
  limitTimes: number;
}

/**
 * The client's copy of the player's server state. The message handlers write it, everybody reads it, and each change
 * is announced with a `GameEvent`. This class adds the counters and flags to what the player is and owns.
 */
export class PlayerPrefService extends PlayerBelongings {
  /** The privilege that replaces every advert. */
  static readonly AD_PRIVILEGE_ID = 1;

  private _adBox: t_ad_box | null = null;

  /**
   * Without a player model this gives a fresh empty array, so anything pushed into it is lost. The
   * other list getters work the same way.
   */
  get dungeonList(): t_dungeon[] {
    return this.playerModel?.dungeonList ?? [];
  }

  get sysAdTimesList(): SysAdTimes[] {
    return this.playerModel?.sysAdTimesList ?? [];
  }

  get sysAdTotalTimes(): number {
    return this.playerModel?.sysAdTotalTimes ?? 0;
  }

  get welfareList(): Welfare[] {
    return this.playerModel?.welfareList ?? [];
  }

  get privilegeList(): t_privilege[] {
    return this.playerModel?.privilegeList ?? [];
  }

  get wingList(): Wing[] {
    return this.playerModel?.wingList ?? [];
  }

  get adBox(): t_ad_box | null {
    return this._adBox;
  }

  /**
   * Built anew on each read from the gift list, so it is a snapshot that later messages do not
   * change.
   */
  get sidebar(): SidebarStatus | null {
    if (!this.playerModel) return null;
    return {
      click_status: this.getWelfareStatus(WelfareId.SidebarClick),
      reward_status: this.getWelfareStatus(WelfareId.SidebarReward),
    };
  }

  /**
   * Keeps the given array itself, which `updateDungeon` later edits in place.
   */
  updateDungeonList(list: t_dungeon[] = []): void {
    this.record.dungeonList = list;
    this.log("副本玩法列表更新, count:", list.length);
    EventTrigger.dispatch(GameEvent.DungeonListUpdate, list);
  }

  /** Each type of dungeon has one entry, whatever its level. */
  updateDungeon(data: s2c_dungeon_update): void {
    const { update } = data;
    if (!update) return;
    upsert(this.record.dungeonList, update, typeOf);
    this.log("副本玩法增量更新, type:", typeOf(update), "base_id:", baseIdOf(update), "times:", update.times ?? 0);
    EventTrigger.dispatch(GameEvent.DungeonUpdate, data);
  }

  updateTalentList(data: s2c_talent_info): void {
    this.record.talentList = data.list ?? [];
    this.log("天赋加点列表更新, count:", this.record.talentList.length);
    EventTrigger.dispatch(GameEvent.TalentListUpdate, data);
  }

  /**
   * Replaces the whole entry of that talent or appends one. A missing level counts as 0, and the
   * entry then stays in the list with level 0 rather than being removed.
   */
  updateTalent(data: s2c_talent_update): void {
    const { base_id = 0, lv = 0 } = data;
    if (base_id === 0) return;
    upsert(this.record.talentList, { base_id, lv }, baseIdOf);
    this.log("天赋加点更新, base_id:", base_id, "lv:", lv);
    EventTrigger.dispatch(GameEvent.TalentUpdate, data);
  }

  updateTalentSkillList(data: s2c_talent_skill_info): void {
    this.record.talentSkillList = data.skill_list ?? [];
    this.log("上阵天赋技能列表更新, count:", this.record.talentSkillList.length);
    EventTrigger.dispatch(GameEvent.TalentSkillListUpdate, data);
  }

  updateFuncOpenList(data: s2c_func_open_info): void {
    this.record.funcOpenList = data.open_list ?? [];
    this.log("功能开启列表更新, count:", this.record.funcOpenList.length);
    EventTrigger.dispatch(GameEvent.FuncOpenListUpdate, data);
  }

  /** What one message both opens and closes ends closed. */
  updateFuncOpen(data: s2c_func_open_update): void {
    // This is the held array itself: ids are pushed into it and spliced out of it, so whoever
    // holds a reference sees the change.
    const open = this.record.funcOpenList;
    for (const id of data.update_list ?? []) if (id && !open.includes(id)) open.push(id);
    const closed = new Set((data.close_list ?? []).filter((id) => id > 0));
    // Runs from the end because `splice` shifts the later elements down; going forward would skip
    // the one after each removal. With [1, 2] held, opening 3 and closing 2 and 3 leaves [1].
    for (let index = open.length - 1; index >= 0; index--) if (closed.has(open[index]!)) open.splice(index, 1);
    this.log("功能开启增量更新, open:", data.update_list?.length ?? 0, "close:", closed.size);
    EventTrigger.dispatch(GameEvent.FuncOpenListUpdate, data);
  }

  updateSysAdTimesList(data: s2c_sys_ad_times_info | t_sys_ad_times[]): void {
    const record = this.playerModel;
    if (!record) return;
    // A bare array carries no total, so the held one stays. The total is stored before the event,
    // so that listeners read both new values.
    if (!Array.isArray(data)) this.updateSysAdTotalTimes(data.ad_total_times);
    record.sysAdTimesList = normalizeSysAdTimesList(Array.isArray(data) ? data : data.list);
    this.log("系统广告次数列表更新, count:", record.sysAdTimesList.length);
    // Listeners get the whole list here but a single entry from `updateSysAdTimes`, under the same
    // event, so they have to cope with both.
    EventTrigger.dispatch(GameEvent.SysAdTimesUpdate, record.sysAdTimesList);
  }

  updateSysAdTimes(data: s2c_sys_ad_times_update | t_sys_ad_times): void {
    const record = this.playerModel;
    if (!record) return;
    // Stored before the entry is checked, so a message whose entry is dropped still updates the
    // total.
    if ("ad_total_times" in data) this.updateSysAdTotalTimes(data.ad_total_times);
    const entry = normalizeSysAdTimes(("update" in data && data.update) || (data as t_sys_ad_times));
    if (!entry) return;
    upsert(record.sysAdTimesList, entry, baseIdOf);
    this.log("系统广告次数更新, base_id:", entry.base_id, "times:", entry.times);
    EventTrigger.dispatch(GameEvent.SysAdTimesUpdate, entry);
  }

  updateWelfareList(data: s2c_welfare_info | t_welfare[]): void {
    const record = this.playerModel;
    if (!record) return;
    record.welfareList = normalizeWelfareList(Array.isArray(data) ? data : data.list);
    this.log("福利列表更新, count:", record.welfareList.length);
    this.announceSidebar();
  }

  updateWelfare(data: s2c_welfare_update | t_welfare[] | t_welfare): void {
    const record = this.playerModel;
    if (!record) return;
    const entries = entriesOf(data);
    // Entries without a usable id are left out here; if none remain, the list stays as it was and
    // no event goes out.
    const valid = entries.map(normalizeWelfare).filter((entry) => entry !== null);
    if (valid.length === 0) return;
    for (const entry of valid) upsert(record.welfareList, entry, baseIdOf);
    this.log("福利状态更新, count:", entries.length);
    this.announceSidebar();
  }

  initPrivilegeList(data: s2c_privilege_info): void {
    this.record.privilegeList = data.list ?? [];
    this.log("特权列表初始化, count:", this.record.privilegeList.length);
    EventTrigger.dispatch(GameEvent.PrivilegeUpdate, this.record.privilegeList);
  }

  updatePrivilegeList(data: s2c_privilege_update): void {
    const { privilegeList } = this.record;
    const updates = data.update_list ?? [];
    // An entry replaces the held one as a whole, so an update without `end_timestamp` turns a
    // limited privilege into one without an end. Id 0 means no key and is skipped.
    for (const entry of updates) if (baseIdOf(entry) !== 0) upsert(privilegeList, entry, baseIdOf);
    this.log("特权增量更新, count:", updates.length);
    EventTrigger.dispatch(GameEvent.PrivilegeUpdate, privilegeList);
  }

  updateWingList(list?: t_wing[]): void {
    const record = this.ensurePlayerModel();
    record.wingList = normalizeWingList(list);
    this.log("翅膀列表更新, count:", record.wingList.length);
    EventTrigger.dispatch(GameEvent.WingListUpdate, record.wingList);
  }

  updateWings(list?: t_wing[]): void {
    if (!list?.length) return;
    const { wingList } = this.ensurePlayerModel();
    const applied = list.map(normalizeWing).filter((wing) => wing !== null);
    if (applied.length === 0) return;
    // Keyed by type, so a new level takes the place of the old one: type 1 at level 4 followed by
    // type 1 at level 5 leaves only level 5.
    for (const wing of applied) upsert(wingList, wing, typeOf);
    this.log("翅膀增量更新, count:", applied.length);
    EventTrigger.dispatch(GameEvent.WingUpdate, applied);
  }

  updateAdBox(adBox?: t_ad_box | null): void {
    this._adBox = adBox ?? null;
    EventTrigger.dispatch(GameEvent.AdBoxUpdate, this._adBox);
  }

  /** Adverts of this kind that are left today. */
  getSysAdRemainTimes(baseId: number): number {
    return this.sysAdTimesList.find((entry) => entry.base_id === baseId)?.times ?? 0;
  }

  getSysAdTotalTimes(): number {
    return this.sysAdTotalTimes;
  }

  /** Adverts of this kind that a day allows. Rejects when the table can't be loaded. */
  async getSysAdTimesLimit(baseId: number): Promise<number> {
    // A missing service or row gives a limit of 0.
    const row = await Context.getService(TableReaderService)?.readOne("base_sys_ad_times", "id", baseId);
    return Math.max(0, row?.times ?? 0);
  }

  async getSysAdTimesState(baseId: number): Promise<SysAdTimesState> {
    // The table is awaited first, so the remaining number is read afterwards and includes messages
    // that arrived during the wait.
    const limitTimes = await this.getSysAdTimesLimit(baseId);
    return { baseId, remainTimes: this.getSysAdRemainTimes(baseId), limitTimes };
  }

  /**
   * A gift that the server has not named gets the fallback, as does a status of 0, because of
   * `||`.
   */
  getWelfareStatus(baseId: number, fallback: number = WelfareStatus.Unclaimed): number {
    return this.welfareList.find((entry) => entry.base_id === baseId)?.status || fallback;
  }

  /**
   * The reward depends on the click gift being claimed first. Statuses 2 and 1 give true, and so
   * does 2 with no entry for the reward, since that counts as unclaimed.
   */
  canReceiveSidebarReward(): boolean {
    return (
      this.getWelfareStatus(WelfareId.SidebarClick) === WelfareStatus.Claimed &&
      this.getWelfareStatus(WelfareId.SidebarReward) === WelfareStatus.Unclaimed
    );
  }

  isSidebarRewardReceived(): boolean {
    return this.getWelfareStatus(WelfareId.SidebarReward) === WelfareStatus.Claimed;
  }

  /** Unlike the other questions, this one takes a gift that the server has not named as not to be had. */
  canReceiveShareReward(baseId: number = WelfareId.ShareReward): boolean {
    return this.welfareList.find((entry) => entry.base_id === baseId)?.status === WelfareStatus.Unclaimed;
  }

  /** Goes by the device's own clock. */
  isPrivilegeActive(baseId: number): boolean {
    const privilege = this.privilegeList.find((entry) => baseIdOf(entry) === baseId);
    if (!privilege) return false;
    const end = privilege.end_timestamp ?? 0;
    // An end of 0 means no end. The end is in seconds and the clock in milliseconds: with an end
    // of 100, 99,999 ms floors to 99 and is still active, while 100,000 ms is not.
    return end === 0 || Math.floor(clock.now() / 1000) < end;
  }

  hasAdPrivilege(): boolean {
    return this.isPrivilegeActive(PlayerPrefService.AD_PRIVILEGE_ID);
  }

  /**
   * The ticket is looked at only when the privilege is not active.
   */
  canSkipAd(): boolean {
    return this.hasAdPrivilege() || this.hasSkipTicket();
  }

  /**
   * A null or undefined value keeps the held total. Otherwise it is cut to a whole number of at
   * least 0: 4.7 becomes 4 and -3 becomes 0. It dispatches nothing itself; that is left to the
   * callers.
   */
  private updateSysAdTotalTimes(value: unknown): void {
    if (value == null || !this.playerModel) return;
    this.playerModel.sysAdTotalTimes = Math.max(0, Math.trunc(longToNumber(value)));
  }

  /**
   * Goes out after any stored gift change, not only one of the two sidebar gifts. Call it after
   * the list is written, since the payload is computed from it.
   */
  private announceSidebar(): void {
    EventTrigger.dispatch(GameEvent.SidebarUpdate, this.sidebar ?? undefined);
  }
}

/**
 * Brings the three accepted shapes to one list. An empty `update_list` is still a list, so it
 * gives no entries instead of the message being taken for a single gift.
 */
function entriesOf(data: s2c_welfare_update | t_welfare[] | t_welfare): t_welfare[] {
  if (Array.isArray(data)) return data;
  if ("update_list" in data && data.update_list) return data.update_list;
  return [data as t_welfare];
}
