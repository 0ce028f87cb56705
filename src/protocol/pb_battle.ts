import { int32, int32List, int64, list, one, record, string, type ValueOf } from "./fields";
import { t_attr, t_reward } from "./pb_common";

/** A hero as the server describes it for one battle: the player's own or an arena opponent. */
export const t_scene_obj = record({
  id: int64(1),
  name: string(2),
  base_hero_id: int32(3),
  attr_list: list(4, t_attr),
  skill_list: int32List(5), // empty or absent: the skills of the hero's table row
  lv: int32(6),
  // The looks. One of the two present, even empty, means exactly these; both absent means the player's current look.
  equip_appearance_ids: int32List(7),
  equip_base_ids: int32List(8),
});
export type t_scene_obj = ValueOf<typeof t_scene_obj>;

// 14001 to 14007: the main stages.

export const c2s_enter_scene = record({});
export type c2s_enter_scene = ValueOf<typeof c2s_enter_scene>;

export const s2c_enter_scene = record({
  obj_list: list(1, t_scene_obj), // the first is the player's hero; the others are not read
  main_stage_id: int32(2), // of this battle only
  chase_monster_id: int32(3), // 0 or absent: no chase after the last wave
  enter_times: int32(4),
  chase_kill_num: int32(5),
});
export type s2c_enter_scene = ValueOf<typeof s2c_enter_scene>;

/** Kills and their replies are paired by their order alone. */
export const c2s_kill_monster = record({ base_monster_id: int32(1) });
export type c2s_kill_monster = ValueOf<typeof c2s_kill_monster>;

export const s2c_kill_monster = record({ list: list(1, t_reward) });
export type s2c_kill_monster = ValueOf<typeof s2c_kill_monster>;

export const c2s_pass_stage_id = record({});
export type c2s_pass_stage_id = ValueOf<typeof c2s_pass_stage_id>;

export const s2c_pass_stage_id = record({
  stage_id: int32(1), // the next stage to fight
});
export type s2c_pass_stage_id = ValueOf<typeof s2c_pass_stage_id>;

/** Has no reply. */
export const c2s_pass_waves_id = record({ base_id: int32(1) });
export type c2s_pass_waves_id = ValueOf<typeof c2s_pass_waves_id>;

/** Has no reply. */
export const c2s_fail_stage_id = record({});
export type c2s_fail_stage_id = ValueOf<typeof c2s_fail_stage_id>;

export const c2s_main_stage_info = record({});
export type c2s_main_stage_info = ValueOf<typeof c2s_main_stage_info>;

export const s2c_main_stage_info = record({
  stage_id: int32(1), // the next stage to fight
  reward_base_id: int32(2), // the highest stage whose reward is claimed
});
export type s2c_main_stage_info = ValueOf<typeof s2c_main_stage_info>;

export const c2s_main_stage_reward = record({});
export type c2s_main_stage_reward = ValueOf<typeof c2s_main_stage_reward>;

export const s2c_main_stage_reward = record({ reward_base_id: int32(1), list: list(2, t_reward) });
export type s2c_main_stage_reward = ValueOf<typeof s2c_main_stage_reward>;

// 14011 to 14016: the dungeons.

export const t_dungeon = record({
  type: int32(1),
  base_id: int32(2), // levels: the next one to enter; layers: the highest unlocked
  times: int32(3), // used today
  total_times: int32(4), // allowed today
});
export type t_dungeon = ValueOf<typeof t_dungeon>;

export const t_dungeon_monster = record({
  id: int64(1),
  base_id: int32(2),
  waves_id: int32(3),
  hp: int32(4),
  attr_list: list(5, t_attr), // not empty: in place of everything that the tables give the monster
});
export type t_dungeon_monster = ValueOf<typeof t_dungeon_monster>;

export const c2s_dungeon_info = record({});
export type c2s_dungeon_info = ValueOf<typeof c2s_dungeon_info>;

export const s2c_dungeon_info = record({ info: list(1, t_dungeon) });
export type s2c_dungeon_info = ValueOf<typeof s2c_dungeon_info>;

export const c2s_dungeon_enter = record({ type: int32(1), base_id: int32(2) });
export type c2s_dungeon_enter = ValueOf<typeof c2s_dungeon_enter>;

export const s2c_dungeon_enter = record({
  obj_list: list(1, t_scene_obj),
  monster_list: list(2, t_dungeon_monster), // what an earlier, lost run left alive
});
export type s2c_dungeon_enter = ValueOf<typeof s2c_dungeon_enter>;

export const c2s_dungeon_pass_success = record({ type: int32(1), base_id: int32(2) });
export type c2s_dungeon_pass_success = ValueOf<typeof c2s_dungeon_pass_success>;

export const s2c_dungeon_pass_success = record({ ret: int32(1) });
export type s2c_dungeon_pass_success = ValueOf<typeof s2c_dungeon_pass_success>;

export const c2s_dungeon_pass_fail = record({
  type: int32(1),
  base_id: int32(2),
  monster_list: list(3, t_dungeon_monster), // still alive
});
export type c2s_dungeon_pass_fail = ValueOf<typeof c2s_dungeon_pass_fail>;

export const s2c_dungeon_pass_fail = record({ ret: int32(1) });
export type s2c_dungeon_pass_fail = ValueOf<typeof s2c_dungeon_pass_fail>;

export const s2c_dungeon_update = record({
  update: one(1, t_dungeon), // replaces the whole entry of its type
});
export type s2c_dungeon_update = ValueOf<typeof s2c_dungeon_update>;

export const c2s_dungeon_ad_total_times = record({ type: int32(1) });
export type c2s_dungeon_ad_total_times = ValueOf<typeof c2s_dungeon_ad_total_times>;

export const s2c_dungeon_ad_total_times = record({ ret: int32(1) });
export type s2c_dungeon_ad_total_times = ValueOf<typeof s2c_dungeon_ad_total_times>;

// 14021 to 14028: the arena.

export const t_arena_info = record({
  area_id: int32(1),
  rank: int32(2),
  total_times: int32(3),
  times: int32(4), // left, where a dungeon's are used
});
export type t_arena_info = ValueOf<typeof t_arena_info>;

export const t_arena_rank_elem = record({
  rank: int32(1),
  id: int64(2),
  name: string(3),
  fight: int64(4),
  equip_appearance_ids: int32List(5),
  equip_base_ids: int32List(6),
});
export type t_arena_rank_elem = ValueOf<typeof t_arena_rank_elem>;

export const c2s_arena_info = record({});
export type c2s_arena_info = ValueOf<typeof c2s_arena_info>;

export const s2c_arena_info = record({
  info: one(1, t_arena_info),
  daily_timestamp: int32(2),
  week_timestamp: int32(3),
});
export type s2c_arena_info = ValueOf<typeof s2c_arena_info>;

export const c2s_arena_rank_info = record({});
export type c2s_arena_rank_info = ValueOf<typeof c2s_arena_rank_info>;

export const s2c_arena_rank_info = record({ list: list(1, t_arena_rank_elem) });
export type s2c_arena_rank_info = ValueOf<typeof s2c_arena_rank_info>;

export const c2s_arena_challenge = record({
  target_id: int64(1), // the `id` of the chosen row, as it came
});
export type c2s_arena_challenge = ValueOf<typeof c2s_arena_challenge>;

export const s2c_arena_challenge = record({ self: one(1, t_scene_obj), target: one(2, t_scene_obj) });
export type s2c_arena_challenge = ValueOf<typeof s2c_arena_challenge>;

export const c2s_arena_challenge_result = record({
  result: int32(1), // 1 won; 2 lost or out of time
});
export type c2s_arena_challenge_result = ValueOf<typeof c2s_arena_challenge_result>;

export const s2c_arena_challenge_result = record({
  ret: int32(1),
  result: int32(2), // 1 won; anything else, or absent, lost
  reward_list: list(3, t_reward),
});
export type s2c_arena_challenge_result = ValueOf<typeof s2c_arena_challenge_result>;

export const c2s_arena_watch_ad_times = record({});
export type c2s_arena_watch_ad_times = ValueOf<typeof c2s_arena_watch_ad_times>;

export const s2c_arena_watch_ad_times = record({ ret: int32(1) });
export type s2c_arena_watch_ad_times = ValueOf<typeof s2c_arena_watch_ad_times>;

export const s2c_arena_rank_update = record({
  update_list: list(1, t_arena_rank_elem), // the whole ranking, in place of the one before
});
export type s2c_arena_rank_update = ValueOf<typeof s2c_arena_rank_update>;

/** An absent field leaves the held value as it is. */
export const s2c_arena_times_update = record({ total_times: int32(1), times: int32(2) });
export type s2c_arena_times_update = ValueOf<typeof s2c_arena_times_update>;

export const c2s_arena_peak_rank_info = record({});
export type c2s_arena_peak_rank_info = ValueOf<typeof c2s_arena_peak_rank_info>;

export const s2c_arena_peak_rank_info = record({ peak_list: list(1, t_arena_rank_elem) });
export type s2c_arena_peak_rank_info = ValueOf<typeof s2c_arena_peak_rank_info>;
