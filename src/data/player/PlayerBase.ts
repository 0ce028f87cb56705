import { Context, EventTrigger, GameEvent, logger, RefreshTimes } from "#framework";
import {
  type Long,
  longToDecimalString,
  longToNumber,
  type s2c_player_info,
  type t_attr,
  type t_player_equip,
  type t_resource,
} from "#protocol";
import { FightBanner } from "../ports";
import { safeStorage } from "../settings/SafeStorage";
import type { IPlayerPrefModel } from "./IPlayerPrefModel";

const TAG = "PlayerPrefService";
const log = logger(TAG);

/**
 * The player record, its base fields and the one-shot memos. Every update changes the record first and completely,
 * then raises its event, and all listeners have run when it returns.
 */
export abstract class PlayerBase extends RefreshTimes {
  private _playerModel?: IPlayerPrefModel;
  private _pendingWelfareRewardBaseId: number | null = null;
  private _pendingTalentAddPointBaseId: number | null = null;
  private _pendingRatingCheck = false;
  /** The main stage whose win raised the rating flag; 0 for a dungeon. */
  private _ratingWonStage = 0;

  /** Absent until the server has sent the first player data. */
  get playerModel(): IPlayerPrefModel | undefined {
    return this._playerModel;
  }

  /** The record, for what makes no sense without it. */
  protected get record(): IPlayerPrefModel {
    if (!this._playerModel) throw new Error(`[${TAG}] the player's data has not arrived yet`);
    return this._playerModel;
  }

  get attrList(): t_attr[] {
    return this.record.attr_list;
  }

  /** The worn slots, not the pieces in the bag. */
  get equipList(): t_player_equip[] {
    return this.record.equip_list;
  }

  createEmptyPlayerModel(): IPlayerPrefModel {
    return {
      id: "",
      nickName: "",
      lv: 1,
      base_hero_id: 0,
      attr_list: [],
      equip_list: [],
      fight: 0,
      sacrifice_lv: 1,
      nextLocTimeRfRecord: {},
      itemList: [],
      equipList: [],
      resourceList: [],
      gemList: [],
      gemInlayList: [],
      relicsList: [],
      runeList: [],
      runeSlotList: [],
      runeBondIds: [],
      runeAttrList: [],
      dungeonList: [],
      talentList: [],
      talentSkillList: [],
      funcOpenList: [],
      sysAdTimesList: [],
      sysAdTotalTimes: 0,
      welfareList: [],
      privilegeList: [],
      equipAppearanceWearIds: [],
      equipAppearanceList: [],
      equipAppearanceSuitIds: [],
      wingList: [],
    };
  }

  /** For lists that may come before the player data. */
  ensurePlayerModel(): IPlayerPrefModel {
    if (!this._playerModel) {
      this._playerModel = this.createEmptyPlayerModel();
      log.warn("Player model missing before preference update; initialized empty model.");
    }
    return this._playerModel;
  }

  /** Sets the base fields. What a record already holds besides them stays. */
  initPlayerModel(data: s2c_player_info): void {
    this._playerModel ??= this.createEmptyPlayerModel();
    Object.assign(this._playerModel, {
      id: longToDecimalString(data.id),
      nickName: data.name ?? "",
      lv: data.lv ?? 1,
      base_hero_id: data.base_hero_id ?? 0,
      attr_list: data.attr_list ?? [],
      equip_list: data.equip_list ?? [],
      fight: longToNumber(data.fight),
      sacrifice_lv: data.sacrifice_lv ?? 1,
    } satisfies Partial<IPlayerPrefModel>);
    EventTrigger.dispatch(GameEvent.PlayerInfoUpdate, data);
  }

  updateLv(lv: number): void {
    this.record.lv = lv;
    this.log("等级更新");
    EventTrigger.dispatch(GameEvent.PlayerLvUpdate);
  }

  updateSacrificeLv(lv: number): void {
    this.record.sacrifice_lv = lv;
    this.log("献祭等级更新");
    EventTrigger.dispatch(GameEvent.PlayerSacrificeLvUpdate);
  }

  updateStageId(stage_id: number): void {
    this.record.stage_id = stage_id;
    EventTrigger.dispatch(GameEvent.PlayerStageIdUpdate);
  }

  updateStageRewardId(base_id: number): void {
    this.record.stage_reward_base_id = base_id;
    EventTrigger.dispatch(GameEvent.PlayerStageRewardUpdate);
  }

  updateAttrList(attrList: t_attr[]): void {
    this.record.attr_list = attrList;
    this.log("属性列表更新, count:", attrList.length);
    EventTrigger.dispatch(GameEvent.PlayerAttrUpdate);
  }

  updateFight(fight: Long | number | undefined): void {
    const before = this.record.fight;
    const now = longToNumber(fight);
    this.record.fight = now;
    this.log("战力更新:", now);
    EventTrigger.dispatch(GameEvent.PlayerFightUpdate);
    Context.getService(FightBanner)?.show(before, now);
  }

  /** How much of a resource the player owns; 0 before the data has come. */
  getResourceAmount(id: number): number {
    return longToNumber(this._playerModel?.resourceList.find((resource) => resource.id === id)?.num);
  }

  updateResourceList(resourceList: t_resource[]): void {
    this.record.resourceList = resourceList;
    this.log("资源列表更新, count:", resourceList.length);
    EventTrigger.dispatch(GameEvent.PlayerResourceUpdate);
  }

  /** Remembers which gift is being claimed: the reply does not name it. */
  recordWelfareRewardRequest(baseId: number): void {
    this._pendingWelfareRewardBaseId = longToNumber(baseId) || null;
  }

  consumeWelfareRewardRequest(): number | null {
    const baseId = this._pendingWelfareRewardBaseId;
    this._pendingWelfareRewardBaseId = null;
    return baseId;
  }

  /** Remembers which talent is being raised: the reply does not name it. */
  recordTalentAddPointRequest(baseId: number): void {
    this._pendingTalentAddPointBaseId = longToNumber(baseId) || null;
  }

  consumeTalentAddPointRequest(): number | null {
    const baseId = this._pendingTalentAddPointBaseId;
    this._pendingTalentAddPointBaseId = null;
    return baseId;
  }

  /** A battle was won: the fight tab may ask for a rating. */
  setPendingRatingCheck(wonStage = 0): void {
    this._pendingRatingCheck = true;
    this._ratingWonStage = wonStage;
  }

  /** The check is about the stage that a win leads to, so the flag stays up until the server has named that one. */
  consumeRatingCheck(): boolean {
    if (this._playerModel?.stage_id === this._ratingWonStage) return false;
    const pending = this._pendingRatingCheck;
    this._pendingRatingCheck = false;
    return pending;
  }

  getNextLocTimeRfRecord(key: string): number | undefined {
    return this.record.nextLocTimeRfRecord[key];
  }

  setNextLocTimeRfRecord(key: string, value: number): void {
    this.record.nextLocTimeRfRecord[key] = value;
    this.log("PlayerPrefService setNextLocTimeRfRecord:", key, value);
  }

  save(key: string): void {
    safeStorage.setItem(key, JSON.stringify(this.record));
  }

  protected log(...values: unknown[]): void {
    log.debug(...values);
  }
}
