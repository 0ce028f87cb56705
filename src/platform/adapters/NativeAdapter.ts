/*
 * Carries each SDK call to the application's static bridge method and matches the answers to the
 * calls. Methods with a result go through `callNative`, which files the promise under a new id
 * before it calls the bridge; the first answer, returned or called back, settles it in
 * `resolveCallback`. Methods without a result go through `notifyNative` with an empty id. Pending
 * calls, the id counter and the global callback are shared by all adapters, while platform and
 * bridge class belong to each one. An answer with `success: false` rejects, so the public methods
 * only read answers that weren't refused.
 */
import { app, clock } from "#engine";
import { getReflection } from "../nativeReflection";
import { errMsgOf, fieldsOf } from "../PlatformUtils";
import type { SdkConfig } from "../SdkConfig";
import {
  type SdkAdOptions,
  type SdkClipboardResult,
  type SdkComplianceRequest,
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
  type SdkTrackEvent,
} from "../SdkTypes";

/**
 * The two ends of a promise that waits for the application.
 */
interface PendingCall {
  resolve(answer: unknown): void;
  reject(error: unknown): void;
}

/** Where the application's own code finds the way back. */
const CALLBACK_NAME = "__nativeSdkCallback";
/**
 * Ids with this prefix belong to no call; `resolveCallback` sends them to the error log.
 */
const NATIVE_ERROR_PREFIX = "__native_error__";
/**
 * The JNI form of a method that takes three strings and returns a string. It has to match the
 * arguments that `invokeNative` passes.
 */
const ANDROID_SIGNATURE = "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;";

type NativeCallback = (callbackId: string, resultJson: string) => void;
const globalScope = globalThis as { [CALLBACK_NAME]?: NativeCallback };

/**
 * Reaches the SDKs inside the Android and iOS application over one bridge: a static method that takes an action, its
 * parameters as JSON and a callback id. The application answers with the method's result, or later through the global
 * callback. There is no time-out: it has to answer every call that has an id.
 */
export class NativeAdapter implements SdkPlatformAdapter {
  /**
   * Static because the one global callback serves all adapters. An entry goes in before the bridge
   * call and leaves with the first answer or when the bridge throws; a call that gets no answer
   * keeps its entry.
   */
  private static readonly _pending = new Map<string, PendingCall>();
  private static _sequence = 0;

  readonly platform: SdkPlatform;
  private readonly _bridgeClass: string;

  constructor(config: SdkConfig) {
    // A host other than iOS counts as Android here, so ask `isAvailable` first.
    const isIos = app.host === "ios";
    this.platform = isIos ? SdkPlatform.IOS : SdkPlatform.Android;
    // `||` lets an empty class name in the config fall back to the default too.
    this._bridgeClass = isIos
      ? config.iosBridgeClass || "SdkBridge"
      : config.androidBridgeClass || "com/TapTap/SdkBridge";
    NativeAdapter.ensureCallback();
  }

  /**
   * Needs both a native host and reflection. The constructor checks neither, and without
   * reflection the calls fail one by one.
   */
  static isAvailable(): boolean {
    return (app.host === "android" || app.host === "ios") && getReflection() !== null;
  }

  async init(): Promise<void> {
    await this.callNative("init");
  }

  async login(options?: SdkLoginOptions): Promise<SdkLoginResult> {
    const raw = await this.callNative("login", options);
    const answer = fieldsOf(raw) as Partial<Record<string, string>>;
    const accessToken = fieldsOf(fieldsOf(raw)["accessToken"]) as Partial<Record<string, string>>;
    // Looks for both spellings at the top level, then for both inside `accessToken`.
    // `{"accessToken":{"macKey":"k"}}` thus gives `mac_key` "k". An empty string counts as found
    // and stops the search.
    const tokenField = (name: string, otherName = name) =>
      answer[name] ?? answer[otherName] ?? accessToken[name] ?? accessToken[otherName];
    // The platform named in the answer wins over the host, so a log-in on iOS can come back as
    // "taptap".
    return {
      success: true,
      platform: answer["platform"] ?? this.platform,
      appId: answer["appId"] ?? answer["app_id"],
      code: answer["code"],
      token: answer["token"],
      openId: answer["openId"],
      userId: answer["userId"],
      kid: tokenField("kid"),
      mac_key: tokenField("mac_key", "macKey"),
      token_type: tokenField("token_type", "tokenType"),
      mac_algorithm: tokenField("mac_algorithm", "macAlgorithm"),
      raw,
      errMsg: errMsgOf(raw),
    };
  }

  async verifyCompliance({ userIdentifier, openId, unionId }: SdkComplianceRequest): Promise<SdkComplianceResult> {
    const raw = await this.callNative("verifyCompliance", { userIdentifier, openId, unionId });
    const answer = fieldsOf(raw);
    // Fields in `data` win over those at the top: `{"message":"top","data":{"code":500}}` gives
    // the code 500 and the message "top".
    const { code, ageRange, message, userIdentifier: checked } = { ...answer, ...fieldsOf(answer["data"]) };
    // `success` is read from the top level alone and must be `true`. An answer of `{}` doesn't
    // reject, yet it doesn't pass the check either.
    return {
      success: answer["success"] === true,
      code,
      ageRange,
      message: message as string | undefined,
      userIdentifier: checked as string | undefined,
      raw,
      errMsg: errMsgOf(raw),
    };
  }

  async showRewardAd({ scene, adUnitId }: SdkAdOptions): Promise<SdkRewardAdResult> {
    const raw = await this.callNative("showRewardAd", { scene, adUnitId });
    const answer = fieldsOf(raw);
    // One of the two flags is enough, but it must be exactly `true`; 1 or "true" brings no reward.
    const rewarded = answer["rewarded"] === true || answer["isEnded"] === true;
    return { success: rewarded, rewarded, raw, errMsg: errMsgOf(raw) };
  }

  showInterstitialAd(options?: SdkAdOptions): Promise<SdkResult> {
    return this.callForResult("showInterstitialAd", options);
  }

  showBannerAd(options?: SdkAdOptions): Promise<SdkResult> {
    return this.callForResult("showBannerAd", options);
  }

  hideBannerAd(): void {
    this.notifyNative("hideBannerAd");
  }

  async readClipboardText(): Promise<SdkClipboardResult> {
    const raw = await this.callNative("readClipboardText");
    const { platform, text, data, value } = fieldsOf(raw);
    // Takes the first of `text`, `data` and `value` that is there, and turns it into a string:
    // `{"data":5}` gives "5".
    return {
      success: true,
      platform: (platform as SdkPlatform | undefined) ?? this.platform,
      text: String(text ?? data ?? value ?? ""),
      raw,
      errMsg: errMsgOf(raw),
    };
  }

  async pay(options: SdkPayOptions): Promise<SdkPayResult> {
    // The order id comes from the request, not from the answer. A refused payment rejects and so
    // carries no order id.
    return { ...(await this.callForResult("pay", options)), orderId: options.orderId };
  }

  share({ title, content, hashtagIds, groupLabelId, failUrl, imagePath }: SdkShareOptions): Promise<SdkResult> {
    // Passes on these fields alone; those left undefined vanish from the JSON.
    return this.callForResult("share", { title, content, hashtagIds, groupLabelId, failUrl, imagePath });
  }

  review(): Promise<SdkResult> {
    return this.callForResult("review");
  }

  track({ eventName, params }: SdkTrackEvent): void {
    this.notifyNative("track", { eventName, params });
  }

  reportCaughtError(tag: string, message: string, stack = ""): void {
    this.notifyNative("reportCaughtError", { tag, message, stack });
  }

  setUserId(userId: string): void {
    this.notifyNative("setUserId", { userId });
  }

  setRoleInfo(roleInfo: SdkRoleInfo): void {
    this.notifyNative("setRoleInfo", roleInfo);
  }

  /**
   * `success` can be fixed at true, since a refusal has already rejected in `resolveCallback`.
   */
  private async callForResult(action: string, params?: object): Promise<SdkResult> {
    const raw = await this.callNative(action, params);
    return { success: true, raw, errMsg: errMsgOf(raw) };
  }

  /** Completes with the parsed answer; rejects with it when it says `success: false`. */
  private callNative(action: string, params: object = {}): Promise<unknown> {
    return new Promise((resolve, reject) => {
      const callbackId = NativeAdapter.nextCallbackId(action);
      // The callback may come while the bridge call still runs.
      NativeAdapter._pending.set(callbackId, { resolve, reject });
      try {
        const resultJson = this.invokeNative(action, JSON.stringify(params), callbackId);
        // An empty result leaves the call open for the callback. If the callback has already
        // answered, the id is gone and this result changes nothing.
        if (resultJson) NativeAdapter.resolveCallback(callbackId, resultJson);
      } catch (error) {
        // Without this the entry would stay for good, as no answer is to be expected after a
        // failed call.
        NativeAdapter._pending.delete(callbackId);
        reject(error);
      }
    });
  }

  /** Asks for no answer. Throws when there is no bridge. */
  private notifyNative(action: string, params: object = {}): void {
    this.invokeNative(action, JSON.stringify(params), "");
  }

  private invokeNative(action: string, paramsJson: string, callbackId: string): string {
    // Looked up at each call, so a bridge that is missing fails the call at hand and not the
    // adapter.
    const reflection = getReflection();
    if (!reflection) throw new Error("Native reflection is unavailable");
    const call = [action, paramsJson, callbackId];
    // The iOS method is found by its selector alone, the Android one by name and signature. Both
    // take the same three strings in the same order.
    const result =
      this.platform === SdkPlatform.IOS
        ? reflection.callStatic(this._bridgeClass, "call:params:callbackId:", ...call)
        : reflection.callStatic(this._bridgeClass, "call", ANDROID_SIGNATURE, ...call);
    // No result becomes "", which `callNative` reads as "not answered yet".
    return result ?? "";
  }

  private static nextCallbackId(action: string): string {
    // The counter keeps ids apart when the clock gives the same time twice: two shares in a row
    // end in `_share_1` and `_share_2`.
    NativeAdapter._sequence++;
    return `${clock.now()}_${action}_${NativeAdapter._sequence}`;
  }

  private static ensureCallback(): void {
    // `??=` keeps a callback that is already there, so further adapters don't replace it.
    globalScope[CALLBACK_NAME] ??= (callbackId, resultJson) => NativeAdapter.resolveCallback(callbackId, resultJson);
  }

  /** Only the first answer to a call counts. */
  private static resolveCallback(callbackId: string, resultJson: string): void {
    if (callbackId.startsWith(NATIVE_ERROR_PREFIX)) {
      NativeAdapter.logNativeError(resultJson);
      return;
    }
    const call = NativeAdapter._pending.get(callbackId);
    if (!call) return;
    // Taken out before the answer is parsed, so garbled JSON ends the call as well, by rejecting
    // it with the parse error.
    NativeAdapter._pending.delete(callbackId);
    try {
      // An empty answer counts as `{}`, which completes the call.
      const answer: unknown = JSON.parse(resultJson || "{}");
      // Only a literal `false` refuses. Answers without `success`, even `null`, complete the call.
      if (fieldsOf(answer)["success"] === false) call.reject(answer);
      else call.resolve(answer);
    } catch (error) {
      call.reject(error);
    }
  }

  /** The application tells of errors of its own at any time. */
  private static logNativeError(resultJson: string): void {
    // Catches the parse error so that a garbled report is logged as it came and doesn't throw back
    // into the application's callback.
    try {
      const { tag, message, stack } = fieldsOf(JSON.parse(resultJson || "{}"));
      console.error(`[Native:${tag ?? "unknown"}] ${message ?? "native error"}`, stack ? `\n${stack}` : "");
    } catch {
      console.error("[NativeAdapter] failed to parse native error:", resultJson);
    }
  }
}
