/*
 * One list on the player, the ids of the gifts already taken, carries all the state here. The
 * status reply, the checks on a claim, the pushed update and the red point are all derived from
 * it, and the new day takes just the daily gift's id out again.
 */
import { FuncOpenId, RedPointId, WelfareId, WelfareStatus } from "../../ids";
import { rowOf, rowsOf } from "../../tables";
import { useAdvert } from "../economy/adverts";
import { grant } from "../economy/rewards";
import { type Feature, projection } from "../Feature";
import { demand } from "../Refusal";

const statusOf = (gifts: readonly number[]) =>
  rowsOf("base_welfare").map(({ id }) => ({
    base_id: id,
    status: gifts.includes(id) ? WelfareStatus.Claimed : WelfareStatus.Unclaimed,
  }));

/** Gifts for a visit, for sharing and for every day. */
export const welfare: Feature = {
  unlock: FuncOpenId.DayGift,
  requests: {
    welfare_info: ({ player }) => ({ list: statusOf(player.gifts) }),

    welfare_reward(tx, { base_id = 0 }) {
      const { player } = tx;
      const gift = rowOf("base_welfare", base_id);
      demand(gift && !player.gifts.includes(base_id));
      // The sidebar reward needs the sidebar click to be in the list already.
      demand(base_id !== WelfareId.SidebarReward || player.gifts.includes(WelfareId.SidebarClick));
      if (base_id === WelfareId.FirstAdReward) useAdvert(tx);
      // Builds a new array instead of pushing, so a list held from before the claim keeps its old
      // content.
      player.gifts = [...player.gifts, base_id];
      return { ret: 1, reward_list: grant(tx, gift.reward ?? []) };
    },
  },
  projections: {
    welfare_update: projection(
      "welfare_info",
      ({ gifts }) => gifts,
      (before, now) => [
        { update_list: statusOf(now).filter(({ base_id }) => before.includes(base_id) !== now.includes(base_id)) },
      ],
    ),
  },
  redPoints: ({ gifts }) =>
    !gifts.includes(WelfareId.DayGiftReward) ? [[RedPointId.Welfare, WelfareId.DayGiftReward]] : [],
  newDay({ player }) {
    player.gifts = player.gifts.filter((id) => id !== WelfareId.DayGiftReward);
  },
};
