/*
 * Checks how replacement, order and inheritance decide which instance the container gives for a
 * class.
 */
import { expect, test } from "vitest";
import { ServiceContainer } from "./ServiceContainer";

test("a new instance replaces the one of exactly its class and comes last", () => {
  class Base {}
  class Derived extends Base {}
  const container = new ServiceContainer();
  const [base, derived, replacing] = [new Base(), new Derived(), new Base()];
  container.register(base);
  container.register(derived);
  expect(container.resolve(Base)).toBe(base);
  // Drops `base` and leaves `derived` before `replacing`, so `Base` now finds the derived instance
  // first.
  container.register(replacing);
  expect(container.resolve(Base)).toBe(derived);
  container.unregister(base);
  container.unregister(derived);
  expect(container.resolve(Base)).toBe(replacing);
  expect(container.resolve(Derived)).toBeNull();
});
