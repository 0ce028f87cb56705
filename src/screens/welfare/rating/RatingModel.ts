import { Context, ModelBase } from "#framework";
import { type SdkResult, SdkService } from "#platform";

/** The way to the store's review page. */
export class RatingModel extends ModelBase {
  isTapTapPlatform(): boolean {
    return Context.getService(SdkService)?.isTapTapPlatform() === true;
  }

  /** Never rejects: the native bridge's failures come back as results. */
  async review(): Promise<SdkResult> {
    try {
      return await Context.requireService(SdkService).review();
    } catch (error) {
      return { success: false, errMsg: (error as SdkResult | null)?.errMsg };
    }
  }
}
