/*
 * Puts the shared SDK contract on top of a mini-game runtime object. A subclass supplies that
 * object, its payment function, the reading of credentials and the tracking; log-in, clipboard,
 * payment and role reporting are built on these here. Adverts go to one `MiniGameAds` per adapter,
 * which keeps the advert objects and the current banner between calls. Where the runtime lacks an
 * API, the call answers with `success: false` and a message.
 */
import { callAsync, errMsgOf, stringifyPlatformError } from "../PlatformUtils";
import type {
  SdkAdOptions,
  SdkClipboardResult,
  SdkLoginOptions,
  SdkLoginResult,
  SdkPayOptions,
  SdkPayResult,
  SdkPlatform,
  SdkPlatformAdapter,
  SdkResult,
  SdkRewardAdResult,
  SdkRoleInfo,
  SdkTrackEvent,
} from "../SdkTypes";
import { MiniGameAds } from "./MiniGameAds";
import type { Call, LoginAnswer, MiniGameRuntime } from "./miniGameRuntimes";

/** What the mini-game platforms have in common. */
export abstract class MiniGameAdapter<Runtime extends MiniGameRuntime> implements SdkPlatformAdapter {
  abstract readonly platform: SdkPlatform;
  /** The platform's name as players know it. */
  protected abstract readonly displayName: string;
  protected readonly ads = new MiniGameAds();

  /**
   * Null means that the runtime isn't there, and log-in, clipboard and payment then answer without
   * calling anything.
   */
  protected abstract get sdk(): Runtime | null;
  protected abstract get paymentCall(): Call | undefined;
  /** The credentials in the platform's answer. */
  protected abstract credentialsOf(answer: LoginAnswer): Partial<SdkLoginResult>;
  abstract track(event: SdkTrackEvent): void;

  /** Rejects with the platform's error when the player or the platform refuses. */
  async login(options?: SdkLoginOptions): Promise<SdkLoginResult> {
    const { sdk, platform } = this;
    if (!sdk?.login) return { success: false, platform, errMsg: `未检测到${this.displayName}登录 API` };
    const raw = await callAsync(sdk.login, sdk, options?.extra);
    // The credentials come after `platform`, so a field of the same name would win. `raw` comes
    // last and keeps the answer as it came, even when `{}` stood in for a null one.
    return { success: true, platform, ...this.credentialsOf(raw ?? {}), raw };
  }

  showRewardAd(options?: SdkAdOptions): Promise<SdkRewardAdResult> {
    return this.ads.showMiniGameRewardAd(this.sdk, options);
  }

  showInterstitialAd(options?: SdkAdOptions): Promise<SdkResult> {
    return this.ads.showMiniGameInterstitialAd(this.sdk, options);
  }

  showBannerAd(options?: SdkAdOptions): Promise<SdkResult> {
    return this.ads.showMiniGameBannerAd(this.sdk, options);
  }

  hideBannerAd(): void {
    this.ads.hideBannerAd();
  }

  async readClipboardText(): Promise<SdkClipboardResult> {
    const { sdk, platform, displayName } = this;
    if (!sdk?.getClipboardData) {
      return { success: false, platform, text: "", errMsg: `${displayName}不支持剪贴板读取` };
    }
    try {
      const raw = await callAsync(sdk.getClipboardData, sdk);
      // `text` is a string in any case: a missing `data` gives "", the number 5 gives "5".
      return { success: true, platform, text: String(raw?.data ?? ""), raw };
    } catch (error) {
      const errMsg = stringifyPlatformError(error) || `${displayName}剪贴板读取失败`;
      return { success: false, platform, text: "", raw: error, errMsg };
    }
  }

  async pay({ orderId, payParams }: SdkPayOptions): Promise<SdkPayResult> {
    // Reads the getter once, so the function checked is the one called.
    const { sdk, paymentCall, displayName } = this;
    if (!sdk || !paymentCall) return { success: false, orderId, errMsg: `未检测到${displayName}支付 API` };
    try {
      return { success: true, orderId, raw: await callAsync(paymentCall, sdk, payParams) };
    } catch (error) {
      // Unlike log-in, a refused or cancelled payment doesn't reject, so callers have to look at
      // `success`.
      return { success: false, orderId, raw: error, errMsg: errMsgOf(error) ?? `${displayName}支付失败` };
    }
  }

  async share(): Promise<SdkResult> {
    return { success: false, errMsg: `${this.displayName}平台不支持 TapTap 分享` };
  }

  /** These platforms know their players by themselves. */
  setUserId(): void {}

  setRoleInfo(roleInfo: SdkRoleInfo): void {
    this.track({ eventName: "role_info", params: roleInfo });
  }
}
