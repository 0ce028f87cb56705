/*
 * Tests runes from the bag to the slots and the forge, on one fixed set of five that `withRunes`
 * builds. Small wrappers turn plain numbers into the requests' long ids. A table of refusals pins
 * one code per broken rule, and the other tests follow successful requests through slots, bag,
 * attributes and essence. The last one repeats an attempt many times to measure its chance.
 */
import { expect, test } from "vitest";
import { numberToLong } from "#protocol";
import { ItemId } from "../../ids";
import type { Player } from "../../state";
import { amountOf, put } from "../economy/wallet";
import type { Transaction } from "../Feature";
import { codeOf, testTransaction } from "../testTransaction";
import { runeForge } from "./runeForge";
import { addRune, runeAttributes, runes } from "./runes";

/** Runes 1 to 5: a red wolf of quality 4, a red eagle of quality 2, a blue wolf, a worn red wolf, a complete red one. */
function withRunes(values: Partial<Player> = {}): Transaction {
  // Starting at id 1 makes the runes below number themselves 1 to 5, so slot 1 can name rune 4
  // before it is added. Changing the order of the `addRune` calls would change which rune is worn.
  const tx = testTransaction({ nextId: 1, stage: 31, slotRunes: { 1: 4 }, ...values });
  addRune(tx, 700028, 4, 3);
  addRune(tx, 700011, 2, 7);
  // Without further arguments the quality follows from the id and the level is 1.
  for (const baseId of [700004, 700001, 700101]) addRune(tx, baseId);
  return tx;
}

/**
 * The action is fixed first so that one helper serves wearing (1), taking off (2) and, in the
 * table below, an unknown 3.
 */
const act = (action_type: number) => (tx: Transaction, slot_id: number, rune: number) =>
  runes.requests!.rune_wear_or_take_off!(tx, { slot_id, rune_id: numberToLong(rune), action_type });
const [wear, takeOff] = [act(1), act(2)];
const strengthen = (tx: Transaction, slot_id: number) => runes.requests!.rune_slot_strengthen!(tx, { slot_id });
const forge = (tx: Transaction, first: number, second: number) =>
  runeForge.requests!.rune_compose!(tx, { rune_id_1: numberToLong(first), rune_id_2: numberToLong(second) });
const decompose = (tx: Transaction, ...ids: number[]) =>
  runeForge.requests!.rune_decompose!(tx, { rune_ids: ids.map((id) => numberToLong(id)) });

test.each<[string, (tx: Transaction) => unknown, number]>([
  ["wearing a rune that is not there", (tx) => wear(tx, 1, 99), 2201],
  ["wearing in a slot that is not there", (tx) => wear(tx, 13, 1), 2202],
  ["wearing in a locked slot", (tx) => wear(tx, 3, 1), 2203],
  ["taking off another rune than the slot's", (tx) => takeOff(tx, 1, 1), 2201],
  ["an unknown action", (tx) => act(3)(tx, 1, 4), 1705],
  ["forging one fragment with itself", (tx) => forge(tx, 1, 1), 2206],
  ["forging two colours", (tx) => forge(tx, 1, 3), 2206],
  ["forging a complete rune", (tx) => forge(tx, 1, 5), 2206],
  ["forging a worn fragment", (tx) => forge(tx, 1, 4), 2205],
  ["forging a pair again", (tx) => [forge(tx, 1, 2), forge(tx, 1, 2)], 2201],
  ["decomposing one rune twice", (tx) => decompose(tx, 1, 1), 2201],
  ["decomposing nothing", (tx) => decompose(tx), 2201],
  ["decomposing a worn rune among others", (tx) => decompose(tx, 1, 4), 2207],
  ["strengthening a locked slot", (tx) => strengthen(tx, 3), 2203],
  ["strengthening without essence", (tx) => strengthen(tx, 1), 1701],
  ["strengthening beyond the highest level", (tx) => strengthen(tx, 2), 2208],
])("%s is refused", (_what, request, code) => {
  // Slot 2 stands at level 100 and there is no essence, so code 2208 for it also shows that the
  // highest level is checked before the price. Slot 1, at its first level, fails on the price.
  expect(codeOf(() => request(withRunes({ slotLevels: { 2: 100 } })))).toBe(code);
});

test("a rune is in one slot at most, and a filled slot changes its rune", () => {
  const tx = withRunes();
  wear(tx, 2, 4);
  // Rune 4 was in slot 1; wearing it in slot 2 has emptied the former slot.
  expect(tx.player.slotRunes).toEqual({ 2: 4 });
  wear(tx, 2, 1);
  expect(tx.player.slotRunes).toEqual({ 2: 1 });
  takeOff(tx, 2, 1);
  // Wearing never took a rune out of the bag, so all five are still there.
  expect([tx.player.slotRunes, tx.player.runes.length]).toEqual([{}, 5]);
});

test("the weaker fragment decides the rune's kind, the higher its level, and it decomposes as both would", () => {
  const tx = withRunes();
  forge(tx, 1, 2);
  const rune = tx.player.runes.at(-1)!;
  expect(tx.player.runes.map(({ id }) => id)).toEqual([3, 4, 5, 6]);
  // Rune 2 has the lower quality, so its id 700011 plus 100 gives 700111, with quality 2. The
  // level 7 is the higher of 3 and 7, and the special attribute takes its value from it.
  expect(rune).toMatchObject({ base_id: 700111, quality: 2, lv: 7, special: [{ val: 7, quality: 2 }] });
  expect(new Map(rune.attrs).get(1)).toBe(100);
  wear(tx, 1, 6);
  // Which special attribute is drawn is up to chance, so its id is read from the rune.
  expect(new Map(runeAttributes(tx.player)).get(rune.special[0].id)).toBe(7);

  // A worn rune cannot be decomposed, so it has to leave its slot first.
  takeOff(tx, 1, 6);
  // Rune 6 yields the rewards of its two materials, and rune 3 adds its own; the three amounts
  // arrive as one entry.
  expect(decompose(tx, 6, 3)).toEqual({ reward_list: [{ base_id: ItemId.RuneEssence, num: 64 + 32 + 16 }] });
  expect(tx.player.runes.map(({ id }) => id)).toEqual([4, 5]);
});

test("an attempt succeeds by the chance of its level, and costs the same when it fails", () => {
  const tx = withRunes();
  let successes = 0;
  for (let attempt = 0; attempt < 2000; attempt++) {
    tx.player.slotLevels = { 1: 95 };
    // Tops the essence up to exactly the price of level 95, so a remainder of 0 proves that the
    // full price was taken, whatever the outcome.
    put(tx.player, ItemId.RuneEssence, 29092 - amountOf(tx.player, ItemId.RuneEssence));
    const { ret = 0 } = strengthen(tx, 1);
    expect([tx.player.slotLevels[1], amountOf(tx.player, ItemId.RuneEssence)]).toEqual([95 + ret, 0]);
    successes += ret;
  }
  // One digit of closeness allows a difference below 0.05, which means between 1000 and 1200
  // successes.
  expect(successes / 2000).toBeCloseTo(0.55, 1);
});
