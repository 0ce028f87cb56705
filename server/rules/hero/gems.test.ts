/*
 * Tests gems through the same request handlers that clients reach, on a test transaction. Gems are
 * counted by their worth in level 1 gems, which merging and moving must leave unchanged and
 * drawing alone may raise. The other tests pin down merging, inlay, advert sockets, refusals and
 * the timing of free draws with exact numbers.
 */
import { expect, test } from "vitest";
import { FuncOpenId, RedPointId, ResourceId } from "../../ids";
import { Random } from "../../random";
import type { Player } from "../../state";
import { mustRow } from "../../tables";
import { nextMoment, passTime, redPointsOf } from "..";
import { gemShop } from "../activities/gemShop";
import type { Transaction } from "../Feature";
import { pairsOf } from "../records";
import { codeOf, MORNING, testTransaction } from "../testTransaction";
import { attributesOf, battleUnit } from "./attributes";
import { gems } from "./gems";

/**
 * Requests of both features in one object; the cast spares a check for undefined at every call.
 */
const ask = { ...gems.requests, ...gemShop.requests } as Required<NonNullable<typeof gems.requests>>;
const red = (lv: number) => 300000 + lv;
const green = (lv: number) => 300030 + lv;
const WEAPON = { pos_type: 1 };
const MINUTE = 60_000;

/** In gems of level 1. */
const worthOf = (gem: number) => 3 ** (mustRow("base_gem", gem).lv - 1);
const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);
/**
 * Bag and sockets together, so moving a gem between them keeps the sum. Three of level 2 are worth
 * 9, as is the one of level 3 they merge into.
 */
const ownedWorth = ({ gems, inlaid }: Player) =>
  sum(pairsOf(gems).map(([gem, num]) => num * worthOf(gem))) + sum(Object.values(inlaid).map(worthOf));

test("no order of operations makes or loses a gem", () => {
  const tx = testTransaction({ stage: 50, resources: { [ResourceId.Diamond]: 200_000 } });
  const dice = new Random();
  // A fixed seed makes the random run repeatable, so a failure can be replayed.
  dice.seed(19);
  const place = () => ({ pos_type: dice.between(1, 4), index: dice.between(1, 5) });
  // Evaluated at each operation, so it picks from the gems in the bag at that moment.
  const gem = () => ({ base_id: dice.draw(Object.keys(tx.player.gems).map(Number), 1)[0] });
  let drawn = 0;
  const operations = [
    () => {
      // A refused draw throws before the addition, so it leaves the count alone.
      drawn += sum(ask.gem_shop_draw(tx, { base_id: dice.between(1, 4) }).list!.map((gem) => worthOf(gem.base_id!)));
    },
    () => ask.inlay_gem(tx, { ...place(), ...gem() }),
    () => ask.take_off_gem(tx, place()),
    () => ask.one_click_inlay_gem(tx, place()),
    () => ask.one_click_take_off_gem(tx, place()),
    () => ask.ad_unlock_gem_inlay_pos(tx, place()),
    () => ask.compose_gem(tx, gem()),
    () => ask.one_click_compose_gem(tx, {}),
  ];
  const succeeded = new Set<unknown>();
  for (let step = 0; step < 3000; step++) {
    const [operation] = dice.draw(operations, 1);
    if (codeOf(operation) === undefined) succeeded.add(operation);
    // Checked after refusals too: a refused request must not have moved a gem halfway.
    expect(ownedWorth(tx.player)).toBe(drawn);
    // A gem that is used up has to leave the map and not stay with 0; the red points and the
    // deletions sent to the client count on that.
    expect(Object.values(tx.player.gems).every((num) => num > 0)).toBe(true);
  }
  // Each operation must have succeeded at least once, or the run would have proved nothing about
  // it.
  expect([succeeded.size, tx.player.gemPool.lv]).toEqual([operations.length, 20]);
});

// Red: 13 of level 1 make 4 of level 2 and leave 1; three of those make one of level 3 and leave
// 1. Green: the merged gem joins the 2 held and all three become level 3. The top level stays as
// it is.
test("one-key merging goes on through the levels and reports what is left of the new gems", () => {
  const tx = testTransaction({ gems: { [red(1)]: 13, [green(1)]: 3, [green(2)]: 2, [green(12)]: 3 } });
  expect(ask.one_click_compose_gem(tx, {}).list).toEqual(
    [red(2), red(3), green(3)].map((base_id) => ({ base_id, num: 1 })),
  );
  expect(tx.player.gems).toEqual({ [red(1)]: 1, [red(2)]: 1, [red(3)]: 1, [green(3)]: 1, [green(12)]: 3 });
});

test("one-key inlay replaces only weaker gems, and only the highest set effect acts", () => {
  const tx = testTransaction({ stage: 3, inlaid: { 1: red(12), 2: red(1) }, gems: { [red(11)]: 5 } });
  // Attribute 5 in total; less the gems' own share, the set effect's part can be compared.
  const bonus = () => new Map(attributesOf(tx.player)).get(5) ?? 0;
  const gemBonus = () => sum(Object.values(tx.player.inlaid).map((gem) => mustRow("base_gem", gem).attr_list[0][1]));
  expect(bonus() - gemBonus()).toBe(1000);
  ask.ad_unlock_gem_inlay_pos(tx, { ...WEAPON, index: 4 });
  ask.ad_unlock_gem_inlay_pos(tx, { ...WEAPON, index: 5 });
  ask.one_click_inlay_gem(tx, WEAPON);
  // Four of the five level 11 gems go into sockets 2 to 5, and the level 1 gem returns to the bag.
  // Level 12 in socket 1 is stronger and stays.
  expect(tx.player.gems).toEqual({ [red(1)]: 1, [red(11)]: 1 });
  // The part's levels rise from 13 to 56. Were the lower effect still acting, its share would come
  // on top of the 2500.
  expect([bonus() - gemBonus(), battleUnit(tx.player).skill_list]).toEqual([2500, [101401]]);
});

test("a socket counts as one advert, however often it is asked for", () => {
  const tx = testTransaction({ advertTotal: 0 });
  for (let time = 0; time < 3; time++) ask.ad_unlock_gem_inlay_pos(tx, { ...WEAPON, index: 4 });
  expect([tx.player.adSockets, tx.player.advertTotal]).toEqual([[4], 1]);
});

test.each<[string, (tx: Transaction) => unknown, number]>([
  ["inlay in a locked socket", (tx) => ask.inlay_gem(tx, { ...WEAPON, index: 4, base_id: red(1) }), 1705],
  ["inlay of a gem that is not there", (tx) => ask.inlay_gem(tx, { ...WEAPON, index: 1, base_id: red(2) }), 1701],
  ["one-key inlay without an open socket", (tx) => ask.one_click_inlay_gem(tx, { pos_type: 6 }), 1705],
  ["an advert for a stage socket", (tx) => ask.ad_unlock_gem_inlay_pos(tx, { pos_type: 6, index: 1 }), 1705],
  ["merging two", (tx) => ask.compose_gem(tx, { base_id: red(1) }), 1701],
  ["merging the top level", (tx) => ask.compose_gem(tx, { base_id: red(12) }), 1705],
  ["one-key merging of nothing", (tx) => ask.one_click_compose_gem(tx, {}), 1701],
  ["a draw without diamonds", (tx) => ask.gem_shop_draw(tx, { base_id: 2 }), 1702],
  ["a draw without adverts left", (tx) => ask.gem_shop_draw(tx, { base_id: 3 }), 1703],
  ["an unknown draw", (tx) => ask.gem_shop_draw(tx, { base_id: 5 }), 1705],
])("refused: %s", (_, request, code) => {
  // One state serves every row: two of level 1 are one short of a merge, while three of level 12
  // are enough but have no next level.
  const tx = testTransaction({ stage: 3, gems: { [red(1)]: 2, [red(12)]: 3 }, adverts: {} });
  expect(codeOf(() => request(tx))).toBe(code);
});

test("three free draws a day, half an hour apart, with a red point while one is ready", () => {
  const start = testTransaction({ features: [FuncOpenId.Shop] });
  const drawAfter = (minutes: number) => {
    // The copy has its own clock but shares the player, so each draw builds on the ones before.
    const tx = { ...start, now: MORNING + minutes * MINUTE };
    passTime(tx);
    expect(nextMoment(tx.player)).toBeGreaterThan(tx.now);
    const isLit = redPointsOf(tx.player, tx.now).some(([id]) => id === RedPointId.ShopDraw3);
    const isDrawn = codeOf(() => ask.gem_shop_draw(tx, { base_id: 1 })) === undefined;
    // The red point and the request must agree at every moment tried.
    expect(isLit).toBe(isDrawn);
    return isDrawn;
  };
  // The minutes must rise. At 29 the wait is not over, at 90 the three draws are spent, and a day
  // later they are back.
  expect([0, 29, 30, 60, 90, 24 * 60].map(drawAfter)).toEqual([true, false, true, true, false, true]);
  expect(start.told.at(-1)).toMatchObject({ name: "gem_shop_info", record: { lv: 2, exp: 9, free_three_times: 1 } });
});
