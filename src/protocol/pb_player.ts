/*
 * Declares the messages about the player himself: attributes and currencies, the guide, adverts,
 * talents, open features, red points, welfare, ranking boards, privileges, mail and wings. As in
 * the item messages, each record also yields the type of the same name. Many groups pair a request
 * for the full state with pushes that later change it; some pushes replace a whole list, others
 * carry just the entries concerned, and the handler must know which. Several status fields treat
 * an absent value as a state of its own, and the same number can mean different things from one
 * group to the next.
 */
import { int32, int32List, int64, int64List, list, one, record, string, stringList, type ValueOf } from "./fields";
import { t_attr, t_player_equip, t_resource, t_reward } from "./pb_common";

// 11001 to 11033: the player, his attributes and currencies, the guide.

export const c2s_gm_code = record({ code: string(1), arg_list: stringList(2) });
export type c2s_gm_code = ValueOf<typeof c2s_gm_code>;

export const s2c_gm_code = record({ text: string(1) });
export type s2c_gm_code = ValueOf<typeof s2c_gm_code>;

/** The reason is the envelope's error code. */
export const s2c_kick_player = record({});
/**
 * The payload decodes to nothing, so whoever handles the kick needs the envelope as well as this
 * value.
 */
export type s2c_kick_player = ValueOf<typeof s2c_kick_player>;

export const c2s_player_info = record({});
export type c2s_player_info = ValueOf<typeof c2s_player_info>;

/**
 * The id must not pass through a JavaScript number: 9007199254740993 would come out as
 * 9007199254740992, another player's id. Attributes, worn equipment and `fight` are refreshed by
 * pushes of their own, the equipment by `s2c_equip_list_update` among the item messages.
 */
export const s2c_player_info = record({
  id: int64(1), // can pass 2^53: keep it as decimal text
  name: string(2),
  lv: int32(3),
  base_hero_id: int32(4),
  attr_list: list(5, t_attr),
  equip_list: list(6, t_player_equip),
  fight: int64(7),
  sacrifice_lv: int32(8),
});
export type s2c_player_info = ValueOf<typeof s2c_player_info>;

export const c2s_player_lv_up = record({
  type: int32(1), // 1 plain, 2 with the row's extra attributes
});
export type c2s_player_lv_up = ValueOf<typeof c2s_player_lv_up>;

/**
 * There is no `ret`: the reply gives the level itself, and a refusal shows in the envelope's
 * `error_code`.
 */
export const s2c_player_lv_up = record({ lv: int32(1) });
export type s2c_player_lv_up = ValueOf<typeof s2c_player_lv_up>;

export const c2s_player_sacrifice_up = record({
  type: int32(1), // 1 plain, 2 with the row's extra attributes
});
export type c2s_player_sacrifice_up = ValueOf<typeof c2s_player_sacrifice_up>;

/**
 * Same pattern as the reply for the ordinary level, but the field is `sacrifice_lv`. The two
 * levels are separate values of `s2c_player_info`.
 */
export const s2c_player_sacrifice_up = record({ sacrifice_lv: int32(1) });
export type s2c_player_sacrifice_up = ValueOf<typeof s2c_player_sacrifice_up>;

/** The whole list, not what changed. */
export const s2c_player_attr_update = record({ attr_list: list(1, t_attr) });
export type s2c_player_attr_update = ValueOf<typeof s2c_player_attr_update>;

export const s2c_player_fight_update = record({ fight: int64(1) });
export type s2c_player_fight_update = ValueOf<typeof s2c_player_fight_update>;

/**
 * Names a `group`, while `c2s_guide_finish` reports a `base_id`. The two are different fields, so
 * the number received here is not simply sent back.
 */
export const s2c_guide_trigger = record({ group: int32(1) });
export type s2c_guide_trigger = ValueOf<typeof s2c_guide_trigger>;

/** Has no reply. */
export const c2s_guide_finish = record({ base_id: int32(1) });
export type c2s_guide_finish = ValueOf<typeof c2s_guide_finish>;

export const c2s_resource_info = record({});
export type c2s_resource_info = ValueOf<typeof c2s_resource_info>;

export const s2c_resource_info = record({ list: list(1, t_resource) });
export type s2c_resource_info = ValueOf<typeof s2c_resource_info>;

/** Every currency, not what changed. */
export const s2c_resource_update = record({ list: list(1, t_resource) });
export type s2c_resource_update = ValueOf<typeof s2c_resource_update>;

export const c2s_ad_resource_reward = record({
  base_id: int32(1), // the advert counter whose reward is claimed
});
export type c2s_ad_resource_reward = ValueOf<typeof c2s_ad_resource_reward>;

export const s2c_ad_resource_reward = record({ reward_list: list(1, t_reward) });
export type s2c_ad_resource_reward = ValueOf<typeof s2c_ad_resource_reward>;

// 11041 to 11046: redeem codes and advert counters.

export const c2s_redeem_code = record({ code: string(1) });
export type c2s_redeem_code = ValueOf<typeof c2s_redeem_code>;

/**
 * Outcome, text and rewards share one reply, so `ret` has to be read before the rewards are taken
 * as given.
 */
export const s2c_redeem_code = record({ ret: int32(1), info: string(2), reward_list: list(3, t_reward) });
export type s2c_redeem_code = ValueOf<typeof s2c_redeem_code>;

export const t_sys_ad_times = record({
  base_id: int32(1),
  times: int32(2), // left today; a counter that was never sent has none left
});
export type t_sys_ad_times = ValueOf<typeof t_sys_ad_times>;

export const c2s_sys_ad_times_info = record({});
export type c2s_sys_ad_times_info = ValueOf<typeof c2s_sys_ad_times_info>;

/**
 * `ad_total_times` stands beside the counters and is not an entry of `list`. The later push
 * carries at most one counter, so it must be merged into this list and not put in its place.
 */
export const s2c_sys_ad_times_info = record({ list: list(1, t_sys_ad_times), ad_total_times: int32(2) });
export type s2c_sys_ad_times_info = ValueOf<typeof s2c_sys_ad_times_info>;

/** An absent field leaves what it stands for as it is. */
export const s2c_sys_ad_times_update = record({ update: one(1, t_sys_ad_times), ad_total_times: int32(2) });
/**
 * Test for presence, not for truth: a `times` or total of 0 that is present is a real value to
 * store, while an absent one changes nothing.
 */
export type s2c_sys_ad_times_update = ValueOf<typeof s2c_sys_ad_times_update>;

// 11051 to 11059: talents and their skills.

export const t_talent = record({ base_id: int32(1), lv: int32(2) });
export type t_talent = ValueOf<typeof t_talent>;

export const c2s_talent_info = record({});
export type c2s_talent_info = ValueOf<typeof c2s_talent_info>;

export const s2c_talent_info = record({ list: list(1, t_talent) });
export type s2c_talent_info = ValueOf<typeof s2c_talent_info>;

export const c2s_talent_add_point = record({ base_id: int32(1) });
export type c2s_talent_add_point = ValueOf<typeof c2s_talent_add_point>;

/**
 * Says only whether the point was accepted. The level itself is carried by `s2c_talent_update`, as
 * it is for the advert variant below.
 */
export const s2c_talent_add_point = record({ ret: int32(1) });
export type s2c_talent_add_point = ValueOf<typeof s2c_talent_add_point>;

export const c2s_ad_talent_add_point = record({ base_id: int32(1) });
export type c2s_ad_talent_add_point = ValueOf<typeof c2s_ad_talent_add_point>;

export const s2c_ad_talent_add_point = record({ ret: int32(1) });
export type s2c_ad_talent_add_point = ValueOf<typeof s2c_ad_talent_add_point>;

/**
 * One talent per message, with the fields of `t_talent` placed directly in the record instead of
 * in a list.
 */
export const s2c_talent_update = record({ base_id: int32(1), lv: int32(2) });
export type s2c_talent_update = ValueOf<typeof s2c_talent_update>;

export const c2s_talent_reset = record({});
export type c2s_talent_reset = ValueOf<typeof c2s_talent_reset>;

/**
 * Has the same shape as `s2c_talent_info`, a list of talents with their levels, and no `ret`.
 */
export const s2c_talent_reset = record({ list: list(1, t_talent) });
export type s2c_talent_reset = ValueOf<typeof s2c_talent_reset>;

export const c2s_talent_skill_info = record({});
export type c2s_talent_skill_info = ValueOf<typeof c2s_talent_skill_info>;

export const s2c_talent_skill_info = record({ skill_list: int32List(1) });
export type s2c_talent_skill_info = ValueOf<typeof s2c_talent_skill_info>;

/**
 * The field is called `type` here, where the requests for equipment and runes say `action_type`;
 * the values 1 and 2 mean the same in all three.
 */
export const c2s_equip_talent_skill = record({
  skill_id: int32(1),
  type: int32(2), // 1 equip, 2 take off
});
export type c2s_equip_talent_skill = ValueOf<typeof c2s_equip_talent_skill>;

/**
 * Answers with the list of skills instead of a `ret`, so the result can be read from the reply
 * itself.
 */
export const s2c_equip_talent_skill = record({ skill_list: int32List(1) });
export type s2c_equip_talent_skill = ValueOf<typeof s2c_equip_talent_skill>;

export const s2c_equip_talent_replace_skill = record({ skill_list: int32List(1) });
export type s2c_equip_talent_replace_skill = ValueOf<typeof s2c_equip_talent_replace_skill>;

// 11061 to 11072: open features and red points.

export const c2s_func_open_info = record({});
export type c2s_func_open_info = ValueOf<typeof c2s_func_open_info>;

export const s2c_func_open_info = record({ open_list: int32List(1) });
export type s2c_func_open_info = ValueOf<typeof s2c_func_open_info>;

/**
 * Features can close again: `close_list` names those to remove from the set that `open_list` gave.
 */
export const s2c_func_open_update = record({ update_list: int32List(1), close_list: int32List(2) });
export type s2c_func_open_update = ValueOf<typeof s2c_func_open_update>;

/**
 * `base_id` alone does not identify a badge. The same `base_id` with `args` [1] and with [2] means
 * two badges, so a store keyed by `base_id` only would let one overwrite the other. Compare
 * `status` with 2: a hidden badge can carry 1, which counts as true.
 */
export const t_red_point = record({
  base_id: int32(1),
  status: int32(2), // 1 or absent: hidden; 2: shown
  args: int32List(3), // which badge of a family
});
export type t_red_point = ValueOf<typeof t_red_point>;

export const s2c_red_point_info = record({ list: list(1, t_red_point) });
export type s2c_red_point_info = ValueOf<typeof s2c_red_point_info>;

/**
 * Without a list of deletions, a badge goes out by an entry whose `status` is 1 or absent.
 */
export const s2c_red_point_update = record({ update_list: list(1, t_red_point) });
export type s2c_red_point_update = ValueOf<typeof s2c_red_point_update>;

// 11090 to 11092: welfare.

export const t_welfare = record({
  base_id: int32(1),
  status: int32(2), // 1 or absent: unclaimed; 2: claimed
});
export type t_welfare = ValueOf<typeof t_welfare>;

export const c2s_welfare_info = record({});
export type c2s_welfare_info = ValueOf<typeof c2s_welfare_info>;

export const s2c_welfare_info = record({ list: list(1, t_welfare) });
export type s2c_welfare_info = ValueOf<typeof s2c_welfare_info>;

export const c2s_welfare_reward = record({ base_id: int32(1) });
export type c2s_welfare_reward = ValueOf<typeof c2s_welfare_reward>;

export const s2c_welfare_reward = record({
  ret: int32(1), // only 1 is success
  reward_list: list(2, t_reward),
});
export type s2c_welfare_reward = ValueOf<typeof s2c_welfare_reward>;

export const s2c_welfare_update = record({ update_list: list(1, t_welfare) });
export type s2c_welfare_update = ValueOf<typeof s2c_welfare_update>;

// 11110 to 11113: the player's own ranking boards; `type` 1 is the stage board, 2 the combat power board.

export const t_mine_rank_elem = record({
  player_id: int64(1),
  rank: int32(2),
  name: string(3),
  lv: int32(4),
  fight: int64(5),
  enter_times: int32(6),
  max_stage_id: int32(7),
});
export type t_mine_rank_elem = ValueOf<typeof t_mine_rank_elem>;

/**
 * The rows do not say which board they belong to; the `type` here does, and one row shape serves
 * both boards. Mind the `status`: 2 means claimable here but already claimed in `t_welfare`.
 */
export const t_mine_rank = record({
  type: int32(1),
  status: int32(2), // of the reward: 0 or absent nothing, 2 claimable, 3 claimed
  list: list(3, t_mine_rank_elem),
});
export type t_mine_rank = ValueOf<typeof t_mine_rank>;

export const c2s_mine_rank_info = record({ type: int32(1) });
export type c2s_mine_rank_info = ValueOf<typeof c2s_mine_rank_info>;

export const s2c_mine_rank_info = record({ rank: one(1, t_mine_rank) });
export type s2c_mine_rank_info = ValueOf<typeof s2c_mine_rank_info>;

/**
 * A list of whole boards, whereas the reply to a request holds a single one.
 */
export const s2c_mine_rank_update = record({ update: list(1, t_mine_rank) });
export type s2c_mine_rank_update = ValueOf<typeof s2c_mine_rank_update>;

export const c2s_mine_rank_reward = record({ type: int32(1) });
export type c2s_mine_rank_reward = ValueOf<typeof c2s_mine_rank_reward>;

export const s2c_mine_rank_reward = record({ reward_list: list(1, t_reward) });
export type s2c_mine_rank_reward = ValueOf<typeof s2c_mine_rank_reward>;

/**
 * Changes the reward status of one board and carries no rows, so the rows already held must be
 * kept.
 */
export const s2c_mine_rank_status_update = record({ type: int32(1), status: int32(2) });
export type s2c_mine_rank_status_update = ValueOf<typeof s2c_mine_rank_status_update>;

// 11121 and 11122: privileges.

export const t_privilege = record({
  base_id: int32(1),
  end_timestamp: int32(2), // 0: for good
});
/**
 * The 0 needs its own check before any comparison with the clock: a plain test for an end earlier
 * than now would take a lasting privilege for one that ran out.
 */
export type t_privilege = ValueOf<typeof t_privilege>;

export const c2s_privilege_info = record({});
export type c2s_privilege_info = ValueOf<typeof c2s_privilege_info>;

export const s2c_privilege_info = record({ list: list(1, t_privilege) });
export type s2c_privilege_info = ValueOf<typeof s2c_privilege_info>;

export const s2c_privilege_update = record({ update_list: list(1, t_privilege) });
export type s2c_privilege_update = ValueOf<typeof s2c_privilege_update>;

// 11131 to 11135: mail.

export const t_player_mail = record({
  id: int64(1),
  title: string(2),
  content: string(3),
  reward: list(4, t_reward),
  status: int32(5), // 1 or absent: unread; 2 read; 3 rewards claimed
  create_timestamp: int32(6),
  end_timestamp: int32(7),
});
export type t_player_mail = ValueOf<typeof t_player_mail>;

export const c2s_player_mail_info = record({});
export type c2s_player_mail_info = ValueOf<typeof c2s_player_mail_info>;

export const s2c_player_mail_info = record({ mail_list: list(1, t_player_mail) });
export type s2c_player_mail_info = ValueOf<typeof s2c_player_mail_info>;

/**
 * A mail that was read or claimed can come back whole in `update_list` with its new `status`;
 * deleted ones are named by id, in 64 bits like `t_player_mail.id`.
 */
export const s2c_player_mail_update = record({ update_list: list(1, t_player_mail), del_list: int64List(2) });
export type s2c_player_mail_update = ValueOf<typeof s2c_player_mail_update>;

export const c2s_player_mail_read = record({ id: int64(1) });
export type c2s_player_mail_read = ValueOf<typeof c2s_player_mail_read>;

export const s2c_player_mail_read = record({ ret: int32(1) });
export type s2c_player_mail_read = ValueOf<typeof s2c_player_mail_read>;

export const c2s_player_mail_reward = record({
  id: int64(1), // 0, and present: every mail
});
export type c2s_player_mail_reward = ValueOf<typeof c2s_player_mail_reward>;

/**
 * The rewards are not split by mail. After a claim for every mail, this list does not tell which
 * ones paid out; a `status` of 3 on the mail does.
 */
export const s2c_player_mail_reward = record({ reward: list(1, t_reward) });
export type s2c_player_mail_reward = ValueOf<typeof s2c_player_mail_reward>;

/** Deletes every read mail. */
export const c2s_player_mail_delete = record({});
export type c2s_player_mail_delete = ValueOf<typeof c2s_player_mail_delete>;

/**
 * Does not name the deleted mails; ids to remove come in `del_list` of `s2c_player_mail_update`.
 */
export const s2c_player_mail_delete = record({ ret: int32(1) });
export type s2c_player_mail_delete = ValueOf<typeof s2c_player_mail_delete>;

// 11141 to 11143: wings; `type` 1 is the angel's pair, 2 the devil's.

export const t_wing = record({ type: int32(1), lv: int32(2) });
export type t_wing = ValueOf<typeof t_wing>;

export const c2s_wing_info = record({});
export type c2s_wing_info = ValueOf<typeof c2s_wing_info>;

export const s2c_wing_info = record({ list: list(1, t_wing) });
export type s2c_wing_info = ValueOf<typeof s2c_wing_info>;

/**
 * A wing has no id, so `type` is its key. No target level is sent.
 */
export const c2s_wing_lv_up = record({ type: int32(1) });
export type c2s_wing_lv_up = ValueOf<typeof c2s_wing_lv_up>;

/** The new level comes with the push. */
export const s2c_wing_lv_up = record({ ret: int32(1) });
export type s2c_wing_lv_up = ValueOf<typeof s2c_wing_lv_up>;

/**
 * An entry gives the level reached, not the step: `type` 2 with `lv` 7 puts the devil's pair at
 * level 7.
 */
export const s2c_wing_update = record({ update_list: list(1, t_wing) });
export type s2c_wing_update = ValueOf<typeof s2c_wing_update>;
