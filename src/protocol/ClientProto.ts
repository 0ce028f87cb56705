/*
 * Describes the records a client receives in frame-sync mode, each as a `record` value together
 * with a type derived from it. Numbers within a record are unique and start at 1, and the names of
 * the fields are what the derived type exposes.
 */
import { float, int32, int64, list, record, string, uint32, type ValueOf } from "./fields";

// What travels to the client in the frame-sync mode. These records have no message id and no envelope.

export const l2c_login_ack = record({ error_code: uint32(1), error_msg: string(2) });
/**
 * Shares its name with the value, so one import gives both, and a changed field changes the type
 * with it.
 */
export type l2c_login_ack = ValueOf<typeof l2c_login_ack>;

export const player_snapshot = record({
  client_id: string(1),
  pos_x: float(2),
  pos_y: float(3),
  vel_x: float(4),
  vel_y: float(5),
  hp: int32(6),
  hp_max: int32(7),
  anim_state: string(8),
});
export type player_snapshot = ValueOf<typeof player_snapshot>;

/**
 * `player_snapshot` must stand above this, because `list` reads it while the module loads.
 */
export const s2c_game_tick = record({
  server_tick: uint32(1),
  server_time_ms: int64(2),
  ack_input_tick: uint32(3),
  players: list(4, player_snapshot),
});
export type s2c_game_tick = ValueOf<typeof s2c_game_tick>;

/**
 * Carries the client's time beside the server's time and tick.
 */
export const s2c_pong = record({ client_time_ms: int64(1), server_time_ms: int64(2), server_tick: uint32(3) });
export type s2c_pong = ValueOf<typeof s2c_pong>;

export const s2c_player_join = record({
  client_id: string(1),
  hero_id: uint32(2),
  player_name: string(3),
  pos_x: float(4),
  pos_y: float(5),
});
export type s2c_player_join = ValueOf<typeof s2c_player_join>;

export const s2c_player_leave = record({ client_id: string(1) });
export type s2c_player_leave = ValueOf<typeof s2c_player_leave>;
