/*
 * Runs the same SDK calls on a fake of each platform and compares what the caller gets. `CALLS`
 * holds one row per case, with the call and the expected outcome for each platform; `outcomeOf`
 * brings answers and rejections into one comparable form. A second test runs `SdkRewardAdGuard` on
 * the platforms that can play adverts. The fakes set up global state, so each has to be left
 * before the next is used.
 */
import { afterEach, expect, test } from "vitest";
import { Context } from "#framework";
import { SdkRewardAdGuard } from "..";
import { stringifyPlatformError } from "../PlatformUtils";
import { type AdEnding, type FakePlatform, fakePlatforms, leavePlatform } from "./fakePlatforms";

type Name = keyof typeof fakePlatforms;
type Call = (platform: FakePlatform) => Promise<object>;

afterEach(() => {
  leavePlatform();
  // The guard test expects no SDK to be registered when it starts, so a registration must not
  // outlive its test.
  Context.getContainer().dispose();
});

/** What the caller gets, without the platform's own answer. */
async function outcomeOf(call: Promise<object>): Promise<object> {
  try {
    // `toEqual` takes an undefined field for a missing one, so neither `raw` nor an undefined
    // `errMsg` has to stand in the table.
    return { ...(await call), raw: undefined };
  } catch (error) {
    // Lets the table state a rejection as data: a cancelled payment is `{ rejected: "cancelled" }`
    // on native, but an ordinary answer on the mini-game platforms.
    return { rejected: stringifyPlatformError(error) };
  }
}

/**
 * Makes a call that starts an advert and then has the platform end it in the given way.
 */
const advert =
  (ending: AdEnding): Call =>
  async (platform) => {
    const result = platform.sdk.showRewardAd();
    // Gives the call a turn of the event loop to get its advert going before it is ended.
    await turn();
    platform.endAds(ending);
    return result;
  };
const turn = () => new Promise((done) => setImmediate(done));

const noAdvert = { success: false, rewarded: false };
const onWeb = { ...noAdvert, errMsg: "当前平台不支持激励视频广告" };
const watched = { success: true, rewarded: true };
const closedEarly = { ...noAdvert, errMsg: "用户未完整观看广告" };
const failed = { ...noAdvert, errMsg: "no advert" };
const code = "code";
const text = "GIFT";
const order = { orderId: "7" };
const cancelled = { success: false, ...order, errMsg: "cancelled" };

/**
 * Each row holds the case's name, the call and the outcome on each platform. The keys must match
 * those of `fakePlatforms`, since the test compares the whole record.
 */
const CALLS: [string, Call, Record<Name, object>][] = [
  [
    "login",
    ({ sdk }) => sdk.login(),
    {
      native: {
        ...{ success: true, platform: "android", appId: "game", openId: "player" },
        ...{ kid: "kid", mac_key: "key", token_type: "mac", mac_algorithm: "sha" },
      },
      douyin: { success: true, platform: "douyin", appId: "game", code, anonymousCode: "anonymous", isLogin: true },
      wechat: { success: true, platform: "wechat", appId: "game", code },
      web: { success: false, platform: "web", appId: "game", errMsg: "当前平台为 Web，不支持 SDK 登录" },
    },
  ],
  [
    "compliance",
    ({ sdk }) => sdk.verifyCompliance({ success: true, openId: "player" }),
    { native: { success: true, code: 500, ageRange: 18 }, ...lacking("当前平台未实现合规认证") },
  ],
  ["advert watched", advert("watched"), { native: watched, douyin: watched, wechat: watched, web: onWeb }],
  ["closed early", advert("closed early"), { native: noAdvert, douyin: closedEarly, wechat: closedEarly, web: onWeb }],
  ["failed", advert("failed"), { native: { rejected: "no advert" }, douyin: failed, wechat: failed, web: onWeb }],
  [
    "clipboard",
    ({ sdk }) => sdk.readClipboardText(),
    {
      native: { success: true, platform: "android", text },
      douyin: { success: true, platform: "douyin", text },
      wechat: { success: true, platform: "wechat", text },
      web: { success: true, platform: "web", text },
    },
  ],
  [
    "share",
    ({ sdk }) => sdk.share({ title: "Ember" }),
    {
      native: { success: true },
      douyin: { success: false, errMsg: "抖音平台不支持 TapTap 分享" },
      wechat: { success: false, errMsg: "微信平台不支持 TapTap 分享" },
      web: { success: false, errMsg: "当前平台不支持 TapTap 分享" },
    },
  ],
  ["review", ({ sdk }) => sdk.review(), { native: { success: true }, ...lacking("当前平台未实现评价") }],
  [
    "payment",
    ({ sdk }) => sdk.pay({ ...order, payParams: {} }),
    {
      native: { rejected: "cancelled" },
      douyin: cancelled,
      wechat: cancelled,
      web: { ...cancelled, errMsg: "当前平台不支持支付" },
    },
  ],
];

/**
 * One shared refusal for the three platforms that don't offer a call, which leaves only native to
 * be spelled out in the row.
 */
function lacking(errMsg: string) {
  const answer = { success: false, errMsg };
  return { douyin: answer, wechat: answer, web: answer };
}

test.each(CALLS)("%s answers on every platform", async (_name, call, expected) => {
  const outcomes: Partial<Record<Name, object>> = {};
  for (const name of Object.keys(fakePlatforms) as Name[]) {
    // Outcomes are gathered first and compared together, so a failure shows all platforms side by
    // side.
    outcomes[name] = await outcomeOf(call(fakePlatforms[name]()));
    leavePlatform();
  }
  expect(outcomes).toEqual(expected);
});

test.each(["native", "douyin", "wechat"] as const)("on %s one advert at a time brings a reward", async (name) => {
  const { sdk, shown, endAds } = fakePlatforms[name]();
  const toasts: string[] = [];
  const show = () => SdkRewardAdGuard.show("talent_reset", (toast) => toasts.push(toast));
  // Nothing is registered yet, so the guard refuses and gives the first toast.
  expect(await show()).toBe(false);
  Context.getContainer().register(sdk);

  const first = show();
  await turn();
  // The first advert is still open, so this call is refused with the second toast and must not
  // reach the platform.
  expect(await show()).toBe(false);
  endAds("watched");
  expect(await first).toBe(true);

  // Works again because the first advert has ended; the guard's block lasts no longer than the
  // advert.
  const second = show();
  await turn();
  endAds("closed early");
  expect(await second).toBe(false);
  // Four calls were made, but only `first` and `second` showed an advert.
  expect(shown()).toBe(2);
  expect(toasts.slice(0, 2)).toEqual(["广告服务未初始化", "广告播放中"]);
  // One more toast has come by the end, and its text is left open here.
  expect(toasts).toHaveLength(3);
});
