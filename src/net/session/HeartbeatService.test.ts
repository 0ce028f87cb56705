/*
 * Drives the heartbeat against a real session over a recorded network, with the engine's time
 * moved by hand. The setup logs the session in on a socket it opens itself, so each test begins
 * connected and with one beat sent. The tests then move time with game.run, or emit the
 * application's signals, and read the effect from the recorded messages, the session's state and
 * the corrected clock.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { app } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { Context, DateUtil, EventTrigger } from "#framework";
import { numberToLong } from "#protocol";
import { HeartbeatService, setNetworkHost, WebSocketService } from "..";
import { RecordingNetwork } from "../headless";
import { ProtobufService } from "./ProtobufService";

const START = 1_700_000_000_000;

let game: HeadlessGame;
let network: RecordingNetwork;
let session: WebSocketService;
let heartbeat: HeartbeatService;

/**
 * Counts on the newest socket alone, so the number begins at zero again after a reconnect.
 */
const beats = () => network.last.sent.filter((name) => name === "heartbeat").length;

beforeEach(async () => {
  for (const level of ["log", "warn"] as const) vi.spyOn(console, level).mockImplementation(() => {});
  game = await startHeadless({ nowMs: START });
  network = new RecordingNetwork();
  setNetworkHost(network);
  session = new WebSocketService();
  heartbeat = new HeartbeatService();
  for (const service of [new ProtobufService(), session, heartbeat]) Context.getContainer().register(service);
  session.setServerContext(1, "ws://server");
  session.setLoginContext({});
  session.updateReconnectToken("token");
  session.updateLastPlayerId(numberToLong(1));
  session.authConnect("ws://server");
  network.last.open();
  heartbeat.start();
  // The second start must change nothing: with two timers the first test would count more than
  // three beats.
  heartbeat.start();
});

afterEach(() => {
  // The application's state and the clock's offset outlive a test, so both are put back here, even
  // when a test stopped halfway.
  app.shown.emit();
  heartbeat.dispose();
  DateUtil.setServerTimeOffset(0);
  EventTrigger.offAll();
  Context.getContainer().dispose();
  vi.restoreAllMocks();
});

test("it beats every five seconds and sets the clock; five silent minutes make the session resume", async () => {
  expect(beats()).toBe(1);
  // Ten seconds add the ticks at 5 s and 10 s to the beat that start sent.
  await game.run(10);
  expect(beats()).toBe(3);
  heartbeat.onHeartbeatResponse({ timestamp_ms: numberToLong(START + 10_000 + 5000) });
  expect(DateUtil.now()).toBe(START + 15_000);
  // An answer without a time leaves the offset alone but still counts as a sign of life, so the
  // silence is measured from here.
  heartbeat.onHeartbeatResponse({});
  expect(DateUtil.now()).toBe(START + 15_000);

  // After 299 s the last tick saw 295 s of silence. The one at 300 s reaches the limit.
  await game.run(299);
  expect(session.isRecovering).toBe(false);
  await game.run(2);
  expect(network.last.sent.at(-1)).toBe("reconnect");
  expect(heartbeat.isRunning).toBe(false);
});

test("time in the background does not count; a connection lost there is noticed on the way back", async () => {
  app.hidden.emit();
  await game.run(600);
  expect(beats()).toBe(1);
  app.shown.emit();
  expect(beats()).toBe(2);
  await game.run(299);
  expect(session.isRecovering).toBe(false);

  // The socket is marked closed without any close event, so only the check on return can find it.
  app.hidden.emit();
  network.last.readyState = 3;
  app.shown.emit();
  expect(session.getStateSnapshot().statusText).toContain("应用回到前台时连接已断开");
  expect(heartbeat.isRunning).toBe(false);
});

test("a heartbeat that starts again beats, whatever happened to the application in between", async () => {
  // The heartbeat stops while the application is hidden and so misses its return. Unless start
  // reads the state afresh, the ticks would stay muted and the count would end at one.
  app.hidden.emit();
  network.last.drop();
  app.shown.emit();
  network.last.open();
  await game.settle();
  session.onReconnectSuccess();
  heartbeat.start();
  await game.run(5);
  expect(beats()).toBe(2);

  heartbeat.dispose();
  heartbeat.start();
  await game.run(5);
  expect(beats()).toBe(2);
});
