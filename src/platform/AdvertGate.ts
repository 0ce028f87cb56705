import { RequestGuard } from "#net";
import type { Requests } from "#protocol";
import { watchAdvert } from "./watchAdvert";

/** Plays the adverts of one screen, so that a double tap does not pay twice for the same reward. */
export class AdvertGate {
  private readonly guard = new RequestGuard();

  /** As `watchAdvert`, and silently false while the reward's advert runs and for a moment after it was earned. */
  async watch<Id extends keyof Requests>(scene: string, claimId: Id, reward?: Partial<Requests[Id]>): Promise<boolean> {
    const key = JSON.stringify([claimId, reward]);
    if (this.guard.isCoolingDown(key) || !this.guard.tryPending(key)) return false;
    const isEarned = await watchAdvert(scene, claimId, reward).finally(() => this.guard.reset(key));
    if (isEarned) this.guard.markRequest(key);
    return isEarned;
  }
}
