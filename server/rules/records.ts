/*
 * Small conversions between stored state and message records; none of them changes its input.
 * Amounts are stored as an object keyed by id, so the keys come back as strings and are turned
 * into numbers here. An id that is missing from the later amounts yields no entry in a comparison,
 * so a removal has to be reported some other way.
 */
import type { AttributePair, Span } from "#data/rows";
import { numberToLong, type t_attr, type t_reward } from "#protocol";
import { type Affix, type Amounts, MAX_STACK, type Prize } from "../state";

// What the player's record and the messages write differently.

export const pairsOf = (amounts: Amounts): [id: number, amount: number][] =>
  Object.entries(amounts).map(([id, amount]) => [Number(id), amount]);

/** What there is now in another amount than before. */
export const newAmounts = (before: Amounts, now: Amounts): [id: number, amount: number][] =>
  pairsOf(now).filter(([id, amount]) => before[id] !== amount);

/** The things among these that are worn, whatever the place. */
export function wornOf<Thing extends { readonly id: number }>(things: readonly Thing[], worn: Amounts): Thing[] {
  // The ids of worn things are the values of the object; its keys are the places.
  const ids = new Set(Object.values(worn));
  return things.filter(({ id }) => ids.has(id));
}

export const attrRecords = (attrs: Iterable<Readonly<AttributePair>>): t_attr[] =>
  Array.from(attrs, ([id, val]) => ({ id, val: numberToLong(val) }));

export const affixRecords = (affixes: readonly Affix[]) =>
  affixes.map(({ id, val, quality }) => ({ id, val, quality }));

/**
 * The cap applies to the message alone; what the player was given is not cut here. An undefined
 * quality or level leaves its field out.
 */
export const rewardRecord = ([base_id, num, quality, lv]: Prize): t_reward => ({
  base_id,
  num: Math.min(num, MAX_STACK),
  ...(quality !== undefined && { quality }),
  ...(lv !== undefined && { lv }),
});

/**
 * Both ends count: [2, 5] holds 2 and 5.
 */
export const isWithin = (value: number, [first, last]: Readonly<Span>): boolean => value >= first && value <= last;

export const seconds = (milliseconds: number): number => Math.floor(milliseconds / 1000);
