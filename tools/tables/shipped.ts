import { readFileSync } from "node:fs";
import type { TableName, TableRows } from "#data/rows";

export const tableText = (name: string): string =>
  readFileSync(new URL(`../../assets/config/${name}.json`, import.meta.url), "utf8");

/** The rows of a table as it ships, in their order. */
export const rowsOf = <Name extends TableName>(name: Name): TableRows[Name][] =>
  Object.values(JSON.parse(tableText(name)));
