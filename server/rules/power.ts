/*
 * Adds up attribute lists from any source by id and turns such a sum into one number for strength.
 */
import type { AttributePair } from "../../src/data/rows";
import { rowOf } from "../tables";

export const ATTACK = 1;
const DEFENCE = 2;
export const LIFE = 3;
export const ATTACK_SHARE = 5;
export const LIFE_SHARE = 7;

export type AttributeList = Iterable<Readonly<AttributePair>>;

export function sumOf(lists: Iterable<AttributeList>): Map<number, number> {
  const sum = new Map<number, number>();
  for (const list of lists) for (const [id, value] of list) sum.set(id, (sum.get(id) ?? 0) + value);
  return sum;
}

/** How strong a hero or a piece with these attributes is; each id stands for itself once. */
export function powerOf(attributes: ReadonlyMap<number, number>): number {
  const of = (id: number) => attributes.get(id) ?? 0;
  let shares = 0;
  for (const [id, value] of attributes) if (rowOf("base_magic_attr", id)?.type === 1) shares += value;
  // Attack 100, defence 50 and life 1000 give 2500 × 10,000 / 100,000 = 250; shares of 4000 raise
  // that to 275. Rounded down once, at the end.
  return Math.floor(((10 * of(ATTACK) + 10 * of(DEFENCE) + of(LIFE)) * (10_000 + shares / 4)) / 100_000);
}
