/*
 * Checks that `orderProjections` refuses a projection without a place in the order and a name that
 * comes twice, and keeps one that is placed.
 */
import { expect, test } from "vitest";
import { orderProjections } from "./changes";
import { type Feature, whole } from "./rules/Feature";

test("a projection that would never be sent stops the server's start", () => {
  const unplaced: Feature = { projections: { kick_player: whole("player_info", () => ({})) } };
  expect(() => orderProjections([unplaced])).toThrow("kick_player is missing from ORDER");

  const placed: Feature = { projections: { wing_update: whole("wing_info", () => ({})) } };
  expect(orderProjections([placed])).toHaveLength(1);
  // Passing one feature twice is enough, since only names are compared.
  expect(() => orderProjections([placed, placed])).toThrow("Two features have the projection wing_update");
});
