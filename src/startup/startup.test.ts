/*
 * Runs the real start of the game without a display, from the loading screen to the log-in and
 * back again after a kick. Server list, notice and platform log-in are mocked, and a recording
 * network stands in for the connection, which a test opens by hand. Tests move the clock
 * themselves and then read the scene tree by path, so the seconds they run are part of what they
 * check. Container, event listeners and static fields are shared by the tests, hence the cleaning
 * after each one and a few resets inside them.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { assets, Box, EditBox, type GameNode, Label, RichText, ScrollView, scenes } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import {
  Context,
  EventTrigger,
  GameEvent,
  type HotUpdateProgress,
  RedDotService,
  ViewKeys,
  ViewService,
} from "#framework";
import { ClientApiService, ProtobufService, setNetworkHost } from "#net";
import { RecordingNetwork } from "#net/headless";
import { SdkService } from "#platform";
import { PB_MESSAGE, s2c_proto_id } from "#protocol";
import ".";
import { GameLifecycleService } from "./GameLifecycleService";
import { opening } from "./loading/opening";
import { LoginModel } from "./login/LoginModel";
import { SeletServerModel } from "./login/SeletServerModel";
import { PackageUpdateState } from "./update/PackageUpdateState";

const FULL = "UI/UIViews/Layer_FULL";
const POPUP = "UI/UIViews/Layer_POPUP";
/**
 * The two servers also differ in the type of `sn`: a number here, a text below. The model turns
 * both into numbers, and `state: 1` marks the closed one.
 */
const OPEN = { sn: 7, name: "火种一服", ws_url: "wss://seven.test", state: 0 };
const CLOSED = { sn: "5", name: "余烬", ws_url: "wss://five.test", state: 1 };

let game: HeadlessGame;
let network: RecordingNetwork;
const warnings: string[] = [];

beforeEach(() => {
  warnings.length = 0;
  for (const level of ["log", "debug", "info"] as const) vi.spyOn(console, level).mockImplementation(() => {});
  vi.spyOn(console, "warn").mockImplementation((...parts) => warnings.push(parts.join(" ")));
  vi.spyOn(ClientApiService.prototype, "preloadStartupData").mockResolvedValue();
  network = new RecordingNetwork();
  setNetworkHost(network);
});
// Scenes, listeners, services and the network host are global; whatever stayed would answer events
// in the next test.
afterEach(() => {
  scenes.clear();
  EventTrigger.offAll();
  Context.getContainer().dispose();
  setNetworkHost();
  vi.unstubAllEnvs();
  vi.restoreAllMocks();
});

async function start(environment: string, serverList: object[], notice?: { title: string; content: string }) {
  // The environment is read while the services are registered, so it has to be set before the game
  // starts. The getters are mocked on the prototype because the start makes its own instance of
  // the service.
  vi.stubEnv("MODE", environment);
  vi.spyOn(ClientApiService.prototype, "serverList", "get").mockReturnValue(serverList as never);
  vi.spyOn(ClientApiService.prototype, "notice", "get").mockReturnValue(notice);
  game = await startHeadless({ scene: "game" });
}

const at = (path: string): GameNode | null => scenes.at(path);
const textAt = (path: string): string => (at(path)!.findComponent(Label) ?? at(path)!.findComponent(RichText))!.text;

test("loading ends in the log-in screen, at its own pace, and the scenery goes on as it stands", async () => {
  await start("develop", [CLOSED, OPEN]);
  const shown = () => [textAt(`${FULL}/LoadingView/tipLabel`), textAt(`${FULL}/LoadingView/progressLabel`)];
  expect(shown()).toEqual(["加载着色器", "78%"]);
  await game.run(0.25);
  expect(shown()).toEqual(["加载游戏逻辑", "89%"]);
  await game.run(0.6);
  expect(shown()).toEqual(["加载完成", "100%"]);
  // Keeps the node itself, not its name: the log-in screen must take over this very object, since
  // a fresh copy would start its scenery anew.
  const scenery = at(`${FULL}/LoadingView/bg/TitleScene`)!.children[0];
  // This brings the clock to 1.25 seconds, with loading complete but the log-in still to come; at
  // 1.4 it is there. Other tests therefore run 1.5 seconds to reach it.
  await game.run(0.4);
  expect(at(`${FULL}/LoginView`)).toBeNull();
  await game.run(0.15);
  expect(at(`${FULL}/LoadingView`)).toBeNull();
  expect(at(`${FULL}/LoginView/bg`)!.children[0]).toBe(scenery);
});

test("a tester types his account, learns that one server is closed, and enters the other", async () => {
  await start("develop", [CLOSED, OPEN]);
  await game.run(1.5);
  const button = at(`${FULL}/LoginView/btnLogin`)!;
  game.tap(button);
  await game.step();
  // Without an account the tap leaves only a warning, and the list of servers does not open.
  expect([at(`${POPUP}/SeletServerView`), warnings.some((line) => line.includes("账号不能为空"))]).toEqual([
    null,
    true,
  ]);

  // The spaces must be gone in the request further down, which carries "ember".
  game.type(at(`${FULL}/LoginView/nameEditBox`)!.ensureComponent(EditBox), " ember ");
  game.tap(button);
  await game.run(0.4);
  const rows = at(`${POPUP}/SeletServerView/ScrollView/view/content`)!.children;
  // The first child is the template of the rows and stays hidden, so the servers begin at index 1.
  expect(rows.map((row) => row.active)).toEqual([false, true, true]);
  const colours = () => rows.slice(1).map((row) => row.findComponent(Label)!.color.b);
  // Blue tells the two colours apart: 96 is the selected row, 255 a normal one. The first server
  // is selected before any tap, even though it is closed.
  expect(colours()).toEqual([96, 255]);

  game.tap(rows[1]!);
  await game.step();
  expect(textAt(`${POPUP}/Announcement/ScrollView/view/content/richtxt`)).toBe("【余烬】正在维护，请稍后再试。");
  game.tap(at(`${POPUP}/Announcement/sureBtn`)!);
  await game.run(0.4);

  game.tap(rows[2]!);
  // The tap redraws the rows at once, before the connection is open, so the highlight has already
  // moved to the second server.
  expect([colours(), network.last.url]).toEqual([[255, 96], OPEN.ws_url]);
  // The log-in waits for this: opening the connection runs the callback that closes the list and
  // sends the request.
  network.last.open();
  await game.run(0.4);
  expect([network.last.sent, LoginModel.buildLoginPayload()?.dev]).toEqual([["user_login"], { account: "ember" }]);
  expect(at(`${POPUP}/SeletServerView`)).toBeNull();
});

// The first row has a blank notice text, so the sentence about the server takes its place while
// the trimmed title stays. An empty list counts as maintenance too, and there as with a blank
// server name the sentence names no server.
test.each([
  [[CLOSED, OPEN], { title: " 公告二 ", content: "  " }, "公告二", "【余烬】正在维护，请稍后再试。"],
  [[], undefined, "公告", "当前服务器正在维护，请稍后再试。"],
  [[{ ...CLOSED, name: " " }], undefined, "公告", "当前服务器正在维护，请稍后再试。"],
])(
  "in production a closed server ends at its announcement, before anything is loaded",
  async (servers, notice, ...shown) => {
    // An empty list from the network changes nothing in the model, so servers kept from an earlier
    // test would still be the target and spoil the second row.
    SeletServerModel["servers"] = [];
    await start("production", servers, notice);
    opening.begin(0);
    opening.at = null;
    await game.run(2);
    const announcement = `${POPUP}/Announcement`;
    expect([textAt(`${announcement}/title`), textAt(`${announcement}/ScrollView/view/content/richtxt`)]).toEqual(shown);
    expect(textAt(`${FULL}/LoadingView/tipLabel`)).toBe("服务器维护中");
    // Neither the battle bundle nor the log-in screen may exist: the closed server has to stop the
    // start before them.
    expect([assets.bundle("battle"), at(`${FULL}/LoginView`)]).toEqual([null, null]);
  },
);

test("in production the platform logs the player in by itself, but not after a kick", async () => {
  const login = vi.spyOn(SdkService.prototype, "login");
  login.mockResolvedValue({ success: true, platform: "wechat", appId: "", code: " c1 " });
  // Set before the start, because the block has to outlast the reload that follows a kick. Its
  // text is what the player then sees as a toast.
  LoginModel.blockNextAutoLogin("您的账号已在其它设备登录");
  await start("production", [OPEN]);
  await game.run(2);
  expect(login).not.toHaveBeenCalled();
  expect(at("UI/UIToastRoot")!.findComponent(RichText)!.text).toBe("您的账号已在其它设备登录");
  expect(at(`${FULL}/LoginView/nameEditBox`)!.shown).toBe(false);

  // The block stops only the automatic attempt; a tap still logs in.
  game.tap(at(`${FULL}/LoginView/btnLogin`)!);
  await game.step();
  network.last.open();
  expect([network.last.url, network.last.sent]).toEqual([OPEN.ws_url, ["user_login"]]);
  // The code is trimmed, and the empty `appId` gives way to the built-in "wechat".
  expect(LoginModel.buildLoginPayload()).toEqual({ channel_id: 102, app_id: "wechat", wx: { code: "c1" } });

  await start("production", [OPEN]);
  await game.run(2);
  // Two calls in all: the tap above and the automatic one of this second start, which shows that
  // the block was used up.
  expect(login).toHaveBeenCalledTimes(2);
});

test("a kick ends the session; one tap leads back, and everything is there once", async () => {
  // Mocked on the prototype before the start, so that it counts the calls to the old service and
  // to its successor alike.
  const refreshed = vi.spyOn(RedDotService.prototype, "onRefresh");
  await start("develop", [OPEN]);
  await game.run(1.5);
  const kick = { cmd: s2c_proto_id.s2c_kick_player, error_code: 1512 };
  Context.requireService(ProtobufService).handleMessage({ data: PB_MESSAGE.encode(kick) });
  await game.step();
  expect(LoginModel.hasPendingLogin()).toBe(false);
  const old = Context.getService(ViewService);
  const left = vi.fn();
  EventTrigger.on(GameEvent.LeaveScene, left, { destroy() {} });
  // The tap and the direct call ask for the same return one right after the other, and the scene
  // may still be left only once.
  game.tap(at(`${POPUP}/CommonTip/sureBtn`)!);
  Context.requireService(GameLifecycleService).relogin("again");
  await game.run(1.5);
  expect(left).toHaveBeenCalledTimes(1);
  expect(Context.getService(ViewService)).not.toBe(old);
  expect(at(`${FULL}/LoginView`)!.shown).toBe(true);
  expect(warnings.filter((line) => line.includes("被重复注册"))).toEqual([]);
  // After the reload one event must reach one listener. If the former service had not been ended
  // when its successor was registered, it would still be listening and the count would be 2.
  refreshed.mockClear();
  EventTrigger.dispatch("RedDotRefresh", []);
  expect(refreshed).toHaveBeenCalledTimes(1);
  const sounds = game.sounds.length;
  game.press(360, 640);
  await game.step();
  // The list of names also shows the number: a second handler left from before the reload would
  // add another "button".
  expect(game.sounds.slice(sounds).map(({ name }) => name)).toEqual(["button"]);
});

test("who leaves while the game is loading sees all of the next loading", async () => {
  await start("develop", [OPEN]);
  await game.run(1);
  Context.requireService(GameLifecycleService).relogin();
  // Had the first loading gone on, it would have ended by now, 1.6 seconds after its start. The
  // new one is only 0.6 seconds old, so the loading screen must still be there.
  await game.run(0.6);
  expect([at(`${FULL}/LoadingView`)?.shown, at(`${FULL}/LoginView`)]).toEqual([true, null]);
  await game.run(1);
  expect(at(`${FULL}/LoginView`)!.shown).toBe(true);
});

test("the loading screen tells what the update does", async () => {
  await start("production", []);
  const view = `${FULL}/LoadingView`;
  // No time passes between the events below, so the labels have to change while an event is being
  // dispatched.
  const seen = () => [
    textAt(`${view}/tipLabel`),
    textAt(`${view}/progressLabel`),
    textAt(`${view}/detailLabel`),
    at(`${view}/retryNode`)!.active,
  ];
  const MB = 1024 * 1024;
  // Later spreads win, so a test names only what matters to it. `totalBytes` stays 0 here unless
  // it is given.
  const progress = (more: Partial<HotUpdateProgress>) =>
    EventTrigger.dispatch(GameEvent.HotUpdateProgress, {
      ...{ bundleName: "ui", state: PackageUpdateState.Downloading, totalBytes: 0, downloadedBytes: 0, totalFiles: 4 },
      ...{ sucFiles: 1, failedFiles: 0, downloadSpeed: 0, remainTime: -1, extractTotalBytes: 0, extractDoneBytes: 0 },
      ...more,
    });

  EventTrigger.dispatch(GameEvent.HotUpdateCheckStart);
  expect(seen()).toEqual(["正在检查资源更新...", "0%", "", false]);
  EventTrigger.dispatch(GameEvent.HotUpdateNewVersionFound, { bundleName: "ui", totalBytes: 3 * MB, totalFiles: 4 });
  expect(seen()).toEqual(["发现新版本，开始下载 ui...", "0%", "总大小 3.00 MB | 文件 4 个", false]);
  // The event brings no total, so the 3 MB announced before must still count: 1.5 of 3 gives 50%.
  progress({ downloadedBytes: 1.5 * MB, downloadSpeed: 2048, remainTime: 9 });
  expect(seen()).toEqual(["正在下载 ui... (1/4)", "50%", "1.50 MB / 3.00 MB | 2.0 KB/s | 剩余 9秒", false]);
  // 1 of 8 bytes is 12.5%, shown rounded as 13%; while extracting, this share takes the place of
  // the downloaded one.
  progress({ state: PackageUpdateState.Extracting, extractTotalBytes: 8, extractDoneBytes: 1 });
  expect(seen()).toEqual(["正在解压 ui...", "13%", "解压中... (13%)", false]);
  EventTrigger.dispatch(GameEvent.HotUpdateBundleComplete, { bundleName: "ui" });
  expect(seen()[1]).toBe("100%");
  // Progress spans the bundles: 3 MB are done and 1 MB is new, so 100% falls back to 3 of 4, which
  // is 75%.
  EventTrigger.dispatch(GameEvent.HotUpdateNewVersionFound, { bundleName: "audio", totalBytes: MB, totalFiles: 1 });
  expect(seen()[1]).toBe("75%");
  // A failure keeps the progress reached and offers the retry; the restart below takes the offer
  // away again.
  EventTrigger.dispatch(GameEvent.HotUpdateFailed, { bundleName: "audio", state: PackageUpdateState.Failed });
  expect(seen()).toEqual(["audio 更新失败", "75%", "网络异常，可点击重试", true]);
  EventTrigger.dispatch(GameEvent.HotUpdateNeedRestart);
  expect(seen()).toEqual(["更新完成，即将重启...", "100%", "", false]);
});

test("the announcement takes its text with or without a record, and an empty title stays empty", async () => {
  await start("production", []);
  const screens = Context.requireService(ViewService);
  const shown = async (param: object) => {
    await screens.openUI(ViewKeys.AnnouncementView, param);
    return [textAt(`${POPUP}/Announcement/title`), textAt(`${POPUP}/Announcement/ScrollView/view/content/richtxt`)];
  };
  // A missing title gets the default heading, whereas the empty one in the record below is kept as
  // it is.
  expect(await shown({})).toEqual(["公告", ""]);
  expect(await shown({ title: "一", content: "<b>二</b>" })).toEqual(["一", "<b>二</b>"]);
  expect(await shown({ notice: { title: "", content: "三" } })).toEqual(["", "三"]);
  // Opened three times by now, the announcement must be one node that takes new text, not a pile
  // of windows.
  expect(at(POPUP)!.children.filter(({ name }) => name === "Announcement")).toHaveLength(1);

  // The window fits the text, as far as it can.
  const scroll = at(`${POPUP}/Announcement/ScrollView`)!.ensureComponent(ScrollView);
  const sizes = () => [at(`${POPUP}/Announcement/panel`)!.ensureComponent(Box).height, scroll.maxOffsetY];
  const short = sizes();
  await shown({ content: "很长的公告。".repeat(300) });
  // 1800 characters do not fit: the panel stops at 760 and the rest has to be reached by
  // scrolling.
  expect(sizes()).toEqual([760, expect.toSatisfy((offset) => offset > 500)]);
  // The window must also shrink again, back to the very sizes it had with the first short text.
  await shown({ content: "短" });
  expect(sizes()).toEqual(short);
  expect(short).toEqual([expect.toSatisfy((height) => height < 400), 0]);
});
