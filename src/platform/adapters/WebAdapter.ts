/*
 * Serves the SDK contract with nothing but the browser's clipboard and the debug log. Calls that
 * owe an answer resolve with `success: false` and a message instead of rejecting, so callers can
 * treat them like a refusal on other platforms. User id and role are dropped, and the config is
 * the only thing held.
 */
import { debugLog, fieldsOf } from "../PlatformUtils";
import type { SdkConfig } from "../SdkConfig";
import {
  type SdkClipboardResult,
  type SdkLoginResult,
  type SdkPayOptions,
  type SdkPayResult,
  SdkPlatform,
  type SdkPlatformAdapter,
  type SdkResult,
  type SdkRewardAdResult,
  type SdkTrackEvent,
} from "../SdkTypes";

/** Stands in where there is no platform, as in a browser: it reads the clipboard and refuses the rest. */
export class WebAdapter implements SdkPlatformAdapter {
  readonly platform = SdkPlatform.Web;

  constructor(private readonly _config: SdkConfig) {}

  async login(): Promise<SdkLoginResult> {
    return { success: false, platform: this.platform, errMsg: "当前平台为 Web，不支持 SDK 登录" };
  }

  async showRewardAd(): Promise<SdkRewardAdResult> {
    return { success: false, rewarded: false, errMsg: "当前平台不支持激励视频广告" };
  }

  async showInterstitialAd(): Promise<SdkResult> {
    return { success: false, errMsg: "当前平台不支持插屏广告" };
  }

  async showBannerAd(): Promise<SdkResult> {
    return { success: false, errMsg: "当前平台不支持 Banner 广告" };
  }

  hideBannerAd(): void {}

  async readClipboardText(): Promise<SdkClipboardResult> {
    const { platform } = this;
    // `navigator` is missing in some runtimes outside the browser, and the optional access turns
    // that into the "not supported" answer below.
    const clipboard = globalThis.navigator?.clipboard;
    if (!clipboard?.readText) return { success: false, platform, text: "", errMsg: "当前平台不支持剪贴板读取" };
    try {
      return { success: true, platform, text: await clipboard.readText() };
    } catch (error) {
      // A browser may refuse the read, for instance without permission. Its message is passed on,
      // and the default text steps in when that is missing or empty.
      const errMsg = String(fieldsOf(error)["message"] || "浏览器剪贴板读取失败");
      return { success: false, platform, text: "", raw: error, errMsg };
    }
  }

  async pay({ orderId }: SdkPayOptions): Promise<SdkPayResult> {
    return { success: false, orderId, errMsg: "当前平台不支持支付" };
  }

  async share(): Promise<SdkResult> {
    return { success: false, errMsg: "当前平台不支持 TapTap 分享" };
  }

  track({ eventName, params }: SdkTrackEvent): void {
    // Events go nowhere else; the config's `debug` value is handed along with them.
    debugLog("WebAdapter", this._config.debug, `track: ${eventName}`, params);
  }

  setUserId(): void {}

  setRoleInfo(): void {}
}
