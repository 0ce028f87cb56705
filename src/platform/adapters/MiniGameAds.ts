import { errMsgOf } from "../PlatformUtils";
import type { SdkAdOptions, SdkResult, SdkRewardAdResult } from "../SdkTypes";
import type { AdClosed, BannerAd, MiniGameRuntime, PlayableAd, RewardedVideoAd } from "./miniGameRuntimes";

/** Adverts as both mini-game platforms show them. Each unit has one advert object for the whole run. */
export class MiniGameAds {
  private readonly _rewardAdMap = new Map<string, RewardedVideoAd>();
  private readonly _interstitialAdMap = new Map<string, PlayableAd>();
  private _bannerAd: BannerAd | null = null;

  /** Waits until the player has closed the advert. */
  async showMiniGameRewardAd(sdk: MiniGameRuntime | null, { adUnitId }: SdkAdOptions = {}): Promise<SdkRewardAdResult> {
    if (!adUnitId) return { success: false, rewarded: false, errMsg: "缺少激励视频广告位 adUnitId" };
    if (!sdk?.createRewardedVideoAd) return { success: false, rewarded: false, errMsg: "当前平台不支持激励视频广告" };
    return playToItsEnd(this.getRewardAd(sdk, adUnitId));
  }

  /** Answers as soon as the advert shows. */
  async showMiniGameInterstitialAd(sdk: MiniGameRuntime | null, { adUnitId }: SdkAdOptions = {}): Promise<SdkResult> {
    if (!adUnitId) return { success: false, errMsg: "缺少插屏广告位 adUnitId" };
    if (!sdk?.createInterstitialAd) return { success: false, errMsg: "当前平台不支持插屏广告" };
    const ad = this.getInterstitialAd(sdk, adUnitId);
    try {
      await showOrReload(ad);
      return { success: true };
    } catch (error) {
      return { success: false, raw: error, errMsg: errMsgOf(error) ?? "插屏广告播放失败" };
    }
  }

  /** Takes the place of the banner that is there. */
  async showMiniGameBannerAd(sdk: MiniGameRuntime | null, options: SdkAdOptions = {}): Promise<SdkResult> {
    const { adUnitId, style = {}, extra } = options;
    if (!adUnitId) return { success: false, errMsg: "缺少 Banner 广告位 adUnitId" };
    if (!sdk?.createBannerAd) return { success: false, errMsg: "当前平台不支持 Banner 广告" };
    this.hideBannerAd();
    const banner = sdk.createBannerAd({ adUnitId, style, ...extra });
    this._bannerAd = banner;
    try {
      await banner.show?.();
      return { success: true };
    } catch (error) {
      return { success: false, raw: error, errMsg: errMsgOf(error) ?? "Banner 广告展示失败" };
    }
  }

  hideBannerAd(): void {
    const banner = this._bannerAd;
    this._bannerAd = null;
    banner?.hide?.();
    banner?.destroy?.();
  }

  private getRewardAd(sdk: MiniGameRuntime, adUnitId: string): RewardedVideoAd {
    return heldOrNew(this._rewardAdMap, adUnitId, () => sdk.createRewardedVideoAd!({ adUnitId }));
  }

  private getInterstitialAd(sdk: MiniGameRuntime, adUnitId: string): PlayableAd {
    return heldOrNew(this._interstitialAdMap, adUnitId, () => sdk.createInterstitialAd!({ adUnitId }));
  }
}

function heldOrNew<Ad>(held: Map<string, Ad>, adUnitId: string, create: () => Ad): Ad {
  let ad = held.get(adUnitId);
  if (!ad) {
    ad = create();
    held.set(adUnitId, ad);
  }
  return ad;
}

/** An advert that wasn't loaded, or has expired, shows at the second try. */
async function showOrReload(ad: PlayableAd): Promise<void> {
  try {
    await ad.show?.();
  } catch {
    await ad.load?.();
    await ad.show?.();
  }
}

/** Ends with the first news of the advert, good or bad. Rejects when `show` throws at once. */
function playToItsEnd(ad: RewardedVideoAd): Promise<SdkRewardAdResult> {
  return new Promise((resolve, reject) => {
    let ended = false;
    // The advert object stays for the next time, so no listener of this time may stay on it.
    const end = () => {
      ended = true;
      ad.offClose?.(onClose);
      ad.offError?.(onError);
    };
    const onClose = (data: AdClosed) => {
      if (ended) return;
      end();
      const watched = data?.isEnded !== false;
      resolve({ success: watched, rewarded: watched, raw: data, errMsg: watched ? undefined : "用户未完整观看广告" });
    };
    const onError = (error: unknown) => {
      if (ended) return;
      end();
      resolve({ success: false, rewarded: false, raw: error, errMsg: errMsgOf(error) ?? "激励视频广告播放失败" });
    };
    const tryAgain = async () => {
      // The advert of a call that has ended would bring the player nothing.
      if (!ended) await ad.load?.();
      if (!ended) await ad.show?.();
    };
    try {
      ad.onClose?.(onClose);
      ad.onError?.(onError);
      Promise.resolve(ad.show?.()).catch(tryAgain).catch(onError);
    } catch (error) {
      end();
      reject(error);
    }
  });
}
