/*
 * Plays a whole `TestGame` against a server that the test can make drop, mute, delay, forget or
 * kick. The table runs one script over its troubles: ask, begin, then step by step pass time,
 * compare what the player sees and ask again. Numbered marks show whether a request was lost,
 * repeated or reordered, and the count of logins tells a resume from a new login.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { c2s_proto_id, PB_MESSAGE } from "#protocol";
import { LoginModel } from "#startup/login/LoginModel";
import { ACCOUNT, SALT, TestGame } from "#test/TestGame";

const { c2s_reconnect, c2s_heartbeat } = c2s_proto_id;

let game: TestGame;

beforeEach(async () => {
  game = await TestGame.start();
});

afterEach(() => game.stop());

/**
 * The seconds of `sees` count from the step before, so 0, 3.25 and 3.25 look at 0, 3.25 and 6.5.
 * An undefined text means that the player sees no overlay.
 */
interface Trouble {
  name: string;
  begin(): void;
  /** After so many seconds the player sees this. */
  sees: [seconds: number, text: string | undefined][];
}

const first = (status: string) => `${status}\n第 1 次尝试`;

test.each<Trouble>([
  {
    name: "the connection drops and the next two are refused",
    // Attempts fall at 0, 3 and 6 seconds, and the third gets through.
    begin: () => game.server.control.drop({ refuse: 2 }),
    sees: [
      [0, first("重连失败，3秒后重试...")],
      [3.25, "重连失败，3秒后重试...\n第 2 次尝试"],
      [3.25, undefined],
    ],
  },
  {
    name: "the server takes no notice of the first request to resume",
    begin: () => {
      game.server.control.mute({ cmd: c2s_reconnect });
      game.server.control.drop();
    },
    sees: [
      [7.75, first("连接已恢复，正在发送重连协议...")],
      [0.5, first("重连失败，3秒后重试...")],
      [3, undefined],
    ],
  },
  {
    name: "the answer to the first request to resume comes late",
    // The answer comes at 9 seconds, after the timeout at 8 but before the retry at 11. The
    // timeout has not closed the socket, so the answer still counts and cancels the retry.
    begin: () => {
      game.server.control.delay({ cmd: c2s_reconnect, ms: 9000 });
      game.server.control.drop();
    },
    sees: [
      [8.25, first("重连失败，3秒后重试...")],
      [1, undefined],
    ],
  },
  {
    name: "the answer to the first request to resume comes too late",
    // Here the retry at 11 seconds closes the socket on which the answer was still to come, and
    // resumes on a new one.
    begin: () => {
      game.server.control.delay({ cmd: c2s_reconnect, ms: 60_000 });
      game.server.control.drop();
    },
    sees: [
      [8.25, first("重连失败，3秒后重试...")],
      [3, undefined],
    ],
  },
  {
    name: "the server is silent for five minutes",
    begin: () => {
      game.server.control.mute({ cmd: c2s_heartbeat, times: 61 });
      game.server.control.mute({ cmd: c2s_reconnect });
    },
    sees: [
      [299, undefined],
      [6, first("心跳响应超时，正在发送重连协议...")],
      [12, undefined],
    ],
  },
])("$name: it comes back, and what was asked arrives once and in order", async ({ begin, sees }) => {
  game.ask(1);
  await game.settle();
  begin();
  for (const [index, [seconds, text]] of sees.entries()) {
    await game.settle();
    await game.pass(seconds);
    expect(game.seen).toBe(text);
    game.ask(2 + index);
  }
  await game.pass(6);
  expect(game.arrived()).toEqual({ marks: [1, ...sees.map((_, index) => 2 + index)], logins: 1 });
  expect(game.heartbeat.isRunning).toBe(true);
});

test("a server that has forgotten the token leaves only a new login", async () => {
  game.server.control.token();
  game.server.control.drop();
  await game.settle();
  // The attempt is still the first: the refusal ends the recovery at once instead of after ten
  // attempts, and the minute that follows brings no retry.
  expect(game.seen).toBe(`${first("重连失败，请点击重试")}\n[重新登录]`);
  await game.pass(60);
  game.tapButton();
  await game.settle();
  expect(game.seen).toBeUndefined();
  game.ask(1);
  await game.settle();
  expect(game.arrived()).toEqual({ marks: [1], logins: 2 });
});

test("a player who is sent away does not come back by himself", async () => {
  game.server.control.kick();
  await game.pass(30);
  expect(LoginModel.consumeBlockedAutoLoginReason()).toBe("您的账号已在其它设备登录!");
  expect(game.seen).toBeUndefined();
  expect(game.session.isConnected()).toBe(false);
});

test("noise is dropped on both sides, and the game goes on", async () => {
  const noise = new Uint8Array(1 << 15).map((_, index) => (index * 7919) >> 3);
  const unknown = PB_MESSAGE.encode({ cmd: 77_777, error_code: 0 });
  const socket = game.session.authWsnet!;
  // Each frame goes to the server and also straight into the client's `onmessage`, so four frames
  // must leave four lines on either side.
  for (const frame of ["a text", noise, unknown, new Uint8Array()]) {
    socket.send(frame as Uint8Array<ArrayBuffer>);
    socket.onmessage!({ data: typeof frame === "string" ? frame : frame.buffer } as never);
  }
  game.ask(1);
  await game.pass(6);
  expect(game.arrived().marks).toEqual([1]);
  expect(game.session.isConnected()).toBe(true);
  expect(game.lines.filter((line) => line.includes("[ProtobufService]"))).toHaveLength(4);
  expect(game.lines.filter((line) => line.includes("a message was dropped"))).toHaveLength(4);
});

test("nothing in the log lets anybody in", async () => {
  game.server.control.drop({ refuse: 1 });
  await game.pass(5);
  game.server.control.token();
  game.server.control.drop();
  await game.settle();
  game.tapButton();
  await game.settle();
  const log = game.lines.join("\n");
  // These checks prove that the log was filled and tokens were collected; without them the search
  // for secrets could pass on an empty log.
  expect(log).toContain("==protoId== 10001");
  expect(log).toContain("已发送断线重连协议");
  expect(game.tokens).toHaveLength(3);
  for (const secret of [ACCOUNT, SALT, ...game.tokens]) expect(log).not.toContain(secret);
});
