import { detectPlatform } from "./PlatformUtils";
import { SdkPlatform, type SdkPlatformAdapter } from "./SdkTypes";

/** What differs from channel to channel. */
export interface SdkConfig {
  /** Goes along with the log-in. */
  channelId?: number;
  /** The platform's id of this game. */
  appId?: string;
  androidBridgeClass?: string;
  iosBridgeClass?: string;
  /** Writes a line for each answer of the platform. */
  debug?: boolean;
  /** The advert units for callers that name none. */
  rewardAdUnitId?: string;
  interstitialAdUnitId?: string;
  bannerAdUnitId?: string;
  /** Instead of the one that suits the platform. */
  adapter?: SdkPlatformAdapter;
  /** Default true. */
  enableShareMenu?: boolean;
  shareTitle?: string;
  shareImageUrl?: string;
}

const COMMON: SdkConfig = { channelId: 102, androidBridgeClass: "com/TapTap/SdkBridge", debug: true };

/** The ids that the platforms gave this game are settings of the build. */
const CHANNELS: Partial<Record<SdkPlatform, () => SdkConfig>> = {
  [SdkPlatform.WeChat]: () => ({
    channelId: 103,
    appId: import.meta.env.VITE_WECHAT_APP_ID,
    rewardAdUnitId: import.meta.env.VITE_WECHAT_REWARD_AD_UNIT,
  }),
  [SdkPlatform.DouYin]: () => ({
    channelId: 101,
    appId: import.meta.env.VITE_DOUYIN_APP_ID,
    rewardAdUnitId: import.meta.env.VITE_DOUYIN_REWARD_AD_UNIT,
  }),
};

export function createSdkConfig(platform: SdkPlatform = detectPlatform()): SdkConfig {
  return { ...COMMON, ...CHANNELS[platform]?.() };
}
