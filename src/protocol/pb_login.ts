import { int32, int64, list, one, record, string, type ValueOf } from "./fields";

// 10001 to 10006: from the credential to a running game, and back into it after a lost connection.

export const dev_login = record({ account: string(1) });
export type dev_login = ValueOf<typeof dev_login>;

export const douyin_login = record({ code: string(1) });
export type douyin_login = ValueOf<typeof douyin_login>;

export const taptap_login = record({
  kid: string(1),
  mac_key: string(2),
  token_type: string(3),
  mac_algorithm: string(4),
});
export type taptap_login = ValueOf<typeof taptap_login>;

export const wx_login = record({ code: string(1) });
export type wx_login = ValueOf<typeof wx_login>;

/** Exactly one of the four credentials is present. */
export const c2s_user_login = record({
  channel_id: int32(1),
  app_id: string(2),
  dev: one(10, dev_login),
  douyin: one(11, douyin_login),
  taptap: one(12, taptap_login),
  wx: one(13, wx_login),
});
export type c2s_user_login = ValueOf<typeof c2s_user_login>;

/** Here and in the other replies of this file only a `ret` of 1 is success; absent is a refusal. */
export const s2c_user_login = record({ ret: int32(1) });
export type s2c_user_login = ValueOf<typeof s2c_user_login>;

export const t_brief_player_info = record({
  id: int64(1), // goes back to the server as it came, never through a number
  name: string(2),
  cli_pos: int32(3),
  base_hero_id: int32(4),
});
export type t_brief_player_info = ValueOf<typeof t_brief_player_info>;

export const c2s_player_list = record({});
export type c2s_player_list = ValueOf<typeof c2s_player_list>;

export const s2c_player_list = record({ list: list(1, t_brief_player_info) });
export type s2c_player_list = ValueOf<typeof s2c_player_list>;

export const c2s_create_player = record({ name: string(1), base_hero_id: int32(2) });
export type c2s_create_player = ValueOf<typeof c2s_create_player>;

export const s2c_create_player = record({
  player: one(1, t_brief_player_info), // absent: not created
});
export type s2c_create_player = ValueOf<typeof s2c_create_player>;

export const c2s_start_game = record({ player_id: int64(1) });
export type c2s_start_game = ValueOf<typeof c2s_start_game>;

export const s2c_start_game = record({
  ret: int32(1),
  reconnect_token: string(2), // blank: the token held before stays good
});
export type s2c_start_game = ValueOf<typeof s2c_start_game>;

export const c2s_heartbeat = record({});
export type c2s_heartbeat = ValueOf<typeof c2s_heartbeat>;

export const s2c_heartbeat = record({ timestamp_ms: int64(1) });
export type s2c_heartbeat = ValueOf<typeof s2c_heartbeat>;

export const c2s_reconnect = record({ player_id: int64(1), reconnect_token: string(2) });
export type c2s_reconnect = ValueOf<typeof c2s_reconnect>;

export const s2c_reconnect = record({ ret: int32(1), reconnect_token: string(2) });
export type s2c_reconnect = ValueOf<typeof s2c_reconnect>;
