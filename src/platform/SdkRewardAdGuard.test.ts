/*
 * Follows a rewarded advert from the button to the result, with the real popup and ticket service
 * in a headless scene. The platform's advert and `NetUtil.send` are mocks, so the tests play the
 * server themselves by dispatching `UseItemResult` through `answer`. `ask` opens the question,
 * `tap` presses its buttons, and the promise from `ask` tells whether the reward may be claimed.
 * Services and mocks are set up anew before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { PlayerPrefService } from "#data";
import { assets } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { Context, EventTrigger, GameEvent, ViewKeys, ViewService } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, numberToLong } from "#protocol";
import { type AdJumpTipView, AdSkipService, SdkPlatform, SdkRewardAdGuard, SdkService } from ".";

/**
 * Requests must carry `id`, which names this stack, and not `base_id`, which names the kind of
 * item.
 */
const TICKET = { id: numberToLong(77), base_id: 110002, num: 3 };
const START_SEC = 1_700_000_000;

let game: HeadlessGame;
let screens: ViewService;
let player: PlayerPrefService;
const showRewardAd = vi.fn();
const send = vi.spyOn(NetUtil, "send");

beforeEach(async () => {
  for (const level of ["log", "info", "warn"] as const) vi.spyOn(console, level).mockImplementation(() => {});
  // `mockReset` alone would not keep the spy silent, so an empty implementation follows and no
  // request leaves the test.
  send.mockReset().mockImplementation(() => {});
  // By default the advert is watched to its end; a test that needs another outcome overrides it
  // for one call.
  showRewardAd.mockReset().mockResolvedValue({ success: true, rewarded: true });
  game = await startHeadless({ nowMs: START_SEC * 1000 });
  await Promise.all([assets.loadBundle("common"), assets.loadBundle("ui")]);
  screens = new ViewService();
  player = new PlayerPrefService();
  player.ensurePlayerModel();
  player.initItemList([TICKET]);
  const sdk = new SdkService({ adapter: { platform: SdkPlatform.Web, showRewardAd } });
  for (const service of [screens, player, sdk, new AdSkipService()]) Context.getContainer().register(service);
});
// The event bus and the container outlive a test, so leftover listeners or services would reach
// the next one.
afterEach(() => {
  EventTrigger.offAll();
  Context.getContainer().dispose();
});

/**
 * Not cleared between tests: one that checks the texts empties it first.
 */
const toasts: string[] = [];
/** A button that grants something for an advert: true when it may ask the server for the reward. */
const watchForReward = () => SdkRewardAdGuard.show("talent_reset", (text) => toasts.push(text));
const popup = () => screens.getUI(ViewKeys.AdJumpTipView) as AdJumpTipView | null;
/**
 * The ticket counts as used only with `ret` 1 and error code 0.
 */
const answer = (ret: number, errorCode = 0) => EventTrigger.dispatch(GameEvent.UseItemResult, { ret }, errorCode);

async function ask(): Promise<{ reward: Promise<boolean>; view: AdJumpTipView }> {
  const reward = watchForReward();
  await game.step();
  // The promise is wrapped in an object because an async function that returned it bare would wait
  // for it, and the test could never tap the popup.
  return { reward, view: popup()! };
}

async function tap(view: AdJumpTipView, ...buttons: ("useBtn" | "adBtn" | "btn_guanbi")[]): Promise<void> {
  // The taps fall into the same frame, before the popup can react by closing. This is how hasty
  // double taps are tried.
  for (const button of buttons) game.tap(view.node.child(button)!);
  await game.step();
}

test("the privilege skips every advert until its last second, a ticket is offered, and without either the advert plays", async () => {
  // One second of privilege is left. After `run(1)` the clock has reached `end_timestamp`, which
  // already counts as expired.
  player.updatePrivilegeList({ update_list: [{ base_id: 1, end_timestamp: START_SEC + 1 }] });
  expect(await watchForReward()).toBe(true);
  expect([showRewardAd.mock.calls.length, popup()]).toEqual([0, null]);
  await game.run(1);
  const { reward, view } = await ask();
  expect(view.tip.text).toBe("是否使用1张免广告次卡获得奖励？（当前拥有3张）");
  // Closing the popup declines the advert too, so nothing plays.
  await tap(view, "btn_guanbi");
  expect(await reward).toBe(false);
  player.initItemList([]);
  expect(await watchForReward()).toBe(true);
  // Once in the whole test: neither the privilege nor the closed popup played an advert.
  expect(showRewardAd).toHaveBeenCalledExactlyOnceWith({ scene: "talent_reset" });
  expect(send).not.toHaveBeenCalled();
});

/**
 * `tickets` counts the requests sent, not the tickets spent, so a refused use has 1 beside a
 * reward of false.
 */
const ENDINGS: [string, (view: AdJumpTipView) => unknown, { reward: boolean; tickets: number; adverts: number }][] = [
  ["the advert", (view) => tap(view, "adBtn"), { reward: true, tickets: 0, adverts: 1 }],
  [
    "the advert, and everything else before the popup has gone",
    (view) => tap(view, "adBtn", "adBtn", "useBtn"),
    { reward: true, tickets: 0, adverts: 1 },
  ],
  ["neither", (view) => tap(view, "btn_guanbi"), { reward: false, tickets: 0, adverts: 0 }],
  ["a screen that is torn down", (view) => view.node.destroy(), { reward: false, tickets: 0, adverts: 0 }],
  [
    "a ticket",
    async (view) => {
      await tap(view, "useBtn");
      answer(1);
    },
    { reward: true, tickets: 1, adverts: 0 },
  ],
  [
    "a ticket, and everything else while the server is asked",
    async (view) => {
      // The first tap sends the request. The later ones must neither send another nor close the
      // popup before the answer.
      await tap(view, "useBtn", "useBtn", "adBtn", "btn_guanbi");
      expect(popup()).toBe(view);
      answer(1);
    },
    { reward: true, tickets: 1, adverts: 0 },
  ],
  [
    "a ticket, while something else closes the popup",
    async (view) => {
      await tap(view, "useBtn");
      // The request is already out and may cost the ticket, so its answer must still bring the
      // reward.
      await screens.closeUI(ViewKeys.AdJumpTipView);
      await game.step();
      answer(1);
    },
    { reward: true, tickets: 1, adverts: 0 },
  ],
  [
    "a ticket that the server refuses",
    async (view) => {
      await tap(view, "useBtn");
      // `ret` says yes here, but an error code other than 0 outweighs it.
      answer(1, 1207);
    },
    { reward: false, tickets: 1, adverts: 0 },
  ],
  [
    "a ticket that the server never takes",
    async (view) => {
      await tap(view, "useBtn");
      // Exactly the 5000 ms that `AdSkipService` waits. The answer after that finds no listener
      // and cannot turn the result.
      await game.run(5);
      answer(1);
    },
    { reward: false, tickets: 1, adverts: 0 },
  ],
];

test.each(ENDINGS)("the player chooses %s", async (_name, choose, expected) => {
  const { reward, view } = await ask();
  await choose(view);
  await game.step();
  expect(await reward).toBe(expected.reward);
  expect([send.mock.calls.length, showRewardAd.mock.calls.length]).toEqual([expected.tickets, expected.adverts]);
  if (expected.tickets) expect(send).toHaveBeenCalledWith(c2s_proto_id.c2s_use_item, { id: TICKET.id, num: 1 });
  // One more frame lets the popup finish closing.
  await game.step();
  expect(popup()).toBeNull();
});

test("asked again while the question is open, the first caller goes without and the second one is answered", async () => {
  const first = await ask();
  const second = await ask();
  // The open popup is reused for the second question, so the first caller has to be released or
  // would wait forever.
  expect(second.view).toBe(first.view);
  expect(await first.reward).toBe(false);
  await tap(second.view, "adBtn");
  expect(await second.reward).toBe(true);
});

test("asked again while a ticket is on its way, each caller pays for himself", async () => {
  const first = await ask();
  await tap(first.view, "useBtn");
  const second = await ask();
  // The first ticket still awaits its answer, so these taps do nothing and the count of requests
  // stays at one.
  await tap(second.view, "useBtn", "adBtn");
  expect(send).toHaveBeenCalledOnce();
  answer(1);
  await game.step();
  expect(await first.reward).toBe(true);
  expect(popup()).toBe(second.view);

  // The popup stayed open for the second caller, who now sends a request of his own and is refused
  // by `ret` 0.
  await tap(second.view, "useBtn");
  answer(0);
  expect(await second.reward).toBe(false);
  expect([send.mock.calls.length, showRewardAd.mock.calls.length]).toEqual([2, 0]);
});

test("one answer of the server pays for one ticket only, even after the popup was closed and opened anew", async () => {
  const first = await ask();
  await tap(first.view, "useBtn");
  await screens.closeUI(ViewKeys.AdJumpTipView);
  // Time for the closed popup to go, so that the next question gets a new view.
  await game.run(0.4);
  const second = await ask();
  expect(second.view).not.toBe(first.view);
  await tap(second.view, "useBtn");
  answer(1);
  await game.step();
  // The second use was queued behind the first, so the one answer reached the first alone. Its
  // request went out after that, which makes two.
  expect([await first.reward, send.mock.calls.length]).toEqual([true, 2]);
  answer(0);
  expect(await second.reward).toBe(false);
});

test("two questions answered at once play one advert", async () => {
  // Without tickets there is no popup, and both calls go straight for the advert. The later one is
  // turned away with a message.
  player.initItemList([]);
  toasts.length = 0;
  expect(await Promise.all([watchForReward(), watchForReward()])).toEqual([true, false]);
  expect([showRewardAd.mock.calls.length, toasts]).toEqual([1, ["广告播放中"]]);
});

test.each([
  ["an advert that isn't rewarded", () => Promise.resolve({ rewarded: false, errMsg: "" }), "请完整观看广告"],
  ["a platform that says why", () => Promise.resolve({ rewarded: false, errMsg: "no advert" }), "no advert"],
  ["a platform that breaks", () => Promise.reject(new Error("bridge")), "广告播放失败"],
  ["an answer that is none", () => Promise.resolve(null), "广告播放失败"],
])("%s brings nothing, tells the player and leaves the way free", async (_name, result, toast) => {
  player.initItemList([]);
  toasts.length = 0;
  // Fails for a single call. The second one gets the default rewarded advert, which shows that a
  // failure does not leave the guard blocked.
  showRewardAd.mockImplementationOnce(result);
  expect([await watchForReward(), toasts]).toEqual([false, [toast]]);
  expect(await watchForReward()).toBe(true);
});

test("a popup that can't be opened lets the advert play", async () => {
  // The player still has three tickets, so the popup would be due; `AdSkipService` catches the
  // error and answers "advert".
  vi.spyOn(screens, "openUI").mockRejectedValue(new Error("no prefab"));
  expect(await watchForReward()).toBe(true);
  expect(showRewardAd).toHaveBeenCalledOnce();
});
