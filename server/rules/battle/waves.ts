import type { StageRow } from "#data/rows";
import { mustRow } from "../../tables";

/** The waves of a stage or dungeon in the order in which they are fought. */
export const wavesOf = (row: Pick<StageRow, "waves_ids" | "boss_waves">): number[] => [
  ...row.waves_ids,
  ...row.boss_waves,
];

/** The monsters that the client spawns for a wave, one entry for each. */
export function monstersOf(wave: number): number[] {
  const { monster_id, count } = mustRow("base_waves", wave);
  return monster_id.slice(0, count.length).flatMap((id, at) => Array<number>(Math.max(1, count[at])).fill(id));
}
