/*
 * Turns one table of messages into everything that depends on message ids: the types of requests
 * and replies, the two id maps and the encoders and decoders. The types are computed from the
 * literal rows, while the entries are built from the same rows once, when the module loads.
 * `install` then hands the client's half of each entry to a codec service. A new message therefore
 * needs one row, plus records under the names that the row implies.
 */
import type { RecordCodec } from "./codec";
import type { ValueOf } from "./fields";
import { records } from "./records";

/**
 * Every message of the game, and the only place in the code where a message id stands. "both": a request `c2s_<name>`
 * and its reply `s2c_<name>` under one id; "c2s": a request without reply; "s2c": a push of the server's own.
 */
const MESSAGES = [
  // pb_login
  [10001, "user_login", "both"],
  [10002, "player_list", "both"],
  [10003, "create_player", "both"],
  [10004, "start_game", "both"],
  [10005, "heartbeat", "both"],
  [10006, "reconnect", "both"],
  // pb_player
  [11001, "gm_code", "both"],
  [11003, "kick_player", "s2c"],
  [11021, "player_info", "both"],
  [11023, "player_lv_up", "both"],
  [11024, "player_sacrifice_up", "both"],
  [11026, "player_attr_update", "s2c"],
  [11027, "player_fight_update", "s2c"],
  [11028, "guide_trigger", "s2c"],
  [11029, "guide_finish", "c2s"],
  [11031, "resource_info", "both"],
  [11032, "resource_update", "s2c"],
  [11033, "ad_resource_reward", "both"],
  [11041, "redeem_code", "both"],
  [11045, "sys_ad_times_info", "both"],
  [11046, "sys_ad_times_update", "s2c"],
  [11051, "talent_info", "both"],
  [11052, "talent_add_point", "both"],
  [11053, "ad_talent_add_point", "both"],
  [11054, "talent_update", "s2c"],
  [11055, "talent_reset", "both"],
  [11057, "talent_skill_info", "both"],
  [11058, "equip_talent_skill", "both"],
  [11059, "equip_talent_replace_skill", "s2c"],
  [11061, "func_open_info", "both"],
  [11062, "func_open_update", "s2c"],
  [11071, "red_point_info", "s2c"],
  [11072, "red_point_update", "s2c"],
  [11090, "welfare_info", "both"],
  [11091, "welfare_reward", "both"],
  [11092, "welfare_update", "s2c"],
  [11110, "mine_rank_info", "both"],
  [11111, "mine_rank_update", "s2c"],
  [11112, "mine_rank_reward", "both"],
  [11113, "mine_rank_status_update", "s2c"],
  [11121, "privilege_info", "both"],
  [11122, "privilege_update", "s2c"],
  [11131, "player_mail_info", "both"],
  [11132, "player_mail_update", "s2c"],
  [11133, "player_mail_read", "both"],
  [11134, "player_mail_reward", "both"],
  [11135, "player_mail_delete", "both"],
  [11141, "wing_info", "both"],
  [11142, "wing_lv_up", "both"],
  [11143, "wing_update", "s2c"],
  // pb_item
  [12001, "item_info", "both"],
  [12002, "item_update", "s2c"],
  [12003, "use_item", "both"],
  [12021, "equip_info", "both"],
  [12022, "equip_update", "s2c"],
  [12023, "wear_or_take_off_equip", "both"],
  [12024, "equip_list_update", "s2c"],
  [12025, "one_click_decompose_equip", "both"],
  [12031, "gem_info", "both"],
  [12032, "one_click_inlay_gem", "both"],
  [12033, "one_click_take_off_gem", "both"],
  [12034, "inlay_gem", "both"],
  [12035, "take_off_gem", "both"],
  [12036, "gem_update", "s2c"],
  [12037, "gem_inlay_list_update", "s2c"],
  [12038, "compose_gem", "both"],
  [12039, "one_click_compose_gem", "both"],
  [12040, "ad_unlock_gem_inlay_pos", "both"],
  [12041, "gem_shop_info", "both"],
  [12042, "gem_shop_draw", "both"],
  [12051, "relics_info", "both"],
  [12052, "relics_update", "s2c"],
  [12053, "activate_relics", "both"],
  [12061, "equip_appearance_info", "both"],
  [12062, "equip_appearance_update", "s2c"],
  [12063, "equip_appearance_wear", "both"],
  [12064, "equip_appearance_clean", "both"],
  [12065, "equip_appearance_wear_list_update", "s2c"],
  [12066, "equip_appearance_reward", "both"],
  [12071, "equip_appearance_suit_info", "both"],
  [12072, "equip_appearance_suit_update", "s2c"],
  [12081, "rune_info", "both"],
  [12082, "rune_update", "s2c"],
  [12083, "rune_slot_update", "s2c"],
  [12084, "rune_bond_update", "s2c"],
  [12085, "rune_wear_or_take_off", "both"],
  [12086, "rune_compose", "both"],
  [12087, "rune_decompose", "both"],
  [12088, "rune_slot_strengthen", "both"],
  [12089, "rune_attr_list_update", "s2c"],
  // pb_activity
  [13001, "seven_day_sign_info", "both"],
  [13002, "seven_day_sign", "both"],
  [13003, "seven_day_ad_sign", "both"],
  [13004, "seven_day_sign_update", "s2c"],
  [13011, "battle_pass_info", "both"],
  [13012, "battle_pass_free_lv_up", "both"],
  [13013, "battle_pass_base_reward", "both"],
  [13014, "battle_pass_more_reward", "both"],
  [13015, "battle_pass_reward_update", "s2c"],
  [13016, "battle_pass_task_update", "s2c"],
  [13017, "battle_pass_task_reward", "both"],
  [13018, "battle_pass_lv_update", "s2c"],
  [13021, "ad_box_info", "both"],
  [13022, "ad_box_reward", "both"],
  [13023, "ad_box_update", "s2c"],
  [13031, "lucky_roulette_info", "both"],
  [13032, "lucky_roulette_draw", "both"],
  // pb_battle
  [14001, "enter_scene", "both"],
  [14002, "kill_monster", "both"],
  [14003, "pass_stage_id", "both"],
  [14004, "pass_waves_id", "c2s"],
  [14005, "fail_stage_id", "c2s"],
  [14006, "main_stage_info", "both"],
  [14007, "main_stage_reward", "both"],
  [14011, "dungeon_info", "both"],
  [14012, "dungeon_enter", "both"],
  [14013, "dungeon_pass_success", "both"],
  [14014, "dungeon_pass_fail", "both"],
  [14015, "dungeon_update", "s2c"],
  [14016, "dungeon_ad_total_times", "both"],
  [14021, "arena_info", "both"],
  [14022, "arena_rank_info", "both"],
  [14023, "arena_challenge", "both"],
  [14024, "arena_challenge_result", "both"],
  [14025, "arena_watch_ad_times", "both"],
  [14026, "arena_rank_update", "s2c"],
  [14027, "arena_times_update", "s2c"],
  [14028, "arena_peak_rank_info", "both"],
] as const satisfies readonly (readonly [id: number, name: string, dir: Direction])[];

/**
 * Changing the direction of a row changes more than a label. Going from "both" to "s2c" takes the
 * message out of `Requests` and `c2s_proto_id` and leaves it without an encoder.
 */
type Direction = "both" | "c2s" | "s2c";
/**
 * A union of the exact rows, such as `readonly [10005, "heartbeat", "both"]`. It keeps each id
 * tied to its name because the table is checked with `satisfies`; an annotation would widen the
 * rows to number and string.
 */
type Message = (typeof MESSAGES)[number];
/**
 * The pattern has to be `readonly`: the rows are readonly tuples, which do not match a mutable
 * one, and `Exclude` would then remove nothing. "both" and "c2s" remain.
 */
type Sent = Exclude<Message, readonly [number, string, "s2c"]>;
/**
 * The counterpart of `Sent`: "both" and "s2c" remain, so a "both" row belongs to the two unions.
 */
type Received = Exclude<Message, readonly [number, string, "c2s"]>;

/** The request record of each message id. */
export type Requests = { [M in Sent as M[0]]: ValueOf<(typeof records)[`c2s_${M[1]}`]> };
/** The reply or push record of each message id. */
export type Replies = { [M in Received as M[0]]: ValueOf<(typeof records)[`s2c_${M[1]}`]> };

/**
 * The result is backed by a plain `ArrayBuffer`, not by a shared one.
 */
export type Encode = (message: object) => Uint8Array<ArrayBuffer>;
export type Decode = (bytes: Uint8Array) => object;

/**
 * The optional fields come in pairs: `encode` exists exactly when `request` does, and `decode`
 * exactly when `reply` does. A "both" entry has all four.
 */
interface ProtoEntry {
  /**
   * Without a prefix, as in "heartbeat"; the prefixes are added where records and id maps are
   * built.
   */
  readonly name: string;
  /**
   * One number for both ways of a "both" message, so the id alone does not tell a request from its
   * reply.
   */
  readonly id: number;
  readonly dir: Direction;
  /** Absent for a push. */
  readonly request?: RecordCodec;
  /** Absent for a request without reply. */
  readonly reply?: RecordCodec;
  /** The client's side of `request`. */
  readonly encode?: Encode;
  /** The client's side of `reply`. */
  readonly decode?: Decode;
}

/**
 * Keeps the order of the table. The row of 10005 finds `c2s_heartbeat` and `s2c_heartbeat` among
 * the records and yields an entry that can encode the one and decode the other.
 */
export const PROTO_ENTRIES: readonly ProtoEntry[] = MESSAGES.map(([id, name, dir]) => {
  // A push such as 11026 has no request, so no `c2s_` record is looked up for it. The annotation
  // widens the exact codec to `RecordCodec`, which lets one `encode` signature fit all rows.
  const request: RecordCodec | undefined = dir === "s2c" ? undefined : records[`c2s_${name}`];
  // A request without reply, such as 11029, skips the lookup of an `s2c_` record in the same way.
  const reply: RecordCodec | undefined = dir === "c2s" ? undefined : records[`s2c_${name}`];
  // Spreading undefined adds nothing, so a missing side leaves its keys out altogether instead of
  // setting them to undefined. The arrows call through the codec object, which keeps `this` intact
  // for its methods.
  return {
    name,
    id,
    dir,
    ...(request && { request, encode: (message) => request.encode(message as Record<string, unknown>) }),
    ...(reply && { reply, decode: (bytes) => reply.decode(bytes) }),
  };
});

/**
 * The prefix serves as the direction to keep and as the start of the key, and "both" passes for
 * either. So `idsOf("c2s")` holds `c2s_guide_finish: 11029` but nothing for `kick_player`, which
 * is a push. `Object.fromEntries` forgets the literal names and ids; the casts below restore them
 * unchecked, so this filter has to agree with `Sent` and `Received`. If two rows had one name, the
 * later id would win.
 */
const idsOf = (prefix: "c2s" | "s2c") =>
  Object.fromEntries(
    PROTO_ENTRIES.filter(({ dir }) => dir === "both" || dir === prefix).map(({ name, id }) => [
      `${prefix}_${name}`,
      id,
    ]),
  );

/** The id of every request: `c2s_proto_id.c2s_heartbeat`. */
export const c2s_proto_id = idsOf("c2s") as { readonly [M in Sent as `c2s_${M[1]}`]: M[0] };
/** The id of every reply and push: `s2c_proto_id.s2c_heartbeat`. */
export const s2c_proto_id = idsOf("s2c") as { readonly [M in Received as `s2c_${M[1]}`]: M[0] };

/** Fills a codec service with the client's side of every message. */
export const ProtoRegistry = {
  // Asks for the two methods by shape, so any object that has them will do.
  install(service: {
    registerEncode(protoId: number, encode: Encode): void;
    registerDecode(protoId: number, decode: Decode): void;
  }): void {
    // A "both" message registers twice under its one id, once for each way; a push registers just
    // a decoder and a "c2s" message just an encoder.
    for (const { id, encode, decode } of PROTO_ENTRIES) {
      if (encode) service.registerEncode(id, encode);
      if (decode) service.registerDecode(id, decode);
    }
  },

  // Counts messages, not registrations: a "both" row counts once although `install` makes two
  // calls for it.
  size: (): number => PROTO_ENTRIES.length,
};
