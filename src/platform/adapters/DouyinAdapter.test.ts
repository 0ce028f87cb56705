/*
 * Runs `DouyinAdapter` together with its sidebar part against stubbed `tt` runtimes. The global is
 * read afresh on each call, so a test can let the runtime appear late. `updated` and `tracked` are
 * shared by the file: the first counts sidebar announcements, the second records reports in the
 * order in which they were sent.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { EventTrigger, GameEvent } from "#framework";
import type { Callbacks } from "../PlatformUtils";
import { DouyinAdapter } from "./DouyinAdapter";
import type { DouyinRuntime, SceneCheck } from "./miniGameRuntimes";

/**
 * Both `location` and `launch_from` must match for a return to count; `scene` is only passed along
 * in the report.
 */
const fromSidebar = { scene: "1", location: "sidebar_card", launch_from: "homepage" };
const updated = vi.fn();
const tracked = vi.fn();

beforeEach(() => {
  EventTrigger.on(GameEvent.SidebarUpdate, updated, { destroy() {} });
  vi.stubGlobal("tt", undefined);
});
afterEach(() => {
  EventTrigger.offAll();
  vi.unstubAllGlobals();
  // Clears the calls of the shared mocks, without which the "called once" checks would count those
  // of earlier tests.
  vi.resetAllMocks();
});

/**
 * Answers synchronously, inside `checkScene` itself, so the state is settled when `init`
 * completes.
 */
const answering = (answer: SceneCheck | undefined) => (call: Callbacks<SceneCheck | undefined>) => call.success(answer);

// Only an exact `false` means that there is no sidebar. `isExist: 0` isn't `false`, and an absent
// answer gives undefined, so both count as available.
test.each<[string, DouyinRuntime["checkScene"], object]>([
  ["yes", answering({ isExist: true }), { available: true, lastError: "" }],
  ["no", answering({ isExist: false }), { available: false }],
  ["no, further down", answering({ data: { isExist: false } }), { available: false }],
  ["something unclear", answering({ isExist: 0 }), { available: true }],
  ["nothing", answering(undefined), { available: true }],
  ["a failure", ({ fail }) => fail({ errMsg: "denied" }), { available: false, lastError: "denied" }],
  ["that it can't be asked", undefined, { available: false, lastError: "checkScene unavailable" }],
])("the platform is asked once for its sidebar and says %s", async (_name, checkScene, expected) => {
  vi.stubGlobal("tt", { checkScene });
  const adapter = new DouyinAdapter({});
  await adapter.init();
  // Navigation runs the same setup again, yet the single announcement below shows that the
  // platform isn't asked a second time.
  adapter.navigateToDouyinSidebar();
  expect(adapter.getDouyinSidebarState()).toMatchObject({ checked: true, available: expected["available" as never] });
  expect(updated).toHaveBeenCalledExactlyOnceWith();
  if (!checkScene) return;
  await adapter.init();
  expect(updated).toHaveBeenCalledOnce();
});

test("the way through the sidebar is noticed, and reported with each launch and each return", async () => {
  let show!: (options?: object) => void;
  const runtime: DouyinRuntime = {
    onShow: vi.fn((listener) => {
      // Keeps the adapter's listener so that the test can play the platform bringing the game
      // back.
      show = listener;
    }),
    // The right location with the wrong origin: this launch must not count as a return.
    getLaunchOptionsSync: () => ({ location: "sidebar_card", launch_from: "search" }),
    navigateToScene: vi.fn(({ fail }) => fail("closed")),
    reportAnalytics: (name) => tracked("analytics", name),
    reportEvent: (name, params) => tracked("event", name, params),
  };
  const adapter = new DouyinAdapter({ appId: "game" });
  await adapter.init();
  expect(adapter.getDouyinSidebarState().checked).toBe(false);
  // No runtime is there yet, so `init` does nothing and navigation can't begin.
  expect(adapter.navigateToDouyinSidebar()).toBe(false);

  vi.stubGlobal("tt", runtime);
  expect(adapter.navigateToDouyinSidebar()).toBe(true);
  // The refusal arrives through `fail`, so the navigation still counted as started and only
  // `lastError` tells of it.
  expect(adapter.getDouyinSidebarState()).toMatchObject({ enteredFromSidebar: false, lastError: "closed" });
  show(fromSidebar);
  // A show without options is ignored and leaves the earlier return in place.
  show(undefined);
  expect(adapter.getDouyinSidebarState()).toMatchObject({ enteredFromSidebar: true, lastShowOptions: fromSidebar });
  expect(tracked.mock.calls).toEqual([
    ["analytics", "douyin_sidebar_return"],
    ["event", "douyin_sidebar_return", fromSidebar],
  ]);
  await adapter.init();
  expect(runtime.onShow).toHaveBeenCalledOnce();
  expect(tracked).toHaveBeenLastCalledWith("event", "sdk_init", { platform: "douyin", appId: "game" });
});

test("players share the configured card, unless the menu is off or the runtime refuses", async () => {
  const runtime = { showShareMenu: vi.fn(), onShareAppMessage: vi.fn() };
  vi.stubGlobal("tt", runtime);
  await new DouyinAdapter({ shareTitle: "Ember", enableShareMenu: false }).init();
  expect(runtime.showShareMenu).not.toHaveBeenCalled();
  // Calls the registered callback as the platform would when a player shares.
  expect(runtime.onShareAppMessage.mock.calls[0]![0]()).toEqual({ title: "Ember", imageUrl: "" });
  runtime.showShareMenu.mockImplementation(() => {
    throw new Error("old runtime");
  });
  // The throwing menu must not make the start reject, and a missing `enableShareMenu` counts as
  // on.
  await new DouyinAdapter({}).init();
  expect(runtime.showShareMenu).toHaveBeenCalledOnce();
});
