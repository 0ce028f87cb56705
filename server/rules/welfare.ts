/*
 * Shows for each gift in the table whether the player has taken it; the player stores just the ids
 * of taken gifts, and the status is worked out from them.
 */
import { rowsOf } from "../tables";
import { type Feature, view } from "./Feature";

const DAILY_GIFT = 5;
const OPEN = 1;
const CLAIMED = 2;

const statusOf = (gifts: readonly number[]) =>
  rowsOf("base_welfare").map(({ id }) => ({ base_id: id, status: gifts.includes(id) ? CLAIMED : OPEN }));

/** Gifts for a visit, for sharing and for every day. */
export const welfare: Feature = {
  unlock: 12,
  requests: {
    welfare_info: ({ player }) => ({ list: statusOf(player.gifts) }),
  },
  views: {
    welfare_update: view(
      "welfare_info",
      ({ gifts }) => gifts,
      (before, now) => [
        { update_list: statusOf(now).filter(({ base_id }) => before.includes(base_id) !== now.includes(base_id)) },
      ],
    ),
  },
  redPoints: ({ gifts }) => (!gifts.includes(DAILY_GIFT) ? [[31, DAILY_GIFT]] : []),
  newDay({ player }) {
    // The daily gift alone opens again with a new day; other taken gifts stay taken.
    player.gifts = player.gifts.filter((id) => id !== DAILY_GIFT);
  },
};
