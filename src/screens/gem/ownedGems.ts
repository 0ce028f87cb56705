/*
 * Turns the player's bag stacks and inlaid sockets into records of one shape, told apart by
 * isEquip. The level comes from the rows that readGemRows loads, so these should be loaded first:
 * a gem without a row gets level 0.
 */
import { type IPlayerPrefModel, type RowsById, TableReaderService } from "#data";
import { Context } from "#framework";
import type { GemItemData } from "./GemItemData";

export type GemRows = RowsById<"base_gem">;

export const readGemRows = (): Promise<GemRows> => Context.requireService(TableReaderService).readById("base_gem");

/** One entry for each stack in the bag, in the player's order. */
export function freeGems({ gemList }: IPlayerPrefModel, rows: GemRows): GemItemData[] {
  // Returning an empty array makes flatMap drop the entry, here a stack without an id or a count.
  return gemList.flatMap(({ base_id, num }) =>
    base_id && num ? { base_id, num, isEquip: false, lv: rows[base_id]?.lv ?? 0 } : [],
  );
}

/**
 * One entry with num 1 for each filled socket; pos_type and index keep equal gems in different
 * sockets apart.
 */
export function inlaidGems({ gemInlayList }: IPlayerPrefModel, rows: GemRows): GemItemData[] {
  return gemInlayList.flatMap(({ base_id, pos_type, index }) =>
    base_id ? { base_id, num: 1, isEquip: true, pos_type, index, lv: rows[base_id]?.lv ?? 0 } : [],
  );
}
