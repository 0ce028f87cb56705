import { logger } from "#framework";
import { longToNumber } from "#protocol";
import type { NumericLoopRow } from "../rows";
import type { TableReaderService } from "./TableReaderService";

export interface NumericLoopResult {
  config: NumericLoopRow;
  /** The row to use in place of the endless number. */
  mappedId: number;
  /** The lap, from 1. */
  loopRound: number;
}

/** Cut toward zero; 0 for what isn't a number. */
export const wholeNumber = (value: unknown): number => Math.trunc(longToNumber(value, 0));

/** Log lines of the resolvers stand under the name of whoever called them. */
export const warnAs = (tag: string, ...values: unknown[]): void => logger(tag).warn(...values);

/** A number of `base_const`, or the fallback; never fails. */
export async function readConstNumber(
  table: TableReaderService,
  constId: number,
  tag: string,
  fallback = 0,
): Promise<number> {
  try {
    const row = await table.readOne("base_const", "id", constId);
    return longToNumber(row?.value, fallback);
  } catch (error) {
    warnAs(tag, `Failed to read base_const id=${constId}`, error);
    return fallback;
  }
}

/** Where an endless number falls among the rows that are used again and again; null below the loop's start. */
export async function resolveNumericLoopId(
  table: TableReaderService,
  loopId: number,
  sourceId: number,
  tag: string,
): Promise<NumericLoopResult | null> {
  const source = wholeNumber(sourceId);
  if (source <= 0) return null;
  const config = await readLoop(table, loopId, tag);
  if (!config) return null;
  const start = wholeNumber(config.loop_start_id);
  if (start <= 0 || source < start) return null;

  const range = Array.isArray(config.loop_id_range) ? config.loop_id_range : [];
  if (range.length < 2) {
    warnAs(tag, `base_numeric_loop id=${loopId} loop_id_range is too short; numeric loop is disabled`);
    return null;
  }
  const first = wholeNumber(range[0]);
  const length = wholeNumber(range[1]) - first + 1;
  if (first <= 0 || length <= 0) {
    warnAs(tag, `Invalid base_numeric_loop id=${loopId} loop_id_range: [${range.join(",")}]`);
    return null;
  }
  const offset = source - start;
  return { config, mappedId: first + (offset % length), loopRound: Math.floor(offset / length) + 1 };
}

async function readLoop(table: TableReaderService, loopId: number, tag: string): Promise<NumericLoopRow | null> {
  try {
    const config = await table.readOne("base_numeric_loop", "id", loopId);
    if (!config) warnAs(tag, `base_numeric_loop id=${loopId} is missing; numeric loop is disabled`);
    return config;
  } catch (error) {
    warnAs(tag, `Failed to read base_numeric_loop id=${loopId}; numeric loop is disabled`, error);
    return null;
  }
}
