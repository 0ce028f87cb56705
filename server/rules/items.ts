/*
 * Lists the stacks in the bag, reports their changes, and lets the player use up one kind of item.
 * Ids are plain numbers in the state and longs in the protocol, so they are converted on the way
 * in and out.
 */
import { longToNumber, numberToLong, type t_item } from "../../src/protocol";
import type { ItemStack } from "../state";
import { type Feature, idOf, listChanges, view } from "./Feature";
import { pay } from "./purse";
import { demand } from "./Refusal";

/** Replaces one advert. */
const SKIP_TICKET = 110_002;

const itemRecord = ({ id, base_id, num }: ItemStack): t_item => ({ id: numberToLong(id), base_id, num });

/** The stacks in the bag. */
export const items: Feature = {
  requests: {
    item_info: ({ player }) => ({ list: player.items.map(itemRecord) }),

    use_item(step, { id, num = 0 }) {
      const stack = step.player.items.find((held) => held.id === longToNumber(id));
      // A stack that is not in the bag fails this check too, as its kind is then undefined.
      demand(stack?.base_id === SKIP_TICKET && num > 0);
      // Pays by kind of item, not by the id of the stack.
      pay(step, [[stack.base_id, num]]);
      return { ret: 1 };
    },
  },
  views: {
    item_update: view(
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
