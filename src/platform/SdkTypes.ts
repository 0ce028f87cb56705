export enum SdkPlatform {
  Unknown = "unknown",
  WeChat = "wechat",
  DouYin = "douyin",
  TapTap = "taptap",
  Android = "android",
  IOS = "ios",
  Web = "web",
}

/** Fields whose meaning is the platform's business. */
export type PlatformFields = Record<string, unknown>;

interface PlatformAnswer {
  success: boolean;
  /** The platform's own answer or error, as it came. */
  raw?: unknown;
  errMsg?: string;
}

/** The result of an interstitial or banner advert, a share or a review. */
export type SdkResult = PlatformAnswer;

export interface SdkLoginOptions {
  /** Goes to a mini-game's log-in as it is. */
  extra?: PlatformFields;
}

/** The credentials differ by platform: a mini-game has `code`, TapTap a `kid` with its key. Never log them. */
export interface SdkLoginResult extends PlatformAnswer {
  platform?: string;
  appId?: string;
  code?: string;
  anonymousCode?: string;
  isLogin?: boolean;
  token?: string;
  openId?: string;
  userId?: string;
  kid?: string;
  mac_key?: string;
  token_type?: string;
  mac_algorithm?: string;
}

/** Who is to be checked. The last two may be empty. */
export interface SdkComplianceRequest {
  userIdentifier: string;
  openId: string;
  unionId: string;
}

export interface SdkComplianceResult extends PlatformAnswer {
  code?: unknown;
  ageRange?: unknown;
  message?: string;
  userIdentifier?: string;
}

export interface SdkAdOptions {
  /** What the advert is for, such as "talent_reset". */
  scene?: string;
  adUnitId?: string;
  /** Place and size of a banner. */
  style?: PlatformFields;
  /** Further parameters of a banner, which override the others. */
  extra?: PlatformFields;
}

export interface SdkRewardAdResult extends PlatformAnswer {
  /** The player may have the reward. */
  rewarded: boolean;
}

export interface SdkClipboardResult extends PlatformAnswer {
  platform: SdkPlatform;
  /** Empty on failure. */
  text: string;
}

export interface SdkPayOptions {
  orderId?: string;
  /** Goes to a mini-game's payment as it is. */
  payParams?: PlatformFields;
}

export interface SdkPayResult extends PlatformAnswer {
  orderId?: string;
}

export interface SdkShareOptions {
  title?: string;
  content?: string;
  hashtagIds?: string;
  groupLabelId?: string;
  failUrl?: string;
  imagePath?: string;
}

export interface SdkTrackEvent {
  eventName: string;
  params?: PlatformFields;
}

export type SdkRoleInfo = PlatformFields;

/** The way back into the game through the sidebar of Douyin, which brings the player a gift. */
export interface DouyinSidebarState {
  /** The platform has been asked whether there is a sidebar. */
  checked: boolean;
  available: boolean;
  enteredFromSidebar: boolean;
  /** With what the platform last launched or showed the game. */
  lastShowOptions?: PlatformFields | null;
  lastError?: string;
}

/**
 * What a platform can do. An adapter leaves out what its platform lacks, and the facade then answers by itself.
 * An asynchronous operation rejects when the platform refuses or breaks.
 */
export interface SdkPlatformAdapter {
  readonly platform: SdkPlatform;
  init?(): Promise<void>;
  login?(options?: SdkLoginOptions): Promise<SdkLoginResult>;
  verifyCompliance?(request: SdkComplianceRequest): Promise<SdkComplianceResult>;
  showRewardAd?(options: SdkAdOptions): Promise<SdkRewardAdResult>;
  showInterstitialAd?(options: SdkAdOptions): Promise<SdkResult>;
  showBannerAd?(options: SdkAdOptions): Promise<SdkResult>;
  hideBannerAd?(): void;
  readClipboardText?(): Promise<SdkClipboardResult>;
  pay?(options: SdkPayOptions): Promise<SdkPayResult>;
  share?(options: SdkShareOptions): Promise<SdkResult>;
  review?(): Promise<SdkResult>;
  track?(event: SdkTrackEvent): void;
  setUserId?(userId: string): void;
  setRoleInfo?(roleInfo: SdkRoleInfo): void;
  reportCaughtError?(tag: string, message: string, stack?: string): void;
  getDouyinSidebarState?(): DouyinSidebarState;
  /** True when the player is on his way there. */
  navigateToDouyinSidebar?(): boolean;
}
