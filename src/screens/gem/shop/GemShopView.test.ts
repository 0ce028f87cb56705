/*
 * Runs the gem shop in a started lobby with chosen diamonds and adverts, feeds it server records
 * and compares labels, toasts and sent messages. The cases cover the countdown, partial records,
 * the request guard and the advert draw. Expected numbers such as the limit of three free draws,
 * the 20 experience of level 3 and the price of 399 come from the tables, so a change there shows
 * up here.
 */
import { expect, test, vi } from "vitest";
import { ResourceId, SysAdTimesId } from "#data";
import { type GameNode, ProgressBar } from "#engine";
import { DateUtil, ViewKeys } from "#framework";
import { SdkService } from "#platform";
import { nodeAt, resources, startLobby, textAt } from "#test/lobby";

const THREE = "ScrollView/view/content/3lianNode";
const TEN = "ScrollView/view/content/10lianNode";

/**
 * Gives the button's label and the count line under it, in that order.
 */
const freeButton = (shop: GameNode, group: string) =>
  ["label", "leftTime"].map((line) => textAt(shop, `${group}/freeBtn/${line}`));

async function openShop(diamonds = 0, advertsLeft = 0) {
  const lobby = await startLobby({ resourceList: resources({ [ResourceId.Diamond]: diamonds }) });
  // Received before the shop opens, so the advert count is already there for the first tick.
  await lobby.receive("sys_ad_times_info", { list: [{ base_id: SysAdTimesId.GemShopAdTenDraw, times: advertsLeft }] });
  const shop = await lobby.open(ViewKeys.GemShopView);
  // Opening asks for the info once; splice also empties the list, so each test sees only its own
  // messages.
  expect(lobby.sent.splice(0)).toEqual([{ name: "gem_shop_info", body: {} }]);
  return { lobby, shop };
}

test.each([
  ["seconds", 1],
  ["milliseconds", 1000],
])("the free draw counts down to a time in %s", async (_, unit) => {
  const { lobby, shop } = await openShop();
  // The same moment, 90 seconds ahead, written in either unit; both must lead to the same
  // countdown.
  const free_three_timestamp = (DateUtil.now() / 1000 + 90) * unit;
  await lobby.receive("gem_shop_info", { free_three_times: 1, free_three_timestamp });
  await lobby.tap(shop, `${THREE}/freeBtn`);
  expect([lobby.toasts, lobby.sent]).toEqual([["请在01:30后再试"], []]);
  await lobby.run(2.6);
  expect(freeButton(shop, THREE)).toEqual(["01:27", "剩余次数:2"]);
  // Together with the 2.6 seconds above, this goes past the 90, so the draw is free again and the
  // tap is sent.
  await lobby.game.step(88);
  await lobby.tap(shop, `${THREE}/freeBtn`);
  expect([freeButton(shop, THREE)[0], lobby.sent]).toEqual([
    "免费抽取",
    [{ name: "gem_shop_draw", body: { base_id: 1 } }],
  ]);
});

test("the pool keeps what a record leaves out, and its last level has no end", async () => {
  const { lobby, shop } = await openShop();
  const pool = () => [
    textAt(shop, "level/lvLabel1"),
    textAt(shop, "level/progressLabel"),
    nodeAt(shop, "level/bar").getComponent(ProgressBar)!.progress,
  ];
  await lobby.receive("gem_shop_info", { lv: 3, exp: 12 });
  // Carries neither level nor experience, so the pool stays at 3 and 12, while three used draws
  // exhaust the limit.
  await lobby.receive("gem_shop_info", { free_three_times: 3 });
  expect([pool(), freeButton(shop, THREE)]).toEqual([
    ["Lv.3", "12/20", 0.6],
    ["00:00", "次日0点刷新"],
  ]);
  // Level 20 needs 0 experience, so the bar is full with 12 and, after the next record, empty with
  // 0.
  await lobby.receive("gem_shop_info", { lv: 20 });
  expect(pool()).toEqual(["Lv.20", "12/0", 1]);
  await lobby.receive("gem_shop_info", { exp: 0 });
  expect(pool()).toEqual(["Lv.20", "0/0", 0]);
});

test("only a request that went out starts the guard against double taps", async () => {
  // One diamond short of the price, so the first tap is refused.
  const { lobby, shop } = await openShop(398);
  const pay = () => lobby.game.tap(nodeAt(shop, `${THREE}/payBtn`));
  pay();
  // Now the price is met. The second tap goes out although it follows a refused one, and the third
  // runs into the guard.
  lobby.player.updateResourceList(resources({ [ResourceId.Diamond]: 399 }));
  pay();
  pay();
  expect([lobby.toasts, lobby.sent]).toEqual([
    ["资源不足", "请求过于频繁"],
    [{ name: "gem_shop_draw", body: { base_id: 2 } }],
  ]);
});

// No adverts are left, so the tap ends in a toast and showRewardAd is never reached.
test("no advert plays for a draw that would be refused", async () => {
  const { lobby, shop } = await openShop();
  await lobby.tap(shop, `${TEN}/freeBtn`);
  expect([freeButton(shop, TEN), lobby.toasts, lobby.adverts.shown]).toEqual([
    ["00:00", "次日0点刷新"],
    ["今日次数已用完"],
    [],
  ]);
});

test("an advert that ends after the shop has closed is still paid for", async () => {
  const { lobby, shop } = await openShop(0, 1);
  let finish = () => {};
  vi.mocked(SdkService.prototype.showRewardAd).mockReturnValue(
    new Promise((resolve) => {
      // Keeps the resolver outside the promise, so the test decides when the advert ends.
      finish = () => resolve({ success: true, rewarded: true });
    }),
  );
  await lobby.tap(shop, `${TEN}/freeBtn`);
  // The page closes while the advert is still pending; the draw must be sent all the same once it
  // finishes.
  await lobby.views.closeUI(ViewKeys.GemShopView);
  await lobby.run();
  finish();
  await lobby.run();
  expect(lobby.sent).toEqual([{ name: "gem_shop_draw", body: { base_id: 3 } }]);
});
