/*
 * Adds up attribute lists by id and turns the totals into one power figure, in which percent
 * attributes raise the weighted sum of attack, defence and life.
 */
import type { AttributePair } from "#data/rows";
import { BattleAttributeId, BattleAttributeValueType, RATIO_SCALE } from "../../ids";
import { rowOf } from "../../tables";

const { Attack, Defense, MaxHp } = BattleAttributeId;

export type AttributeList = Iterable<Readonly<AttributePair>>;

export function sumOf(lists: Iterable<AttributeList>): Map<number, number> {
  const sum = new Map<number, number>();
  // An id that occurs several times, in one list or across lists, has its values added; no lists
  // give an empty map.
  for (const list of lists) for (const [id, value] of list) sum.set(id, (sum.get(id) ?? 0) + value);
  return sum;
}

/** The combat power of a hero or a piece with these attribute totals. */
export function powerOf(attributes: ReadonlyMap<number, number>): number {
  const of = (id: number) => attributes.get(id) ?? 0;
  let ratios = 0;
  for (const [id, value] of attributes)
    if (rowOf("base_magic_attr", id)?.type === BattleAttributeValueType.Percent) ratios += value;
  // Attack 100, defence 20 and life 1000 weigh 2200, which gives 220. Ratios of 4000 add a quarter
  // of that, 1000, to the scale of 10,000 and make it 242.
  return Math.floor(
    ((10 * of(Attack) + 10 * of(Defense) + of(MaxHp)) * (RATIO_SCALE + ratios / 4)) / (10 * RATIO_SCALE),
  );
}
