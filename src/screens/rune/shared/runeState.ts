import { PlayerPrefService, type RowsById, type TableName, TableReaderService } from "#data";
import { Context } from "#framework";
import { compareRuneBagItem, createRuneItemData, type RuneItemData } from "./RuneItemData";

// What the rune screens read of the tables and of the player.

export const readTable = <Name extends TableName>(name: Name) => Context.requireService(TableReaderService).read(name);

export const readRowsById = <Name extends TableName>(name: Name) =>
  Context.requireService(TableReaderService).readById(name);

export const player = (): PlayerPrefService => Context.requireService(PlayerPrefService);

/** Every rune of the player that has an id and a kind, worn ones too. */
export function ownedRunes(rows: RowsById<"base_rune">): RuneItemData[] {
  const { runeList, runeSlotList } = player();
  return runeList
    .map((rune) => createRuneItemData(rune, rows[rune.base_id ?? 0], runeSlotList))
    .filter(({ id, baseId }) => id !== 0 && baseId !== 0);
}

/** Those that are not worn, in the order of the lists. */
export function unwornOf(runes: readonly RuneItemData[]): RuneItemData[] {
  return runes.filter((data) => !data.isEquipped).sort(compareRuneBagItem);
}
