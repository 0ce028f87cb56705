/*
 * Declares the field tables of the activity messages: sign-in, battle pass, ad box and lucky
 * roulette. Each `record` call builds its codec while the module loads, so a nested record must
 * stand above the messages that use it. The numbers are the contract with the other side: when one
 * changes on one side alone, the decoder passes over the field as unknown and leaves it absent,
 * without an error. Values aren't checked against the ranges that the comments name.
 */
import { int32, list, one, record, type ValueOf } from "./fields";
import { t_reward } from "./pb_common";

// 13001 to 13004: the seven-day sign-in. A claim's reply brings the rewards only; the new state follows as a push.

export const t_seven_day_sign = record({
  base_id: int32(1),
  status: int32(2), // 1 locked, 2 claimable, 3 claimed
  ad_status: int32(3), // the same, for the second claim after an advert
});
/**
 * Shares the name of the constant, which is allowed because types and values are looked up apart.
 * Each field in it is optional, so a reader has to deal with undefined.
 */
export type t_seven_day_sign = ValueOf<typeof t_seven_day_sign>;

/**
 * A record without fields encodes to no bytes at all, and its type accepts no field.
 */
export const c2s_seven_day_sign_info = record({});
export type c2s_seven_day_sign_info = ValueOf<typeof c2s_seven_day_sign_info>;

/**
 * An empty `list` writes nothing, so it arrives as an absent one: readers get undefined, not an
 * empty array.
 */
export const s2c_seven_day_sign_info = record({
  list: list(1, t_seven_day_sign),
  start_timestamp: int32(2),
  end_timestamp: int32(3),
});
export type s2c_seven_day_sign_info = ValueOf<typeof s2c_seven_day_sign_info>;

export const c2s_seven_day_sign = record({ base_id: int32(1) });
export type c2s_seven_day_sign = ValueOf<typeof c2s_seven_day_sign>;

/**
 * The rewards have number 3, which gives the tag 3 << 3 | 2 = 1a. Fields that arrive under 1 or 2
 * are passed over.
 */
export const s2c_seven_day_sign = record({ reward_list: list(3, t_reward) });
export type s2c_seven_day_sign = ValueOf<typeof s2c_seven_day_sign>;

export const c2s_seven_day_ad_sign = record({ base_id: int32(1) });
export type c2s_seven_day_ad_sign = ValueOf<typeof c2s_seven_day_ad_sign>;

export const s2c_seven_day_ad_sign = record({ reward_list: list(3, t_reward) });
export type s2c_seven_day_ad_sign = ValueOf<typeof s2c_seven_day_ad_sign>;

/**
 * If `update` came twice in one message, the later row would replace the earlier one whole; their
 * fields are not merged.
 */
export const s2c_seven_day_sign_update = record({ update: one(1, t_seven_day_sign) });
export type s2c_seven_day_sign_update = ValueOf<typeof s2c_seven_day_sign_update>;

// 13011 to 13018: the battle pass.

export const t_battle_pass_reward = record({
  base_id: int32(1),
  base_status: int32(2), // the free track: 2 claimed, anything else not yet
  more_status: int32(3), // the luxury track, the same
});
export type t_battle_pass_reward = ValueOf<typeof t_battle_pass_reward>;

export const t_battle_pass_task = record({
  base_id: int32(1),
  progress: int32(2),
  status: int32(3), // 1 running, 2 claimable, 3 claimed
});
export type t_battle_pass_task = ValueOf<typeof t_battle_pass_task>;

export const c2s_battle_pass_info = record({});
export type c2s_battle_pass_info = ValueOf<typeof c2s_battle_pass_info>;

/**
 * Number 3 is not in the table, and a field that arrives under it is passed over. Closing the gap
 * would move both lists to other tags, now 22 and 2a.
 */
export const s2c_battle_pass_info = record({
  exp: int32(1),
  lv: int32(2),
  reward_list: list(4, t_battle_pass_reward),
  task_list: list(5, t_battle_pass_task),
});
export type s2c_battle_pass_info = ValueOf<typeof s2c_battle_pass_info>;

export const c2s_battle_pass_free_lv_up = record({});
export type c2s_battle_pass_free_lv_up = ValueOf<typeof c2s_battle_pass_free_lv_up>;

/**
 * A `ret` of 0 is written as 08 00 and decodes to 0, while an absent one stays undefined, so the
 * two can be told apart.
 */
export const s2c_battle_pass_free_lv_up = record({ ret: int32(1) });
export type s2c_battle_pass_free_lv_up = ValueOf<typeof s2c_battle_pass_free_lv_up>;

export const c2s_battle_pass_base_reward = record({ base_id: int32(1) });
export type c2s_battle_pass_base_reward = ValueOf<typeof c2s_battle_pass_base_reward>;

/**
 * Number 1 here, where the sign-in replies have their `reward_list` at 3. The two layouts can't
 * stand in for each other: the list would come out absent.
 */
export const s2c_battle_pass_base_reward = record({ reward_list: list(1, t_reward) });
export type s2c_battle_pass_base_reward = ValueOf<typeof s2c_battle_pass_base_reward>;

/**
 * Has the same bytes as `c2s_battle_pass_base_reward`, 08 05 for the row 5 in both. What tells
 * them apart is the `cmd` of the envelope.
 */
export const c2s_battle_pass_more_reward = record({ base_id: int32(1) });
export type c2s_battle_pass_more_reward = ValueOf<typeof c2s_battle_pass_more_reward>;

export const s2c_battle_pass_more_reward = record({ reward_list: list(1, t_reward) });
export type s2c_battle_pass_more_reward = ValueOf<typeof s2c_battle_pass_more_reward>;

/** One row, where the push of the tasks brings a list. */
export const s2c_battle_pass_reward_update = record({ update: one(1, t_battle_pass_reward) });
export type s2c_battle_pass_reward_update = ValueOf<typeof s2c_battle_pass_reward_update>;

/**
 * Each task comes behind a tag 0a of its own and is appended. Declared with `one`, the field would
 * keep just the last of them.
 */
export const s2c_battle_pass_task_update = record({ update: list(1, t_battle_pass_task) });
export type s2c_battle_pass_task_update = ValueOf<typeof s2c_battle_pass_task_update>;

export const c2s_battle_pass_task_reward = record({ base_id: int32(1) });
export type c2s_battle_pass_task_reward = ValueOf<typeof c2s_battle_pass_task_reward>;

export const s2c_battle_pass_task_reward = record({
  exp: int32(1), // what the task added, not the new total
});
export type s2c_battle_pass_task_reward = ValueOf<typeof s2c_battle_pass_task_reward>;

/**
 * The level is number 1 here but 2 in `s2c_battle_pass_info`, where number 1 is `exp`.
 */
export const s2c_battle_pass_lv_update = record({ lv: int32(1) });
export type s2c_battle_pass_lv_update = ValueOf<typeof s2c_battle_pass_lv_update>;

// 13021 to 13023: the ad box.

export const t_ad_box = record({ end_timestamp: int32(1), reward_base_id: int32(2), ad_times: int32(3) });
export type t_ad_box = ValueOf<typeof t_ad_box>;

export const c2s_ad_box_info = record({});
export type c2s_ad_box_info = ValueOf<typeof c2s_ad_box_info>;

/**
 * A box without any field set still travels, as 0a 00, and decodes to an empty object. Whether
 * there is a box is therefore told by `ad_box` being undefined, not by its fields.
 */
export const s2c_ad_box_info = record({
  ad_box: one(1, t_ad_box), // absent: there is none
});
export type s2c_ad_box_info = ValueOf<typeof s2c_ad_box_info>;

export const c2s_ad_box_reward = record({});
export type c2s_ad_box_reward = ValueOf<typeof c2s_ad_box_reward>;

export const s2c_ad_box_reward = record({ reward_list: list(1, t_reward) });
export type s2c_ad_box_reward = ValueOf<typeof s2c_ad_box_reward>;

export const s2c_ad_box_update = record({ ad_box: one(1, t_ad_box) });
export type s2c_ad_box_update = ValueOf<typeof s2c_ad_box_update>;

// 13031 and 13032: the lucky roulette.

export const t_lucky_roulette = record({
  index: int32(1), // the slot's place on the wheel, from 1
  reward_list: list(2, t_reward),
});
export type t_lucky_roulette = ValueOf<typeof t_lucky_roulette>;

export const c2s_lucky_roulette_info = record({});
export type c2s_lucky_roulette_info = ValueOf<typeof c2s_lucky_roulette_info>;

/**
 * Lengths nest here. A slot with index 1 and 50 of the reward 1 is 0a 08 08 01 12 04 08 01 10 32:
 * eight bytes of slot, four of them the reward.
 */
export const s2c_lucky_roulette_info = record({
  list: list(1, t_lucky_roulette),
  times: int32(2), // the draws within which the grand prize is certain
});
export type s2c_lucky_roulette_info = ValueOf<typeof s2c_lucky_roulette_info>;

/**
 * The codec takes any int32, so the caller has to keep to the two values; ten draws are 08 0a.
 */
export const c2s_lucky_roulette_draw = record({
  times: int32(1), // 1 or 10
});
export type c2s_lucky_roulette_draw = ValueOf<typeof c2s_lucky_roulette_draw>;

/**
 * Elements keep their order on the wire, and a slot that is listed twice stays in the list twice.
 */
export const s2c_lucky_roulette_draw = record({
  list: list(1, t_lucky_roulette), // the slots drawn, with what each granted
  times: int32(2),
});
export type s2c_lucky_roulette_draw = ValueOf<typeof s2c_lucky_roulette_draw>;
