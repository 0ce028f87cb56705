import { float, int32, int64, record, string, uint32, type ValueOf } from "./fields";

// What travels to the server in the frame-sync mode. These records have no message id and no envelope.

export const c2l_login_req = record({
  role_id: string(1),
  role_name: string(2),
  game_id: string(3),
  area_id: int32(4),
  server_id: int32(5),
});
export type c2l_login_req = ValueOf<typeof c2l_login_req>;

export const c2s_player_input = record({
  tick: uint32(1),
  op_type: string(2),
  dir_x: float(3),
  dir_y: float(4),
  client_time_ms: int64(5),
});
export type c2s_player_input = ValueOf<typeof c2s_player_input>;

export const c2s_ping = record({ client_time_ms: int64(1) });
export type c2s_ping = ValueOf<typeof c2s_ping>;
