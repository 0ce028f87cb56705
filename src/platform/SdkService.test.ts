/*
 * Exercises `SdkService` against small hand-made adapters, so each test decides what the platform
 * can do and how it answers. All tests but the last build the service through `serviceOn`; the
 * last one lets `createSdkConfig` and the adapter choice look at stubbed globals instead. Stubs,
 * the service container and spies are shared by the whole file, which is why they are cleared
 * after each test.
 */
import { afterEach, expect, test, vi } from "vitest";
import { Context, EnvironmentService, RuntimeEnvironment } from "#framework";
import { createSdkConfig, type SdkConfig, SdkPlatform, type SdkPlatformAdapter, SdkService } from ".";
import { leavePlatform, setHost } from "./adapters/fakePlatforms";

afterEach(() => {
  leavePlatform();
  // The development environment that one test registers would otherwise turn the adverts of the
  // next test into mocks.
  Context.getContainer().dispose();
  vi.restoreAllMocks();
});

/**
 * An operation that isn't passed counts as lacking on this platform, since the adapter holds
 * nothing but `platform` and what is given.
 */
const serviceOn = (operations: Partial<SdkPlatformAdapter>, config: SdkConfig = {}) =>
  new SdkService({ ...config, adapter: { platform: SdkPlatform.Web, ...operations } });

test("everybody waits for one start of the platform, and after a failure the next call tries again", async () => {
  // Only the first call rejects. Later calls return undefined, which the service awaits as a start
  // that succeeded.
  const init = vi.fn().mockRejectedValueOnce(new Error("no network"));
  const sdk = serviceOn({ init, login: async () => ({ success: true }) });
  const start = sdk.init();
  await expect(Promise.all([start, sdk.login()])).rejects.toThrow("no network");
  expect(sdk.inited).toBe(false);
  // Two log-ins at once share the second start, and the `init` after them finds the service ready,
  // so the adapter counts 2 starts and not 4.
  expect((await Promise.all([sdk.login(), sdk.login()])).map(({ success }) => success)).toEqual([true, true]);
  await sdk.init();
  expect(init).toHaveBeenCalledTimes(2);
});

test("in development adverts are taken as watched at once; the clipboard never waits and never fails", async () => {
  // This start never settles, so an operation that waited for it would hang the test instead of
  // returning.
  const init = () => new Promise<void>(() => {});
  const sdk = serviceOn({ init, readClipboardText: () => Promise.reject({ errMsg: "denied" }) });
  expect(await sdk.readClipboardText()).toMatchObject({ success: false, text: "", errMsg: "denied" });
  // Registered after the service was built: the environment is looked up at each advert, not once
  // in the constructor.
  Context.getContainer().register(new EnvironmentService({ environment: RuntimeEnvironment.Develop }));
  const raw = { mock: true, scene: "ad_box_reward" };
  expect(await sdk.showRewardAd({ scene: raw.scene })).toEqual({ success: true, rewarded: true, raw });
  expect(await sdk.showInterstitialAd({ scene: raw.scene })).toEqual({ success: true, raw });
});

test("adverts use the caller's unit before the configured one", async () => {
  const showRewardAd = vi.fn(async () => ({ success: true, rewarded: true }));
  const sdk = serviceOn({ showRewardAd }, { rewardAdUnitId: "configured" });
  await sdk.showRewardAd({ scene: "a" });
  await sdk.showRewardAd({ adUnitId: "own" });
  // The first call names no unit and gets "configured"; the second keeps "own".
  expect(showRewardAd.mock.calls).toEqual([[{ scene: "a", adUnitId: "configured" }], [{ adUnitId: "own" }]]);
});

test("the compliance check takes the first identifier that is there", async () => {
  const verifyCompliance = vi.fn().mockResolvedValueOnce({ success: true }).mockRejectedValue({ message: "offline" });
  const sdk = serviceOn({ verifyCompliance });
  // `raw` changes from check to check while the log-in's own `openId`, with spaces to be trimmed,
  // stays as the fallback.
  const check = (raw: unknown) => sdk.verifyCompliance({ success: true, openId: " own ", raw });
  expect(await check({ unionId: 7, openId: "open" })).toEqual({ success: true });
  expect(await check(undefined)).toMatchObject({ success: false, errMsg: "offline" });
  // An empty `unionId` is neither null nor undefined, so the search ends there and `openId` isn't
  // tried. The adapter isn't asked, which leaves two recorded calls for three checks.
  expect(await check({ unionId: "", openId: "open" })).toEqual({
    success: false,
    errMsg: "TapTap 合规认证缺少用户标识",
  });
  expect(verifyCompliance.mock.calls).toEqual([
    [{ userIdentifier: "7", openId: "open", unionId: "7" }],
    [{ userIdentifier: "own", openId: "own", unionId: "" }],
  ]);
});

test("no line of the log tells a credential, who the player is or what he copied", async () => {
  const log = vi.spyOn(console, "log").mockImplementation(() => {});
  // One marker stands in every sensitive field and inside `raw`, so a single search through the
  // output covers them together.
  const secret = "s3cret";
  const answer = { success: true, raw: { secret } };
  const sdk = serviceOn(
    {
      login: async () => ({
        ...answer,
        code: secret,
        anonymousCode: secret,
        token: secret,
        kid: secret,
        mac_key: secret,
      }),
      verifyCompliance: async () => ({ ...answer, userIdentifier: secret }),
      readClipboardText: async () => ({ ...answer, platform: SdkPlatform.Web, text: secret }),
      pay: async () => ({ ...answer, orderId: "7" }),
    },
    { debug: true },
  );
  await sdk.login();
  await sdk.verifyCompliance({ success: true, userId: secret });
  await sdk.readClipboardText();
  await sdk.pay({ orderId: "7" });
  sdk.track("opened");
  const lines = log.mock.calls.map(([line]) => line);
  // "init" comes first because the log-in starts the platform; the later operations find it ready
  // and add no second line.
  expect(lines).toEqual(
    ["init", "login", "verifyCompliance", "readClipboardText", "pay", "track"].map(
      (action) => `[SdkService] ${action}`,
    ),
  );
  expect(JSON.stringify(log.mock.calls)).not.toContain(secret);
});

test("the platform is found by what is there, and a native build belongs to TapTap by its bridge", () => {
  const seen = () => {
    const config = createSdkConfig();
    const sdk = new SdkService(config);
    return [sdk.platform, sdk.channelId, sdk.isTapTapPlatform()];
  };
  expect(seen()).toEqual(["web", 102, false]);
  vi.stubGlobal("wx", {});
  expect(seen()).toEqual(["wechat", 103, false]);
  // `wx` is still stubbed here, so this also shows that `tt` wins when both globals exist.
  vi.stubGlobal("tt", {});
  expect(seen()).toEqual(["douyin", 101, false]);
  vi.stubGlobal("tt", undefined);
  vi.stubGlobal("wx", undefined);
  setHost("ios");
  // The host alone isn't enough: without `nativeReflection` the service stays on the web adapter.
  expect(seen()).toEqual(["web", 102, false]);
  vi.stubGlobal("nativeReflection", { callStatic: () => "" });
  expect(seen()).toEqual(["ios", 102, true]);
  // The same native host with an empty configuration has no bridge class to recognise.
  expect(new SdkService().isTapTapPlatform()).toBe(false);
});
