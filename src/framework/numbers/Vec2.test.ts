/*
 * Checks aliased outputs, crossed bounds and fixed values of the generator.
 */
import { expect, test } from "vitest";
import { clamp, rand01, v2, v2Add, v2Normalize } from "./Vec2";

test("results can be written into an input", () => {
  const a = v2(3, 4);
  expect(v2Normalize(a, a)).toBe(a);
  // Written like the code's multiplication by the reciprocal: 3 * (1 / 5) isn't exactly 0.6.
  expect(a).toEqual({ x: 3 * (1 / 5), y: 4 * (1 / 5) });
  expect(v2Normalize(v2(), a)).toEqual({ x: 0, y: 0 });
  expect(v2Add(a, v2(1, 2), a)).toEqual({ x: 1, y: 2 });
});

test("crossed bounds keep the lower one for low values", () => {
  expect([clamp(1, 3, 2), clamp(4, 3, 2)]).toEqual([3, 2]);
});

test("the reproducible numbers are the same on every device", () => {
  // Zeros stay zero through every XOR and shift.
  expect(rand01(0, 0, 0, 0)).toBe(0);
  expect(rand01(1, 0, 0, 0)).toBe(2269781067 / 2 ** 32);
  expect(rand01(1, 2, 3, 4)).toBe(3431619206 / 2 ** 32);
});
