import { FuncOpenId, RedPointId, WelfareId, WelfareStatus } from "../../ids";
import { rowsOf } from "../../tables";
import { type Feature, projection } from "../Feature";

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
