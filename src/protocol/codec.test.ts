/*
 * Checks the record codec against literal wire bytes, written as hex so that an expectation can be
 * followed by hand. Three tables drive it: pairs that must hold in both directions, byte sequences
 * that are decoded only, and malformed frames that must throw. The tests after them cover what the
 * tables can't: field names at compile time, and the writer that successive `encode` calls share.
 * That writer is module state in the codec, so the order of calls matters inside the last two
 * tests.
 */
import { expect, test } from "vitest";
import { Long, numberToLong, type RecordCodec, type RecordName, records } from ".";

const long = numberToLong;
/**
 * Spaces don't match `\w\w`, so "0a 1f" gives 10 and 31; a text without pairs makes `match` return
 * null, hence the empty list. The arrow passes `byte` alone, because `Uint8Array.from` also hands
 * over the index, which `parseInt` would take as its radix.
 */
const bytesOf = (hex: string) => Uint8Array.from(hex.match(/\w\w/g) ?? [], (byte) => Number.parseInt(byte, 16));
/**
 * Pads to two lower-case digits with single spaces, so 5 becomes "05". The hex in `PAIRS` has to
 * be spelled the same way, since it is compared as text.
 */
const hexOf = (bytes: Uint8Array) => Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0")).join(" ");

/**
 * Widens one record's codec to the general type, so that table rows of different records fit one
 * test body. This gives up the check of field names, which is why the later tests use `records`
 * directly.
 */
const codecOf = (name: RecordName): RecordCodec => records[name];

/**
 * A negative int32 travels sign-extended to 64 bits: nine bytes carry seven bits each, 63 in all,
 * and the tenth carries the last one. Where a length is expected, the low 32 bits count, which
 * makes it 4294967295.
 */
const MINUS_ONE = "ff ff ff ff ff ff ff ff ff 01";

/** Both ways: the record gives these bytes, and they give the record. */
const PAIRS: [name: RecordName, value: Record<string, unknown>, hex: string][] = [
  ["PB_MESSAGE", { cmd: 10005, data: new Uint8Array(), error_code: 0 }, "08 95 4e 12 00 18 00"],
  [
    "PB_MESSAGE",
    { cmd: 10003, data: bytesOf("0a 02 32 32 10 e9 07"), error_code: 0 },
    "08 93 4e 12 07 0a 02 32 32 10 e9 07 18 00",
  ],
  ["c2s_create_player", { name: "22", base_hero_id: 1001 }, "0a 02 32 32 10 e9 07"],
  ["c2s_user_login", { channel_id: 1, app_id: "dev", dev: { account: "a" } }, "08 01 12 03 64 65 76 52 03 0a 01 61"],
  ["c2s_heartbeat", {}, ""],

  ["c2s_player_lv_up", {}, ""],
  ["c2s_player_lv_up", { type: 0 }, "08 00"],
  ["c2s_player_lv_up", { type: -1 }, `08 ${MINUS_ONE}`],
  ["c2s_gm_code", { code: "", arg_list: [""] }, "0a 00 12 00"],
  ["s2c_talent_skill_info", { skill_list: [1, 300] }, "0a 03 01 ac 02"],
  ["s2c_talent_skill_info", { skill_list: [] }, "0a 00"],
  ["s2c_sys_ad_times_update", { update: { base_id: 4, times: 0 }, ad_total_times: 12 }, "0a 04 08 04 10 00 10 0c"],
  ["c2s_player_mail_reward", { id: long(0) }, "08 00"],
  ["c2s_player_mail_read", { id: long(2 ** 32 + 1) }, "08 81 80 80 80 10"],
  ["c2s_player_mail_read", { id: Long.MIN_VALUE }, "08 80 80 80 80 80 80 80 80 80 01"],
  ["t_wing", { type: 1, lv: 0 }, "08 01 10 00"],

  ["c2s_use_item", { id: long(7), num: 1 }, "08 07 18 01"],
  ["c2s_wear_or_take_off_equip", { id: long(2 ** 32 + 5), action_type: 2 }, "08 85 80 80 80 10 10 02"],
  ["s2c_equip_update", { del_ids: [5, 6] }, "1a 02 05 06"],
  ["s2c_item_update", { del_ids: [long(2 ** 40)] }, "1a 06 80 80 80 80 80 20"],
  ["s2c_one_click_decompose_equip", { reward_list: [{ base_id: 1, num: 50 }] }, "1a 04 08 01 10 32"],
  ["c2s_inlay_gem", { pos_type: 1, index: 2, base_id: 300001 }, "08 01 10 02 18 e1 a7 12"],
  [
    "s2c_gem_info",
    { list: [{ base_id: 300001, num: 2 }], inlay_list: [{ pos_type: 1, index: 1, unlock: 1 }] },
    "0a 06 08 e1 a7 12 10 02 12 06 08 01 10 01 20 01",
  ],
  ["s2c_compose_gem", { ret: 1, list: [{ base_id: 300002, num: 1 }] }, "08 01 12 06 08 e2 a7 12 10 01"],
  [
    "s2c_gem_shop_info",
    { lv: 3, exp: 12, free_three_times: 1, free_three_timestamp: 300 },
    "08 03 10 0c 18 01 20 ac 02",
  ],
  ["t_relics", { base_id: 400001, activate_state: 2 }, "08 81 b5 18 10 02"],
  ["c2s_equip_appearance_wear", { base_id: [501011, 502011] }, "0a 06 93 ca 1e fb d1 1e"],
  [
    "c2s_rune_wear_or_take_off",
    { slot_id: 3, rune_id: long(2 ** 40), action_type: 1 },
    "08 03 10 80 80 80 80 80 20 18 01",
  ],
  ["c2s_rune_decompose", { rune_ids: [long(7), long(2 ** 33)] }, "0a 06 07 80 80 80 80 20"],
  ["t_rune_slot", { slot_id: 3, unlock: 1, lv: 2, rune_id: long(2 ** 40) }, "08 03 10 01 18 02 20 80 80 80 80 80 20"],

  ["c2s_seven_day_sign", { base_id: 300 }, "08 ac 02"],
  ["s2c_seven_day_sign", { reward_list: [{ base_id: 110003, num: 2 }] }, "1a 06 08 b3 db 06 10 02"],
  ["c2s_lucky_roulette_draw", { times: 10 }, "08 0a"],

  [
    "t_scene_obj",
    { id: long(2 ** 32 + 7), name: "Player", base_hero_id: 1001, skill_list: [1, 300] },
    "08 87 80 80 80 10 12 06 50 6c 61 79 65 72 18 e9 07 2a 03 01 ac 02",
  ],
  ["t_scene_obj", { equip_base_ids: [] }, "42 00"],
  ["c2s_kill_monster", { base_monster_id: 301 }, "08 ad 02"],
  [
    "s2c_dungeon_update",
    { update: { type: 2, base_id: 12, times: 1, total_times: 3 } },
    "0a 08 08 02 10 0c 18 01 20 03",
  ],
  [
    "c2s_dungeon_pass_fail",
    {
      type: 1,
      base_id: 12,
      monster_list: [{ id: long(7), base_id: 301, waves_id: 25, hp: 900, attr_list: [{ id: 3, val: long(900) }] }],
    },
    "08 01 10 0c 1a 11 08 07 10 ad 02 18 19 20 84 07 2a 05 08 03 10 84 07",
  ],
  ["c2s_arena_challenge", { target_id: long(1001) }, "08 e9 07"],
  [
    "s2c_arena_rank_info",
    {
      list: [
        {
          rank: 1,
          id: long(1001),
          name: "abc",
          fight: long(5000),
          equip_appearance_ids: [],
          equip_base_ids: [201, 202],
        },
      ],
    },
    "0a 15 08 01 10 e9 07 1a 03 61 62 63 20 88 27 2a 00 32 04 c9 01 ca 01",
  ],

  ["c2s_player_input", { tick: 5, op_type: "stop" }, "08 05 12 04 73 74 6f 70"],
  ["l2c_login_ack", { error_code: 2 ** 32 - 1 }, "08 ff ff ff ff 0f"],
  ["player_snapshot", { pos_x: 1.5 }, "15 00 00 c0 3f"],
  ["player_snapshot", { hp: -1 }, `30 ${MINUS_ONE}`],
];

// To follow a row: `skill_list: [1, 300]` under field number 1 starts with the tag 1 << 3 | 2 =
// 0a, then the length 03, then 01, then 300 as ac 02, which is 44 + 2 * 128.
test.each(PAIRS)("%s %o is %s on the wire", (name, value, hex) => {
  expect(hexOf(codecOf(name).encode(value))).toBe(hex);
  // Strict equality tells an absent field from one that holds undefined, and compares types too. A
  // decoder that filled in defaults would fail here, and so would one whose 64-bit values came
  // from another `Long` class.
  expect(codecOf(name).decode(bytesOf(hex))).toStrictEqual(value);
});

/** What only another writer would send. */
const READINGS: [why: string, name: RecordName, hex: string, value: object][] = [
  ["the low 32 bits of an int32 count", "c2s_player_lv_up", "08 ff ff ff ff 0f", { type: -1 }],
  ["the same in a list", "s2c_equip_update", "18 80 80 80 80 08", { del_ids: [-(2 ** 31)] }],
  ["single numbers make a list", "t_arena_rank_elem", "30 c9 01 30 ca 01", { equip_base_ids: [201, 202] }],
  ["packed and single numbers mix", "t_scene_obj", "28 01 2a 02 02 03 28 04", { skill_list: [1, 2, 3, 4] }],
  ["the same with 64 bits", "s2c_item_update", "18 05 1a 01 06 18 07", { del_ids: [long(5), long(6), long(7)] }],
  [
    "unknown fields are passed over",
    "t_wing",
    "48 81 01 49 01 02 03 04 05 06 07 08 4a 02 10 09 4d 01 02 03 04 10 03",
    { lv: 3 },
  ],
  ["a missing field number too", "s2c_one_click_decompose_equip", "0a 04 08 01 10 32", {}],
  ["the last number counts", "t_wing", "10 01 10 02", { lv: 2 }],
  [
    "the last nested record replaces the first",
    "s2c_dungeon_update",
    "0a 02 08 01 0a 02 10 05",
    { update: { base_id: 5 } },
  ],
  ["field number 0 ends the record", "t_wing", "08 01 00 10 02", { type: 1 }],
  [
    "and only the nested one: its parent goes on right behind that tag",
    "s2c_sys_ad_times_update",
    "0a 03 08 04 00 10 0c",
    { update: { base_id: 4 }, ad_total_times: 12 },
  ],
];

// Decoding alone is checked, because `encode` would give other bytes for these values: it packs
// `[201, 202]` behind one tag, for instance, where the row repeats the tag 30. In the row of
// unknown fields, 48, 49, 4a and 4d are field number 9 with the wire types 0, 1, 2 and 5, each
// passed over by its own rule before 10 03 sets `lv`.
test.each(READINGS)("%s", (_, name, hex, value) => {
  expect(codecOf(name).decode(bytesOf(hex))).toStrictEqual(value);
});

// Nested lengths are held against the enclosing record, not the whole frame. In 1a 04 2a 04 08 01
// 10 02 10 03 the inner record claims four bytes; the frame has them, but its parent ends after
// two.
test.each([
  ["ends inside a number", "t_wing", "08 81"],
  ["has a number of eleven bytes", "t_wing", "08 81 80 80 80 80 80 80 80 80 80 00"],
  ["ends inside a text", "c2s_create_player", "0a 05 61"],
  ["holds a nested record longer than itself", "s2c_dungeon_update", "0a 05 08 01"],
  ["holds a nested record longer than the one around it", "c2s_dungeon_pass_fail", "1a 04 2a 04 08 01 10 02 10 03"],
  ["lets a number run out of its nested record", "s2c_sys_ad_times_update", "0a 02 08 81 01"],
  ["holds a list longer than itself", "s2c_talent_skill_info", "0a 05 01"],
  ["has a negative length", "s2c_dungeon_update", `0a ${MINUS_ONE}`],
  ["has a negative length to pass over", "t_wing", `4a ${MINUS_ONE}`],
  ["opens a group", "t_wing", "4b 08 01 4c"],
] as [string, RecordName, string][])("a frame that %s fails", (_, name, hex) => {
  expect(() => codecOf(name).decode(bytesOf(hex))).toThrow();
});

// The directives fail the type check as soon as the line below them compiles. At run time `encode`
// walks the field table and never looks at other keys, so `count` is dropped and 08 07 for `id`
// remains.
test("a wrong field name doesn't compile, and would write nothing", () => {
  // @ts-expect-error the field is `num`
  expect(records.c2s_use_item.encode({ id: long(7), count: 1 })).toHaveLength(2);
  // @ts-expect-error the request has no field
  expect(records.c2s_item_info.encode({ id: long(7) })).toHaveLength(0);
});

test("encoded bytes are the caller's own", () => {
  // Has to be held across the second `encode`, which writes into the same reused buffer; a result
  // that was a view on it would then read 18 02.
  const first = records.c2s_use_item.encode({ num: 1 });
  records.c2s_use_item.encode({ num: 2 });
  expect(hexOf(first)).toBe("18 01");
  // A view on a larger buffer would pass the comparison above, but whoever hands on `.buffer`
  // would pass along the rest of it.
  expect(first.buffer.byteLength).toBe(2);
});

test("a record that can't be encoded leaves no trace in the next one", () => {
  // The null `val` is skipped like an absent field. The null element is what throws, when its
  // first field is looked up, and by then the writer already holds the first element and an open
  // nested record.
  const broken = { attr_list: [{ id: 1, val: null as unknown as Long }, null as never] };
  expect(() => records.s2c_player_attr_update.encode(broken)).toThrow();
  // Another record on purpose: the idle writer is shared by all codecs, so leftovers of the failed
  // call would show up in front of 10 01.
  expect(hexOf(records.t_wing.encode({ lv: 1 }))).toBe("10 01");
});
