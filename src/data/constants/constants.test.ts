/*
 * Pins the edges of the id ranges, the attribute cap and the reading of attribute lists.
 */
import { expect, test } from "vitest";
import { Long } from "#protocol";
import { clampBattleAttribute, getBattleAttributeValue } from "./BattleAttribute";
import { getRewardKind, RewardKind } from "./RewardKind";

// The kind is the id divided by 100,000, rounded down: 699,999 gives 6, the last listed kind, and
// 700,000 gives 7, past the list, hence a rune.
test.each([
  [99_999, RewardKind.Resource],
  [100_000, RewardKind.Item],
  [199_999, RewardKind.Item],
  [200_000, RewardKind.Equip],
  [699_999, RewardKind.AppearanceSuit],
  [700_000, RewardKind.Rune],
  [5_000_000, RewardKind.Rune],
  [0, RewardKind.Item],
  [-1, RewardKind.Item],
  [Number.NaN, RewardKind.Item],
])("reward %d is of kind %d", (id, kind) => {
  expect(getRewardKind(id)).toBe(kind);
});

test("only attack speed is capped", () => {
  expect([3999, 4000, 5000, -1].map((value) => clampBattleAttribute(15, value))).toEqual([3999, 4000, 4000, -1]);
  expect(clampBattleAttribute(1, 1e12)).toBe(1e12);
});

test("the first entry of an attribute counts, 64 bits wide", () => {
  // A high word of 1 is 2 ** 32. Id 2 has no value and id 3 no entry, so both give the fallback 5.
  const list = [{ id: 1, val: new Long(0, 1) }, { id: 1, val: new Long(70) }, { id: 2 }];
  expect([1, 2, 3].map((id) => getBattleAttributeValue(list, id, 5))).toEqual([2 ** 32, 5, 5]);
  expect(getBattleAttributeValue(undefined, 1)).toBe(0);
});
