/*
 * Checks how tables are loaded, shared and searched, using a reader that logs each load and can be
 * told to fail. The length of that log tells whether a question was answered from an earlier load.
 */
import { expect, test } from "vitest";
import type { Table } from "./ITableReader";
import { TableReaderService } from "./TableReaderService";

/**
 * Rows 20 and 100 share `lv` 2 and only 100 has a name, so searches can be ambiguous or narrowed.
 */
const skills: Table = { 3: { id: 3, lv: 1 }, 20: { id: 20, lv: 2 }, 100: { id: 100, lv: 2, name: "x" } };

/** A service whose loads are counted and fail while `broken` is set. */
function startService() {
  const state = { loads: [] as string[], broken: false };
  class Reader {
    async read(bundle: string, path: string): Promise<Table> {
      state.loads.push(`${bundle}:${path}`);
      if (state.broken) throw new Error(`no load ${state.loads.length}`);
      return skills;
    }
  }
  const tables = new TableReaderService({ TableReaderClass: Reader, bundleName: "config", pathPrefix: "" });
  return { state, tables };
}

test("a table is loaded once for all who ask, and its rows are shared in order", async () => {
  const { state, tables } = startService();
  // Both ask before the load has ended and must share it.
  const [rows, row] = await Promise.all([tables.read("base_skill"), tables.readOne("base_skill", "id", 20)]);
  expect(rows.map((entry) => entry.id)).toEqual([3, 20, 100]);
  expect(row).toBe(rows[1]);
  // Emptying the returned array must not empty the table for the next caller, although the row
  // objects are the same.
  rows.length = 0;
  expect(await tables.read("base_skill")).toHaveLength(3);
  expect(state.loads).toEqual(["config:/base_skill"]);
});

// With `lv` 2 both 20 and 100 fit and the first wins; adding the name leaves 100. The text "3" is
// not the number 3, and undefined does not match rows that lack the field.
test.each([
  [["id", 3], 3],
  [["id", "3"], null],
  [["lv", 2], 20],
  [["lv", 2, "name", "x"], 100],
  [["name", undefined], null],
  [["id", "toString"], null],
])("the first row that equals %j strictly in all fields is %s", async (pairs, id) => {
  const row = await startService().tables.readOne("base_skill", ...(pairs as ["id", unknown]));
  expect(row?.id ?? null).toBe(id);
});

test("wrong arguments fail before anything is loaded", async () => {
  const { state, tables } = startService();
  // @ts-expect-error no field
  await expect(tables.readOne("base_skill")).rejects.toThrow("readOne 参数不能为空: tableName=base_skill");
  // @ts-expect-error no value
  await expect(tables.readOne("base_skill", "id", 1, "lv")).rejects.toThrow("成对传入: tableName=base_skill");
  expect(state.loads).toEqual([]);
});

test("a failed load fails all who wait for it, and the next question loads again", async () => {
  const { state, tables } = startService();
  state.broken = true;
  const outcomes = await Promise.allSettled([tables.read("base_skill"), tables.readOne("base_skill", "id", 3)]);
  const reasons = outcomes.map((outcome) => outcome.status === "rejected" && outcome.reason);
  expect(reasons[0]).toBeInstanceOf(Error);
  // The very same error object shows that both waited for one load.
  expect(reasons[1]).toBe(reasons[0]);
  state.broken = false;
  expect(await tables.read("base_skill")).toHaveLength(3);
  // One failed load and one good one: the failure was not kept.
  expect(state.loads).toHaveLength(2);
});
