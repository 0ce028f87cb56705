import { PlayerPrefService, type SysAdTimesId } from "#data";
import { Context, openScreen, toast, ViewKeys } from "#framework";

/** Offers the reward of a daily advert counter, unless today's adverts are used up. */
export function openAdGetReward(counter: SysAdTimesId): void {
  const left = Context.requireService(PlayerPrefService).getSysAdRemainTimes(counter);
  if (left > 0) openScreen(ViewKeys.AdGetRewardView, { SysAdTimesId: counter });
  else toast("今日次数已用完");
}
