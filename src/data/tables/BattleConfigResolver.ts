import { type NumericLoopResult, resolveNumericLoopId } from "./NumericLoopResolver";
import type { TableReaderService } from "./TableReaderService";

const STAGE_LOOP = 1;

export interface NumericLoopStage extends NumericLoopResult {
  /** The row of `base_class` to play. */
  mappedClassId: number;
}

/** Which stage row an endless stage replays; null when it has its own. Only main stages are looped. */
export async function resolveNumericLoopStage(
  table: TableReaderService,
  configTable: string,
  stageId: number,
  tag: string,
): Promise<NumericLoopStage | null> {
  if (configTable !== "base_class") return null;
  const loop = await resolveNumericLoopId(table, STAGE_LOOP, stageId, tag);
  return loop && { ...loop, mappedClassId: loop.mappedId };
}
