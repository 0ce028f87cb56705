import { toast } from "#framework";
import { RequestGuard } from "#net";
import { SdkRewardAdGuard } from "./SdkRewardAdGuard";

/** Plays the adverts of one screen, so that a double tap does not pay twice for the same reward. */
export class AdvertGate {
  private readonly guard = new RequestGuard();

  /**
   * True when the reward may be asked for. Silently false while its advert runs, and for a moment after it was earned.
   *
   * @param reward tells the rewards of one scene apart
   */
  async watch(scene: string, reward: string | number = ""): Promise<boolean> {
    const key = `${scene}:${reward}`;
    if (this.guard.isCoolingDown(key) || !this.guard.tryPending(key)) return false;
    const isEarned = await SdkRewardAdGuard.show(scene, toast).finally(() => this.guard.reset(key));
    if (isEarned) this.guard.markRequest(key);
    return isEarned;
  }
}
