/*
 * Holds a player's belongings in two stores split by id: amounts below FIRST_ITEM, item stacks
 * from there up. Paying checks a pair and then goes through put with a negative amount, which
 * replaces the store rather than altering it in place.
 */
import type { RewardPair } from "#data/rows";
import { numberToLong, type t_resource } from "#protocol";
import { type Amounts, changed, MAX_STACK, type Player } from "../../state";
import { rowsOf } from "../../tables";
import { type Feature, projection, type Transaction } from "../Feature";
import { Code, demand } from "../Refusal";

const FIRST_ITEM = 100_000;

/** How much of a currency or item the player has. */
export function amountOf({ resources, items }: Player, id: number): number {
  return id < FIRST_ITEM ? (resources[id] ?? 0) : (items.find((stack) => stack.base_id === id)?.num ?? 0);
}

/**
 * Compares each pair alone, so the answer agrees with pay as long as a price names an id once.
 */
export const canPay = (player: Player, price: readonly RewardPair[]): boolean =>
  price.every(([id, amount]) => amountOf(player, id) >= amount);

export function pay(tx: Transaction, price: readonly RewardPair[]): void {
  for (const [id, amount] of price) {
    demand(amountOf(tx.player, id) >= amount, id < FIRST_ITEM ? Code.ResourcesShort : Code.ItemsShort);
    put(tx.player, id, -amount);
  }
}

/** Puts so much of a currency or item into the bag; a spent stack is gone. */
export function put(player: Player, id: number, amount: number): void {
  if (id < FIRST_ITEM) {
    player.resources = changed(player.resources, id, amount, Number.MAX_SAFE_INTEGER);
    return;
  }
  // The provisional stack is not in the list yet, so indexOf gives -1 and the splice appends.
  const stack = player.items.find((held) => held.base_id === id) ?? { id: player.nextId++, base_id: id, num: 0 };
  const num = Math.min(stack.num + amount, MAX_STACK);
  const index = player.items.indexOf(stack);
  // Holding 3 and putting -3 gives 0, so the stack is cut out with nothing in its place. When
  // appending, the delete count of 1 finds nothing to remove.
  player.items = player.items.toSpliced(
    index < 0 ? player.items.length : index,
    1,
    ...(num > 0 ? [{ ...stack, num }] : []),
  );
}

const resourceList = (resources: Amounts): t_resource[] =>
  rowsOf("base_resource").map(({ id }) => ({ id, num: numberToLong(resources[id] ?? 0) }));

/** Gold, diamonds, experience, essence and talent points. */
export const wallet: Feature = {
  requests: {
    resource_info: ({ player }) => ({ list: resourceList(player.resources) }),
  },
  projections: {
    resource_update: projection(
      "resource_info",
      ({ resources }) => resources,
      (_before, now) => [{ list: resourceList(now) }],
    ),
  },
};
