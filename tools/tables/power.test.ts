/*
 * Checks the ratio to the built-in operator, so the tolerance is relative whatever the result's
 * size.
 */
import { expect, test } from "vitest";
import { power } from "./power";

test.each([
  [1.025, 0],
  [1.025, 631.25],
  [73.25, 0.4],
  [0.3, 2.5],
  [1.35, -3],
])("%d to the power of %d is right to 13 digits", (base, exponent) => {
  expect(power(base, exponent) / base ** exponent).toBeCloseTo(1, 13);
});
