/*
 * Gathers the exports of eight modules into one lookup by name and derives the type of valid names
 * from it. If two modules exported the same name, the later spread would win.
 */
import * as ClientProto from "./ClientProto";
import * as pb_activity from "./pb_activity";
import * as pb_battle from "./pb_battle";
import * as pb_common from "./pb_common";
import * as pb_item from "./pb_item";
import * as pb_login from "./pb_login";
import * as pb_player from "./pb_player";
import * as ServerProto from "./ServerProto";

/** Every record's object under the record's name. */
export const records = {
  ...pb_common,
  ...pb_login,
  ...pb_player,
  ...pb_item,
  ...pb_activity,
  ...pb_battle,
  ...ClientProto,
  ...ServerProto,
};

export type RecordName = keyof typeof records;
