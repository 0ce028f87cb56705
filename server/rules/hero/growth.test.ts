/*
 * Plays the hero's two kinds of growth through the request handlers of `growth` and reads the
 * outcome from the player in the test transaction. Early levels are checked against the table rows
 * that should have priced them, late ones against the rows that repeat. `setLevel` is held to the
 * same attributes as climbing step by step. The last test follows attribute totals into the power
 * and into the unit sent to a battle.
 */
import { expect, test } from "vitest";
import { rowOf } from "../../tables";
import { codeOf, testTransaction } from "../testTransaction";
import { attributesOf, battleUnit, heroPower } from "./attributes";
import { growth, LEVEL, SACRIFICE, setLevel } from "./growth";

const levelUp = growth.requests!.player_lv_up!;
const sacrifice = growth.requests!.player_sacrifice_up!;

test("a level costs experience and adds the gain of its row, the larger one for an advert", () => {
  const tx = testTransaction({ resources: { 3: 250, 4: 20 } });
  const before = new Map(attributesOf(tx.player));

  expect(levelUp(tx, { type: 1 })).toEqual({ lv: 2 });
  expect(levelUp(tx, { type: 2 })).toEqual({ lv: 3 });
  expect(sacrifice(tx, { type: 1 })).toEqual({ sacrifice_lv: 2 });

  const rows = [rowOf("base_hero_lv_up", 1)!, rowOf("base_hero_lv_up", 2)!, rowOf("base_hero_sacrifice_up", 1)!];
  // The second level was taken with type 2, so its row gives `more_attr_list`, while the other two
  // give the plain list; id 1 is attack.
  const gains = [rows[0].attr_list, rows[1].more_attr_list, rows[2].attr_list].flat().filter(([id]) => id === 1);
  const attack = gains.reduce((sum, [, value]) => sum + value, before.get(1)!);
  const { player } = tx;
  expect(new Map(attributesOf(player)).get(1)).toBe(attack);
  // Two levels at 80 each leave 90 of 250 experience. The sacrifice uses up all 20 essence, and a
  // resource that is used up leaves no key behind.
  expect(player.resources).toEqual({ 3: 90 });
  expect([player.adverts[7], player.adverts[8], player.advertTotal]).toEqual([29, 30, 1]);
});

test.each([
  ["experience is short", { resources: { 3: 79 } }, 1, 1702],
  ["no advert is left", { resources: { 3: 80 }, adverts: { 7: 0 } }, 2, 1703],
  ["the highest level is reached", { resources: { 3: 2 ** 40 }, lv: 100_000 }, 1, 1705],
  ["the kind of gain is unknown", { resources: { 3: 80 } }, 3, 1705],
])("no level when %s", (_why, values, type, code) => {
  // The codes also pin the order in `climb`: kind of gain and cap, then the price, then the
  // advert. With 80 experience the price is covered, so the advert is what refuses.
  expect(codeOf(() => levelUp(testTransaction(values), { type }))).toBe(code);
});

test("late levels use the last rows in turn, by the level to reach", () => {
  // Level 3029 aims at 3030, which has its own row, so row 3029 prices it. Level 3030 aims at
  // 3031, which loops back to row 3028.
  const costs = [3029, 3030, 3031, 3032, 3033].map((lv) => {
    const tx = testTransaction({ lv, resources: { 3: 2 ** 50 } });
    levelUp(tx, { type: 1 });
    return 2 ** 50 - tx.player.resources[3];
  });
  expect(costs).toEqual([3029, 3028, 3029, 3030, 3028].map((row) => rowOf("base_hero_lv_up", row)!.cost_exp));
});

test("a level that is set has the attributes of the plain way there", () => {
  const climbed = testTransaction({ resources: { 3: 10_000 } });
  for (let lv = 1; lv < 40; lv++) levelUp(climbed, { type: 1 });
  const lifted = testTransaction();
  setLevel(lifted.player, LEVEL, 40);
  // Level 1 has no steps below it, so this leaves the sacrifice gains empty, as they are for the
  // climbed player.
  setLevel(lifted.player, SACRIFICE, 1);
  expect(attributesOf(lifted.player)).toEqual(attributesOf(climbed.player));
});

test("shares raise attack and life, count for the power, and stay out of a battle", () => {
  const { player } = testTransaction({ talents: { 400027: 4, 400029: 2 }, relics: [{ base_id: 400003, status: 2 }] });
  const attributes = new Map(attributesOf(player));
  expect([attributes.get(1), attributes.get(3), attributes.get(5), attributes.get(7)]).toEqual([896, 3180, 1200, 600]);

  const ratios = 500 + 5000 + 1200 + 600 + attributes.get(6)!;
  // Attack 896 and a defence of 20 count tenfold, life 3180 once, and the ratios by a quarter, as
  // in `powerOf`.
  expect(heroPower(player)).toBe(Math.floor(((8960 + 200 + 3180) * (10_000 + ratios / 4)) / 100_000));
  const sent = battleUnit(player).attr_list!.map(({ id }) => id);
  expect(sent).toContain(6);
  expect(sent).not.toContain(5);
  expect(sent).not.toContain(7);
});
