/*
 * Drives a running server from outside, with test clients on its socket, HTTP requests and orders
 * to `server.control`, and compares the messages that come back. One server serves most of the
 * tests and is reset before each; a few start a second one with other options. Long spans of time
 * are skipped with the `clock` order instead of being waited for. The lists that `settle` returns
 * also show what was not sent.
 */
import { createHash } from "node:crypto";
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { numberToLong, PB_MESSAGE, PROTO_ENTRIES, type RecordName, records } from "#protocol";
import { dice, randomRecord } from "#protocol/testRecords";
import { FIRST_SEASON_DAYS, GUIDE_CHECK_DELAY_MS } from "./config";
import { Game } from "./game";
import { FuncOpenId } from "./ids";
import { type GameServer, startServer } from "./main";
import type { RequestName } from "./messages";
import { FEATURES } from "./rules";
import { BURST, type Received, TestClient } from "./testClient";

const SALT = "a-test-salt-1";

let server: GameServer;
/**
 * The list is not cleared between tests: one compares its length with an earlier one, and the last
 * test searches the lines of the whole run.
 */
const lines: string[] = [];

beforeAll(async () => {
  for (const level of ["log", "info", "warn", "error"] as const) {
    vi.spyOn(console, level).mockImplementation((...values) => void lines.push(values.map(String).join(" ")));
  }
  server = await startServer({ port: 0, control: 0, salt: SALT, development: true });
});
afterAll(() => server.stop());
beforeEach(() => server.control.reset());

const namesOf = (messages: readonly Received[]) => messages.map(({ name }) => name);
const operate = async (order: object) => {
  const response = await fetch(`http://127.0.0.1:${server.controlPort}/`, {
    method: "POST",
    body: JSON.stringify(order),
  });
  return response.json();
};

/** Returns when the server has noticed the loss. Which end of a socket hears of it first depends on the system. */
async function dropLine(account: string, refuse = 0): Promise<void> {
  // The spy still runs the real `lose`; it only tells when the server has noticed. Without the
  // wait, a following clock move or gift could come while the server still takes the line for
  // open.
  const lose = vi.spyOn(Game.prototype, "lose");
  server.control.drop({ account, refuse });
  await vi.waitFor(() => expect(lose).toHaveBeenCalled(), { interval: 5, timeout: 10_000 });
  lose.mockRestore();
}

test("a new account gets a role, and each of the 17 requests its reply, the hints last", async () => {
  const client = await TestClient.connect(server.port);
  expect((await client.ask("player_list", {})).error).toBe(1207);
  // This log-in gets a `ret` of 0, and the last test looks for its code in the log. The next
  // log-in on the same socket shows that a refused one does not end the connection.
  const wechat = { channel_id: 103, app_id: "wechat", wx: { code: "secret-code" } };
  expect((await client.ask("user_login", wechat)).record.ret).toBe(0);
  expect((await client.ask("user_login", { channel_id: 1, app_id: "dev", dev: { account: "ash" } })).record.ret).toBe(
    1,
  );
  expect((await client.ask("player_list", {})).record.list).toBeUndefined();
  const { player } = (await client.ask("create_player", { name: "22", base_hero_id: 1001 })).record;
  expect(player).toMatchObject({ name: "玩家100001", cli_pos: 0, base_hero_id: 1001 });
  // A repeated request returns the role that exists instead of making a second one.
  expect((await client.ask("create_player", { name: "another", base_hero_id: 1001 })).record.player).toEqual(player);
  expect((await client.ask("start_game", { player_id: numberToLong(100002) })).error).toBe(1705);
  expect((await client.ask("start_game", { player_id: player!.id })).record).toMatchObject({
    ret: 1,
    reconnect_token: expect.stringMatching(/^[0-9a-f]{32}$/),
  });

  server.control.give({ account: "ash", rewards: [[3, 500]] });
  // No push may come before the client has asked for `player_info`, although the gift is already
  // made.
  expect(namesOf(await client.settle())).toEqual([]);
  const { record } = await client.ask("player_info", {});
  expect(record).toMatchObject({ id: player!.id, lv: 1, sacrifice_lv: 1, fight: numberToLong(1274) });
  // Sent without waiting for replies, so the test also pins their order; the two hints come after
  // the whole burst.
  for (const name of BURST) client.send(name, {});
  const messages = await client.settle();
  expect(namesOf(messages)).toEqual([...BURST, "red_point_info", "guide_trigger"]);
  expect(messages.every(({ error }) => error === 0)).toBe(true);
});

test("every request has exactly one rule, apart from those that the session answers itself", () => {
  const ofSession = ["user_login", "player_list", "create_player", "start_game", "heartbeat", "reconnect", "gm_code"];
  const ruled = FEATURES.flatMap(({ requests = {} }) => Object.keys(requests));
  const requests = PROTO_ENTRIES.filter(({ dir }) => dir !== "s2c").map(({ name }) => name);
  const neverSent = ["pass_stage_id"];
  // The sorted lists keep their duplicates, so a request with two rules fails here just like one
  // with none.
  expect([...ofSession, ...neverSent, ...ruled].sort()).toEqual(requests.sort());
});

test("a tutorial group comes a moment after a battle, and is kept for a player who has left by then", async () => {
  const loseStage = async (client: TestClient) => {
    await client.ask("enter_scene", {});
    await client.allOf("fail_stage_id", {});
  };
  const before = await TestClient.play(server.port, "ash");
  server.control.set({ values: { features: [FuncOpenId.Dungeon] } });
  // With `Date.now` standing still the delay can't run out during the battle, so the kick comes
  // before the group is due. The delay then passes while nobody plays, and the group has to reach
  // the next session.
  vi.spyOn(Date, "now").mockReturnValue(Date.now());
  await loseStage(before);
  server.control.kick();
  vi.mocked(Date.now).mockRestore();
  server.control.clock({ add: GUIDE_CHECK_DELAY_MS });

  const after = await TestClient.play(server.port, "ash");
  await loseStage(after);
  server.control.clock({ add: GUIDE_CHECK_DELAY_MS });
  expect((await after.take("guide_trigger")).record).toEqual({ group: 5 });
});

test("a tutorial group that was due while the line was down comes after the resume, once", async () => {
  const lost = await TestClient.play(server.port, "ash");
  vi.spyOn(Date, "now").mockReturnValue(Date.now());
  await lost.ask("enter_scene", {});
  for (const base_id of [11, 12, 15]) await lost.allOf("pass_waves_id", { base_id });

  // Each round lets the delay pass once with the line down and once after the resume. Group 2 may
  // come in the first round alone.
  for (const groups of [[{ group: 2 }], []]) {
    const back = await TestClient.connect(server.port);
    await dropLine("ash");
    server.control.clock({ add: GUIDE_CHECK_DELAY_MS });
    await back.ask("reconnect", { player_id: lost.role, reconnect_token: lost.token });
    await back.ask("rune_info", {});
    server.control.clock({ add: GUIDE_CHECK_DELAY_MS });
    const triggers = (await back.settle()).filter(({ name }) => name === "guide_trigger");
    expect(triggers.map(({ record }) => record)).toEqual(groups);
  }
  vi.mocked(Date.now).mockRestore();
});

test("a change is told once, in the order that the client needs, and a refusal changes nothing", async () => {
  const client = await TestClient.play(server.port, "ash");
  server.control.give({
    account: "ash",
    rewards: [
      [3, 80],
      [100001, 1],
      [300001, 1],
    ],
  });
  expect(namesOf(await client.settle())).toEqual([
    "equip_update",
    "gem_update",
    "equip_appearance_update",
    "resource_update",
    "red_point_update",
  ]);
  // The pushes that a request causes come ahead of its own reply.
  expect(namesOf(await client.allOf("player_lv_up", { type: 2 }))).toEqual([
    "resource_update",
    "player_attr_update",
    "player_fight_update",
    "sys_ad_times_update",
    "battle_pass_task_update",
    "red_point_update",
    "player_lv_up",
  ]);
  // The snapshot covers the player as a whole, so a cost taken before the refusal would show.
  const before = server.control.player({ account: "ash" });
  const refused = await client.allOf("player_lv_up", { type: 1 });
  expect(refused).toEqual([{ name: "player_lv_up", record: {}, error: 1702 }]);
  expect(server.control.player({ account: "ash" })).toEqual(before);

  // A request that names nothing is refused; what the client cannot decode is never answered.
  expect(await client.allOf("rune_compose", {})).toMatchObject([{ error: 2201 }]);
  expect(await client.allOf("pass_waves_id", { base_id: 11 })).toEqual([]);
});

test("a second log-in kicks the first, which can't come back by its token", async () => {
  const first = await TestClient.play(server.port, "ash");
  const second = await TestClient.play(server.port, "ash");
  expect(await first.take("kick_player")).toEqual({ name: "kick_player", record: {}, error: 1512 });
  await operate({ op: "clock", add: 1000 });
  await first.closed;

  const back = await TestClient.connect(server.port);
  const resume = (reconnect_token: string) => back.ask("reconnect", { player_id: second.role, reconnect_token });
  expect(await resume(first.token)).toEqual({ name: "reconnect", record: {}, error: 1207 });
  expect(await resume("")).toMatchObject({ error: 1207 });
  expect((await resume(second.token)).record.ret).toBe(1);
  // A resume closes the older socket, but without the `kick_player` that a second log-in sends.
  await second.closed;
  expect(namesOf(second.received)).not.toContain("kick_player");
});

test("a lost session goes on where it was, and hears what happened meanwhile", async () => {
  const lost = await TestClient.play(server.port, "ash");
  // The 2 makes the server refuse the next two connections, which is why the third one gets in.
  await dropLine("ash", 2);
  server.control.give({ account: "ash", rewards: [[2, 100]] });
  await expect(TestClient.connect(server.port)).rejects.toThrow();
  await expect(TestClient.connect(server.port)).rejects.toThrow();

  const back = await TestClient.connect(server.port);
  expect((await back.ask("player_lv_up", { type: 1 })).error).toBe(1207);
  const resumed = await back.ask("reconnect", { player_id: lost.role, reconnect_token: lost.token });
  expect(resumed.record.reconnect_token).not.toBe(lost.token);
  // The 100 diamonds given while the line was down come as `resource_update`, ahead of the reply
  // to the first request after the resume.
  expect(namesOf(await back.allOf("enter_scene", {}))).toEqual([
    "resource_update",
    "battle_pass_task_update",
    "enter_scene",
  ]);
  expect((await back.ask("player_info", {})).record.id).toEqual(lost.role);

  // The reply that brought the new token may have been lost: the one before it still counts.
  const again = await TestClient.connect(server.port);
  expect((await again.ask("reconnect", { player_id: lost.role, reconnect_token: lost.token })).record.ret).toBe(1);
  await back.closed;

  // The ordered error answers one reconnect; after `token` the same token, which had worked until
  // then, is refused with 1207.
  await operate({ op: "error", cmd: 10006, code: 1705, account: "ash" });
  expect((await again.ask("reconnect", { player_id: lost.role, reconnect_token: lost.token })).error).toBe(1705);
  server.control.token({ account: "ash" });
  expect((await again.ask("reconnect", { player_id: lost.role, reconnect_token: lost.token })).error).toBe(1207);
});

test("the records of a week, a season and an arena stage that began meanwhile follow the reply to a resume", async () => {
  const lost = await TestClient.play(server.port, "ash");
  server.control.set({ values: { features: [FuncOpenId.Arena] } });
  await lost.ask("arena_info", {});
  server.control.drop();
  await lost.closed;
  const back = await TestClient.connect(server.port);
  // The clock moves after the new socket has opened but before it resumes, so no session is there
  // to hear of the change. `arrayContaining` below leaves the order of the pushes open; only the
  // reply has a fixed place, the first.
  server.control.clock({ add: FIRST_SEASON_DAYS * 86_400_000 });

  const [reply, ...pushes] = namesOf(
    await back.allOf("reconnect", { player_id: lost.role, reconnect_token: lost.token }),
  );
  expect(reply).toBe("reconnect");
  expect(pushes).toEqual(expect.arrayContaining(["seven_day_sign_info", "battle_pass_info", "arena_info"]));
});

test("noise is dropped, and the session goes on", async () => {
  const client = await TestClient.play(server.port, "ash");
  const quiet = lines.length;
  // Each frame must cost one log line and bring no reply. The third has 1 << 15 = 32,768 bytes,
  // which the socket still takes, unlike the 1 << 20 of a later test; the last is an encoded
  // message cut after five bytes.
  const noise = [
    "a text",
    new Uint8Array(0),
    new Uint8Array(1 << 15).map((_, index) => (index * 7919) >> 3),
    PB_MESSAGE.encode({ cmd: 4711 }),
    PB_MESSAGE.encode({ cmd: 11026 }),
    PB_MESSAGE.encode({ cmd: 10003, data: new Uint8Array([10, 200, 1]) }),
    PB_MESSAGE.encode({ cmd: 11023, data: new Uint8Array([8, 1]) }).subarray(0, 5),
  ];
  for (const frame of noise) client.socket.send(frame);
  expect(await client.settle()).toEqual([]);
  expect(lines).toHaveLength(quiet + noise.length);
});

test("a request may hold anything: it is answered or refused, and never breaks a rule's own code", async () => {
  const client = await TestClient.play(server.port, "ash");
  server.control.set({ account: "ash", values: { stage: 20, features: [1, 2, 3, 4, 5, 7, 13, 16, 18] } });
  server.control.give({
    account: "ash",
    rewards: [
      [3, 10_000],
      [4, 10_000],
      [110002, 1],
      [700001, 2],
    ],
  });
  await client.settle();
  const requests = PROTO_ENTRIES.filter(({ id, dir }) => id > 11001 && dir !== "s2c");
  const roll = dice(5);
  for (let round = 0; round < 20; round++) {
    for (const { name } of requests)
      client.send(name as RequestName, randomRecord(records[`c2s_${name}` as RecordName], roll));
  }
  // One reply per round is due for each request that goes both ways; those that only the client
  // sends get none. With 50 such requests, 20 rounds would make 1000 replies.
  const answered = requests.filter(({ dir }) => dir === "both").length * 20;
  // Pushes whose name is no request are left out. The shop's info shares its name with a request,
  // so the ones that follow a draw are counted on top.
  const replies = (await client.settle()).filter(({ name }) => requests.some((request) => request.name === name));
  // Each gem draw is followed by the shop's info.
  const draws = replies.filter(({ name, error }) => name === "gem_shop_draw" && !error);
  expect(replies).toHaveLength(answered + draws.length);
  expect(lines.filter((line) => line.includes("failed"))).toEqual([]);
});

test("answers come late, never or refused as ordered, and in their order", async () => {
  const client = await TestClient.play(server.port, "ash");
  // The first call starts the recording, without which the count of six below would fail.
  server.control.requests();
  await operate({ op: "delay", cmd: 11031, ms: 60_000 });
  await operate({ op: "mute", cmd: 10005, times: 2 });
  await operate({ op: "error", cmd: 14001, code: 1705, account: "ash" });
  client.send("heartbeat", {});
  client.send("heartbeat", {});
  client.send("item_info", {});
  client.send("resource_info", {});
  client.send("enter_scene", {});
  client.send("main_stage_info", {});
  expect((await client.take("item_info")).error).toBe(0);
  // All six requests have reached the server by now, so the empty list after this shows that
  // replies wait behind the delayed one, not that they are still under way.
  await vi.waitFor(() => expect(server.control.requests({ account: "ash" })).toHaveLength(6));
  expect(client.received).toEqual([]);
  await operate({ op: "clock", add: 60_000 });
  const messages = await client.settle();
  expect(messages.map(({ name, error }) => [name, error])).toEqual([
    ["resource_info", 0],
    ["enter_scene", 1705],
    ["main_stage_info", 0],
  ]);
});

test("the clock brings a new day to those who play, and the console its own wishes", async () => {
  const client = await TestClient.play(server.port, "ash");
  await client.ask("gm_code", { code: "set", arg_list: ["ad_total_times", "7"] });
  await client.ask("ad_resource_reward", { base_id: 4 });
  // Hour 24 of today is 0:00 of the next day in local time.
  const midnight = new Date(Date.now()).setHours(24, 0, 0, 0);
  server.control.clock({ at: midnight });
  const messages = await client.settle();
  expect(namesOf(messages).slice(0, 1)).toEqual(["sys_ad_times_info"]);
  expect(messages.find(({ name }) => name === "func_open_update")?.record).toEqual({
    update_list: [16, 18],
    close_list: [],
  });
  expect(namesOf(messages)).not.toContain("sys_ad_times_update");

  // However far it moves, what was missed counts as one day and one ad box.
  server.control.set({ account: "ash", values: { features: [7, 16, 18] } });
  await client.take("ad_box_update");
  // A whole year passes in one step, yet each record is pushed once, not 365 times.
  await operate({ op: "clock", add: 365 * 86_400_000 });
  expect(namesOf(await client.settle())).toEqual([
    "sys_ad_times_info",
    "gem_shop_info",
    "seven_day_sign_info",
    "battle_pass_info",
    "player_mail_update",
    "ad_box_update",
  ]);

  expect(namesOf(await client.allOf("gm_code", { code: "give", arg_list: ["2", "1000"] }))).toEqual([
    "resource_update",
    "gm_code",
  ]);
  expect((await client.ask("gm_code", { code: "reset", arg_list: [""] })).record.text).toContain("no command");
  // A reward with the id 42, a time beyond what a Date can hold (8.64e15 ms) and an operation that
  // is no text must each come back as `ok: false`.
  for (const order of [{ op: "give", account: "ash", rewards: [[42, 1]] }, { op: "clock", at: 1e300 }, { op: {} }]) {
    expect(await operate(order)).toMatchObject({ ok: false });
  }
  // The advert total was set to 7 and one advert was watched since, hence 8.
  expect(await operate({ op: "player", account: "ash" })).toMatchObject({
    ok: true,
    result: { advertTotal: 8, resources: { 2: 1888 } },
  });
});

test("only a server for development has a console", async () => {
  // `development` is left out, so the same command that worked above gets 1705.
  const strict = await startServer({ port: 0 });
  const client = await TestClient.play(strict.port, "ash");
  expect(await client.allOf("gm_code", { code: "give", arg_list: ["2", "1000"] })).toMatchObject([{ error: 1705 }]);
  await strict.stop();
});

test("the client interface answers only what is signed with the salt", async () => {
  // Builds a signed request: the MD5 of salt and timestamp in 32 hex digits, then the order in
  // Base64, and both together in Base64 again. The salt is a parameter so that a wrong one can be
  // tried.
  const ask = async (method: string, salt = SALT) => {
    const timestamp = 1_700_000_000;
    const digest = createHash("md5").update(`${salt}${timestamp}`).digest("hex");
    const payload = Buffer.from(JSON.stringify({ method, server_type: 1 })).toString("base64");
    const param = Buffer.from(digest + payload).toString("base64");
    const body = JSON.stringify({ timestamp, param });
    const response = await fetch(`http://127.0.0.1:${server.port}/cli_api`, { method: "POST", body });
    expect(response.headers.get("Access-Control-Allow-Origin")).toBe("*");
    return response.json();
  };
  const list = [{ sn: 1, name: "本地服", ws_url: `ws://127.0.0.1:${server.port}/ws`, state: 0 }];
  expect(await ask("cli.server_info")).toEqual({ ret: 0, msg: "", data: { server_list: list } });
  server.control.maintenance({ on: true });
  expect((await ask("cli.server_info")).data.server_list[0].state).toBe(1);
  expect((await ask("cli.notice_info")).data.notice.title).toBe("公告");
  expect((await ask("cli.server_info", "another salt")).ret).toBe(1);
  // A `ret` of 2 tells an unknown method with a good signature from a request that is refused with
  // 1.
  expect((await ask("cli.other")).ret).toBe(2);

  const url = `http://127.0.0.1:${server.port}/cli_api`;
  expect((await fetch(url, { method: "OPTIONS" })).status).toBe(204);
  // Broken JSON, JSON that is no object, and fields whose `toString` is a number, so that turning
  // them into text would throw: each has to get an ordinary reply with a `ret` of 1.
  for (const body of ["{", "7", '{"timestamp":{"toString":1},"param":{"toString":1}}']) {
    expect((await (await fetch(url, { method: "POST", body })).json()).ret).toBe(1);
  }
});

test("only the game's own page gets a socket", async () => {
  const open = await startServer({ port: 0, network: true });
  const accepts = ({ port }: GameServer, host: string, origin?: string) =>
    TestClient.connect(port, { host, ...(origin && { origin }) }).then(Boolean, () => false);
  // The Host has to be an accepted address, and the Origin, if sent, has to match it, port
  // included. The address in the local network passes only with `network`. Browsers send the text
  // `null` for a page whose origin is opaque.
  const cases = [
    // Host, Origin, accepted by default, accepted when open to the network
    ["127.0.0.1:9001", undefined, true, true],
    ["localhost:8080", "http://localhost:8080", true, true],
    ["127.0.0.1:9001", "https://elsewhere.example", false, false],
    ["127.0.0.1:9001", "http://127.0.0.1:3000", false, false],
    ["127.0.0.1:9001", "null", false, false],
    ["rebound.example:5173", "http://rebound.example:5173", false, false],
    ["192.168.1.5:5173", "http://192.168.1.5:5173", false, true],
  ] as const;
  for (const row of cases) {
    const [host, origin] = row;
    // The row is rebuilt from the two measured results and compared as a whole, so a failure shows
    // its host and origin.
    expect([host, origin, await accepts(server, host, origin), await accepts(open, host, origin)]).toEqual(row);
  }
  await open.stop();

  const fromPage = { method: "POST", headers: { origin: "https://elsewhere.example" }, body: '{"op":"reset"}' };
  expect((await fetch(`http://127.0.0.1:${server.controlPort}/`, fromPage)).status).toBe(403);
});

test("an oversized frame closes the socket, and requests are kept only once a test asks", async () => {
  const plain = await startServer({ port: 0 });
  const client = await TestClient.play(plain.port, "ash");
  // The log-in has happened, yet the list is empty: recording begins with this call. The one entry
  // afterwards comes from `settle`.
  expect(plain.control.requests()).toEqual([]);
  await client.settle();
  expect(plain.control.requests()).toHaveLength(1);
  client.socket.send(new Uint8Array(1 << 20));
  await client.closed;
  await plain.stop();
});

test("a name loses its control characters, and a stack stops at what 32 bits hold", async () => {
  const client = await TestClient.connect(server.port);
  await client.ask("user_login", { channel_id: 1, app_id: "dev", dev: { account: "ash" } });
  // The leading space goes as well as the three control characters.
  const { player } = (await client.ask("create_player", { name: " A\0s\r\nh", base_hero_id: 1001 })).record;
  expect(player!.name).toBe("Ash");

  const most = 2 ** 31 - 1;
  // Each id is given twice at 2,147,483,647, the highest signed 32-bit number; the sum of
  // 4,294,967,294 would not fit, so the stack stays at the limit.
  server.control.give({ rewards: [110003, 110003, 300001, 300001].map((id) => [id, most]) });
  await client.ask("start_game", { player_id: player!.id });
  expect((await client.ask("item_info", {})).record.list).toMatchObject([{ num: most }]);
  expect((await client.ask("gem_info", {})).record.list).toMatchObject([{ num: most }]);
});

test("no line of the log shows a credential, a token or the salt", async () => {
  const client = await TestClient.play(server.port, "a-private-account");
  // A text frame is noise that gets a log line, and the wrong token below is refused: both could
  // carry their value into the log.
  client.socket.send("a-private-account");
  await client.ask("reconnect", { player_id: client.role, reconnect_token: "wrong-token" });
  await client.settle();
  expect(lines.length).toBeGreaterThan(0);
  // The token consists of hex digits, so it needs no escaping in the expression.
  expect(lines.join("\n")).not.toMatch(new RegExp(`a-private-account|secret-code|wrong-token|${client.token}|${SALT}`));
});
