/*
 * Drives `ViewService` in a headless game with prefabs written to a temporary bundle, so loading,
 * animations, taps and node order take part. Each test starts with a new game, a new service and
 * an empty `log`, to which the test view and view-model add a line from their hooks. Awaiting
 * `openUI` or `closeUI` waits for the queue, not for an animation, so tests advance the game with
 * `run` or `step` before they check what a fade or a destruction leaves behind.
 */
import { mkdirSync, mkdtempSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { beforeEach, expect, test, vi } from "vitest";
import { assets, Box, GameNode, isValid, Opacity, registerComponent, scenes } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import "./AlphaAnimation";
import { ModelBase } from "./ModelBase";
import { UIKey } from "./UIKey";
import { BindViewModel, ViewBase } from "./ViewBase";
import { BindModel, ViewModelBase } from "./ViewModelBase";
import { ViewService } from "./ViewService";
import { ViewState, ViewType } from "./viewEnums";

/**
 * Shared by all tests and filled in call order, so comparing it checks the sequence of hooks as
 * well as their number.
 */
const log: string[] = [];

@BindModel(ModelBase)
class TestViewModel extends ViewModelBase {
  override dispose(): void {
    log.push("disposed");
  }
}

@BindViewModel(TestViewModel)
class TestView extends ViewBase<TestViewModel, { name?: string; fails?: "create" | "show" }> {
  override onLoad(): void {
    // Measuring aligns the widget.
    this.node.getComponent(Box)?.height;
  }
  /**
   * Logs before it may throw, so a failing hook still leaves its line. `fails` lets a test choose
   * the hook that breaks.
   */
  onCreate(): void {
    log.push(`create ${this.param.name}`);
    if (this.param.fails === "create") throw new Error("create failed");
  }
  override onShow(): void {
    log.push(`show ${this.param.name}`);
    if (this.param.fails === "show") throw new Error("show failed");
  }
  override onHide(): void {
    log.push(`hide ${this.param.name}`);
  }
}
registerComponent("TestView", TestView);

const box = { class: "Box", width: 300, height: 300 };
const popup = { class: "TestView", type: ViewType.POPUP };
const fade = { class: "AlphaAnimation", duration: 0.1 };
/**
 * `Popup` fades in for 0.1 s and closes by its mask; `Stern` fades out for 0.1 s and ignores mask
 * taps. `Empty` lacks a view on purpose, and `Strip` has a widget that moves its root.
 */
const prefabs = {
  Page: [box, { class: "TestView" }],
  Popup: [box, { class: "TouchBlocker" }, { ...popup, maskClickable: true }, { ...fade, from: 0, animationType: 0 }],
  Stern: [box, { class: "TouchBlocker" }, popup, { ...fade, to: 0, animationType: 1 }],
  Empty: [box],
  Strip: [box, { class: "Widget", alignTop: true }, { class: "TestView" }],
};
/**
 * One key object per prefab, reused by the tests because open screens are found by identity.
 */
const key = Object.fromEntries(Object.keys(prefabs).map((name) => [name, new UIKey(`Test/${name}`, "ui")])) as Record<
  keyof typeof prefabs,
  UIKey
>;

/** A folder of bundles that holds these prefabs. */
function writeBundle(): string {
  const folder = mkdtempSync(join(tmpdir(), "screens-"));
  mkdirSync(join(folder, "ui"));
  // Maps the path that a `UIKey` names to the file beside the index, such as "Test/Page" to
  // "Page.json".
  const index: Record<string, object> = {};
  for (const [name, components] of Object.entries(prefabs)) {
    index[`Test/${name}`] = { kind: "prefab", file: `${name}.json` };
    writeFileSync(join(folder, "ui", `${name}.json`), JSON.stringify({ name, components }));
  }
  writeFileSync(join(folder, "ui", "index.json"), JSON.stringify(index));
  return folder;
}
const folder = writeBundle();

let game: HeadlessGame;
let screens: ViewService;
beforeEach(async () => {
  // The game comes first, since the `ViewService` constructor throws without a canvas; the bundle
  // must be loaded before a screen is opened.
  game = await startHeadless({ assets: folder });
  await assets.loadBundle("ui");
  screens = new ViewService();
  log.length = 0;
  vi.spyOn(console, "warn").mockImplementation(() => {});
});

function tapAt(x: number, y: number) {
  game.press(x, y);
  game.release();
}
/** On the mask, at the lower left of the screen. */
const tapBeside = () => tapAt(40, 40);
const layer = (type: ViewType) => screens.getLayerNode(type);
const namesIn = (node: GameNode) => node.children.map((child) => child.name);

test("the mask goes with the newest popup, and a tap on it closes only what allows it", async () => {
  const first = await screens.openUI(key.Popup);
  await screens.openUI(key.Stern);
  // With the children Mask, Popup, Stern, the mask at 0 lies below Stern at 2, so it goes to index
  // 1: taking it out has moved Stern down to 1.
  expect(namesIn(layer(ViewType.POPUP))).toEqual(["Popup", "Mask", "Stern"]);
  const mask = layer(ViewType.POPUP).child("Mask")!;
  await game.run(0.3);
  expect(mask.getComponent(Opacity)!.opacity).toBe(200);

  tapBeside();
  await game.run(0.3);
  expect(screens.getUI(key.Stern)).not.toBeNull();

  await screens.closeUI(key.Stern);
  // Stern is still fading, but it left the list of open screens at once, so the mask already
  // serves Popup.
  expect(namesIn(layer(ViewType.POPUP))).toEqual(["Mask", "Popup", "Stern"]);
  await game.run(0.2);
  expect(namesIn(layer(ViewType.POPUP))).toEqual(["Mask", "Popup"]);

  // Showing it again replays the 0.1 s fade. The first tap finds the state short of READY and is
  // ignored; after 0.2 s the second one closes the popup.
  first.show();
  tapBeside();
  await game.step();
  expect(isValid(first)).toBe(true);
  await game.run(0.2);
  tapBeside();
  await game.step();
  expect(isValid(first)).toBe(false);
  expect(mask.active).toBe(false);
});

/** Gives the x of every tap that reaches the page beneath the popups. */
async function tapsOnPage(): Promise<number[]> {
  const taps: number[] = [];
  const { node } = await screens.openUI(key.Page);
  // Enlarged from 300 × 300 to the whole screen, so that taps beside a popup can land on it.
  node.ensureComponent(Box).setSize(720, 1280);
  node.on("end", ({ x }) => taps.push(x));
  return taps;
}

// The popup spans x from 210 to 510, so 360 hits it and 40 hits the mask. `answerSec` is the delay
// before the test closes the popup itself; null leaves that to the mask.
test.each([
  { by: "its button", x: 360, answerSec: 0 },
  { by: "the late answer to its button", x: 360, answerSec: 1 },
  { by: "its mask", x: 40, answerSec: null },
])("where a popup was closed by $by, a tap reaches nothing for a moment", async ({ x, answerSec }) => {
  const taps = await tapsOnPage();
  const popup = await screens.openUI(key.Popup);
  await game.run(0.2);
  tapAt(x, 640);
  if (answerSec !== null) await game.run(answerSec).then(() => popup.close());
  await game.run(0.2);
  // For x = 360 the tap at 380 is swallowed as a double tap, the one at 480 is far enough away to
  // count, and the last one at 360 counts again: [480, 360].
  tapAt(x + 20, 650);
  tapAt(x + 120, 640);
  await game.run(0.2);
  tapAt(x, 640);
  expect(taps).toEqual([x + 120, x]);
});

test("a screen that closes while the finger is busy elsewhere costs no tap", async () => {
  const taps = await tapsOnPage();
  await screens.openUI(key.Strip);
  // Lands on the page and not on the strip, so the second tap at the same spot is no double tap on
  // the closed screen.
  tapBeside();
  await screens.closeUI(key.Strip);
  tapBeside();
  expect(taps).toEqual([40, 40]);
});

test("an open screen comes to the front with its new parameter; closing and opening runs in the order asked for", async () => {
  const view = await screens.openUI(key.Page, { name: "a" });
  await screens.openUIInParent(key.Popup, layer(ViewType.FULL), { name: "b" });
  expect(await screens.openUI(key.Page, { name: "c" })).toBe(view);
  // The mask follows the popup into its parent, here the full-screen layer, and adding the open
  // page again moves it to the end.
  expect(namesIn(layer(ViewType.FULL))).toEqual(["Mask", "Popup", "Page"]);
  // Not awaited: the queue alone must finish this close before the next opening, which therefore
  // makes a new view.
  screens.closeUI(key.Page);
  const again = await screens.openUI(key.Page);
  expect(again).not.toBe(view);
  await game.step();
  // Disposal comes last because the old view is torn down in a later step, after its successor has
  // been shown.
  expect(log.filter((line) => !line.endsWith(" b"))).toEqual([
    "create a",
    "show a",
    "show c",
    "hide c",
    "create undefined",
    "show undefined",
    "disposed",
  ]);
});

test.each(["create", "show"] as const)("a screen that fails in %s leaves nothing and blocks nothing", async (fails) => {
  const broken = screens.openUI(key.Stern, { fails });
  // Queued before the first opening has failed, to prove that a rejection does not stop the queue.
  const next = screens.openUI(key.Page);
  await expect(broken).rejects.toThrow(`${fails} failed`);
  expect((await next).state).toBe(ViewState.READY);
  expect(layer(ViewType.POPUP).children.filter((node) => node.active)).toEqual([]);
  expect(screens.getUI(key.Stern)).toBeNull();
});

test("an open screen that fails when it is shown again stays", async () => {
  const view = await screens.openUI(key.Page);
  await expect(screens.openUI(key.Page, { fails: "show" })).rejects.toThrow("show failed");
  expect(await screens.openUI(key.Page)).toBe(view);
  // The failed `show` stopped at VISIBLE; the opening after it runs through and reaches READY.
  expect(view.state).toBe(ViewState.READY);
});

test("a failure that the caller ignores is reported once", async () => {
  const reported: unknown[] = [];
  const others = process.listeners("unhandledRejection");
  // The test runner's own listeners would count the expected rejection as an error, so they are
  // set aside and put back before the assertion.
  process.removeAllListeners("unhandledRejection");
  process.on("unhandledRejection", (error) => reported.push(error));
  screens.openUI(key.Stern, { fails: "show" });
  await screens.openUI(key.Page);
  await game.step();
  process.removeAllListeners("unhandledRejection");
  for (const listener of others) process.on("unhandledRejection", listener);
  expect(reported).toEqual([new Error("show failed")]);
});

test("what cannot be opened says why", async () => {
  const page = new GameNode("page");
  scenes.root!.add(page);
  const waiting = screens.openUIInParent(key.Page, page);
  // The parent was valid at the call, so the error comes from the second check, after the prefab
  // has loaded.
  page.destroy();
  await expect(waiting).rejects.toThrow("openUIInParent 需要传入有效父节点: Test/Page");
  await expect(screens.openUI(key.Empty)).rejects.toThrow("预制体 Test/Empty 上未找到 ViewBase 组件。");
  await expect(screens.openUI(new UIKey("Test/None", "ui"))).rejects.toThrow("加载 prefab 失败: Test/None");
  await expect(screens.openUI(new UIKey("a", "battle"))).rejects.toThrow("未找到 bundle: battle");
  // The overlay is hidden in a `finally`, so a failed load does not leave it blocking touches.
  expect(screens.getViewLoadingUI().node.active).toBe(false);
});

test("a screen that is hidden before or on its way out has left", async () => {
  const hidden = await screens.openUI(key.Stern);
  // A hidden screen skips its exit fade and is gone as soon as the close has run.
  hidden.node.active = false;
  await screens.closeUI(key.Stern);
  expect(isValid(hidden)).toBe(false);
  await game.step();
  log.length = 0;

  const view = await screens.openUI(key.Stern, { name: "s" });
  await screens.closeUI(key.Stern);
  expect(view.state).toBe(ViewState.EXIT_ANIMATION_ING);
  // Hiding it in mid-fade ends the animation at once. The run that follows would reveal a second
  // "hide s".
  view.node.active = false;
  expect(view.state).toBe(ViewState.DISMISS_END);
  expect(isValid(view)).toBe(false);
  await game.run(0.2);
  expect(log).toEqual(["create s", "show s", "hide s", "disposed"]);
});

test("the mask covers the screen also when the window grows", async () => {
  await screens.openUI(key.Popup);
  game.resize(720, 1500);
  expect(layer(ViewType.POPUP).child("Mask")!.getComponent(Box)!.height).toBe(1500);
});

test("the mask comes back when the page in which it lay is gone", async () => {
  const page = new GameNode("page");
  layer(ViewType.FULL).add(page);
  await screens.openUIInParent(key.Popup, page);
  // Destroys the mask too, since it lay in the page beside the popup; the next popup gets a new
  // one.
  page.destroy();
  await screens.openUI(key.Stern);
  expect(namesIn(layer(ViewType.POPUP))).toEqual(["Mask", "Stern"]);
});

test("a popup destroyed without being closed takes the mask along", async () => {
  const popup = await screens.openUI(key.Popup);
  // Bypasses `hide`, so the state never reaches DISMISS_END, and `onViewDestroyed` updates the
  // mask in its place.
  popup.node.destroy();
  await game.step();
  expect(layer(ViewType.POPUP).child("Mask")!.active).toBe(false);
});

test("a page that was never visible is disposed too", async () => {
  const hidden = new GameNode("hidden");
  hidden.active = false;
  layer(ViewType.FULL).add(hidden);
  await screens.openUIInParent(key.Page, hidden);
  await screens.closeUI(key.Page);
  await game.step();
  expect(log.at(-1)).toBe("disposed");
});

test("a root stands where its widget puts it", async () => {
  const { node } = await screens.openUI(key.Strip);
  await game.step();
  // The centre of a 300 high box flush with the top of a 1280 high screen: 640 - 150 = 490.
  expect(node.y).toBe((1280 - 300) / 2);
});

test("a view closes only itself, not the one that took its place", async () => {
  const first = await screens.openUI(key.Page);
  first.close();
  const second = await screens.openUI(key.Page);
  // Matches by view and not by key, so it finds nothing to close although the second view has the
  // same key.
  first.close();
  await game.step();
  expect([isValid(first), screens.getUI(key.Page)]).toEqual([false, second]);
});
