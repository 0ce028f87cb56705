import { TableReaderService } from "#data";
import type { TableRows } from "#data/rows";
import { Context } from "#framework";

type ActivityTable = "base_battle_pass" | "base_battle_pass_task" | "base_seven_day_sign";

/** A whole table in one wait, so that a model can apply a message without waiting in between. */
export async function rowsById<Name extends ActivityTable>(table: Name): Promise<Map<number, TableRows[Name]>> {
  const rows = await Context.requireService(TableReaderService).read(table);
  return new Map(rows.map((row) => [row.id, row]));
}

/** The list with each update in the place of the record of its `base_id`, or at the end. */
export function withUpdates<State extends { base_id?: number }>(list: readonly State[], updates: readonly State[]) {
  return [...new Map([...list, ...updates].map((state) => [state.base_id ?? 0, state])).values()];
}
