/*
 * Keeps the daily counters of adverts and pays the reward that belongs to a counter. The counters
 * run down from the numbers in the table and are refilled each new day, while the total of adverts
 * keeps growing. Other features can count an advert through useAdvert without naming a counter.
 */
import type { t_sys_ad_times } from "#protocol";
import type { Amounts, Player } from "../../state";
import { rowOf, rowsOf } from "../../tables";
import { countDeed, Deed } from "../activities/deeds";
import { type Feature, projection, type Transaction } from "../Feature";
import { Code, demand } from "../Refusal";
import { newAmounts } from "../records";
import { grant } from "./rewards";

/**
 * A counter that the player doesn't have reads as 0, so it is used up from the start.
 */
export const advertsLeft = ({ adverts }: Player, counter: number): number => adverts[counter] ?? 0;

/** Counts an advert, watched or skipped; not every place has a counter of its own. */
export function useAdvert({ player }: Transaction, counter?: number): void {
  if (counter !== undefined) {
    // Checked before anything is counted, so a refused advert changes neither the counter nor the
    // total.
    demand(advertsLeft(player, counter) > 0, Code.NothingLeftToday);
    player.adverts = { ...player.adverts, [counter]: advertsLeft(player, counter) - 1 };
  }
  player.advertTotal++;
  countDeed(player, Deed.AdvertWatched);
}

export const freshAdverts = (): Amounts =>
  Object.fromEntries(rowsOf("base_sys_ad_times").map(({ id, times }) => [id, times]));

const record = ([base_id, times]: readonly [number, number]): t_sys_ad_times => ({ base_id, times });

const counters = (player: Player) => ({
  list: rowsOf("base_sys_ad_times").map(({ id }) => record([id, advertsLeft(player, id)])),
  ad_total_times: player.advertTotal,
});

/** How often adverts still pay today. */
export const adverts: Feature = {
  requests: {
    sys_ad_times_info: ({ player }) => counters(player),

    ad_resource_reward(tx, { base_id = 0 }) {
      const reward = rowOf("base_sys_ad_times", base_id)?.reward;
      // An unknown id, or a row without a reward, is refused before an attempt is spent.
      demand(reward);
      useAdvert(tx, base_id);
      return { reward_list: grant(tx, reward) };
    },
  },
  projections: {
    sys_ad_times_update: projection(
      "sys_ad_times_info",
      ({ adverts, advertTotal }) => ({ adverts, advertTotal }),
      (before, now) => {
        // Every update carries the total. An advert without a counter changes the total alone, and
        // then one message with just that is sent.
        const ad_total_times = now.advertTotal;
        const updates = newAmounts(before.adverts, now.adverts).map(record);
        return updates.length > 0 ? updates.map((update) => ({ update, ad_total_times })) : [{ ad_total_times }];
      },
    ),
  },
  newDay(tx) {
    tx.player.adverts = freshAdverts();
    tx.push("sys_ad_times_info", counters(tx.player));
  },
};
