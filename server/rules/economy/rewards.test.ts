/*
 * Grants lists of prizes to a test player and compares the reply with what the player then owns.
 * The cases cover the kinds of reward, the values of equipment and its affixes, a full bag, and a
 * suit completed by its last look. Several expectations repeat the formulas with fixed numbers, so
 * a change of balance shows up here.
 */
import { expect, test } from "vitest";
import { BattleAttributeId } from "../../ids";
import type { Prize } from "../../state";
import { rowOf, rowsOf } from "../../tables";
import { equipPower } from "../hero/equipment";
import { testTransaction } from "../testTransaction";
import { grant } from "./rewards";

test("a reward becomes what its id names, and the reply says what the player really got", () => {
  const tx = testTransaction({ stage: 12 });
  const prizes: Prize[] = [
    [2, 300],
    [110003, 2],
    [100019, 2],
    [300001, 3],
    [400001, 1],
    [501003, 1],
    [700010, 1],
    [110007, 1],
    [110001, 1],
  ];
  // Box 100019 is number 18 counted from 0: 18 / 15 gives the second position, and the remainder 3
  // gives quality 4. Its amount of 2 makes two separate records.
  expect(grant(tx, prizes)).toEqual([
    { base_id: 2, num: 300 },
    { base_id: 110003, num: 2 },
    // A box is a piece for its position, of the newest kind that the stage knows.
    { base_id: 220002, num: 1, quality: 4, lv: 96 },
    { base_id: 220002, num: 1, quality: 4, lv: 96 },
    { base_id: 300001, num: 3 },
    { base_id: 400001, num: 1 },
    { base_id: 501003, num: 1 },
    { base_id: 700010, num: 1, quality: 2, lv: 1 },
    { base_id: 110007, num: 1 },
    { base_id: 110001, num: 1 },
  ]);
  const { player } = tx;
  // The last two items never reach the bag: one becomes a wing, the other a privilege.
  expect(player.items.map(({ base_id, num }) => [base_id, num])).toEqual([[110003, 2]]);
  expect([player.wings, player.privileges]).toEqual([{ 1: 1 }, [1]]);
  expect(player.appearances.filter(({ status }) => status === 1).map(({ base_id }) => base_id)).toEqual([
    502005, 501003,
  ]);

  // What there is only one of is left out the second time.
  expect(grant(tx, prizes.slice(4)).map(({ base_id }) => base_id)).toEqual([700010]);
  // The second list starts at the relic. Of its five prizes just the rune is made anew, which
  // gives the second rune.
  expect(player.runes).toHaveLength(2);
});

test("a piece grows with its stage, level and quality, and has an affix for each quality above the first", () => {
  const tx = testTransaction({ stage: 30 });
  grant(tx, [[210003, 1, 5]]);
  grant(tx, [[210003, 1, 1]]);
  const [fine, plain] = tx.player.equips;
  // The row's own value plus the growth at this stage. Quality 1 leaves it as it is, quality 5
  // multiplies it by 1.8.
  const base = rowOf("base_equip", 210003)!.attr_list[0][1] + 240;
  expect(plain.attrs).toEqual([[1, base]]);
  expect(plain.affixes).toEqual([]);
  expect(fine.attrs).toEqual([[1, Math.round(base * 1.8)]]);
  // Quality 5 brings 5 - 1 = 4 affixes, and no two of them are alike.
  expect(new Set(fine.affixes.map(({ id }) => id)).size).toBe(4);
  for (const { val, quality } of fine.affixes) {
    expect(quality).toBeLessThanOrEqual(5);
    // An affix is worth 20 to 50 for each step of its own quality, so one of quality 3 lies
    // between 60 and 150.
    expect(val / quality).toBeGreaterThanOrEqual(20);
    expect(val / quality).toBeLessThanOrEqual(50);
  }
  // A quarter of the affix sum is added to 10,000. With a main value of 1000 and affixes summing
  // to 400, the power is 1010.
  const ratios = fine.affixes.reduce((sum, { val }) => sum + val, 0);
  expect(equipPower(fine)).toBe(Math.floor((10 * fine.attrs[0][1] * (10_000 + ratios / 4)) / 100_000));
});

test("every affix is drawn but resistance to critical damage, whose row stays for old saves", () => {
  const tx = testTransaction();
  // 200 pieces with four affixes each make 800 draws, so that every affix that can be drawn turns
  // up.
  grant(tx, [[210003, 200, 5]]);
  const drawn = new Set(tx.player.equips.flatMap(({ affixes }) => affixes.map(({ id }) => id)));
  const neverDrawn = rowsOf("base_rune_rare_entry").filter(({ attr_id }) => !drawn.has(attr_id));
  expect(neverDrawn.map(({ attr_id }) => attr_id)).toEqual([BattleAttributeId.CritDamageResistancePercent]);
});

test("with a full bag a new piece is taken apart, far stages included", () => {
  const tx = testTransaction({ stage: 90_000 });
  // Fills the bag to its 500 places. The next piece doesn't fit, and the reply names the essence
  // instead of the piece.
  grant(tx, [[100001, 500]]);
  const [essence] = grant(tx, [[100002, 1]]);
  expect(tx.player.equips).toHaveLength(500);
  expect(essence).toEqual({ base_id: 4, num: Math.round(10 * 1.025 ** 629) });
  expect(tx.player.resources[4]).toBe(essence.num);
});

test("the last look of a suit unlocks the suit", () => {
  const tx = testTransaction();
  const [last, ...others] = rowOf("base_equip_appearance_suit", 600001)!.appearance_ids;
  grant(
    tx,
    others.map((appearance) => [appearance, 1]),
  );
  expect(tx.player.suits).toEqual([]);
  grant(tx, [[last, 1]]);
  // Only looks were granted, so the suit comes from unlocking the last of them.
  expect(tx.player.suits).toEqual([600001]);
});
