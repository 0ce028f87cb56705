/*
 * Applies server messages about the player's belongings. Full lists and pushed changes go straight
 * to the player object, while answers to the player's own actions end in events, sounds, toasts or
 * reward popups. An action can fail in two ways: by an error code above 0, or by a ret other than
 * DONE in a reply that has no error. Methods routed with replied see both, those routed with
 * succeeded just the second. Where a result event is raised, it comes before the sound or popup.
 */
import { AutoBattle, Context, EventTrigger, GameEvent } from "#framework";
import {
  s2c_proto_id as s2c,
  type s2c_activate_relics,
  type s2c_compose_gem,
  type s2c_equip_appearance_info,
  type s2c_equip_appearance_reward,
  type s2c_equip_appearance_suit_info,
  type s2c_equip_appearance_suit_update,
  type s2c_equip_appearance_update,
  type s2c_equip_appearance_wear_list_update,
  type s2c_equip_info,
  type s2c_equip_list_update,
  type s2c_equip_update,
  type s2c_gem_info,
  type s2c_gem_inlay_list_update,
  type s2c_gem_update,
  type s2c_inlay_gem,
  type s2c_item_info,
  type s2c_item_update,
  type s2c_one_click_decompose_equip,
  type s2c_relics_info,
  type s2c_relics_update,
  type s2c_rune_attr_list_update,
  type s2c_rune_bond_update,
  type s2c_rune_compose,
  type s2c_rune_decompose,
  type s2c_rune_info,
  type s2c_rune_slot_strengthen,
  type s2c_rune_slot_update,
  type s2c_rune_update,
  type s2c_rune_wear_or_take_off,
  type s2c_use_item,
  type s2c_wear_or_take_off_equip,
} from "#protocol";
import { ProtoHandlerBase, replied, succeeded } from "./ProtoHandlerBase";

/**
 * The value of ret in a reply whose action was carried out. It is checked apart from the error
 * code, as a reply without an error can still carry another value.
 */
const DONE = 1;

/**
 * Items, equipment, gems, relics, appearances and runes. What the player did himself becomes a result event first,
 * failed or not, so that whoever waits for it goes on.
 */
export class ItemProtoHandler extends ProtoHandlerBase {
  protected readonly tag = "ItemProtoHandler";
  /**
   * Several ids may share one method, as the gem operations and the two merges do. The methods are
   * on the prototype and so exist when this field is initialised; arrow-function fields declared
   * below would not.
   */
  protected readonly routes = new Map([
    succeeded(s2c.s2c_item_info, this.onItemInfo, "获取道具列表失败, errorCode:"),
    succeeded(s2c.s2c_item_update, this.onItemUpdate),
    replied(s2c.s2c_use_item, this.onUseItem),
    succeeded(s2c.s2c_equip_info, this.onEquipInfo, "获取装备列表失败, errorCode:"),
    succeeded(s2c.s2c_equip_update, this.onEquipUpdate),
    replied(s2c.s2c_wear_or_take_off_equip, this.onWearOrTakeOffEquip),
    succeeded(s2c.s2c_equip_list_update, this.onEquipListUpdate),
    replied(s2c.s2c_one_click_decompose_equip, this.onOneKeyDecompose),
    succeeded(s2c.s2c_gem_info, this.onGemInfo, "获取宝石列表失败, errorCode:"),
    succeeded(s2c.s2c_one_click_inlay_gem, this.onGemOperateRsp),
    succeeded(s2c.s2c_one_click_take_off_gem, this.onGemOperateRsp),
    succeeded(s2c.s2c_inlay_gem, this.onGemOperateRsp),
    succeeded(s2c.s2c_take_off_gem, this.onGemOperateRsp),
    succeeded(s2c.s2c_gem_update, this.onGemUpdate),
    succeeded(s2c.s2c_gem_inlay_list_update, this.onGemInlayListUpdate),
    succeeded(s2c.s2c_compose_gem, this.onGemComposeRsp),
    succeeded(s2c.s2c_one_click_compose_gem, this.onGemComposeRsp),
    succeeded(s2c.s2c_relics_info, this.onRelicsInfo, "获取圣物列表失败, errorCode:"),
    succeeded(s2c.s2c_relics_update, this.onRelicsUpdate),
    succeeded(s2c.s2c_activate_relics, this.onActivateRelics),
    succeeded(s2c.s2c_equip_appearance_info, this.onEquipAppearanceInfo),
    succeeded(s2c.s2c_equip_appearance_update, this.onEquipAppearanceUpdate),
    replied(s2c.s2c_equip_appearance_wear, this.onEquipAppearanceWear),
    replied(s2c.s2c_equip_appearance_clean, this.onEquipAppearanceClean),
    succeeded(s2c.s2c_equip_appearance_wear_list_update, this.onEquipAppearanceWearListUpdate),
    succeeded(s2c.s2c_equip_appearance_reward, this.onEquipAppearanceReward),
    succeeded(s2c.s2c_equip_appearance_suit_info, this.onEquipAppearanceSuitInfo),
    succeeded(s2c.s2c_equip_appearance_suit_update, this.onEquipAppearanceSuitUpdate),
    succeeded(s2c.s2c_rune_info, this.onRuneInfo),
    succeeded(s2c.s2c_rune_update, this.onRuneUpdate),
    succeeded(s2c.s2c_rune_slot_update, this.onRuneSlotUpdate),
    succeeded(s2c.s2c_rune_bond_update, this.onRuneBondUpdate),
    replied(s2c.s2c_rune_wear_or_take_off, this.onRuneWearOrTakeOff),
    replied(s2c.s2c_rune_compose, this.onRuneCompose),
    replied(s2c.s2c_rune_decompose, this.onRuneDecompose),
    replied(s2c.s2c_rune_slot_strengthen, this.onRuneSlotStrengthen),
    succeeded(s2c.s2c_rune_attr_list_update, this.onRuneAttrListUpdate),
  ]);

  // Items and equipment

  onItemInfo({ list = [] }: s2c_item_info): void {
    // The default covers a reply without the field, so an empty bag reaches the player object as
    // [] and not as undefined.
    this.player?.initItemList(list);
  }

  onItemUpdate(body: s2c_item_update): void {
    this.player?.updateItems(body);
  }

  onUseItem({ ret = 0 }: s2c_use_item, errorCode: number): void {
    // The error code travels as a separate argument here, whereas the other result events in this
    // class put it inside the payload beside data. A listener has to read it from the right place.
    EventTrigger.dispatch(GameEvent.UseItemResult, { ret }, errorCode);
  }

  onEquipInfo({ list = [] }: s2c_equip_info): void {
    this.player?.initEquipBagList(list);
  }

  onEquipUpdate(body: s2c_equip_update): void {
    this.player?.updateEquips(body);
  }

  onWearOrTakeOffEquip(data: s2c_wear_or_take_off_equip, errorCode: number): void {
    // Raised before the outcome is looked at, so a refused change also reaches the listener, which
    // must check errorCode and data.ret itself.
    EventTrigger.dispatch(GameEvent.WearOrTakeOffEquipResult, { data, errorCode });
    // Both checks count: error code 0 with ret 0 plays nothing, error code 0 with ret 1 plays the
    // sound.
    if (errorCode <= 0 && data.ret === DONE) this.playSfx("belt");
  }

  onEquipListUpdate({ equip_list = [] }: s2c_equip_list_update): void {
    this.player?.updatePlayerEquipList(equip_list);
  }

  onOneKeyDecompose(data: s2c_one_click_decompose_equip, errorCode: number): void {
    // Goes out during the automatic battle as well; just the popup below depends on that mode.
    // When no AutoBattle service exists, the mode counts as off and the popup may open.
    EventTrigger.dispatch(GameEvent.OneKeyDecomposeEquipResult, { data, errorCode });
    // The automatic battle does this before every stage: a popup each time would stop it.
    if (errorCode <= 0 && !Context.getService(AutoBattle)?.enabled) this.openRewardsIfAny(data.reward_list);
  }

  // Gems and relics

  onGemInfo(body: s2c_gem_info): void {
    this.player?.initGemList(body);
  }

  /**
   * Serves inlaying and taking off, single and one-click, so it reads just ret, and the type of
   * the inlay reply stands for all four. The gems themselves are not changed here; that is left to
   * the gem pushes.
   */
  onGemOperateRsp({ ret }: s2c_inlay_gem): void {
    if (ret === DONE) this.playSfx("gem");
  }

  onGemUpdate(body: s2c_gem_update): void {
    this.player?.updateGems(body);
  }

  onGemInlayListUpdate(body: s2c_gem_inlay_list_update): void {
    this.player?.updateGemInlayList(body);
  }

  onGemComposeRsp({ ret, list }: s2c_compose_gem): void {
    // Nobody is congratulated on a merge that failed.
    const failed = ret !== undefined && ret !== DONE && !list?.length;
    if (!failed) this.openRewards(list);
  }

  onRelicsInfo({ list = [] }: s2c_relics_info): void {
    this.player?.initRelicsList(list);
  }

  onRelicsUpdate(body: s2c_relics_update): void {
    this.player?.updateRelics(body);
  }

  onActivateRelics(body: s2c_activate_relics): void {
    EventTrigger.dispatch(GameEvent.RelicsActivateResult, body);
  }

  // Appearances

  onEquipAppearanceInfo({ list = [], wear_list = [] }: s2c_equip_appearance_info): void {
    // The owned appearances are handed over before the worn ids, so the ids can refer to items the
    // player object has already received.
    this.player?.updateEquipAppearanceList(list);
    this.player?.updateEquipAppearanceWearIds(wear_list);
  }

  onEquipAppearanceUpdate({ add_list, update_list }: s2c_equip_appearance_update): void {
    if (add_list?.length) this.player?.addEquipAppearanceItems(add_list);
    // New and changed items go through the same call, so addEquipAppearanceItems also receives
    // items the player already has. Additions go first.
    if (update_list?.length) this.player?.addEquipAppearanceItems(update_list);
  }

  onEquipAppearanceWear(_body: object, errorCode: number): void {
    // The outcome is judged by the error code alone, as the body is not read. What is worn arrives
    // separately, through onEquipAppearanceWearListUpdate.
    this.toast(errorCode > 0 ? "穿戴失败" : "穿戴成功");
  }

  onEquipAppearanceClean(_body: object, errorCode: number): void {
    this.toast(errorCode > 0 ? "清除失败" : "清除成功");
  }

  onEquipAppearanceWearListUpdate({ wear_list = [] }: s2c_equip_appearance_wear_list_update): void {
    // An absent list becomes [], which tells the player object that nothing is worn; it does not
    // mean that nothing changed.
    this.player?.updateEquipAppearanceWearIds(wear_list);
  }

  onEquipAppearanceReward({ reward_list }: s2c_equip_appearance_reward): void {
    this.openRewardsIfAny(reward_list);
  }

  onEquipAppearanceSuitInfo({ ids = [] }: s2c_equip_appearance_suit_info): void {
    this.player?.updateEquipAppearanceSuitIds(ids);
  }

  onEquipAppearanceSuitUpdate({ add_list = [] }: s2c_equip_appearance_suit_update): void {
    // Carries additions, unlike onEquipAppearanceSuitInfo, which hands over the whole list of ids
    // through another call.
    this.player?.addEquipAppearanceSuitIds(add_list);
  }

  // Runes

  onRuneInfo(body: s2c_rune_info): void {
    this.player?.initRuneInfo(body);
  }

  onRuneUpdate(body: s2c_rune_update): void {
    this.player?.updateRunes(body);
  }

  onRuneSlotUpdate({ slot_list = [] }: s2c_rune_slot_update): void {
    // The default turns a push without slots into an empty list; the player object decides what
    // that means.
    this.player?.updateRuneSlots(slot_list);
  }

  onRuneBondUpdate({ bond_ids = [] }: s2c_rune_bond_update): void {
    this.player?.updateRuneBondIds(bond_ids);
  }

  onRuneWearOrTakeOff(data: s2c_rune_wear_or_take_off, errorCode: number): void {
    EventTrigger.dispatch(GameEvent.RuneWearOrTakeOffResult, { data, errorCode });
    // Shares its sound and its double check with onWearOrTakeOffEquip.
    if (errorCode <= 0 && data.ret === DONE) this.playSfx("belt");
  }

  onRuneCompose(data: s2c_rune_compose, errorCode: number): void {
    EventTrigger.dispatch(GameEvent.RuneComposeResult, { data, errorCode });
    // Composing needs ret to be DONE before the popup opens, even if the reply holds a list.
    if (errorCode <= 0 && data.ret === DONE) this.openRewardsIfAny(data.list);
  }

  onRuneDecompose(data: s2c_rune_decompose, errorCode: number): void {
    EventTrigger.dispatch(GameEvent.RuneDecomposeResult, { data, errorCode });
    // Decomposing does not look at ret: any reply without an error shows what it returned, and an
    // empty list opens nothing.
    if (errorCode <= 0) this.openRewardsIfAny(data.reward_list);
  }

  onRuneSlotStrengthen(data: s2c_rune_slot_strengthen, errorCode: number): void {
    EventTrigger.dispatch(GameEvent.RuneSlotStrengthenResult, { data, errorCode });
    // Stops after the event, so a reply with an error code gets no toast from here;
    // ProtoHandlerMgr.dispatch shows its text afterwards. The toast below is for a reply without
    // an error whose ret is not 1.
    if (errorCode > 0) return;
    if (data.ret === DONE) this.playSfx("levelup");
    else this.toast("强化失败");
  }

  onRuneAttrListUpdate({ attr_list = [] }: s2c_rune_attr_list_update): void {
    this.player?.updateRuneAttrList(attr_list);
  }
}
