import { bytes, int32, int64, record, type ValueOf } from "./fields";

/** The envelope: one frame of the socket holds exactly one. */
export const PB_MESSAGE = record({
  cmd: int32(1), // the id of the message in `data`
  data: bytes(2),
  error_code: int32(3), // above 0: the row of `base_server_error_code` that says why the request was refused
  timestamp_ms: int64(4),
});
export type PB_MESSAGE = ValueOf<typeof PB_MESSAGE>;

export const t_attr = record({
  id: int32(1),
  val: int64(2), // flat or in ten-thousandths, as the attribute defines
});
export type t_attr = ValueOf<typeof t_attr>;

export const t_resource = record({ id: int32(1), num: int64(2) });
export type t_resource = ValueOf<typeof t_resource>;

export const t_reward = record({
  base_id: int32(1), // what it is follows from the range of the id
  num: int32(2),
  quality: int32(3), // present: shown in place of the table's
  lv: int32(4), // present: shown in place of the table's
});
export type t_reward = ValueOf<typeof t_reward>;

export const t_player_equip = record({
  pos: int32(1),
  id: int64(2), // the piece in the bag
});
export type t_player_equip = ValueOf<typeof t_player_equip>;
