import type { GameNode } from "#engine";
import { numberToLong, type t_rune, type t_rune_slot } from "#protocol";
import { rowsAt, textAt } from "#test/ScreenDriver";

export const FRAGMENT = 700001;
export const COMPLETE = 700101;

export const rune = (id: number, values: t_rune = {}): t_rune => ({
  id: numberToLong(id),
  base_id: FRAGMENT,
  lv: 1,
  quality: 1,
  ...values,
});

/** Slots from 1 by the ids of their runes: 0 is empty, null locked. */
export const slots = (...runeIds: (number | null)[]): t_rune_slot[] =>
  runeIds.map((id, index) => ({
    slot_id: index + 1,
    unlock: id === null ? 0 : 1,
    lv: id === null ? 0 : 1,
    rune_id: numberToLong(id ?? 0),
  }));

export const attr = (id: number, val: number) => ({ id, val: numberToLong(val) });

/** The attribute rows below `path`, each as name and value in one text. */
export const attrLines = (root: GameNode, path: string): string[] =>
  rowsAt(root, path).map((row) => textAt(row, "attrName") + textAt(row, "attrValue"));
