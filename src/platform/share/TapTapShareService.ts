/*
 * Takes a screenshot, posts it with configured texts through `SdkService` and, after a successful
 * post, may claim the share gift. The public entry holds a busy flag and turns whatever is thrown
 * into a failed result, while the private `share` runs the steps in order and stops at the first
 * that fails. Texts come in layers: the defaults, then those of the constructor, then those of the
 * call.
 */
import { WelfareId } from "#data";
import type { GameNode } from "#engine";
import { Context } from "#framework";
import { canClaimWelfare, claimWelfare } from "../claimWelfare";
import { SdkService } from "../SdkService";
import type { SdkResult, SdkShareOptions } from "../SdkTypes";
import { captureScreenshot, type ScreenshotResult } from "./screenshot";

/** The texts and ids of one post. */
export interface TapTapShareConfig {
  title: string;
  content: string;
  hashtagIds: string;
  groupLabelId: string;
  /** Opened by the platform when it cannot post. */
  failUrl: string;
}

export interface TapTapShareOptions {
  config?: Partial<TapTapShareConfig>;
  /** Left out of the picture. */
  hiddenNodes?: readonly (GameNode | null)[];
  /** False when the caller claims a reward of its own. */
  requestShareReward?: boolean;
}

export interface ShareResult extends SdkResult {
  /**
   * Set once the picture has been written, even if the post then failed; absent when an earlier
   * step failed or something was thrown.
   */
  imagePath?: string;
}

/**
 * The fallback to `{}` lets the module load where `import.meta.env` does not exist.
 */
const { VITE_TAPTAP_HASHTAG_IDS, VITE_TAPTAP_GROUP_LABEL_ID, VITE_TAPTAP_FAIL_URL } = import.meta.env ?? {};

const COMMUNITY = {
  hashtagIds: VITE_TAPTAP_HASHTAG_IDS ?? "",
  groupLabelId: VITE_TAPTAP_GROUP_LABEL_ID ?? "",
  failUrl: VITE_TAPTAP_FAIL_URL ?? "",
};

/** Posts a screenshot to the TapTap community, one at a time. */
export class TapTapShareService {
  /** For the bag. */
  static readonly SHARE_CONFIG1: TapTapShareConfig = {
    title: "这装备算毕业吗？",
    content: "#Sorvane随手爆的装备，属性直接拉满，这波欧气你吸不吸？",
    ...COMMUNITY,
  };

  /** For the battle. */
  static readonly SHARE_CONFIG2: TapTapShareConfig = {
    title: "无尽刷宝",
    content: "#Sorvane不肝不氪的暗黑放置手游，离线挂机也能刷神装",
    ...COMMUNITY,
  };

  private readonly baseConfig: TapTapShareConfig;
  private isBusy = false;

  constructor(config?: Partial<TapTapShareConfig>) {
    this.baseConfig = overlay(TapTapShareService.SHARE_CONFIG1, config);
  }

  isTapTapPlatform(): boolean {
    // Without a registered service the call gives undefined, which `=== true` turns into false.
    return Context.getService(SdkService)?.isTapTapPlatform() === true;
  }

  /** Never rejects. */
  async shareGameWithScreenshot(options: TapTapShareOptions = {}): Promise<ShareResult> {
    // Returns before the `try`, so a refused call does not run the `finally` that would clear the
    // flag of the share under way. No await stands between the check and the set, so two calls
    // cannot both pass.
    if (this.isBusy) return { success: false, errMsg: "分享正在进行中，请稍后再试" };
    this.isBusy = true;
    try {
      // The `await` is needed: a bare `return` of the promise would clear the flag at once and let
      // a rejection slip past the `catch`.
      return await this.share(options);
    } catch (error) {
      // Anything can be thrown, even null, which could not be destructured without the `{}`. `||`
      // also passes over empty texts.
      const { errMsg, message } = (error ?? {}) as { errMsg?: string; message?: string };
      return { success: false, errMsg: errMsg || message || "TapTap 分享失败" };
    } finally {
      this.isBusy = false;
    }
  }

  requestShareRewardIfAvailable(): void {
    if (canClaimWelfare(WelfareId.ShareReward)) claimWelfare(WelfareId.ShareReward);
  }

  captureScreenshot(hiddenNodes?: readonly (GameNode | null)[]): Promise<ScreenshotResult> {
    return captureScreenshot(hiddenNodes);
  }

  resolveConfig(config?: Partial<TapTapShareConfig>): TapTapShareConfig {
    return overlay(this.baseConfig, config);
  }

  /**
   * Picks the fields by name, so extra properties on a config object do not reach the SDK.
   */
  createShareOptions(imagePath: string, config: TapTapShareConfig): SdkShareOptions {
    const { title, content, hashtagIds, groupLabelId, failUrl } = config;
    return { title, content, hashtagIds, groupLabelId, failUrl, imagePath };
  }

  private async share({ config, hiddenNodes, requestShareReward }: TapTapShareOptions): Promise<ShareResult> {
    if (!this.isTapTapPlatform()) return { success: false, errMsg: "当前平台不是 TapTap，无法分享" };
    const { filePath, errMsg } = await this.captureScreenshot(hiddenNodes);
    if (!filePath) return { success: false, errMsg: errMsg || "截屏失败" };

    const post = this.createShareOptions(filePath, this.resolveConfig(config));
    const answer = (await Context.getService(SdkService)?.share(post)) ?? {
      success: false,
      errMsg: "SdkService 未注册",
    };
    // Leaving `requestShareReward` out counts as yes; just an explicit false holds the claim back.
    if (answer.success && requestShareReward !== false) this.requestShareRewardIfAvailable();
    return { ...answer, imagePath: filePath };
  }
}

function overlay(base: TapTapShareConfig, config: Partial<TapTapShareConfig> = {}): TapTapShareConfig {
  // A plain spread would let an undefined field erase the base. With `{ title: undefined, content:
  // "x" }` the base title stays and the content becomes "x"; null or an empty text does replace.
  return { ...base, ...Object.fromEntries(Object.entries(config).filter(([, value]) => value !== undefined)) };
}
