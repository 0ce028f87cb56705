import { isDeepStrictEqual } from "node:util";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { BattleRewardCollector, ECSManager } from "#battle/driver";
import { DropItemSpawner } from "#battle/stage";
import { AudioService, PlayerPrefService, TableReaderService } from "#data";
import {
  Context,
  ErrorService,
  EventTrigger,
  GameEvent,
  LoggerService,
  ToastService,
  type UIKey,
  ViewService,
} from "#framework";
import { HeartbeatService, ProtobufService, WebSocketService } from "#net";
import { SdkService } from "#platform";
import { Long, PB_MESSAGE, PROTO_ENTRIES, type records } from "#protocol";
import { standIn } from "#test/standIn";
import { Launcher } from "../Launcher";
import { LoginModel } from "../login/LoginModel";

/**
 * Message names without their prefix: `s2c_user_login` gives `user_login`, and names without
 * `s2c_` drop out. A misspelt name in `TABLE` or `FAILURES` is therefore a type error.
 */
type Reply = keyof typeof records extends infer Name ? (Name extends `s2c_${infer Rest}` ? Rest : never) : never;

const reward = { base_id: 2, num: 5 };
const rewards = [reward];
/**
 * The trace line of the reward popup. It holds the last part of the screen's path, which need not
 * match its key: `GemShopDrawResultView` appears as `GemShopDrawResult`.
 */
const POPUP = `open GemShopDrawResult ${JSON.stringify({ drawResult: rewards })}`;
const equip = { id: Long.fromNumber(7), base_id: 1001 };

/**
 * What each message leads to, in order: events with their payload ("=" for the whole record), requests, screens, toasts
 * and sounds.
 */
const TABLE: [message: Reply, record: object, ...effects: string[]][] = [
  ["user_login", { ret: 1 }, "LoginSuccess"],
  ["user_login", { ret: 2 }, "session failRecover 重连失败，请点击重试"],
  ["user_login", {}, "session failRecover 重连失败，请点击重试"],
  ["player_list", {}, 'send create_player {"name":"22","base_hero_id":1001}'],
  [
    "player_list",
    { list: [{ id: Long.fromString("9007199254740993") }, { id: Long.ONE }] },
    "sdk 9007199254740993",
    "session updateLastPlayerId 9007199254740993",
    'send start_game {"player_id":"9007199254740993"}',
  ],
  ["player_list", { list: [{}] }, "sdk ", "session updateLastPlayerId ", "send start_game {}"],
  ["create_player", {}],
  [
    "create_player",
    { player: { id: Long.fromNumber(5) } },
    "session updateLastPlayerId 5",
    "sdk 5",
    "CreatRoleSuccess",
    "session updateLastPlayerId 5",
    'send start_game {"player_id":"5"}',
  ],
  ["start_game", { ret: 0 }, "session failRecover 重连失败，请点击重试"],
  [
    "start_game",
    { ret: 1, reconnect_token: "t" },
    "session updateReconnectToken t",
    "close LoginView",
    "close SeletServerView",
    "open MainUI",
    "session onStartGameSuccess ",
    "send player_info {}",
    "heartbeat start",
  ],
  ["heartbeat", { timestamp_ms: Long.fromNumber(9) }, "heartbeat 9"],
  [
    "reconnect",
    { ret: 1, reconnect_token: "t" },
    "session updateReconnectToken t",
    "session onReconnectSuccess ",
    "send player_info {}",
    "heartbeat start",
  ],
  ["reconnect", {}, "session failRecover 重连失败，请点击重试"],

  [
    "player_info",
    { id: Long.ONE, lv: 3 },
    "PlayerInfoUpdate =",
    ..."item equip resource gem talent talent_skill func_open relics dungeon sys_ad_times main_stage ad_box welfare privilege equip_appearance wing rune"
      .split(" ")
      .map((name) => `send ${name}_info {}`),
  ],
  ["player_lv_up", { lv: 4 }, "sound levelup", "PlayerLvUpdate", "close UpLvView"],
  ["player_sacrifice_up", {}, "PlayerSacrificeLvUpdate", "close UpLvView"],
  ["player_attr_update", {}, "PlayerAttrUpdate"],
  ["player_fight_update", { fight: Long.fromNumber(90) }, "PlayerFightUpdate"],
  ["guide_trigger", { group: 2 }, "GuideTrigger ="],
  ["guide_trigger", { group: 0 }],
  ["resource_info", {}, "PlayerResourceUpdate"],
  ["resource_update", {}, "PlayerResourceUpdate"],
  ["ad_resource_reward", { reward_list: rewards }, POPUP],
  ["redeem_code", { ret: 0, info: "好", reward_list: rewards }, "toast 好", POPUP],
  ["sys_ad_times_info", { list: [{ base_id: 4, times: 2 }] }, 'SysAdTimesUpdate [{"base_id":4,"times":2}]'],
  ["sys_ad_times_update", { update: { base_id: 4, times: 1 } }, 'SysAdTimesUpdate {"base_id":4,"times":1}'],
  ["talent_info", {}, "TalentListUpdate ="],
  ["talent_reset", {}, "TalentListUpdate ="],
  ["talent_add_point", { ret: 1 }, "close SkillDesView"],
  ["talent_add_point", { ret: 0 }],
  ["ad_talent_add_point", { ret: 1 }, "close SkillDesView"],
  ["talent_update", { base_id: 1, lv: 2 }, "TalentUpdate ="],
  ["talent_skill_info", {}, "TalentSkillListUpdate ="],
  ["equip_talent_skill", {}, "TalentSkillListUpdate ="],
  ["equip_talent_replace_skill", {}, "TalentSkillListUpdate ="],
  ["func_open_info", { open_list: [1] }, "FuncOpenListUpdate ="],
  ["func_open_update", { update_list: [2] }, "FuncOpenListUpdate ="],
  ["red_point_info", {}],
  ["red_point_update", {}],
  ["welfare_info", {}, 'SidebarUpdate {"click_status":1,"reward_status":1}'],
  ["welfare_reward", { ret: 1, reward_list: rewards }, POPUP],
  ["welfare_reward", { ret: 1 }],
  ["welfare_reward", { ret: 0, reward_list: rewards }],
  [
    "welfare_update",
    { update_list: [{ base_id: 2, status: 2 }] },
    'SidebarUpdate {"click_status":1,"reward_status":2}',
  ],
  ["mine_rank_info", {}, "MineRankInfoUpdate ="],
  ["mine_rank_update", {}, "MineRankUpdate ="],
  ["mine_rank_reward", { reward_list: rewards }, POPUP],
  ["mine_rank_status_update", {}, "MineRankStatusUpdate ="],
  ["privilege_info", {}, "PrivilegeUpdate []"],
  ["privilege_update", { update_list: [{ base_id: 1 }] }, 'PrivilegeUpdate [{"base_id":1}]'],
  ["player_mail_info", {}, "MailInfoUpdate ="],
  ["player_mail_update", {}, "MailUpdate ="],
  ["player_mail_read", {}],
  ["player_mail_reward", { reward: rewards }, "MailRewardResult =", POPUP],
  ["player_mail_reward", {}, "MailRewardResult =", "toast 领取成功"],
  ["player_mail_delete", {}, "toast 删除成功"],
  ["wing_info", {}, "WingListUpdate []"],
  ["wing_update", { update_list: [{ type: 1, lv: 2 }] }, 'WingUpdate [{"type":1,"lv":2}]'],

  ["item_info", {}, "ItemListUpdate"],
  ["item_update", {}, "ItemUpdate ="],
  ["use_item", {}, 'UseItemResult {"ret":0},0'],
  ["equip_info", {}, "EquipListUpdate"],
  ["equip_update", { add_list: [equip] }, "EquipUpdate ="],
  ["wear_or_take_off_equip", { ret: 1 }, 'WearOrTakeOffEquipResult {"data":{"ret":1},"errorCode":0}', "sound belt"],
  ["equip_list_update", {}, "PlayerEquipListUpdate"],
  [
    "one_click_decompose_equip",
    { reward_list: rewards },
    `OneKeyDecomposeEquipResult {"data":{"reward_list":[${JSON.stringify(reward)}]},"errorCode":0}`,
    POPUP,
  ],
  ["gem_info", {}, "GemListUpdate", "GemInlayListUpdate"],
  ["one_click_inlay_gem", { ret: 1 }, "sound gem"],
  ["one_click_take_off_gem", { ret: 1 }, "sound gem"],
  ["inlay_gem", { ret: 1 }, "sound gem"],
  ["take_off_gem", { ret: 0 }],
  ["gem_update", {}, "GemUpdate ="],
  ["gem_inlay_list_update", {}, "GemInlayListUpdate"],
  ["compose_gem", {}, "open GemShopDrawResult {}"],
  ["compose_gem", { ret: 0 }],
  ["one_click_compose_gem", { ret: 0, list: rewards }, POPUP],
  ["relics_info", {}, "RelicsListUpdate"],
  ["relics_update", {}, "RelicsUpdate ="],
  ["activate_relics", { ret: 1 }, "RelicsActivateResult ="],
  ["equip_appearance_info", {}, "PlayerEquipAppearanceListUpdate", "PlayerEquipAppearanceWearUpdate"],
  [
    "equip_appearance_update",
    { add_list: [{ base_id: 1 }], update_list: [{ base_id: 1 }] },
    "PlayerEquipAppearanceListUpdate",
    "PlayerEquipAppearanceListUpdate",
  ],
  ["equip_appearance_wear", {}, "toast 穿戴成功"],
  ["equip_appearance_clean", {}, "toast 清除成功"],
  ["equip_appearance_wear_list_update", {}, "PlayerEquipAppearanceWearUpdate"],
  ["equip_appearance_reward", { reward_list: rewards }, POPUP],
  ["equip_appearance_suit_info", {}, "PlayerEquipAppearanceSuitUpdate"],
  ["equip_appearance_suit_update", { add_list: [3] }, "PlayerEquipAppearanceSuitUpdate"],
  ["equip_appearance_suit_update", {}],
  ["rune_info", {}, "RuneInfoUpdate ="],
  ["rune_update", {}, "RuneUpdate ="],
  ["rune_slot_update", {}, "RuneSlotUpdate []"],
  ["rune_bond_update", { bond_ids: [4] }, "RuneBondUpdate [4]"],
  ["rune_wear_or_take_off", { ret: 1 }, 'RuneWearOrTakeOffResult {"data":{"ret":1},"errorCode":0}', "sound belt"],
  ["rune_compose", { ret: 0 }, 'RuneComposeResult {"data":{"ret":0},"errorCode":0}'],
  ["rune_decompose", {}, 'RuneDecomposeResult {"data":{},"errorCode":0}'],
  ["rune_slot_strengthen", { ret: 1 }, 'RuneSlotStrengthenResult {"data":{"ret":1},"errorCode":0}', "sound levelup"],
  ["rune_slot_strengthen", {}, 'RuneSlotStrengthenResult {"data":{},"errorCode":0}', "toast 强化失败"],
  ["rune_attr_list_update", {}, "RuneAttrListUpdate []"],
  ["gem_shop_info", { lv: 1 }, "GemShopInfoUpdate ="],
  ["gem_shop_draw", {}, "open GemShopDrawResult {}"],

  ["seven_day_sign_info", {}, "SevenDaySignInfoUpdate ="],
  ["seven_day_sign", { reward_list: rewards }, POPUP],
  ["seven_day_ad_sign", {}],
  ["seven_day_sign_update", { update: { base_id: 1 } }, 'SevenDaySignUpdate {"base_id":1}'],
  ["seven_day_sign_update", {}],
  ["battle_pass_info", {}, "BattlePassInfoUpdate ="],
  ["battle_pass_free_lv_up", { ret: 1 }, "BattlePassLvUpdate {}"],
  ["battle_pass_base_reward", { reward_list: rewards }, POPUP],
  ["battle_pass_more_reward", { reward_list: rewards }, POPUP],
  ["battle_pass_reward_update", { update: { base_id: 1 } }, 'BattlePassRewardUpdate {"base_id":1}'],
  ["battle_pass_task_update", { update: [{ base_id: 1 }] }, 'BattlePassTaskUpdate [{"base_id":1}]'],
  ["battle_pass_task_update", {}],
  ["battle_pass_task_reward", { exp: 6 }, 'BattlePassLvUpdate {"expDelta":6}'],
  ["battle_pass_lv_update", { lv: 7 }, "BattlePassLvUpdate ="],
  ["ad_box_info", {}, "AdBoxUpdate null"],
  ["ad_box_reward", { reward_list: rewards }, POPUP],
  ["ad_box_update", { ad_box: { ad_times: 1 } }, 'AdBoxUpdate {"ad_times":1}'],
  ["lucky_roulette_info", {}, "LuckyRouletteInfoUpdate ="],
  ["lucky_roulette_draw", {}, "LuckyRouletteDrawUpdate ="],

  ["enter_scene", { main_stage_id: 3 }, "EnterScene ="],
  ["kill_monster", { list: rewards }, "drop 1", "tally 1"],
  ["kill_monster", {}, "drop 0", "tally 0"],
  ["pass_stage_id", { stage_id: 4 }, "PlayerStageIdUpdate"],
  ["main_stage_info", {}, "PlayerStageIdUpdate", "PlayerStageRewardUpdate"],
  ["main_stage_reward", { list: rewards }, "PlayerStageRewardUpdate", POPUP],
  ["dungeon_info", {}, "DungeonListUpdate []"],
  ["dungeon_enter", {}, "DungeonEnter ="],
  ["dungeon_pass_success", {}, "DungeonPassSuccess ="],
  ["dungeon_pass_fail", {}, "DungeonPassFail ="],
  ["dungeon_update", { update: { type: 1 } }, "DungeonUpdate ="],
  ["dungeon_ad_total_times", { ret: 1 }],
  ["arena_info", {}, "ArenaInfoUpdate ="],
  ["arena_rank_info", {}, "ArenaRankInfoUpdate ="],
  ["arena_challenge", {}, "ArenaChallenge ="],
  ["arena_challenge_result", {}, "ArenaChallengeResult ="],
  ["arena_watch_ad_times", {}, "ArenaWatchAdTimes ="],
  ["arena_rank_update", {}, "ArenaRankUpdate ="],
  ["arena_times_update", {}, "ArenaTimesUpdate ="],
  ["arena_peak_rank_info", {}, "ArenaPeakRankInfoUpdate ="],
];

/** What a message with error code 7 leads to before the text of the error is shown. All others do nothing. */
const FAILURES: Partial<Record<Reply, string[]>> = {
  user_login: ["session failRecover 重连失败，请点击重试"],
  player_list: ['send create_player {"name":"22","base_hero_id":1001}'],
  start_game: ["session failRecover 重连失败，请点击重试"],
  heartbeat: ["heartbeat "],
  reconnect: ["session failRecover 重连失败，请点击重试"],
  use_item: ['UseItemResult {"ret":0},7'],
  wear_or_take_off_equip: ['WearOrTakeOffEquipResult {"data":{},"errorCode":7}'],
  one_click_decompose_equip: ['OneKeyDecomposeEquipResult {"data":{},"errorCode":7}'],
  equip_appearance_wear: ["toast 穿戴失败"],
  equip_appearance_clean: ["toast 清除失败"],
  rune_wear_or_take_off: ['RuneWearOrTakeOffResult {"data":{},"errorCode":7}'],
  rune_compose: ['RuneComposeResult {"data":{},"errorCode":7}'],
  rune_decompose: ['RuneDecomposeResult {"data":{},"errorCode":7}'],
  rune_slot_strengthen: ['RuneSlotStrengthenResult {"data":{},"errorCode":7}'],
  enter_scene: ['EnterSceneFailed {"errorCode":7}'],
  kill_monster: ["drop none"],
  arena_challenge: ['ArenaChallengeFailed {"errorCode":7}'],
  arena_challenge_result: ['ArenaChallengeResult {"result":2}'],
};

/**
 * Replies without a handler. They are expected to have no effect, not even the error text, and to
 * leave a line in the log. Once one of them gets a handler, it must move from here into `TABLE`.
 */
const UNCLAIMED = ["gm_code", "wing_lv_up", "ad_unlock_gem_inlay_pos"];
/**
 * Entries without a reply codec cannot be received and are left out.
 */
const REPLIES = PROTO_ENTRIES.filter(({ reply }) => reply);

const trace: string[] = [];
/**
 * Console output, kept apart from the effects. It is not emptied between tests, so a test that
 * reads it empties it first.
 */
const lines: string[] = [];
/**
 * The record last delivered, as decoded, against which the event listeners compare their payload.
 */
let received: unknown;
let launcher: Launcher;

/**
 * Long values are written as decimal strings, which keeps ids exact beyond the range of a number:
 * 9007199254740993 would otherwise be rounded to 9007199254740992. `undefined` has no JSON form
 * and becomes an empty text.
 */
const text = (value: unknown): string =>
  JSON.stringify(value, (_name, held) => (Long.isLong(held) ? held.toString() : held)) ?? "";
/**
 * A missing value leaves only the space before it, which is why some expected lines, such as
 * `session onStartGameSuccess `, end in a space.
 */
const plain = (value: unknown): string => (value === undefined ? "" : String(value));

// Builds the whole chain anew for each test: services first, then the launcher with its handlers,
// then the listeners that record events.
beforeEach(() => {
  trace.length = 0;
  // Keeps the console quiet and makes the log readable for the tests that check it.
  for (const level of ["log", "debug", "info", "warn", "error"] as const) {
    vi.spyOn(console, level).mockImplementation((...parts) => lines.push(parts.join(" ")));
  }
  const container = Context.getContainer();
  container.register(new LoggerService());
  container.register(new ProtobufService());
  container.register(new PlayerPrefService());
  // Without a parameter the line would end in a space, hence the trim.
  const open = ({ path }: UIKey, param?: object) => {
    trace.push(`open ${path.split("/").pop()} ${param ? text(param) : ""}`.trim());
    return Promise.resolve();
  };
  standIn(ViewService, { openUI: open, closeUI: ({ path }: UIKey) => trace.push(`close ${path.split("/").pop()}`) });
  standIn(ToastService, { showToast: ({ message }: { message: string }) => trace.push(`toast ${message}`) });
  // The handlers call `catch` on the result, so it has to be a promise.
  standIn(AudioService, { playOneShot: (name: string) => Promise.resolve(trace.push(`sound ${name}`)) });
  // Its line shows that the error text was asked for, and where in the order: after the effects of
  // the message's own handler.
  standIn(ErrorService, { handleServerError: (_id: number, code: number) => trace.push(`error ${code}`) });
  standIn(SdkService, { setUserId: (id: string) => trace.push(`sdk ${id}`) });
  standIn(HeartbeatService, {
    start: () => trace.push("heartbeat start"),
    stop: () => trace.push("heartbeat stop"),
    dispose: () => {},
    onHeartbeatResponse: ({ timestamp_ms }: { timestamp_ms?: Long }) => trace.push(`heartbeat ${plain(timestamp_ms)}`),
  });
  // Makes a recorder for one method of the session, so that several methods can share the same
  // form of line. Only the first argument is recorded.
  const said = (name: string) => (value: unknown) => trace.push(`session ${name} ${plain(value)}`);
  const calls = ["failRecover", "updateLastPlayerId", "updateReconnectToken", "onStartGameSuccess"];
  standIn(WebSocketService, {
    ...Object.fromEntries([...calls, "onReconnectSuccess", "resetSession"].map((name) => [name, said(name)])),
    // Lets requests through to `send` below, where they are recorded.
    canSendProtocol: () => true,
    authWsnet: {
      send(frame: Uint8Array) {
        // Reads the request back from the bytes that would go to the server, so the trace shows
        // what was really encoded and not what the caller passed in. A frame without data is
        // decoded as an empty record and appears as `{}`.
        const { cmd, data } = PB_MESSAGE.decode(frame);
        const { name, request } = PROTO_ENTRIES.find(({ id }) => id === cmd)!;
        trace.push(`send ${name} ${text(request!.decode(data ?? new Uint8Array()))}`);
      },
    },
  });
  // `instance` is a getter, so the spy replaces the getter and no battle has to be running. Only
  // `pauseBattle` exists on this driver; a handler that calls more of it needs more here.
  const driver = { pauseBattle: (paused: boolean) => trace.push(`pause ${paused}`) };
  vi.spyOn(ECSManager, "instance", "get").mockReturnValue(driver as unknown as ECSManager);
  // Tells a missing list from an empty one: `drop none` follows a failed kill message, `drop 0` a
  // successful one without drops.
  vi.spyOn(DropItemSpawner, "consumeKillResponse").mockImplementation((list) => {
    trace.push(`drop ${list?.length ?? "none"}`);
    return true;
  });
  vi.spyOn(BattleRewardCollector, "push").mockImplementation((list) => trace.push(`tally ${list?.length}`));

  launcher = new Launcher();
  launcher.initProtoHandlers();
  // Connects decoding with dispatch: the launcher hears of a message through this event.
  EventTrigger.on("OnProtoMessage", launcher.onProtoMessage, launcher);
  // Updates of the player have an effect only once his model is filled, so an empty player is set
  // up before the tests send anything. The listeners are added afterwards.
  Context.requireService(PlayerPrefService).initPlayerModel({});
  const ear = { destroy() {} };
  // The values of a numeric enum contain its names as well as its numbers. Skipping the strings
  // registers one listener per event, and `GameEvent[event]` turns the number back into the name.
  for (const event of Object.values(GameEvent)) {
    if (typeof event !== "number") continue;
    const hear = (...args: unknown[]) => {
      // A handler that passes the record on unchanged gives the short form `=`. The comparison is
      // by content, so a copy with equal fields counts too. Several arguments are written out and
      // joined by commas, as in `UseItemResult {"ret":0},0`.
      const whole = args.length === 1 && isDeepStrictEqual(args[0], received);
      trace.push(`${GameEvent[event]} ${whole ? "=" : args.map(text).join()}`.trim());
    };
    EventTrigger.on(event, hear as () => void, ear);
  }
});

// Listeners, services and spies outlive a test unless they are removed here; left in place, old
// listeners would write their lines a second time.
afterEach(() => {
  launcher.onDestroy();
  EventTrigger.offAll();
  Context.getContainer().dispose();
  vi.restoreAllMocks();
});

/** As it comes from the socket. */
function receive(name: string, record: object = {}, errorCode = 0): string[] {
  // The name must be one of `REPLIES`; otherwise there is nothing to destructure and the test
  // stops here.
  const { id, reply } = REPLIES.find((entry) => entry.name === name)!;
  const data = reply!.encode(record as Record<string, unknown>);
  // Decoded from the same bytes that are delivered, so it has the shape the handler gets, which
  // may differ from the record written in the test.
  received = reply!.decode(data);
  // Emptied only now, so that the setup and earlier messages do not show up in the result.
  trace.length = 0;
  const frame = PB_MESSAGE.encode({ cmd: id, data, error_code: errorCode });
  Context.requireService(ProtobufService).handleMessage({ data: frame });
  // A copy of what happened synchronously. Effects that wait for a promise, such as the tip after
  // a kick or the talent toast, reach `trace` later and have to be awaited there.
  return [...trace];
}

// Each row is sent twice to the same services, so its effects must not depend on being the first
// message of its kind.
test.each(TABLE)("%s %o", (name, record, ...effects) => {
  expect(receive(name, record)).toEqual(effects);
  // A negative code counts as success, because only codes above 0 are failures. The effects stay
  // the same except where the code itself is passed on: `"errorCode":0` becomes `"errorCode":-1`,
  // and the `},0` at the end of `UseItemResult` becomes `},-1`.
  expect(receive(name, record, -1)).toEqual(effects.map((line) => line.replace(/("errorCode":|},)0/, "$1-1")));
});

// Goes through the protocol's own list of replies, so a newly added message fails here until it
// has a row in `TABLE` or is listed in `UNCLAIMED`.
test("every message has its handler, and after a failure the player reads the server's reason", () => {
  const known = new Set<string>(TABLE.map(([name]) => name));
  for (const { name } of REPLIES) {
    // Its effects differ from those of a failure and are checked in the next test.
    if (name === "kick_player") continue;
    const claimed = !UNCLAIMED.includes(name);
    // The name stands on both sides so that a failed comparison shows which message it was.
    expect([name, known.has(name)]).toEqual([name, claimed]);
    lines.length = 0;
    const effects = receive(name, {}, 7);
    // With code 7 a message with a handler ends in `error 7`, preceded by its own lines from
    // `FAILURES`. For example, `kill_monster` gives `drop none` and then `error 7`, while
    // `gm_code` gives nothing.
    expect([name, effects]).toEqual([name, claimed ? [...(FAILURES[name as Reply] ?? []), "error 7"] : []]);
    // The log must say that no handler was found for exactly the unclaimed messages.
    expect([name, lines.some((line) => line.includes("未找到协议处理器"))]).toEqual([name, !claimed]);
  }
});

// Three ways to the reason: 1512 has a text in the table, 9 has no row and falls back to the code,
// and 0 is not looked up at all.
test.each([
  [1512, "账号在别处登录"],
  [9, "9"],
  [0, "0"],
])("a kick with code %i ends the session, and then the player reads why: %s", async (code, reason) => {
  standIn(TableReaderService, {
    // The spaces around the text show that the reason is trimmed before it is shown.
    readOne: async (_: string, __: string, id: number) => (id === 1512 ? { ch: " 账号在别处登录 " } : null),
  });
  const closed = ["PlayCtrlView", "EnterBattle", "StageExtraMonster", "BattleResultView"];
  // The tip is missing from this list because its text is read asynchronously, even when the code
  // needs no lookup. Heartbeat and session stop before the battle is paused and its screens are
  // closed.
  expect(receive("kick_player", {}, code)).toEqual([
    "heartbeat stop",
    "session resetSession kick player",
    "pause true",
    ...closed.map((name) => `close ${name}`),
  ]);
  // Should the application end now, the next one still knows that there was a reason.
  expect(LoginModel.consumeBlockedAutoLoginReason()).toBe(String(code));
  // The read text is stored as the reason just before the tip opens. The check above has already
  // consumed the code, so what the next line finds is this second entry.
  await vi.waitFor(() => expect(trace.at(-1)).toContain(`"tip":"${reason}"`));
  expect(LoginModel.consumeBlockedAutoLoginReason()).toBe(reason);
});

// The player's data remembers the last request, and the matching reply takes it out again.
test("a reply names neither the gift nor the talent: the last request does, once", async () => {
  const player = Context.requireService(PlayerPrefService);
  standIn(TableReaderService, {
    readOne: async (_: string, __: string, id: number) => (id === 5 ? { name: "烈焰" } : null),
  });

  // The sidebar gift, for which an empty reward list still gives a toast.
  player.recordWelfareRewardRequest(2);
  expect(receive("welfare_reward", { ret: 1 })).toEqual(["close TTSlideBarDes", "toast 领取成功"]);
  // The same reply without a remembered request: there is no screen to close and nothing to
  // announce.
  expect(receive("welfare_reward", { ret: 1 })).toEqual([]);

  // Plays one attempt to add a point, from the remembered request to the reply, and returns only
  // the toasts; closing the description screen is covered by `TABLE`.
  const raise = async (talent: number, ret = 1, error = 0) => {
    player.recordTalentAddPointRequest(talent);
    receive("talent_add_point", { ret }, error);
    await Promise.resolve();
    return trace.filter((line) => line.startsWith("toast"));
  };
  expect(await raise(5)).toEqual(["toast 烈焰天赋解锁成功"]);
  expect(await raise(400028)).toEqual([]);
  expect(await raise(6)).toEqual([]);
  // A refused request must be forgotten as well. The next line finds nothing left, so a later
  // reply cannot announce talent 5.
  await raise(5, 1, 7);
  expect(player.consumeTalentAddPointRequest()).toBeNull();
});

test("what comes before the player's data changes nothing, and the next message is handled as ever", () => {
  // Takes the place of the service set up before the test, this time without a filled model.
  Context.getContainer().register(new PlayerPrefService());
  // Only the sound, which comes first in the handler, is left; neither the level event nor the
  // closing of the screen follows.
  expect(receive("player_lv_up", { lv: 2 })).toEqual(["sound levelup"]);
  // Only the first effect is compared, since the requests for the player's data come after it.
  expect(receive("player_info", {})[0]).toBe("PlayerInfoUpdate =");
});

test("the log of a message holds no token", () => {
  // Drops the lines of earlier tests, so that both checks see this message alone.
  lines.length = 0;
  receive("start_game", { ret: 1, reconnect_token: "ember-secret" });
  // Shows that the message was logged at all; without this, an empty log would satisfy the next
  // check too.
  expect(lines.join("\n")).toContain("收到协议, ProtoID: 10004");
  expect(lines.join("\n")).not.toContain("ember-secret");
});
