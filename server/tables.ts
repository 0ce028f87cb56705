import { readFileSync } from "node:fs";
import type { TableName, TableRows } from "#data/rows";

type Table<Name extends TableName> = Readonly<Record<string, Readonly<TableRows[Name]>>>;

const FOLDER = new URL("../assets/config/", import.meta.url);
const tables = new Map<TableName, { byId: Table<TableName>; rows: readonly object[] }>();

/** Each table is read once, and nobody changes its rows. */
function open(name: TableName) {
  let table = tables.get(name);
  if (!table) {
    const byId = JSON.parse(readFileSync(new URL(`${name}.json`, FOLDER), "utf8")) as Table<TableName>;
    table = { byId, rows: Object.values(byId) };
    tables.set(name, table);
  }
  return table;
}

export function rowOf<Name extends TableName>(name: Name, id: number): Readonly<TableRows[Name]> | undefined {
  const { byId } = open(name);
  return Object.hasOwn(byId, id) ? (byId as unknown as Table<Name>)[id] : undefined;
}

/** In the order of their ids. */
export function rowsOf<Name extends TableName>(name: Name): readonly Readonly<TableRows[Name]>[] {
  return open(name).rows as readonly Readonly<TableRows[Name]>[];
}

/** A row that something relies on. */
export function mustRow<Name extends TableName>(name: Name, id: number): Readonly<TableRows[Name]> {
  const row = rowOf(name, id);
  if (!row) throw new Error(`${name} has no row ${id}`);
  return row;
}

/** A single value of `base_const`. */
export const constant = <Value = number>(id: number): Value => mustRow("base_const", id).value as Value;

/** The row that an endless number uses: its own, or one of those that are used again and again. */
export function loopedId(loop: number, number: number): number {
  const { loop_start_id, loop_id_range } = mustRow("base_numeric_loop", loop);
  if (number < loop_start_id) return number;
  const [first, last] = loop_id_range;
  return first + ((number - loop_start_id) % (last - first + 1));
}
