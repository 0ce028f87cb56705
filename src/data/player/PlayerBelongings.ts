/*
 * Keeps the player's items, equipment, gems, relics, runes and appearances in the shared player
 * record as server messages come in. A full list takes the place of the stored one, while an
 * incremental message changes the stored list by key and applies its deletions last. The record is
 * written before the event goes out, so listeners read the finished state. Runes and appearances
 * create a missing record through `ensurePlayerModel`; items, equipment, gems and relics go
 * through `record`, which throws until there is one.
 */
import { EventTrigger, GameEvent } from "#framework";
import {
  longToNumber,
  type s2c_equip_update,
  type s2c_gem_info,
  type s2c_gem_inlay_list_update,
  type s2c_gem_update,
  type s2c_item_update,
  type s2c_relics_update,
  type s2c_rune_info,
  type s2c_rune_update,
  type t_attr,
  type t_equip,
  type t_equip_appearance,
  type t_item,
  type t_player_equip,
  type t_relics,
  type t_rune,
  type t_rune_slot,
} from "#protocol";
import { merge, upsert, without } from "./lists";
import { baseIdOf } from "./normalForms";
import { PlayerBase } from "./PlayerBase";

/**
 * Ids arrive as `Long` objects, which `===` compares by identity, so they are turned into numbers
 * first. A missing id becomes 0.
 */
const idOf = (entry: { id?: unknown }): number => longToNumber(entry.id);
const numbersOf = (ids: unknown[] | undefined): number[] => (ids ?? []).map((id) => longToNumber(id));
const count = (list: unknown[] | undefined): number => list?.length ?? 0;

/** What the player owns: full lists replace, incremental messages merge. */
export abstract class PlayerBelongings extends PlayerBase {
  /** The item that replaces one advert. */
  static readonly AD_SKIP_TICKET_ITEM_ID = 110002;

  /**
   * Gives an empty list before the player data has come, where `attrList` and `equipList` of the
   * base class throw. That empty list is a new one on each call and belongs to no record.
   */
  get relicsList(): t_relics[] {
    return this.playerModel?.relicsList ?? [];
  }

  get runeList(): t_rune[] {
    return this.playerModel?.runeList ?? [];
  }

  get runeSlotList(): t_rune_slot[] {
    return this.playerModel?.runeSlotList ?? [];
  }

  get runeBondIds(): number[] {
    return this.playerModel?.runeBondIds ?? [];
  }

  get runeAttrList(): t_attr[] {
    return this.playerModel?.runeAttrList ?? [];
  }

  /** How many of an item the bag holds. */
  getItemAmount(baseId: number): number {
    // A missing record, entry or `num` ends as undefined here, which `longToNumber` turns into 0.
    return longToNumber(this.playerModel?.itemList.find((item) => item.base_id === baseId)?.num);
  }

  /**
   * Stores the given array itself, not a copy, and later messages may change it in place. An
   * undefined list empties the bag.
   */
  initItemList(list: t_item[] = []): void {
    this.record.itemList = list;
    this.log("道具列表初始化, count:", list.length);
    EventTrigger.dispatch(GameEvent.ItemListUpdate);
  }

  updateItems(data: s2c_item_update): void {
    const { record } = this;
    merge(record.itemList, data, idOf);
    // Runs after the merge, so an item that one message both adds and deletes ends deleted. The
    // result is assigned back because `without` hands over its result instead of cutting the old
    // array.
    record.itemList = without(record.itemList, numbersOf(data.del_ids), idOf);
    this.logChange("道具增量更新, add:", data);
    EventTrigger.dispatch(GameEvent.ItemUpdate, data);
  }

  initEquipBagList(list: t_equip[] = []): void {
    this.record.equipList = list;
    this.log("装备列表初始化, count:", list.length);
    EventTrigger.dispatch(GameEvent.EquipListUpdate);
  }

  updateEquips(data: s2c_equip_update): void {
    const { record } = this;
    merge(record.equipList, data, idOf);
    // The ids to delete go through the same conversion as the stored ones, so a plain 5 matches a
    // `Long` of 5.
    record.equipList = without(record.equipList, numbersOf(data.del_ids), idOf);
    this.logChange("装备增量更新, add:", data);
    EventTrigger.dispatch(GameEvent.EquipUpdate, data);
  }

  /** The worn slots. */
  updatePlayerEquipList(equipList: t_player_equip[]): void {
    // `equip_list` holds the worn slots and `equipList` the pieces owned; the two fields differ
    // only in spelling.
    this.record.equip_list = equipList;
    this.log("穿戴装备列表更新, count:", count(equipList));
    EventTrigger.dispatch(GameEvent.PlayerEquipListUpdate);
  }

  initGemList(data: s2c_gem_info): void {
    // Both lists are in place before the first of the two events, so a listener to `GemListUpdate`
    // never sees new gems beside old inlays.
    this.record.gemList = data.list ?? [];
    this.record.gemInlayList = data.inlay_list ?? [];
    this.log("宝石列表初始化, gem count:", count(data.list), "inlay count:", count(data.inlay_list));
    EventTrigger.dispatch(GameEvent.GemListUpdate);
    EventTrigger.dispatch(GameEvent.GemInlayListUpdate);
  }

  updateGems(data: s2c_gem_update): void {
    const { record } = this;
    merge(record.gemList, data, baseIdOf);
    // Gems are keyed by `base_id`, so the ids to delete are base ids and need no conversion from
    // `Long`.
    record.gemList = without(record.gemList, data.del_ids ?? [], baseIdOf);
    this.logChange("宝石增量更新, add:", data);
    EventTrigger.dispatch(GameEvent.GemUpdate, data);
  }

  updateGemInlayList(data: s2c_gem_inlay_list_update): void {
    this.record.gemInlayList = data.inlay_list ?? [];
    this.log("宝石镶嵌列表更新, count:", count(data.inlay_list));
    EventTrigger.dispatch(GameEvent.GemInlayListUpdate);
  }

  initRelicsList(list: t_relics[] = []): void {
    this.record.relicsList = list;
    this.log("圣物列表初始化, count:", list.length);
    EventTrigger.dispatch(GameEvent.RelicsListUpdate);
  }

  updateRelics(data: s2c_relics_update): void {
    const { relicsList } = this.record;
    // Additions come before updates, so for a relic named in both the update wins. Entries without
    // a `base_id` count as 0 and are skipped. The stored array is changed in place.
    for (const relic of [...(data.add_list ?? []), ...(data.update_list ?? [])]) {
      if (baseIdOf(relic) !== 0) upsert(relicsList, relic, baseIdOf);
    }
    this.log("圣物增量更新, add:", count(data.add_list), "update:", count(data.update_list));
    EventTrigger.dispatch(GameEvent.RelicsUpdate, data);
  }

  initRuneInfo(data: s2c_rune_info): void {
    // Rune messages may come before the player data; `initPlayerModel` later fills the base fields
    // of this same record and leaves the runes alone.
    const record = this.ensurePlayerModel();
    record.runeList = data.list ?? [];
    record.runeSlotList = data.slot_list ?? [];
    record.runeBondIds = data.bond_ids ?? [];
    record.runeAttrList = data.attr_list ?? [];
    this.log("符文信息初始化, rune:", count(data.list), "slot:", count(data.slot_list));
    EventTrigger.dispatch(GameEvent.RuneInfoUpdate, data);
  }

  updateRunes(data: s2c_rune_update): void {
    const record = this.ensurePlayerModel();
    // Unlike items, an added rune whose id is already known replaces the old one instead of
    // standing beside it.
    for (const rune of data.add_list ?? []) this.upsertRune(record.runeList, rune);
    for (const rune of data.update_list ?? []) this.upsertRune(record.runeList, rune);
    record.runeList = without(record.runeList, numbersOf(data.del_ids), idOf);
    this.logChange("符文增量更新, add:", data);
    EventTrigger.dispatch(GameEvent.RuneUpdate, data);
  }

  updateRuneSlots(slotList: t_rune_slot[] = []): void {
    // The event below carries this same array, so a listener that changed it would change the
    // record.
    this.ensurePlayerModel().runeSlotList = slotList;
    this.log("符文孔位更新, count:", slotList.length);
    EventTrigger.dispatch(GameEvent.RuneSlotUpdate, slotList);
  }

  updateRuneBondIds(bondIds: number[] = []): void {
    this.ensurePlayerModel().runeBondIds = bondIds;
    this.log("符文羁绊更新, count:", bondIds.length);
    EventTrigger.dispatch(GameEvent.RuneBondUpdate, bondIds);
  }

  updateRuneAttrList(attrList: t_attr[] = []): void {
    this.ensurePlayerModel().runeAttrList = attrList;
    this.log("符文属性更新, count:", attrList.length);
    EventTrigger.dispatch(GameEvent.RuneAttrListUpdate, attrList);
  }

  updateEquipAppearanceList(list: t_equip_appearance[] = []): void {
    this.ensurePlayerModel().equipAppearanceList = list;
    this.log("幻化激活列表更新, count:", list.length);
    EventTrigger.dispatch(GameEvent.PlayerEquipAppearanceListUpdate);
  }

  updateEquipAppearanceWearIds(ids: number[] = []): void {
    this.ensurePlayerModel().equipAppearanceWearIds = ids;
    this.log("幻化穿戴列表更新, count:", ids.length);
    EventTrigger.dispatch(GameEvent.PlayerEquipAppearanceWearUpdate);
  }

  addEquipAppearanceItems(items?: t_equip_appearance[]): void {
    // Returns before `ensurePlayerModel`, so an empty message neither creates a record nor raises
    // an event.
    if (!items?.length) return;
    const { equipAppearanceList } = this.ensurePlayerModel();
    for (const item of items) upsert(equipAppearanceList, item, baseIdOf);
    this.log("幻化激活列表增量更新, add/update:", items.length);
    EventTrigger.dispatch(GameEvent.PlayerEquipAppearanceListUpdate);
  }

  updateEquipAppearanceSuitIds(ids: number[] = []): void {
    this.ensurePlayerModel().equipAppearanceSuitIds = ids;
    this.log("幻化套装解锁列表更新, count:", ids.length);
    EventTrigger.dispatch(GameEvent.PlayerEquipAppearanceSuitUpdate);
  }

  addEquipAppearanceSuitIds(ids?: number[]): void {
    if (!ids?.length) return;
    const { equipAppearanceSuitIds } = this.ensurePlayerModel();
    // The list is searched again for each id, so repeats within one message are caught too: [6]
    // with 5, 5, 6 becomes [6, 5].
    for (const id of ids) if (!equipAppearanceSuitIds.includes(id)) equipAppearanceSuitIds.push(id);
    this.log("幻化套装解锁列表增量更新, add:", ids.length, "count:", equipAppearanceSuitIds.length);
    EventTrigger.dispatch(GameEvent.PlayerEquipAppearanceSuitUpdate);
  }

  /**
   * The entry's presence decides, not its `num`.
   */
  hasSkipTicket(): boolean {
    return this.skipTicket() !== undefined;
  }

  getSkipTicketCount(): number {
    return this.skipTicket()?.num ?? 0;
  }

  /** The id to send when one is used; 0 when there is none. */
  getSkipTicketItemId(): number {
    return longToNumber(this.skipTicket()?.id);
  }

  private skipTicket(): t_item | undefined {
    // Goes through `record`, so the ticket methods throw before there is a record, while
    // `getItemAmount` gives 0.
    return this.record.itemList.find((item) => item.base_id === PlayerBelongings.AD_SKIP_TICKET_ITEM_ID);
  }

  /**
   * Id 0 stands for a missing id; storing it would let unrelated runes without an id replace one
   * another.
   */
  private upsertRune(list: t_rune[], rune: t_rune): void {
    if (idOf(rune) !== 0) upsert(list, rune, idOf);
  }

  /**
   * `text` has to end in "add:", because the first count is printed right after it.
   */
  private logChange(text: string, data: { add_list?: unknown[]; update_list?: unknown[]; del_ids?: unknown[] }): void {
    this.log(text, count(data.add_list), "update:", count(data.update_list), "del:", count(data.del_ids));
  }
}
