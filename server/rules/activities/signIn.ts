import { FuncOpenId, RedPointId } from "../../ids";
import type { Player } from "../../state";
import { mustRow, rowsOf } from "../../tables";
import { DAYS_PER_WEEK, dayOf, daysPlayed, startOf } from "../calendar";
import { useAdvert } from "../economy/adverts";
import { grant } from "../economy/rewards";
import { baseIdOf, changedRecords, type Feature, projection } from "../Feature";
import { demand } from "../Refusal";
import { seconds } from "../records";
import { countDeed, Deed } from "./deeds";

enum Status {
  Locked = 1,
  Claimable = 2,
  Claimed = 3,
}

/** The weeks count from the day on which the role was made, not from a Monday. */
const weekOf = (player: Player): number => Math.floor(daysPlayed(player) / DAYS_PER_WEEK);

function daysOf(player: Player) {
  const { week, claimed, adClaimed } = player.signIn;
  const phase = week === 0 ? 1 : 2;
  // A clock that was set back to before this week leaves it at its first day.
  const today = Math.max(0, daysPlayed(player) - week * DAYS_PER_WEEK) + 1;
  const statusOf = (isClaimed: boolean, isOpen: boolean) =>
    isClaimed ? Status.Claimed : isOpen ? Status.Claimable : Status.Locked;
  return rowsOf("base_seven_day_sign")
    .filter(({ sign_phase }) => sign_phase === phase)
    .map(({ id, day }) => ({
      base_id: id,
      status: statusOf(claimed.includes(id), day <= today),
      ad_status: statusOf(adClaimed.includes(id), claimed.includes(id)),
    }));
}

const dayRecord = (player: Player, id: number) => daysOf(player).find(({ base_id }) => base_id === id);

function infoOf(player: Player) {
  const firstDay = dayOf(player.created) + player.signIn.week * DAYS_PER_WEEK;
  return {
    list: daysOf(player),
    start_timestamp: seconds(startOf(firstDay)),
    end_timestamp: seconds(startOf(firstDay + DAYS_PER_WEEK)),
  };
}

/** A reward for each day of a week, and a larger one for an advert. A missed day waits until its week ends. */
export const signIn: Feature = {
  unlock: FuncOpenId.SevenDaySign,
  requests: {
    seven_day_sign_info: ({ player }) => infoOf(player),

    seven_day_sign(tx, { base_id = 0 }) {
      const { player } = tx;
      demand(dayRecord(player, base_id)?.status === Status.Claimable);
      player.signIn = { ...player.signIn, claimed: [...player.signIn.claimed, base_id] };
      countDeed(player, Deed.SignedIn);
      return { reward_list: grant(tx, mustRow("base_seven_day_sign", base_id).reward) };
    },

    seven_day_ad_sign(tx, { base_id = 0 }) {
      const { player } = tx;
      demand(dayRecord(player, base_id)?.ad_status === Status.Claimable);
      player.signIn = { ...player.signIn, adClaimed: [...player.signIn.adClaimed, base_id] };
      useAdvert(tx);
      return { reward_list: grant(tx, mustRow("base_seven_day_sign", base_id).ad_reward) };
    },
  },
  projections: {
    seven_day_sign_update: projection("seven_day_sign_info", daysOf, (before, now) =>
      changedRecords(before, now, baseIdOf).map((update) => ({ update })),
    ),
  },
  redPoints: (player) =>
    daysOf(player).some(({ status }) => status === Status.Claimable) ? [[RedPointId.SevenDaySign]] : [],
  newDay({ player, push }) {
    const week = weekOf(player);
    if (week <= player.signIn.week) return;
    player.signIn = { week, claimed: [], adClaimed: [] };
    // An open screen would add the new week's days to those of the old one.
    push("seven_day_sign_info", infoOf(player));
  },
};
