import { PlayerPrefService, type SysAdTimesId } from "#data";
import { Context, toast } from "#framework";
import { watchAdvert } from "#platform";
import type { Requests } from "#protocol";

/** The extra attempts that adverts can still buy today for one feature. */
export class AdvertAttempts {
  /** @param counter none for a feature without such adverts */
  constructor(private readonly counter: SysAdTimesId | undefined) {}

  get remaining(): number {
    return this.counter ? Context.requireService(PlayerPrefService).getSysAdRemainTimes(this.counter) : 0;
  }

  get text(): string {
    return `今日剩余增加次数：${this.remaining}`;
  }

  /** On false the player has been told that none is left. */
  check(): boolean {
    if (this.remaining <= 0) toast("今日次数已用完");
    return this.remaining > 0;
  }

  /** Plays an advert if one is left. On true the attempt is earned, even when the screen has closed meanwhile. */
  async earn<Id extends keyof Requests>(scene: string, claimId: Id, reward?: Partial<Requests[Id]>): Promise<boolean> {
    return this.check() && watchAdvert(scene, claimId, reward);
  }
}
