/*
 * Manages runes in a player's bag and in the slots that strengthen them. A rune stays in
 * `player.runes` while worn; `slotRunes` merely maps a slot to its id, and `slotsOf` joins both
 * with the slot table, the level and the lock. Requests check slot and rune first and then replace
 * the changed field on the player. Attributes, bonds and hints are not stored but worked out from
 * that state whenever they are asked for, which is also how the projections get their content.
 */
import type { AttributePair } from "#data/rows";
import { type Long, longToNumber, numberToLong, type t_rune, type t_rune_slot } from "#protocol";
import { FuncOpenId, RATIO_SCALE, RedPointId, WearAction } from "../../ids";

import type { Random } from "../../random";
import type { Player, Prize, Rune } from "../../state";
import { mustRow, rowsOf } from "../../tables";
import { canPay, pay } from "../economy/wallet";
import {
  type Feature,
  idOf,
  listChanges,
  projection,
  type RedPoint,
  type Transaction,
  whole,
  withParent,
} from "../Feature";
import { Code, demand } from "../Refusal";
import { affixRecords, attrRecords, wornOf } from "../records";
import { isMet } from "../unlocks";
import { rollAffixes } from "./equipment";
import { type AttributeList, sumOf } from "./power";

const MOST_RARE_AFFIXES = 3;
const FIRST_FRAGMENT = 700_001;
/**
 * The last two digits of an id tell the quality: 700011 gives 11 / 9, rounded up to 2. A complete
 * rune such as 700111 ends in the same digits and gets the same quality.
 */
const KINDS_PER_QUALITY = 9;
const SLOT_LEVELS = 100;

/** The ids of fragments and complete runes run through the qualities. */
const qualityOf = (base_id: number): number => Math.ceil((base_id % 100) / KINDS_PER_QUALITY);

/** A fragment of any type and bloodline. */
export const randomFragment = (random: Random, quality: number, lv: number): Prize => [
  FIRST_FRAGMENT + (quality - 1) * KINDS_PER_QUALITY + random.between(0, KINDS_PER_QUALITY - 1),
  1,
  quality,
  lv,
];

/** Makes a rune and puts it into the bag. */
export function addRune(
  { player, random }: Transaction,
  base_id: number,
  quality = qualityOf(base_id),
  lv = 1,
): Prize[] {
  // The level is multiplied into the attributes here, once. Changing `lv` on an existing rune
  // would therefore leave its `attrs` at the old level.
  const rune: Rune = {
    id: player.nextId++,
    base_id,
    lv,
    quality,
    attrs: mustRow("base_rune", base_id).attr_list.map(([id, value]) => [id, value * lv]),
    rare: rollAffixes(random, quality, MOST_RARE_AFFIXES).map(({ id, val, quality }) => ({ id, val, quality })),
    special: [],
    materials: [],
  };
  player.runes = [...player.runes, rune];
  return [[base_id, 1, quality, lv]];
}

/**
 * A row of the slot table joined with the player's state, built afresh at each call of `slotsOf`;
 * changing the player later does not update it.
 */
interface Slot {
  readonly id: number;
  readonly open: boolean;
  readonly lv: number;
  readonly rune?: Rune;
}

/**
 * A slot that was never strengthened has no entry and counts as level 1. An id in `slotRunes` that
 * no rune in the bag has makes the slot look empty.
 */
const slotsOf = (player: Player, now: number): Slot[] =>
  rowsOf("base_rune_slot").map(({ id, unlock_type, args }) => ({
    id,
    open: isMet(player, now, unlock_type, args),
    lv: player.slotLevels[id] ?? 1,
    rune: player.runes.find((rune) => rune.id === player.slotRunes[id]),
  }));

/**
 * Returns the very object from the bag, not a copy. Callers rely on that when they compare runes
 * with `===` or collect them in a set.
 */
export function demandRune({ runes }: Player, id: Long | undefined): Rune {
  const rune = runes.find((held) => held.id === longToNumber(id));
  demand(rune, Code.NoSuchRune);
  return rune;
}

/**
 * A slot that does not exist and one that is still locked are refused with different codes, so
 * existence has to be settled first.
 */
function demandOpenSlot({ player, now }: Transaction, id: number | undefined): Slot {
  const slot = slotsOf(player, now).find((held) => held.id === id);
  demand(slot, Code.NoSuchRuneSlot);
  demand(slot.open, Code.RuneSlotLocked);
  return slot;
}

/**
 * The table holds 100 rows per slot, one after the other: slot 1 at level 100 is row 100, slot 2
 * at level 1 is row 101. A level above 100 would read the next slot's row.
 */
const strengthOf = ({ id, lv }: Slot) => mustRow("base_rune_slot_strengthen", SLOT_LEVELS * (id - 1) + lv);

/** The bonds that the worn runes of each bloodline reach, with the level that these have together. */
function bondsOf(worn: readonly Rune[]) {
  // Levels count, not the number of runes: two of one bloodline at levels 3 and 7 make 10, which
  // reaches a bond asking for 10 but not one asking for 11. Several bonds of one bloodline can be
  // reached together.
  const levels = sumOf([worn.map(({ base_id, lv }) => [mustRow("base_rune", base_id).bond_type, lv])]);
  return rowsOf("base_rune_bond")
    .map((row) => ({ row, level: levels.get(row.type) ?? 0 }))
    .filter(({ row, level }) => level >= row.num);
}

/** All that the worn runes give together. */
export function runeAttributes(player: Player): AttributePair[] {
  if (Object.keys(player.slotRunes).length === 0) return [];
  // The time 0 only affects `open`, which is not looked at here. A rune in a slot counts whether
  // or not the slot is open.
  const used = slotsOf(player, 0).filter((slot): slot is Slot & { rune: Rune } => slot.rune !== undefined);
  const worn = used.map((slot) => slot.rune);
  const special = new Map<number, number>();
  // The same special attribute on several runes does not add up; of 7 and 4, the 7 counts.
  for (const { id, val } of worn.flatMap((rune) => rune.special)) special.set(id, Math.max(val, special.get(id) ?? 0));
  const raised = used.map((slot): AttributeList => {
    // The slot's strength raises the base attributes alone; rare, special and bond values stay as
    // they are. Each value is rounded by itself: with a rate of 500, 15 becomes 15.75 and then 16.
    const rate = 1 + strengthOf(slot).rate / RATIO_SCALE;
    return slot.rune.attrs.map(([id, value]) => [id, Math.round(value * rate)]);
  });
  // A rare affix carries the id of its table row, which has to be translated into an attribute id
  // before it can be added to the rest.
  const rare = worn
    .flatMap((rune) => rune.rare)
    .map(({ id, val }): AttributePair => [mustRow("base_rune_rare_entry", id).attr_id, val]);
  // A bond gives the last attribute of its row, with the bloodline's total level as the value; the
  // row must list at least one.
  const bonds = bondsOf(worn).map(({ row, level }): AttributePair => [row.special_base_ids.at(-1)!, level]);
  // Sorting by id makes the order independent of which slot holds which rune.
  return [...sumOf([...raised, rare, special, bonds])].sort(([a], [b]) => a - b);
}

export const runeRecord = ({ id, base_id, lv, quality, attrs, rare, special, materials }: Rune): t_rune => ({
  id: numberToLong(id),
  base_id,
  lv,
  quality,
  base_attr_list: attrRecords(attrs),
  rare_attr_list: affixRecords(rare),
  special_attr_list: affixRecords(special),
  compose_material_list: [...materials],
});

/**
 * A locked slot is sent with level 0, although `slotsOf` reports at least 1 for it unless a lower
 * level is stored. A rune id of 0 stands for an empty slot.
 */
const slotList = (player: Player, now: number): t_rune_slot[] =>
  slotsOf(player, now).map(({ id, open, lv, rune }) => ({
    slot_id: id,
    unlock: open ? 1 : 0,
    lv: open ? lv : 0,
    rune_id: numberToLong(rune?.id ?? 0),
  }));

const bondIds = ({ runes, slotRunes }: Player): number[] => bondsOf(wornOf(runes, slotRunes)).map(({ row }) => row.id);

/** Runes in the bag and in the twelve slots. */
export const runes: Feature = {
  unlock: FuncOpenId.Rune,
  requests: {
    rune_info: ({ player, now }) => ({
      list: player.runes.map(runeRecord),
      slot_list: slotList(player, now),
      bond_ids: bondIds(player),
      attr_list: attrRecords(runeAttributes(player)),
    }),

    rune_wear_or_take_off(tx, { slot_id, rune_id, action_type }) {
      const { player } = tx;
      demand(action_type === WearAction.Wear || action_type === WearAction.TakeOff);
      const slot = demandOpenSlot(tx, slot_id);
      const rune = demandRune(player, rune_id);
      // Both come out of `player.runes`, so comparing the objects is enough. Taking off asks for
      // the slot's own rune; wearing accepts whatever the slot holds now.
      demand(action_type === WearAction.Wear || slot.rune === rune, Code.NoSuchRune);
      // A rune is in one slot at most: worn again, it leaves the former one.
      const others = Object.fromEntries(Object.entries(player.slotRunes).filter(([, id]) => id !== rune.id));
      // With rune 4 in slot 1, wearing it in slot 2 first drops the old entry and then gives { 2:
      // 4 }. A rune already in the target slot is overwritten and simply stays in the bag.
      player.slotRunes = action_type === WearAction.Wear ? { ...others, [slot.id]: rune.id } : others;
      return { ret: 1 };
    },

    /** A failed attempt costs as much as a successful one. */
    rune_slot_strengthen(tx, { slot_id }) {
      const slot = demandOpenSlot(tx, slot_id);
      const { deduct_reward, prob } = strengthOf(slot);
      // The table has -1 in place of a price at the highest level. This must be ruled out before
      // paying, as -1 is no price that `pay` could take.
      demand(deduct_reward !== -1, Code.RuneSlotAtHighestLevel);
      // Paying comes before the draw: a player who cannot pay is refused without an attempt, and a
      // failed draw gives nothing back.
      pay(tx, [deduct_reward]);
      // Bad luck is a normal answer, not a refusal, so the payment stands.
      if (!tx.random.happens(prob)) return { ret: 0 };
      tx.player.slotLevels = { ...tx.player.slotLevels, [slot.id]: slot.lv + 1 };
      return { ret: 1 };
    },
  },
  projections: {
    rune_update: projection(
      "rune_info",
      (player) => player.runes,
      (before, now) =>
        listChanges(before, now, idOf, runeRecord).map(({ lists, gone }) => ({
          ...lists,
          del_ids: gone.map(numberToLong),
        })),
    ),
    rune_slot_update: whole("rune_info", (player, now) => ({ slot_list: slotList(player, now) })),
    rune_bond_update: whole("rune_info", (player) => ({ bond_ids: bondIds(player) })),
    rune_attr_list_update: whole("rune_info", (player) => ({ attr_list: attrRecords(runeAttributes(player)) })),
  },
  redPoints(player, now) {
    const slots = slotsOf(player, now).filter((slot) => slot.open);
    // Comparing counts works because worn runes stay in the bag and none is in two slots: five
    // runes with one worn leave four free.
    const hasFreeRune = player.runes.length > Object.keys(player.slotRunes).length;
    const empty = slots
      .filter((slot) => hasFreeRune && !slot.rune)
      .map(({ id }): RedPoint => [RedPointId.RuneWearSlot, id]);
    const weak = slots
      .filter((slot) => canStrengthen(player, slot))
      .map(({ id }): RedPoint => [RedPointId.RuneStrengthenSlot, id]);
    return withParent(RedPointId.Rune, [
      ...withParent(RedPointId.RuneWear, empty),
      ...withParent(RedPointId.RuneStrengthen, weak),
    ]);
  },
};

/**
 * Applies the same two conditions as the strengthening request, so the hint matches what the
 * request would accept. The lock is not checked here; `redPoints` passes in open slots.
 */
function canStrengthen(player: Player, slot: Slot): boolean {
  const price = strengthOf(slot).deduct_reward;
  return price !== -1 && canPay(player, [price]);
}
