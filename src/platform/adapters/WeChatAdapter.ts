/*
 * Supplies WeChat's `wx` object, its payment function and its event report to the shared mini-game
 * adapter.
 */
import { getGlobalMiniGameSdk } from "../PlatformUtils";
import { SdkPlatform, type SdkTrackEvent } from "../SdkTypes";
import { MiniGameAdapter } from "./MiniGameAdapter";
import type { LoginAnswer, WeChatRuntime } from "./miniGameRuntimes";

export class WeChatAdapter extends MiniGameAdapter<WeChatRuntime> {
  readonly platform = SdkPlatform.WeChat;
  protected readonly displayName = "微信";

  protected get sdk() {
    return getGlobalMiniGameSdk("wx");
  }

  protected get paymentCall() {
    return this.sdk?.requestPayment;
  }

  /**
   * The `code` is the only credential taken over; the rest of the answer stays reachable through
   * `raw`.
   */
  protected credentialsOf({ code }: LoginAnswer) {
    return { code };
  }

  track({ eventName, params = {} }: SdkTrackEvent): void {
    this.sdk?.reportEvent?.(eventName, params);
  }
}
