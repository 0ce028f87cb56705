/*
 * Puts one interface over the platform adapters and evens out their differences. The adapter is
 * chosen once, in the constructor, and each call goes to it if it has the matching operation.
 * Log-in, compliance, payment, sharing, rating and real adverts first wait for the shared start in
 * `init`; the clipboard and the synchronous calls go to the adapter directly. The result of
 * `login` is meant to be handed on to `verifyCompliance`, which reads the player's identifiers
 * from it, including those in `raw`.
 */
import { Context, EnvironmentService, PlatformSdk } from "#framework";
import { DouyinAdapter, detectPlatform, NativeAdapter, WebAdapter, WeChatAdapter } from "./adapters";
import { debugLog, fieldsOf, stringifyPlatformError } from "./PlatformUtils";
import type { SdkConfig } from "./SdkConfig";
import {
  type DouyinSidebarState,
  type PlatformFields,
  type SdkAdOptions,
  type SdkClipboardResult,
  type SdkComplianceResult,
  type SdkLoginOptions,
  type SdkLoginResult,
  type SdkPayOptions,
  type SdkPayResult,
  SdkPlatform,
  type SdkPlatformAdapter,
  type SdkResult,
  type SdkRewardAdResult,
  type SdkRoleInfo,
  type SdkShareOptions,
} from "./SdkTypes";

/**
 * The one way to the platform that the game runs on. What the platform lacks is answered with a failure, never with an
 * error; an operation that the platform refuses or breaks rejects, except `verifyCompliance` and `readClipboardText`.
 *
 * In development adverts are taken as watched.
 */
export class SdkService extends PlatformSdk {
  /**
   * Fixed for the life of the service; a global that appears later doesn't change the platform.
   */
  private readonly _adapter: SdkPlatformAdapter;
  /**
   * Becomes true only after the adapter's start has succeeded, and never goes back.
   */
  private _inited = false;
  /**
   * The start under way, or null when none is running. It lets callers that arrive together wait
   * for the same promise.
   */
  private _initializing: Promise<void> | null = null;

  constructor(private readonly _config: SdkConfig = {}) {
    super();
    // A configured adapter bypasses detection altogether, which is how tests put in their own.
    this._adapter = _config.adapter ?? SdkService.createPlatformAdapter(_config);
  }

  static createPlatformAdapter(config: SdkConfig): SdkPlatformAdapter {
    // Asked before `detectPlatform`, so an available native bridge decides the matter whatever
    // else is there.
    if (NativeAdapter.isAvailable()) return new NativeAdapter(config);
    const platform = detectPlatform();
    if (platform === SdkPlatform.WeChat) return new WeChatAdapter();
    if (platform === SdkPlatform.DouYin) return new DouyinAdapter(config);
    // Whatever is neither native, WeChat nor Douyin ends up here, so there is always an adapter.
    return new WebAdapter(config);
  }

  get platform(): SdkPlatform {
    return this._adapter.platform;
  }

  get appId(): string {
    return this._config.appId ?? "";
  }

  get channelId(): number {
    return this._config.channelId ?? 0;
  }

  get inited(): boolean {
    return this._inited;
  }

  /** The native application belongs to TapTap when its bridge does. */
  isTapTapPlatform(): boolean {
    if (this.platform === SdkPlatform.TapTap) return true;
    if (this.platform !== SdkPlatform.Android && this.platform !== SdkPlatform.IOS) return false;
    const { androidBridgeClass = "", iosBridgeClass = "" } = this._config;
    // Case doesn't matter, and either class is enough: a name such as "com/TapTapBridge" matches.
    // With neither configured the text is a single space and the answer is false.
    return `${androidBridgeClass} ${iosBridgeClass}`.toLowerCase().includes("taptap");
  }

  /** All callers share one start. After a failure the next call tries again. */
  async init(): Promise<void> {
    if (this._inited) return;
    // `finally` clears the field on success and on failure alike. If a rejected promise stayed
    // here, `??=` would hand the same failure to every later caller and no new start could happen.
    this._initializing ??= this.initAdapter().finally(() => {
      this._initializing = null;
    });
    await this._initializing;
  }

  async login(options?: SdkLoginOptions): Promise<SdkLoginResult> {
    await this.init();
    if (!this._adapter.login) return this.failLogin("当前平台未实现 SDK 登录");
    const answer = await this._adapter.login(options);
    // An `appId` from the adapter wins over the configured one; null and undefined fall back to
    // it.
    const result = { ...answer, appId: answer.appId ?? this.appId };
    // Only the logged copy loses these fields. The caller gets the whole result, since
    // `verifyCompliance` needs `raw`.
    this.log("login", without(result, "code", "anonymousCode", "token", "kid", "mac_key", "raw"));
    return result;
  }

  /** Asks TapTap whether this player may play now. */
  async verifyCompliance(loginResult: SdkLoginResult): Promise<SdkComplianceResult> {
    await this.init();
    if (!this._adapter.verifyCompliance) return { success: false, errMsg: "当前平台未实现合规认证" };
    const { openId, unionId } = fieldsOf(loginResult.raw);
    // The order is `unionId`, `openId` from `raw`, then the log-in's `openId` and `userId`. Only
    // null and undefined pass on to the next: `unionId` 7 becomes "7", but an empty `unionId` ends
    // the search and leads to the failure below.
    const userIdentifier = trimmed(unionId ?? openId ?? loginResult.openId ?? loginResult.userId);
    if (!userIdentifier) return { success: false, errMsg: "TapTap 合规认证缺少用户标识" };
    try {
      const result = await this._adapter.verifyCompliance({
        userIdentifier,
        openId: trimmed(openId ?? loginResult.openId),
        unionId: trimmed(unionId),
      });
      this.log("verifyCompliance", without(result, "userIdentifier", "raw"));
      return result;
    } catch (error) {
      // A rejection becomes an ordinary failure, so a caller has to look at `success` and can't
      // rely on catching an error.
      return { success: false, raw: error, errMsg: stringifyPlatformError(error) || "TapTap 合规认证失败" };
    }
  }

  /** Completes when the advert has closed. Only `rewarded` says whether it was watched. */
  async showRewardAd(options: SdkAdOptions = {}): Promise<SdkRewardAdResult> {
    // Stands before `init`, so in development an advert works even if the platform never finishes
    // starting.
    if (this.isDevelopEnvironment()) return { success: true, rewarded: true, raw: mockOf(options) };
    await this.init();
    if (!this._adapter.showRewardAd) {
      return { success: false, rewarded: false, errMsg: "当前平台未实现激励视频广告" };
    }
    // The caller's options stay unchanged; `withUnit` makes a copy with the unit filled in.
    const result = await this._adapter.showRewardAd(withUnit(options, this._config.rewardAdUnitId));
    this.log("showRewardAd", result);
    return result;
  }

  async showInterstitialAd(options: SdkAdOptions = {}): Promise<SdkResult> {
    if (this.isDevelopEnvironment()) return { success: true, raw: mockOf(options) };
    await this.init();
    if (!this._adapter.showInterstitialAd) return { success: false, errMsg: "当前平台未实现插屏广告" };
    return this._adapter.showInterstitialAd(withUnit(options, this._config.interstitialAdUnitId));
  }

  async showBannerAd(options: SdkAdOptions = {}): Promise<SdkResult> {
    if (this.isDevelopEnvironment()) return { success: true, raw: { mock: true } };
    await this.init();
    if (!this._adapter.showBannerAd) return { success: false, errMsg: "当前平台未实现 Banner 广告" };
    return this._adapter.showBannerAd(withUnit(options, this._config.bannerAdUnitId));
  }

  hideBannerAd(): void {
    // Doesn't wait for the start and does nothing on a platform without banners.
    this._adapter.hideBannerAd?.();
  }

  /** Never rejects, and doesn't wait for the platform's start. */
  async readClipboardText(): Promise<SdkClipboardResult> {
    const { platform } = this;
    if (!this._adapter.readClipboardText) {
      return { success: false, platform, text: "", errMsg: "当前平台未实现剪贴板读取" };
    }
    try {
      const result = await this._adapter.readClipboardText();
      // The text and `raw` are held back because both can carry what the player copied.
      this.log("readClipboardText", without(result, "text", "raw"));
      return result;
    } catch (error) {
      // An error that yields no text gets the general message, so `errMsg` is never empty here.
      const errMsg = stringifyPlatformError(error) || "读取剪贴板失败";
      return { success: false, platform, text: "", raw: error, errMsg };
    }
  }

  async pay(options: SdkPayOptions): Promise<SdkPayResult> {
    await this.init();
    // The order number goes back with the refusal, so the caller can still tell which order it
    // concerns.
    if (!this._adapter.pay) return { success: false, orderId: options.orderId, errMsg: "当前平台未实现支付" };
    const result = await this._adapter.pay(options);
    this.log("pay", without(result, "raw"));
    return result;
  }

  async share(options: SdkShareOptions): Promise<SdkResult> {
    await this.init();
    if (!this._adapter.share) return { success: false, errMsg: "当前平台未实现分享" };
    const result = await this._adapter.share(options);
    this.log("share", result);
    return result;
  }

  /** Asks the player to rate the game in its store. */
  async review(): Promise<SdkResult> {
    await this.init();
    if (!this._adapter.review) return { success: false, errMsg: "当前平台未实现评价" };
    const result = await this._adapter.review();
    this.log("review", result);
    return result;
  }

  track(eventName: string, params?: PlatformFields): void {
    // Sent at once, even before the platform has started; an adapter without tracking drops the
    // event, but the log line is still written.
    this._adapter.track?.({ eventName, params });
    this.log("track", { eventName, params });
  }

  setUserId(userId: string): void {
    this._adapter.setUserId?.(userId);
  }

  setRoleInfo(roleInfo: SdkRoleInfo): void {
    this._adapter.setRoleInfo?.(roleInfo);
  }

  reportCaughtError(tag: string, message: string, stack?: string): void {
    this._adapter.reportCaughtError?.(tag, message, stack);
  }

  getDouyinSidebarState(): DouyinSidebarState {
    // A platform without a sidebar reads as "not asked, not there", so callers need no platform
    // check of their own.
    return this._adapter.getDouyinSidebarState?.() ?? { checked: false, available: false, enteredFromSidebar: false };
  }

  isDouyinSidebarAvailable(): boolean {
    return this.getDouyinSidebarState().available;
  }

  hasEnteredFromDouyinSidebar(): boolean {
    return this.getDouyinSidebarState().enteredFromSidebar;
  }

  navigateToDouyinSidebar(): boolean {
    // False both when the adapter can't navigate and when it reports that navigation didn't begin.
    return this._adapter.navigateToDouyinSidebar?.() ?? false;
  }

  private async initAdapter(): Promise<void> {
    await this._adapter.init?.();
    // Set after the await, so a failed start leaves it false and the next `init` tries again.
    this._inited = true;
    this.log("init", this.platform);
  }

  private failLogin(errMsg: string): SdkLoginResult {
    return { success: false, platform: this.platform, errMsg };
  }

  private isDevelopEnvironment(): boolean {
    // With no environment service registered this is false, and adverts go to the real platform.
    return Context.getService(EnvironmentService)?.isDevelop ?? false;
  }

  private log(action: string, data: unknown): void {
    debugLog("SdkService", this._config.debug, action, data);
  }
}

const mockOf = ({ scene }: SdkAdOptions) => ({ mock: true, scene });

/**
 * `||` lets an empty unit fall back too: "" with "configured" gives "configured". The unit is
 * written after the spread, or the caller's empty value would win.
 */
const withUnit = (options: SdkAdOptions, configured?: string): SdkAdOptions => ({
  ...options,
  adUnitId: options.adUnitId || configured,
});

/**
 * Null and undefined become "" rather than the words "null" and "undefined"; numbers become text.
 */
const trimmed = (value: unknown): string => String(value ?? "").trim();

/** For the log, which shipped builds write too: it must not tell who the player is or what he copied. */
function without(result: object, ...fields: string[]): object {
  // Looks at top-level names only. A nested object is kept or dropped whole, so `raw` has to be
  // named to keep its contents out.
  return Object.fromEntries(Object.entries(result).filter(([name]) => !fields.includes(name)));
}
