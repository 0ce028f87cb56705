/*
 * Pushes drops in several batches and checks the rows that `drain` returns. The collector's state
 * is shared by the whole module, so each test ends with a drain that leaves nothing for the next.
 */
import { expect, test } from "vitest";
import { ResourceId } from "#data";
import { BattleRewardCollector } from "./BattleRewardCollector";

const EQUIP = 200001;
const ITEM = 110001;
const RUNE = 700001;
const EXPERIENCE = ResourceId.Experience;

// Experience adds up to 50 + 100 = 150, since a missing quality counts as 0. The rows with id 0, a
// negative number or no number are skipped.
test("drops are stacked by id and quality; equipment stays apart, last and in order of arrival", () => {
  BattleRewardCollector.push([
    { base_id: EQUIP, num: 1, quality: 2, lv: 9 },
    { base_id: ITEM, num: 1, quality: 3 },
    { base_id: EXPERIENCE, num: 50 },
    { base_id: 0, num: 5 },
    { base_id: EXPERIENCE, num: -5 },
    { base_id: EXPERIENCE },
  ]);
  BattleRewardCollector.push([
    { base_id: EQUIP, num: 1, quality: 2, lv: 4 },
    { base_id: ITEM, num: 2, quality: 2 },
    { base_id: EXPERIENCE, num: 100, quality: 0 },
  ]);
  expect(BattleRewardCollector.drain()).toEqual([
    { base_id: EXPERIENCE, num: 150 },
    { base_id: ITEM, num: 2, quality: 2 },
    { base_id: ITEM, num: 1, quality: 3 },
    { base_id: EQUIP, num: 1, quality: 2, lv: 9 },
    { base_id: EQUIP, num: 1, quality: 2, lv: 4 },
  ]);
  expect(BattleRewardCollector.drain()).toEqual([]);
});

// Both runes of level 3 join into one stack, which stays ahead of level 1 because it arrived
// first.
test("a rune keeps its level and is stacked only with runes of that level; the level of an item does not count", () => {
  for (const lv of [3, 1, 3]) BattleRewardCollector.push([RUNE, ITEM].map((base_id) => ({ base_id, num: 1, lv })));
  expect(BattleRewardCollector.drain()).toEqual([
    { base_id: ITEM, num: 3 },
    { base_id: RUNE, num: 2, lv: 3 },
    { base_id: RUNE, num: 1, lv: 1 },
  ]);
});
