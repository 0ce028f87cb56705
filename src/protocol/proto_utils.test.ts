/*
 * Tables of edge cases for the conversions between numbers, texts and 64-bit halves. They fix
 * three things: what falls back to a default, where precision is lost, and how signs spread over
 * the two halves. The halves are plain objects, so the helpers must accept anything with `low` and
 * `high`, not only Long instances.
 */
import { expect, test } from "vitest";
import { longEquals, longToDecimalString, longToInt32, longToNumber, numberToLong } from "./proto_utils";

const halves = (low: number, high: number, unsigned = false) => ({ low, high, unsigned });

// `halves(1, 2 ** 21)` is 2^53 + 1, which a double cannot hold, so it reads as 2^53. The decimal
// text below keeps that last digit.
test.each([
  [undefined, 7],
  [null, 7],
  [true, 7],
  [{ low: 1 }, 7],
  [Number.NaN, 7],
  ["12abc", 7],
  ["1e999", 7],
  [1.5, 1.5],
  ["", 0],
  [" 42 ", 42],
  [halves(-1, -1), -1],
  [halves(-1, 0), 2 ** 32 - 1],
  [halves(0, 1), 2 ** 32],
  [halves(1, 2 ** 21), 2 ** 53],
  [halves(-1, -1, true), 2 ** 64],
])("longToNumber(%o, 7) is %d", (value, number) => {
  expect(longToNumber(value, 7)).toBe(number);
});

test.each([
  [undefined, "0"],
  [Number.POSITIVE_INFINITY, "0"],
  ["as it is", "as it is"],
  [-3.7, "-3"],
  [-0.5, "0"],
  [halves(1, 2 ** 21), "9007199254740993"],
  [halves(0, -(2 ** 31)), "-9223372036854775808"],
  [halves(0, -(2 ** 31), true), "9223372036854775808"],
])("longToDecimalString(%o) is %s", (value, text) => {
  expect(longToDecimalString(value)).toBe(text);
});

// The low half is signed: 2^31 sets its top bit and shows as -(2^31) with a high half of 0.
// Fractions are cut towards zero, so -1.9 gives -1.
test.each([
  [-1, -1, -1],
  [2 ** 32, 0, 1],
  [-(2 ** 32), 0, -1],
  [2 ** 32 - 1, -1, 0],
  [2 ** 31, -(2 ** 31), 0],
  [-(2 ** 31) - 1, 2 ** 31 - 1, -1],
  [1234.7, 1234, 0],
  [-1.9, -1, -1],
  [Number.NaN, 0, 0],
  [Number.NEGATIVE_INFINITY, 0, 0],
])("numberToLong(%d) has the halves %d and %d", (value, low, high) => {
  expect(numberToLong(value)).toMatchObject(halves(low, high));
});

test("longs are equal by their halves", () => {
  expect(longEquals(halves(1, 2), halves(1, 2, true))).toBe(true);
  expect(longEquals(halves(1, 2), halves(1, 3))).toBe(false);
  expect(longEquals(halves(0, 0), undefined)).toBe(false);
  expect(longEquals(undefined, undefined)).toBe(true);
  expect(longEquals(undefined, null)).toBe(true);
});

test("longToInt32 keeps the low 32 bits", () => {
  expect([halves(-5, 9), 2 ** 31, -1.5, undefined, "3"].map(longToInt32)).toEqual([-5, -(2 ** 31), -1, 0, 0]);
});
