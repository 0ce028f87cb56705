/*
 * Feeds server entries into `RedPointCheckService` and reads the outcome from `RedDotService`, so
 * the mapping to ids and the passing on of states are tested together. The store has to be
 * registered first, because the constructor of the checking service asks for it.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { Context } from "../Context";
import { RedDotService } from "./RedDotService";
import { RedPointCheckService } from "./RedPointCheckService";

let store: RedDotService;
let server: RedPointCheckService;

beforeEach(() => {
  store = new RedDotService();
  Context.getContainer().register(store);
  server = new RedPointCheckService();
});
afterEach(() => {
  store.onDestroy();
  Context.getContainer().dispose();
});

// Kind 12 with position 3 and socket 2 gives 4210 + 10 * 2 + 2 = 4232; kind 28 counts from its
// first id, so ranking 2 gives 3003 + 1 = 3004.
test.each([
  [{ base_id: 4 }, 3001],
  [{ base_id: 2, args: [5] }, 6005],
  [{ base_id: 11, args: [6] }, 4260],
  [{ base_id: 12, args: [3, 2] }, 4232],
  [{ base_id: 28, args: [2] }, 3004],
  [{ base_id: 31, args: [1] }, 3101],
  [{ base_id: 41, args: [12] }, 2513],
])("%j lights %d", (point, type) => {
  server.updateRedPointList([{ ...point, status: 2 }]);
  expect(store.redDotState([type])).toBe(true);
});

test("what lacks its argument or is unknown changes nothing", () => {
  // In order: no socket, a place below 1, and two kinds that are in neither table.
  server.updateRedPointList([
    { base_id: 12, args: [3], status: 2 },
    { base_id: 28, args: [0], status: 2 },
    { base_id: 3, status: 2 },
    { base_id: 42, args: [1], status: 2 },
  ]);
  const everything = Array.from({ length: 10_000 }, (_, type) => type);
  expect(store.redDotState(everything)).toBe(false);
});

test("an update changes what it names, a full list also what it leaves out; later entries win", () => {
  server.initRedPointList([
    { base_id: 4, status: 2 },
    { base_id: 5, status: 2 },
  ]);
  // The second entry has no status, which counts as hidden, and overrides the first. Id 3002 isn't
  // named and stays lit.
  server.updateRedPointList([{ base_id: 4, status: 2 }, { base_id: 4 }]);
  expect([store.redDotState([3001]), store.redDotState([3002])]).toEqual([false, true]);
  // Kind 33 is id 3007; both ids held before are missing from this list and go dark.
  server.initRedPointList([{ base_id: 33, status: 2 }]);
  expect([store.redDotState([3001, 3002]), store.redDotState([3001, 3007])]).toEqual([false, true]);
});
