import { Context, logger } from "#framework";
import { AdSkipService } from "./AdSkipService";
import { SdkService } from "./SdkService";

const log = logger("SdkRewardAdGuard");

/** The single entry of every "watch an advert for a reward". One advert at a time plays in the whole game. */
export class SdkRewardAdGuard {
  private static _isShowing = false;

  /**
   * True when the reward may be asked of the server now: the advert was watched, or skipped by privilege or ticket.
   * On false the player has been told why, and the caller does nothing more.
   *
   * @param scene what the advert is for, such as "talent_reset"
   */
  static async show(scene: string, showToast?: (text: string) => void, adUnitId?: string): Promise<boolean> {
    const refuse = (text: string): false => {
      showToast?.(text);
      return false;
    };
    if (SdkRewardAdGuard._isShowing) return refuse("广告播放中");

    const choice = (await Context.getService(AdSkipService)?.tryShowSkipPopup(scene)) ?? "advert";
    if (choice !== "advert") return choice === "skip";

    const sdk = Context.getService(SdkService);
    if (!sdk) return refuse("广告服务未初始化");
    // Another advert may have begun while the question was open.
    if (SdkRewardAdGuard._isShowing) return refuse("广告播放中");

    SdkRewardAdGuard._isShowing = true;
    try {
      const { rewarded, errMsg } = await sdk.showRewardAd({ scene, adUnitId });
      return rewarded === true || refuse(errMsg || "请完整观看广告");
    } catch (error) {
      log.warn("播放激励广告失败:", error);
      return refuse("广告播放失败");
    } finally {
      SdkRewardAdGuard._isShowing = false;
    }
  }
}
