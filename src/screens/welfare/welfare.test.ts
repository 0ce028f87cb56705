/*
 * Plays the welfare popups through a simulated game: taps go to real nodes, and the checks read
 * toasts, adverts shown, messages sent and the player's diamonds. The advert and sidebar tests
 * start with `startOnline`, where claims are answered and paid. The rating and screenshot tests
 * use `startLobby` and look at what the client does or sends. Platform calls are replaced by spies
 * on the `SdkService` prototype, so they apply to whichever instance the game creates.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { FuncOpenId, ResourceId, SysAdTimesId, WelfareId } from "#data";
import { app, Camera, GameNode, type NativeFiles, RenderTexture, scenes, setNativeFiles } from "#engine";
import { closeScreen, ViewKeys } from "#framework";
import { type SdkResult, SdkService, TapTapShareService } from "#platform";
import { cellsAt, nodeAt, rowsAt, startLobby, textAt } from "#test/lobby";
import { startOnline } from "#test/online";

const sdk = SdkService.prototype;

test("an advert pays its reward, also when the popup was closed while it played, until today's are used up", async () => {
  const online = await startOnline();
  const open = () => online.open(ViewKeys.AdGetRewardView, { SysAdTimesId: SysAdTimesId.AdResourceDiamond });
  const popup = await open();
  expect(["resName", "addLabel", "timeLabel"].map((name) => textAt(popup, name))).toEqual([
    "钻石",
    "x888",
    "今日剩余次数：10",
  ]);
  // The popup is closed while the advert plays, and the mock waits until its node has left the
  // tree. The claim must therefore come from a view that is already gone.
  vi.mocked(sdk.showRewardAd).mockImplementationOnce(async () => {
    closeScreen(ViewKeys.AdGetRewardView);
    await vi.waitFor(() => expect(popup.parent).toBeNull());
    return { success: true, rewarded: true };
  });
  await online.tap(popup, "adBtn");
  // The reward arrives some time after the tap, so the game is run and the amount compared until
  // it reaches the 888 that the label promised.
  await vi.waitFor(async () => {
    await online.run();
    expect(online.player.getResourceAmount(ResourceId.Diamond)).toBe(888);
  });
  await online.tap(online.screen(ViewKeys.GemShopDrawResultView), "MediumBtn");

  // `times` is what is left, not what was used. The popup is opened directly here, so the refusal
  // comes from its own button and not from `openAdGetReward`.
  online.player.updateSysAdTimes({ base_id: SysAdTimesId.AdResourceDiamond, times: 0 });
  await online.tap(await open(), "adBtn");
  // No advert is listed, although one was played above: that one went through the mock. The second
  // tap started none.
  expect([online.toasts, online.adverts.shown]).toEqual([["今日次数已用完"], []]);
});

test("the first-advert gift and the flying chest pay once", async () => {
  const online = await startOnline();
  const confirm = () => online.tap(online.screen(ViewKeys.GemShopDrawResultView), "MediumBtn");
  await online.tap(await online.open(ViewKeys.FirstAdGetRewardView), "adBtn");
  await confirm();
  const gift = await online.open(ViewKeys.FirstAdGetRewardView);
  await online.tap(gift, "adBtn");
  // The second tap leaves the popup open with all four slots marked as received, which is why it
  // has to be closed by its own button.
  expect(rowsAt(gift, "rewardNode").map((slot) => slot.child("got")!.active)).toEqual([true, true, true, true]);
  expect(online.toasts).toEqual(["奖励已领取"]);
  await online.tap(gift, "btn_guanbi");

  online.control.set({ values: { features: [FuncOpenId.AdBox] } });
  // The chest comes some time after its feature is switched on, so the test waits for the player
  // state to hold one.
  await online.until(() => online.player.adBox);
  const chest = await online.open(ViewKeys.AdBoxView);
  expect(cellsAt(chest, "bagList")).toHaveLength(8);
  // This tap isn't awaited, so the next one comes while the first claim is under way.
  // `isRewardRequesting` turns it away, and `ad_box_reward` is listed once below.
  online.game.tap(nodeAt(chest, "adBtn"));
  await online.tap(chest, "adBtn");
  expect(online.adverts.shown).toEqual(["first_ad_get_reward", "ad_box_reward"]);
  // The first-advert gift brought 2400 diamonds and the chest 399, together 2799. A chest that
  // paid twice would give 3198.
  expect([online.player.getResourceAmount(ResourceId.Diamond), online.player.adBox]).toEqual([2400 + 399, null]);
});

test("a chest that flies off while its advert plays still pays", async () => {
  const online = await startOnline();
  online.control.set({ values: { features: [FuncOpenId.AdBox] } });
  await online.until(() => online.player.adBox);
  const chest = await online.open(ViewKeys.AdBoxView);
  vi.mocked(sdk.showRewardAd).mockImplementationOnce(async () => {
    // The end time is in seconds and the clock in milliseconds. An end at 1000 sets the clock to
    // (1000 + 30) * 1000 = 1030000, half a minute after the chest has ended.
    online.control.clock({ at: (online.player.adBox!.end_timestamp! + 30) * 1000 });
    return { success: true, rewarded: true };
  });
  await online.tap(chest, "adBtn");
  // The box is checked before the advert and not after it, so its end in between neither shows a
  // toast nor stops the claim.
  expect([online.toasts, online.player.getResourceAmount(ResourceId.Diamond)]).toEqual([[], 399]);
});

test("a chest that the server has withdrawn while its popup was open takes no advert", async () => {
  const online = await startOnline();
  online.control.set({ values: { features: [FuncOpenId.AdBox] } });
  await online.until(() => online.player.adBox);
  const chest = await online.open(ViewKeys.AdBoxView);
  // The popup stays open while the game is hidden, so the tap must meet the newer state, in which
  // there is no box.
  await online.hide(400);
  await online.tap(chest, "adBtn");
  expect([online.toasts, online.adverts.shown]).toEqual([["活动已结束"], []]);
});

test("the sidebar gift follows a visit that has really begun", async () => {
  const online = await startOnline();
  const popup = await online.open(ViewKeys.TTSlideBarDes);
  const offered = () => ["btnGo", "btnGet"].filter((name) => popup.child(name)!.active);
  // This navigation doesn't report true, so no visit is claimed and the same button stays on
  // offer.
  await online.tap(popup, "btnGo");
  expect(offered()).toEqual(["btnGo"]);
  vi.spyOn(sdk, "navigateToDouyinSidebar").mockReturnValue(true);
  await online.tap(popup, "btnGo");
  expect(offered()).toEqual(["btnGet"]);
  await online.tap(popup, "btnGet");
  expect([online.isOpen(ViewKeys.TTSlideBarDes), online.player.getResourceAmount(ResourceId.Diamond)]).toEqual([
    false,
    500,
  ]);
});

// The columns are the case, whether the platform is TapTap, what the review does, the toasts
// expected and whether the popup stays open. The last case rejects instead of resolving, and
// `RatingModel` turns that into an ordinary failure.
test.each<[string, boolean, () => Promise<SdkResult>, string[], boolean]>([
  ["another platform", false, async () => ({ success: true }), ["当前平台不支持评价"], true],
  ["a success", true, async () => ({ success: true }), [], false],
  ["a failure", true, async () => ({ success: false, errMsg: "offline" }), ["offline"], true],
  ["a failure of the bridge", true, () => Promise.reject({ errMsg: "no store" }), ["no store"], true],
])("rating after %s", async (_what, isTapTap, review, toasts, staysOpen) => {
  const lobby = await startLobby();
  vi.spyOn(sdk, "isTapTapPlatform").mockReturnValue(isTapTap);
  vi.spyOn(sdk, "review").mockImplementation(review);
  await lobby.tap(await lobby.open(ViewKeys.RatingView), "goBtn");
  expect([lobby.toasts, lobby.isOpen(ViewKeys.RatingView)]).toEqual([toasts, staysOpen]);
});

test.each([
  ["is written upright without the popup, shared, and pays", true],
  ["that cannot be written pays nothing and leaves nothing hidden", false],
])("a screenshot %s", async (_what, canWrite) => {
  const lobby = await startLobby();
  await lobby.receive("welfare_info", { list: [{ base_id: WelfareId.PlayCtrlShareReward, status: 1 }] });
  // One node is visible and one is hidden beforehand. Afterwards each must be as it was, so
  // switching every node on again would fail the test.
  const [button, alreadyHidden] = [new GameNode(), new GameNode()];
  alreadyHidden.active = false;
  const popup = await lobby.open(ViewKeys.ShareTipView, {
    shareConfig: TapTapShareService.SHARE_CONFIG2,
    welfareId: WelfareId.PlayCtrlShareReward,
    hiddenNodes: [button, alreadyHidden],
  });
  const written: unknown[] = [];
  // Notes the first and last byte of the picture and the visibility of popup and button at the
  // moment of writing, before the failing case throws.
  const writePng: NativeFiles["writePng"] = async (_path, pixels) => {
    written.push(pixels.at(0), pixels.at(-1), popup.active, button.active);
    if (!canWrite) throw new Error("disk full");
  };
  setNativeFiles({ writableDir: "/app", exists: () => true, writePng } as unknown as NativeFiles);
  onTestFinished(() => setNativeFiles(null));
  vi.spyOn(app, "host", "get").mockReturnValue("android");
  vi.spyOn(console, "warn").mockImplementation(() => {});
  vi.spyOn(sdk, "isTapTapPlatform").mockReturnValue(true);
  const share = vi.spyOn(sdk, "share").mockResolvedValue({ success: true });
  // A picture of 720 by 1280 pixels with 4 bytes each. Its first row, 720 * 4 = 2880 bytes, is 255
  // and the rest is 0.
  const bottomRowLit = new Uint8Array(720 * 1280 * 4).fill(255, 0, 720 * 4);
  vi.spyOn(RenderTexture.prototype, "readPixels").mockReturnValue(bottomRowLit);

  await lobby.tap(popup, "shareBtn");
  // The lit row was read first but is written last, so the rows were turned over on the way. Popup
  // and button were both hidden by then.
  expect(written).toEqual([0, 255, false, false]);
  // This holds for the failed write too: the button is back, the other node is still hidden, and
  // the camera has no render target left.
  expect([button.active, alreadyHidden.active, scenes.root!.findComponent(Camera)!.target]).toEqual([
    true,
    false,
    null,
  ]);
  expect(lobby.isOpen(ViewKeys.ShareTipView)).toBe(false);
  const post = { title: "无尽刷宝", imagePath: expect.stringMatching(/^\/app\/share\/taptap_share_\d+\.png$/) };
  // Without a written file the platform's share isn't called, and so no claim is sent either.
  expect(share.mock.calls).toMatchObject(canWrite ? [[post]] : []);
  expect(lobby.sent).toEqual(canWrite ? [{ name: "welfare_reward", body: { base_id: 4 } }] : []);
});
