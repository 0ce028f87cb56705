/*
 * Runs a `WebSocketService` on a `RecordingNetwork`, where the test itself opens, drops or refuses
 * sockets while `game.run` lets the seconds pass. The tests build on `play`, which gives the
 * session all that `canReconnect` asks for, and judge the outcome by the frames sent, the sockets
 * opened and the events in `log`. `game.settle` has to follow an opened socket, because the
 * request to resume goes out after an awaited promise.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { Context, EventTrigger, GameEvent } from "#framework";
import { c2s_proto_id, numberToLong } from "#protocol";
import { NetUtil, type ReconnectOverlay, setNetworkHost, WebSocketService } from "..";
import { RecordingNetwork } from "../headless";
import { ProtobufService } from "./ProtobufService";

const { c2s_use_item, c2s_heartbeat, c2s_item_info, c2s_gem_info } = c2s_proto_id;

let game: HeadlessGame;
let network: RecordingNetwork;
let session: WebSocketService;
let log: string[];

beforeEach(async () => {
  for (const level of ["log", "warn", "error"] as const) vi.spyOn(console, level).mockImplementation(() => {});
  game = await startHeadless();
  network = new RecordingNetwork();
  setNetworkHost(network);
  session = new WebSocketService();
  for (const service of [new ProtobufService(), session]) Context.getContainer().register(service);
  log = [];
  const listener = { onDestroy() {} };
  EventTrigger.on(GameEvent.SocketClosed, () => log.push("closed"), listener);
  EventTrigger.on(
    GameEvent.ReconnectStateChange,
    ({ attempt, statusText }) => log.push(`${attempt} ${statusText}`),
    listener,
  );
});

afterEach(() => {
  EventTrigger.offAll();
  Context.getContainer().dispose();
  vi.restoreAllMocks();
});

/** A role that is in the game, with everything that a resume needs. */
async function play(token = "token"): Promise<void> {
  session.setServerContext(1, "ws://server");
  // The login context is set in the open callback and the token after it, because
  // `setLoginContext` clears the token.
  session.authConnect("ws://server", () => session.setLoginContext({ channel_id: 1 }));
  network.last.open();
  session.updateLastPlayerId(numberToLong(100001));
  session.updateReconnectToken(token);
  await game.settle();
  log.length = 0;
}

const sendItem = (id: number) => NetUtil.send(c2s_use_item, { id: numberToLong(id), num: 1 });

test("a lost connection comes back, and what was asked meanwhile goes out first and in order", async () => {
  await play();
  network.last.drop();
  expect(log).toEqual(["closed", "1 WebSocket连接已关闭，正在尝试第1次重连..."]);
  sendItem(1);
  // This heartbeat is blocked like the item before it, but the queue takes no heartbeats, so it
  // does not turn up after the resume.
  NetUtil.send(c2s_heartbeat, {});
  network.last.open();
  await game.settle();
  NetUtil.send(c2s_gem_info, {});
  NetUtil.send(c2s_heartbeat, {});
  expect(network.last.sent).toEqual(["reconnect", "heartbeat"]);

  session.onReconnectSuccess();
  NetUtil.send(c2s_item_info, {});
  expect(network.last.sent.slice(2)).toEqual(["use_item", "gem_info", "item_info"]);
  expect(session.getStateSnapshot()).toMatchObject({ attempt: 0, isRecovering: false, canRetry: false });
});

test("of more than thirty waiting requests the oldest go; what a failing socket refuses stays in its place", async () => {
  await play();
  network.last.drop();
  // With the thirty items this makes 31 requests for 30 places, so the gem request, the oldest, is
  // pushed out.
  NetUtil.send(c2s_gem_info, {});
  for (let id = 0; id < 30; id++) sendItem(id);
  const first = network.last;
  first.open();
  await game.settle();
  const send = first.send.bind(first);
  vi.spyOn(first, "send").mockImplementation((frame) => {
    // The request to resume and two items get through, then the next send throws. The flush stops
    // with 28 items left, the refused one still at the head, and the next recovery sends them.
    if (first.sent.length === 3) throw new Error("full");
    send(frame);
  });
  session.onReconnectSuccess();
  expect(first.sent).toEqual(["reconnect", "use_item", "use_item"]);

  first.drop();
  network.last.open();
  await game.settle();
  session.onReconnectSuccess();
  expect(network.last.sent).toEqual(["reconnect", ...Array(28).fill("use_item")]);
});

test("a silent server is asked again on a new socket; after ten attempts the player has to log in", async () => {
  await play();
  network.last.drop();
  network.last.open();
  await game.settle();
  // Losing the socket while the answer is outstanding starts no new attempt: the 8 seconds for the
  // answer run on, and 3 more pass before the third socket.
  network.last.drop();
  await game.run(7.9);
  expect(network.sockets).toHaveLength(2);
  await game.run(0.2);
  expect(log.at(-1)).toBe("1 重连失败，3秒后重试...");
  await game.run(3);
  expect(log.at(-1)).toBe("2 网络连接已断开，正在尝试第2次重连...");

  // Attempts 2 to 10 open sockets 3 to 11. Refusing the last makes `scheduleReconnectRetry` give
  // up instead of waiting again.
  for (let attempt = 2; attempt <= 10; attempt++) {
    expect(session.canSendProtocol(c2s_heartbeat)).toBe(false);
    network.last.refuse();
    await game.run(3.1);
  }
  expect(network.sockets).toHaveLength(11);
  expect(session.getStateSnapshot()).toEqual({
    statusText: "重连失败，请重新登录",
    attempt: 10,
    isRecovering: false,
    canRetry: true,
  });
  sendItem(1);
  await game.run(30);
  expect(network.sockets).toHaveLength(11);
});

test("an open socket is used again after a silence, and at the first word of the server", async () => {
  await play();
  session.notifyConnectionLost("HeartbeatTimeout" as never, "心跳响应超时");
  expect(network.last.sent).toEqual(["reconnect"]);
  expect(log.at(-1)).toBe("1 心跳响应超时，正在发送重连协议...");
  // At 8 seconds the answer is overdue, and a retry on a new socket is due at 11. The first word
  // of the server cancels that retry and asks again on the open socket; the second finds the
  // request already sent.
  await game.run(8.1);
  expect(session.notifyConnectionAlive("收到心跳回包")).toBe(true);
  expect(session.notifyConnectionAlive("收到心跳回包")).toBe(true);
  expect(network.last.sent).toEqual(["reconnect", "reconnect"]);
  await game.run(5);
  expect(network.sockets).toHaveLength(1);
  expect(session.getStateSnapshot()).toMatchObject({ attempt: 1, isRecovering: true });
});

test("without a game to come back to, a loss starts nothing and a blocked request is lost", async () => {
  await play();
  session.setLoginContext({ channel_id: 1 });
  // The login before it has cleared the token, and blanks trim to nothing, so `canReconnect` is
  // false: no recovery starts, and the item is not queued.
  session.updateReconnectToken("  ");
  network.last.drop();
  sendItem(1);
  await game.run(20);
  expect(log).toEqual(["closed"]);
  expect(network.sockets).toHaveLength(1);
  await play();
  expect(network.last.sent).toEqual([]);
});

test("an attempt that a reset has abandoned does not disturb the next game", async () => {
  await play();
  network.last.drop();
  const abandoned = network.last;
  session.resetSession("kick player");
  expect(abandoned.readyState).toBe(3);
  await game.run(4);
  await play("new token");
  network.last.drop();
  network.last.open();
  await game.settle();
  const before = log.length;
  // The connect timeout of the abandoned attempt comes 8 seconds after its start, which falls
  // within this wait. Its rejection finds another promise in `_reconnectPromise`, so it schedules
  // no retry and emits no state.
  await game.run(5);
  expect(log).toHaveLength(before);
  session.onReconnectSuccess();
  expect(session.isRecovering).toBe(false);
});

test("the overlay is told everything, and shown only once it is ready, in the newest state", async () => {
  const seen: string[] = [];
  let ready = () => {};
  const overlay: ReconnectOverlay = {
    ready: new Promise((done) => {
      ready = done;
    }),
    updateStatus: ({ statusText }) => seen.push(statusText),
    show: () => seen.push("show"),
    hide: () => seen.push("hide"),
  };
  session.setReconnectView({ ...overlay, updateStatus: () => seen.push("the overlay of a page that has gone") });
  session.setReconnectView(overlay);
  await play();
  seen.length = 0;
  network.last.drop();
  const status = "WebSocket连接已关闭，正在尝试第1次重连...";
  expect(seen).toEqual([status]);
  ready();
  await game.settle();
  // The first status came at once from `emitState`. Then the three syncs that waited for `ready`,
  // two from `setReconnectView` and one from the loss, each update and show the newest overlay.
  expect(seen).toEqual([status, status, "show", status, "show", status, "show"]);
  session.resetSession();
  await game.settle();
  expect(seen.slice(7)).toEqual(["网络连接已断开", "hide"]);
});
