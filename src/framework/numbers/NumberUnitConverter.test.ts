/*
 * Checks the texts of both rule tables, above all around the thresholds.
 */
import { expect, test } from "vitest";
import { NumberUnitConverter } from "./NumberUnitConverter";

// Thresholds are exclusive: 1,000,000 stays plain, and one more gives 100.0001, cut to "100.00万".
test.each([
  [1234.5, "1234.5"],
  [-0, "0"],
  [1_000_000, "1000000"],
  [1_000_001, "100.00万"],
  [1_001_250, "100.13万"],
  [-1_500_000, "-150.00万"],
  [1e8, "10000.00万"],
  [150_000_000, "1.50亿"],
  [999_999_999_999, "10000.00亿"],
  [1.5e12, "1.500兆"],
  [1.5e16, "1.500京"],
  [2.5e20, "2.500垓"],
])("%d is shown as %s", (value, text) => expect(NumberUnitConverter.formatGeneral(value)).toBe(text));

// 1e16 isn't above its own threshold, so it is still divided by 1e4.
test.each([
  [100_000_000, "100000000"],
  [100_005_000, "10001万"],
  [-150_000_000, "-15000万"],
  [1e16, "1000000000000万"],
  [1.5e16, "15000.000兆"],
  [2.5e20, "2.500垓"],
])("damage of %d is shown as %s", (value, text) => expect(NumberUnitConverter.formatDamage(value)).toBe(text));
