/*
 * Declares the bag's messages as runtime records: item stacks, equipment, gems with their shop,
 * relics, appearances and runes. Each record is also the source of the type of the same name, so a
 * field is written down once. Most groups begin with an empty request answered by a full list, and
 * later pushes amend that list with added, changed or deleted entries. Actions such as wearing or
 * composing mostly get a short reply with a `ret`. Records nested in others are passed as values
 * while the module loads, so they must be declared before the messages that use them.
 */
import { int32, int32List, int64, int64List, list, record, type ValueOf } from "./fields";
import { t_attr, t_player_equip, t_reward } from "./pb_common";

// 12001 to 12003: the bag's item stacks.

export const t_item = record({ id: int64(1), base_id: int32(2), num: int32(3), new: int32(4) });
/**
 * Types and values have separate namespaces in TypeScript, so one import of `t_item` brings both
 * the record and its type. `ValueOf` derives the type, so a change to the record needs no second
 * edit here.
 */
export type t_item = ValueOf<typeof t_item>;

/**
 * With no fields of its own, this request is told apart from the other empty ones only by the
 * envelope's `cmd`.
 */
export const c2s_item_info = record({});
export type c2s_item_info = ValueOf<typeof c2s_item_info>;

export const s2c_item_info = record({ list: list(1, t_item) });
export type s2c_item_info = ValueOf<typeof s2c_item_info>;

/**
 * Added and changed stacks travel whole, deleted ones as bare ids. `del_ids` is a 64-bit list
 * because it has to hold the same values as `t_item.id`.
 */
export const s2c_item_update = record({
  add_list: list(1, t_item),
  update_list: list(2, t_item),
  del_ids: int64List(3),
});
export type s2c_item_update = ValueOf<typeof s2c_item_update>;

/**
 * `id` is the stack's own id, not its `base_id`. Number 2 is unused and `num` is 3: the number
 * identifies the field in the encoded message, so closing the gap would break the exchange with
 * the server.
 */
export const c2s_use_item = record({ id: int64(1), num: int32(3) });
export type c2s_use_item = ValueOf<typeof c2s_use_item>;

export const s2c_use_item = record({
  ret: int32(1), // only 1 means that the item was used
});
export type s2c_use_item = ValueOf<typeof s2c_use_item>;

// 12021 to 12025: equipment.

export const t_equip_rand_attr = record({ id: int32(1), val: int32(2), quality: int32(3) });
export type t_equip_rand_attr = ValueOf<typeof t_equip_rand_attr>;

/**
 * The piece has a `quality`, and so does each random attribute, independently of it. The two
 * attribute lists are not interchangeable: `t_attr` holds a 64-bit `val` and no quality,
 * `t_equip_rand_attr` a 32-bit one.
 */
export const t_equip = record({
  id: int64(1),
  base_id: int32(2),
  lv: int32(3),
  base_attr_list: list(4, t_attr),
  fight: int32(5),
  quality: int32(6),
  rand_attr_list: list(7, t_equip_rand_attr),
});
export type t_equip = ValueOf<typeof t_equip>;

export const c2s_equip_info = record({});
export type c2s_equip_info = ValueOf<typeof c2s_equip_info>;

export const s2c_equip_info = record({
  list: list(1, t_equip), // worn pieces included
});
export type s2c_equip_info = ValueOf<typeof s2c_equip_info>;

export const s2c_equip_update = record({
  add_list: list(1, t_equip),
  update_list: list(2, t_equip),
  del_ids: int32List(3), // 32 bits only: equipment ids must stay below 2^31
});
export type s2c_equip_update = ValueOf<typeof s2c_equip_update>;

/**
 * The piece is named by its own `id`, and no position is sent. Which position holds which piece is
 * told by `s2c_equip_list_update`, not by the reply, which has just a `ret`.
 */
export const c2s_wear_or_take_off_equip = record({
  id: int64(1),
  action_type: int32(2), // 1 wear, 2 take off
});
export type c2s_wear_or_take_off_equip = ValueOf<typeof c2s_wear_or_take_off_equip>;

export const s2c_wear_or_take_off_equip = record({ ret: int32(1) });
export type s2c_wear_or_take_off_equip = ValueOf<typeof s2c_wear_or_take_off_equip>;

/** The whole list of what is worn. */
export const s2c_equip_list_update = record({ equip_list: list(1, t_player_equip) });
export type s2c_equip_list_update = ValueOf<typeof s2c_equip_list_update>;

export const c2s_one_click_decompose_equip = record({});
export type c2s_one_click_decompose_equip = ValueOf<typeof c2s_one_click_decompose_equip>;

/**
 * The list is field 3 here, while `s2c_rune_decompose` has its list as field 1, so the two records
 * cannot stand in for each other although both yield rewards.
 */
export const s2c_one_click_decompose_equip = record({ reward_list: list(3, t_reward) });
export type s2c_one_click_decompose_equip = ValueOf<typeof s2c_one_click_decompose_equip>;

// 12031 to 12040: gems. A stack is known by its `base_id`, a gem in a socket by part and index.

export const t_gem = record({ base_id: int32(1), num: int32(2), new: int32(3) });
export type t_gem = ValueOf<typeof t_gem>;

/**
 * `pos_type` and `index` together are the key of a socket. Lock and content are separate facts:
 * `base_id` 0 with `unlock` 1 is an open socket waiting for a gem, `base_id` 0 with `unlock` 0 a
 * locked one.
 */
export const t_gem_inlay = record({
  pos_type: int32(1),
  index: int32(2),
  base_id: int32(3), // 0 or absent: the socket is empty
  unlock: int32(4), // above 0: unlocked
});
export type t_gem_inlay = ValueOf<typeof t_gem_inlay>;

export const c2s_gem_info = record({});
export type c2s_gem_info = ValueOf<typeof c2s_gem_info>;

/**
 * Loose stacks and sockets come together here but change through two pushes: `s2c_gem_update`
 * amends the stacks, `s2c_gem_inlay_list_update` replaces the sockets.
 */
export const s2c_gem_info = record({ list: list(1, t_gem), inlay_list: list(2, t_gem_inlay) });
export type s2c_gem_info = ValueOf<typeof s2c_gem_info>;

export const c2s_one_click_inlay_gem = record({ pos_type: int32(1) });
export type c2s_one_click_inlay_gem = ValueOf<typeof c2s_one_click_inlay_gem>;

export const s2c_one_click_inlay_gem = record({ ret: int32(1) });
export type s2c_one_click_inlay_gem = ValueOf<typeof s2c_one_click_inlay_gem>;

export const c2s_one_click_take_off_gem = record({ pos_type: int32(1) });
export type c2s_one_click_take_off_gem = ValueOf<typeof c2s_one_click_take_off_gem>;

export const s2c_one_click_take_off_gem = record({ ret: int32(1) });
export type s2c_one_click_take_off_gem = ValueOf<typeof s2c_one_click_take_off_gem>;

/**
 * The first two fields pick the socket, the third the gem. A `base_id` is enough for the gem
 * because a stack has no id of its own.
 */
export const c2s_inlay_gem = record({ pos_type: int32(1), index: int32(2), base_id: int32(3) });
export type c2s_inlay_gem = ValueOf<typeof c2s_inlay_gem>;

export const s2c_inlay_gem = record({ ret: int32(1) });
export type s2c_inlay_gem = ValueOf<typeof s2c_inlay_gem>;

export const c2s_take_off_gem = record({ pos_type: int32(1), index: int32(2) });
export type c2s_take_off_gem = ValueOf<typeof c2s_take_off_gem>;

export const s2c_take_off_gem = record({ ret: int32(1) });
export type s2c_take_off_gem = ValueOf<typeof s2c_take_off_gem>;

export const s2c_gem_update = record({
  add_list: list(1, t_gem),
  update_list: list(2, t_gem),
  del_ids: int32List(3), // `base_id`s
});
export type s2c_gem_update = ValueOf<typeof s2c_gem_update>;

/** Every socket. */
export const s2c_gem_inlay_list_update = record({ inlay_list: list(1, t_gem_inlay) });
export type s2c_gem_inlay_list_update = ValueOf<typeof s2c_gem_inlay_list_update>;

export const c2s_compose_gem = record({ base_id: int32(1) });
export type c2s_compose_gem = ValueOf<typeof c2s_compose_gem>;

export const s2c_compose_gem = record({ ret: int32(1), list: list(2, t_gem) });
export type s2c_compose_gem = ValueOf<typeof s2c_compose_gem>;

export const c2s_one_click_compose_gem = record({});
export type c2s_one_click_compose_gem = ValueOf<typeof c2s_one_click_compose_gem>;

export const s2c_one_click_compose_gem = record({ ret: int32(1), list: list(2, t_gem) });
export type s2c_one_click_compose_gem = ValueOf<typeof s2c_one_click_compose_gem>;

/**
 * Names one socket by the same pair as `t_gem_inlay`. The reply does not repeat the pair, so the
 * caller must remember which socket it asked for.
 */
export const c2s_ad_unlock_gem_inlay_pos = record({ pos_type: int32(1), index: int32(2) });
export type c2s_ad_unlock_gem_inlay_pos = ValueOf<typeof c2s_ad_unlock_gem_inlay_pos>;

export const s2c_ad_unlock_gem_inlay_pos = record({ ret: int32(1) });
export type s2c_ad_unlock_gem_inlay_pos = ValueOf<typeof s2c_ad_unlock_gem_inlay_pos>;

// 12041 and 12042: the gem shop.

export const c2s_gem_shop_info = record({});
export type c2s_gem_shop_info = ValueOf<typeof c2s_gem_shop_info>;

/**
 * The `int32` time ends at 2147483647, too small for today's Unix time in milliseconds, so it must
 * not be compared unconverted with the envelope's 64-bit `timestamp_ms`. Test for 0 first, as it
 * means now and not a moment long past.
 */
export const s2c_gem_shop_info = record({
  lv: int32(1),
  exp: int32(2), // within the level
  free_three_times: int32(3), // free draws used today
  free_three_timestamp: int32(4), // when the next one is free; 0: now
});
export type s2c_gem_shop_info = ValueOf<typeof s2c_gem_shop_info>;

export const c2s_gem_shop_draw = record({ base_id: int32(1) });
export type c2s_gem_shop_draw = ValueOf<typeof c2s_gem_shop_draw>;

export const s2c_gem_shop_draw = record({ list: list(1, t_gem) });
export type s2c_gem_shop_draw = ValueOf<typeof s2c_gem_shop_draw>;

// 12051 to 12053: relics.

export const t_relics = record({
  base_id: int32(1),
  activate_state: int32(2), // 1 can be activated, 2 activated; anything else is locked
  new: int32(3),
});
export type t_relics = ValueOf<typeof t_relics>;

export const c2s_relics_info = record({});
export type c2s_relics_info = ValueOf<typeof c2s_relics_info>;

export const s2c_relics_info = record({ list: list(1, t_relics) });
export type s2c_relics_info = ValueOf<typeof s2c_relics_info>;

/**
 * There is no list of deletions, so this push can add a relic or change its state but cannot take
 * one away.
 */
export const s2c_relics_update = record({ add_list: list(1, t_relics), update_list: list(2, t_relics) });
export type s2c_relics_update = ValueOf<typeof s2c_relics_update>;

export const c2s_activate_relics = record({ base_id: int32(1) });
export type c2s_activate_relics = ValueOf<typeof c2s_activate_relics>;

export const s2c_activate_relics = record({ ret: int32(1) });
export type s2c_activate_relics = ValueOf<typeof s2c_activate_relics>;

// 12061 to 12072: appearances and their suits.

export const t_equip_appearance = record({
  base_id: int32(1),
  reward_status: int32(2), // 1: a reward waits
});
export type t_equip_appearance = ValueOf<typeof t_equip_appearance>;

export const c2s_equip_appearance_info = record({});
export type c2s_equip_appearance_info = ValueOf<typeof c2s_equip_appearance_info>;

/**
 * What is worn is kept apart from what is owned: an entry of `list` tells about its reward, and
 * only `wear_list` tells whether the appearance is on.
 */
export const s2c_equip_appearance_info = record({ list: list(1, t_equip_appearance), wear_list: int32List(2) });
export type s2c_equip_appearance_info = ValueOf<typeof s2c_equip_appearance_info>;

export const s2c_equip_appearance_update = record({
  add_list: list(1, t_equip_appearance),
  update_list: list(2, t_equip_appearance),
});
export type s2c_equip_appearance_update = ValueOf<typeof s2c_equip_appearance_update>;

/**
 * `base_id` is a list despite its singular name, and it replaces the worn set instead of adding to
 * it. With 5 and 7 worn, sending 7 and 9 takes off 5; sending 9 alone takes off both.
 */
export const c2s_equip_appearance_wear = record({
  base_id: int32List(1), // everything that shall be worn from now on
});
export type c2s_equip_appearance_wear = ValueOf<typeof c2s_equip_appearance_wear>;

export const s2c_equip_appearance_wear = record({ ret: int32(1) });
export type s2c_equip_appearance_wear = ValueOf<typeof s2c_equip_appearance_wear>;

export const c2s_equip_appearance_clean = record({});
export type c2s_equip_appearance_clean = ValueOf<typeof c2s_equip_appearance_clean>;

export const s2c_equip_appearance_clean = record({ ret: int32(1) });
export type s2c_equip_appearance_clean = ValueOf<typeof s2c_equip_appearance_clean>;

export const s2c_equip_appearance_wear_list_update = record({ wear_list: int32List(1) });
export type s2c_equip_appearance_wear_list_update = ValueOf<typeof s2c_equip_appearance_wear_list_update>;

/**
 * Names no appearance, so a claim cannot be limited to one. The entries with a waiting reward are
 * those whose `reward_status` is 1.
 */
export const c2s_equip_appearance_reward = record({});
export type c2s_equip_appearance_reward = ValueOf<typeof c2s_equip_appearance_reward>;

export const s2c_equip_appearance_reward = record({ reward_list: list(1, t_reward) });
export type s2c_equip_appearance_reward = ValueOf<typeof s2c_equip_appearance_reward>;

export const c2s_equip_appearance_suit_info = record({});
export type c2s_equip_appearance_suit_info = ValueOf<typeof c2s_equip_appearance_suit_info>;

export const s2c_equip_appearance_suit_info = record({ ids: int32List(1) });
export type s2c_equip_appearance_suit_info = ValueOf<typeof s2c_equip_appearance_suit_info>;

/**
 * Suits are bare ids without a state, and the push can only add to the list that
 * `s2c_equip_appearance_suit_info` gave.
 */
export const s2c_equip_appearance_suit_update = record({ add_list: int32List(1) });
export type s2c_equip_appearance_suit_update = ValueOf<typeof s2c_equip_appearance_suit_update>;

// 12081 to 12089: runes. A rune's id goes back to the server as it came.

export const t_rune_attr = record({ id: int32(1), val: int32(2), quality: int32(3) });
export type t_rune_attr = ValueOf<typeof t_rune_attr>;

export const t_rune_compose_material = record({ base_id: int32(1), lv: int32(2), quality: int32(3) });
export type t_rune_compose_material = ValueOf<typeof t_rune_compose_material>;

/**
 * The rare and special lists share `t_rune_attr`, but its `id` changes meaning with the list. An
 * entry with `id` 12 and `val` 3 is row 12 of `base_rune_rare_entry` in the first, and attribute
 * 12 with effect level 3 in the second. An entry must therefore not be handled without knowing its
 * list.
 */
export const t_rune = record({
  id: int64(1),
  base_id: int32(2),
  lv: int32(3),
  base_attr_list: list(4, t_attr),
  rare_attr_list: list(5, t_rune_attr), // `id` is a row of `base_rune_rare_entry`
  special_attr_list: list(6, t_rune_attr), // `id` is an attribute, `val` the level of its effect
  compose_material_list: list(7, t_rune_compose_material),
  quality: int32(8),
});
export type t_rune = ValueOf<typeof t_rune>;

/**
 * `lv` belongs to the slot and is separate from the `lv` of the rune in it.
 * `c2s_rune_slot_strengthen` raises this one, which is why it takes a `slot_id` and no rune.
 */
export const t_rune_slot = record({
  slot_id: int32(1),
  unlock: int32(2), // 1: unlocked
  lv: int32(3),
  rune_id: int64(4), // 0 or absent: the slot is empty
});
export type t_rune_slot = ValueOf<typeof t_rune_slot>;

export const c2s_rune_info = record({});
export type c2s_rune_info = ValueOf<typeof c2s_rune_info>;

/**
 * Each of the four fields has a push of its own later: `s2c_rune_update`, `s2c_rune_slot_update`,
 * `s2c_rune_bond_update` and `s2c_rune_attr_list_update`.
 */
export const s2c_rune_info = record({
  list: list(1, t_rune),
  slot_list: list(2, t_rune_slot),
  bond_ids: int32List(3),
  attr_list: list(4, t_attr), // the totals of all worn runes
});
export type s2c_rune_info = ValueOf<typeof s2c_rune_info>;

/** Applied in the order of the fields: an id both added and deleted is gone. */
export const s2c_rune_update = record({
  add_list: list(1, t_rune),
  update_list: list(2, t_rune),
  del_ids: int64List(3),
});
export type s2c_rune_update = ValueOf<typeof s2c_rune_update>;

export const s2c_rune_slot_update = record({ slot_list: list(1, t_rune_slot) });
export type s2c_rune_slot_update = ValueOf<typeof s2c_rune_slot_update>;

export const s2c_rune_bond_update = record({ bond_ids: int32List(1) });
export type s2c_rune_bond_update = ValueOf<typeof s2c_rune_bond_update>;

/**
 * Unlike the request for equipment, this one names the target slot, which moves `action_type` to
 * field 3.
 */
export const c2s_rune_wear_or_take_off = record({
  slot_id: int32(1),
  rune_id: int64(2),
  action_type: int32(3), // 1 wear, 2 take off
});
export type c2s_rune_wear_or_take_off = ValueOf<typeof c2s_rune_wear_or_take_off>;

export const s2c_rune_wear_or_take_off = record({ ret: int32(1) });
export type s2c_rune_wear_or_take_off = ValueOf<typeof s2c_rune_wear_or_take_off>;

export const c2s_rune_compose = record({ rune_id_1: int64(1), rune_id_2: int64(2) });
export type c2s_rune_compose = ValueOf<typeof c2s_rune_compose>;

export const s2c_rune_compose = record({ ret: int32(1), list: list(2, t_rune) });
export type s2c_rune_compose = ValueOf<typeof s2c_rune_compose>;

export const c2s_rune_decompose = record({ rune_ids: int64List(1) });
export type c2s_rune_decompose = ValueOf<typeof c2s_rune_decompose>;

export const s2c_rune_decompose = record({ reward_list: list(1, t_reward) });
export type s2c_rune_decompose = ValueOf<typeof s2c_rune_decompose>;

export const c2s_rune_slot_strengthen = record({ slot_id: int32(1) });
export type c2s_rune_slot_strengthen = ValueOf<typeof c2s_rune_slot_strengthen>;

export const s2c_rune_slot_strengthen = record({
  ret: int32(1), // 1: the level rose; anything else: the attempt failed
});
export type s2c_rune_slot_strengthen = ValueOf<typeof s2c_rune_slot_strengthen>;

/**
 * How to read a `val` depends on the attribute: 500 is either 500 points or, in ten-thousandths,
 * 0.05, that is 5 percent.
 */
export const s2c_rune_attr_list_update = record({ attr_list: list(1, t_attr) });
export type s2c_rune_attr_list_update = ValueOf<typeof s2c_rune_attr_list_update>;
