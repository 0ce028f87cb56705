/*
 * Shows the stacks in the bag, reports their changes and lets the player use up advert skip
 * tickets. Ids are plain numbers in the player's state and are converted to the protocol's long
 * form at the border.
 */
import { longToNumber, numberToLong, type t_item } from "#protocol";
import { ItemId } from "../../ids";
import type { ItemStack } from "../../state";
import { type Feature, idOf, listChanges, projection } from "../Feature";
import { demand } from "../Refusal";
import { pay } from "./wallet";

const itemRecord = ({ id, base_id, num }: ItemStack): t_item => ({ id: numberToLong(id), base_id, num });

/** The stacks in the bag. */
export const items: Feature = {
  requests: {
    item_info: ({ player }) => ({ list: player.items.map(itemRecord) }),

    use_item(tx, { id, num = 0 }) {
      const stack = tx.player.items.find((held) => held.id === longToNumber(id));
      // An unknown stack has no base id and is refused like any other item. A missing amount
      // counts as 0 and fails too.
      demand(stack?.base_id === ItemId.AdSkipTicket && num > 0);
      pay(tx, [[stack.base_id, num]]);
      return { ret: 1 };
    },
  },
  projections: {
    item_update: projection(
      "item_info",
      (player) => player.items,
      (before, now) =>
        listChanges(before, now, idOf, itemRecord).map(({ lists, gone }) => ({
          ...lists,
          del_ids: gone.map(numberToLong),
        })),
    ),
  },
};
