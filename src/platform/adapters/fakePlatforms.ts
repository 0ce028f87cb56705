/*
 * Puts a fake platform in place for a test and returns a handle that counts and ends its adverts.
 * Each maker first plants the globals of its platform, and the native one also the host, and then
 * builds the `SdkService`, so that the service finds them from the start. Adverts stay open until
 * `endAds` answers them, through video listeners on mini games and through callback ids on native.
 * Globals and host are shared by the whole process, so `leavePlatform` has to follow each use.
 */
import { vi } from "vitest";
import { deviceHost, setDeviceHost } from "#engine/device/DeviceHost";
import { SdkService } from "..";
import type { NativeReflection } from "../nativeReflection";
import type { Callbacks } from "../PlatformUtils";
import type { SdkConfig } from "../SdkConfig";
import type { AdClosed, DouyinRuntime, RewardedVideoAd, WeChatRuntime } from "./miniGameRuntimes";

export type AdEnding = "watched" | "closed early" | "failed";

/** A platform whose player and servers do what a test says. */
export interface FakePlatform {
  sdk: SdkService;
  /** How many adverts have been shown, and are over or not. */
  shown(): number;
  /** Ends the adverts that are showing. */
  endAds(how: AdEnding): void;
}

const CONFIG: SdkConfig = { appId: "game", rewardAdUnitId: "unit" };

/**
 * The new host object has the present one as its prototype, so everything but `host` is still
 * inherited from it. Each call adds a layer instead of changing the object that others may hold.
 */
export function setHost(host: string): void {
  setDeviceHost(Object.assign(Object.create(deviceHost()), { host }));
}

/** A rewarded video whose `show` succeeds; tests replace what they want otherwise. */
export class FakeVideo implements RewardedVideoAd {
  /**
   * A set calls a listener once even if it was added twice, and `offClose` needs the very function
   * that `onClose` got.
   */
  readonly closeListeners = new Set<(data: AdClosed) => void>();
  readonly errorListeners = new Set<(error: unknown) => void>();
  readonly calls: string[] = [];

  /**
   * `void` drops the set that `add` returns, so the caller sees undefined. As instance fields
   * these four can be replaced on one video without touching another.
   */
  onClose = (listener: (data: AdClosed) => void) => void this.closeListeners.add(listener);
  offClose = (listener: (data: AdClosed) => void) => void this.closeListeners.delete(listener);
  onError = (listener: (error: unknown) => void) => void this.errorListeners.add(listener);
  offError = (listener: (error: unknown) => void) => void this.errorListeners.delete(listener);

  show(): unknown {
    this.calls.push("show");
    return Promise.resolve();
  }

  load(): unknown {
    this.calls.push("load");
    return Promise.resolve();
  }

  close(data?: AdClosed): void {
    // Goes through a copy, because a listener may remove itself or add another while it runs, and
    // a set would visit the added one in the same pass.
    for (const listener of [...this.closeListeners]) listener(data);
  }

  fail(error: unknown): void {
    for (const listener of [...this.errorListeners]) listener(error);
  }
}

/**
 * One video serves the whole fake: `createRewardedVideoAd` hands out the same object on every
 * call, so `endAds` reaches whoever listens to it.
 */
function miniGame(name: "tt" | "wx", runtime: (video: FakeVideo) => DouyinRuntime & WeChatRuntime): FakePlatform {
  const video = new FakeVideo();
  vi.stubGlobal(name, runtime(video));
  return {
    sdk: new SdkService(CONFIG),
    shown: () => video.calls.length,
    endAds(how) {
      // A failure goes to the error listeners; both other endings go to the close listeners and
      // differ in `isEnded`, true for "watched" and false for "closed early".
      if (how === "failed") video.fail({ errMsg: "no advert" });
      else video.close({ isEnded: how === "watched" });
    },
  };
}

const common = (video: FakeVideo) => ({
  login: ({ success }: Callbacks<object>) => success({ code: "code", anonymousCode: "anonymous", isLogin: true }),
  createRewardedVideoAd: () => video,
  getClipboardData: ({ success }: Callbacks<{ data: string }>) => success({ data: "GIFT" }),
});
const refuse = ({ fail }: Callbacks<unknown>) => fail({ errMsg: "cancelled" });

export const fakePlatforms = {
  native(): FakePlatform {
    // Callback ids of adverts that are still open, oldest first.
    const waiting: string[] = [];
    let shown = 0;
    setHost("android");
    vi.stubGlobal("nativeReflection", {
      // An advert returns at once and is answered later by `endAds`. Other actions get their
      // answer as the returned JSON, and one that `nativeAnswers` does not list gets `{}`.
      callStatic(_class, _method, _signature, action, _params, callbackId) {
        if (action === "showRewardAd") {
          shown++;
          waiting.push(callbackId!);
          return "";
        }
        return JSON.stringify(nativeAnswers[action!] ?? {});
      },
    } satisfies NativeReflection);
    return {
      sdk: new SdkService({ ...CONFIG, androidBridgeClass: "com/TapTap/SdkBridge" }),
      shown: () => shown,
      endAds(how) {
        const answer = how === "failed" ? { success: false, errMsg: "no advert" } : { isEnded: how === "watched" };
        // `splice(0)` empties the list before the first callback runs, so no id is answered twice
        // and an advert started inside a callback waits for the next `endAds`.
        for (const id of waiting.splice(0)) callBack(id, JSON.stringify(answer));
      },
    };
  },
  douyin: () => miniGame("tt", (video) => ({ ...common(video), pay: refuse })),
  wechat: () => miniGame("wx", (video) => ({ ...common(video), requestPayment: refuse })),
  web(): FakePlatform {
    vi.stubGlobal("window", {});
    vi.stubGlobal("navigator", { clipboard: { readText: async () => "GIFT" } });
    return { sdk: new SdkService(CONFIG), shown: () => 0, endAds() {} };
  },
};

const nativeAnswers: Record<string, object> = {
  login: { openId: "player", accessToken: { kid: "kid", macKey: "key", tokenType: "mac", macAlgorithm: "sha" } },
  verifyCompliance: { success: true, data: { code: 500, ageRange: 18 } },
  readClipboardText: { text: "GIFT" },
  pay: { success: false, errMsg: "cancelled" },
};

/**
 * Looks the global up at the time of the call, so it must have been installed by then; otherwise
 * the call throws.
 */
export const callBack = (callbackId: string, resultJson: string): void =>
  (globalThis as unknown as { __nativeSdkCallback(id: string, json: string): void }).__nativeSdkCallback(
    callbackId,
    resultJson,
  );

/** Tests call this when they end. */
export function leavePlatform(): void {
  // This brings back what `stubGlobal` replaced. The device host was not set that way and needs
  // its own reset.
  vi.unstubAllGlobals();
  setHost("browser");
}
