import { app } from "#engine";
import { textOf } from "#framework";
import type { DouyinRuntime, WeChatRuntime } from "./adapters/miniGameRuntimes";
import { type PlatformFields, SdkPlatform } from "./SdkTypes";

interface MiniGameSdks {
  tt: DouyinRuntime;
  wx: WeChatRuntime;
}

/** Never tells a native application, which `NativeAdapter.isAvailable` does. */
export function detectPlatform(): SdkPlatform {
  if (app.host === "douyin") return SdkPlatform.DouYin;
  if (app.host === "wechat") return SdkPlatform.WeChat;
  if (getGlobalMiniGameSdk("tt")) return SdkPlatform.DouYin;
  if (getGlobalMiniGameSdk("wx")) return SdkPlatform.WeChat;
  return typeof window === "undefined" ? SdkPlatform.Unknown : SdkPlatform.Web;
}

/** The runtime object of a mini-game platform. Ask anew at each use: it may come late. */
export function getGlobalMiniGameSdk<Name extends keyof MiniGameSdks>(name: Name): MiniGameSdks[Name] | null {
  const page = (typeof window === "undefined" ? undefined : window) as Partial<MiniGameSdks> | undefined;
  return page?.[name] ?? (globalThis as Partial<MiniGameSdks>)[name] ?? null;
}

export interface Callbacks<Answer> {
  success(answer: Answer): void;
  fail(error: unknown): void;
}

/** Turns a call that answers through callbacks into a promise. It waits as long as the platform does. */
export function callAsync<Answer>(
  fn: (params: Callbacks<Answer>) => unknown,
  target: object,
  params?: PlatformFields,
): Promise<Answer> {
  return new Promise((success, fail) => {
    fn.call(target, { ...params, success, fail });
  });
}

/** What the platform says of an error, empty for none. */
export function stringifyPlatformError(error: unknown): string {
  if (error === undefined || error === null) return "";
  if (typeof error === "string") return error;
  const { errMsg, message } = fieldsOf(error);
  return textOf(errMsg || message || error);
}

/** The `errMsg` of what a platform gave, if it has one. */
export function errMsgOf(answer: unknown): string | undefined {
  const { errMsg } = fieldsOf(answer);
  return errMsg ? String(errMsg) : undefined;
}

/** The fields of whatever came from outside; none when it has none. */
export function fieldsOf(value: unknown): PlatformFields {
  return typeof value === "object" && value !== null ? (value as PlatformFields) : {};
}

export function debugLog(tag: string, debug: boolean | undefined, action: string, data?: unknown): void {
  if (debug) console.log(`[${tag}] ${action}`, data);
}
