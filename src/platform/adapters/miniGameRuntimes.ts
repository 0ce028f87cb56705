import type { Callbacks } from "../PlatformUtils";
import type { PlatformFields } from "../SdkTypes";

// What the adapters use of the runtime objects that mini-game platforms put into the global scope. An older runtime
// may lack any of it.

/** Answers through the callbacks among its parameters. */
export type Call<Answer = unknown, Params = unknown> = (params: Params & Callbacks<Answer>) => void;

/** Both may also fail at once. */
export interface PlayableAd {
  show?(): unknown;
  load?(): unknown;
}

export type AdClosed = { isEnded?: boolean } | null | undefined;

export interface RewardedVideoAd extends PlayableAd {
  onClose?(listener: (data: AdClosed) => void): void;
  offClose?(listener: (data: AdClosed) => void): void;
  onError?(listener: (error: unknown) => void): void;
  offError?(listener: (error: unknown) => void): void;
}

export interface BannerAd {
  show?(): unknown;
  hide?(): void;
  destroy?(): void;
}

export interface LoginAnswer {
  code?: string;
  anonymousCode?: string;
  isLogin?: boolean;
}

export interface MiniGameRuntime {
  login?: Call<LoginAnswer>;
  createRewardedVideoAd?(params: { adUnitId: string }): RewardedVideoAd;
  createInterstitialAd?(params: { adUnitId: string }): PlayableAd;
  createBannerAd?(params: PlatformFields): BannerAd;
  getClipboardData?: Call<{ data?: unknown } | undefined>;
  reportEvent?(eventName: string, params: PlatformFields): void;
}

export interface WeChatRuntime extends MiniGameRuntime {
  requestPayment?: Call;
}

/** With what the game was launched or came back to the front. */
export interface DouyinShowOptions {
  scene?: unknown;
  location?: unknown;
  launch_from?: unknown;
  [field: string]: unknown;
}

export interface SceneCheck {
  isExist?: unknown;
  data?: { isExist?: unknown } | null;
}

export interface DouyinRuntime extends MiniGameRuntime {
  pay?: Call;
  reportAnalytics?(eventName: string, params: PlatformFields): void;
  onShow?(listener: (options?: DouyinShowOptions) => void): void;
  getLaunchOptionsSync?(): DouyinShowOptions | undefined;
  checkScene?: Call<SceneCheck | undefined, { scene: string }>;
  navigateToScene?: Call<unknown, { scene: string }>;
  showShareMenu?: Call;
  onShareAppMessage?(provider: () => { title: string; imageUrl: string }): void;
}
