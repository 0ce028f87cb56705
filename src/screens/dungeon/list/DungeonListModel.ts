/*
 * Builds the cards of the dungeon list by joining the player's dungeons with their table rows, in
 * a fixed order of types, and pads the result with placeholders.
 */
import { type DungeonRow, DungeonType, PlayerPrefService, TableReaderService } from "#data";
import { Context, ModelBase } from "#framework";
import type { t_dungeon } from "#protocol";

/** A card; a placeholder has neither field. */
export interface DungeonListEntry {
  dungeonInfo?: t_dungeon;
  config?: DungeonRow;
}

const FIRST_TYPES: readonly (number | undefined)[] = [DungeonType.TYPE1, DungeonType.TYPE2];

export class DungeonListModel extends ModelBase {
  static readonly DEFAULT_SLOT_COUNT = 4;

  async loadDungeonList(): Promise<DungeonListEntry[]> {
    const rows = await Context.requireService(TableReaderService).readById("base_dungeon");
    // Sorts a copy, because `sort` works in place and would reorder the player's own list.
    // Dungeons of equal priority keep their order.
    const cards: DungeonListEntry[] = [...Context.requireService(PlayerPrefService).dungeonList]
      .sort((a, b) => this.getDungeonTypePriority(a.type) - this.getDungeonTypePriority(b.type))
      .map((dungeonInfo) => ({ dungeonInfo, config: rows[dungeonInfo.base_id ?? 0] }));
    // Two dungeons get two placeholders; a list of four or more is left at its length.
    while (cards.length < DungeonListModel.DEFAULT_SLOT_COUNT) cards.push({});
    return cards;
  }

  getDungeonTypePriority(type: number | undefined): number {
    // The listed types get 0 and 1, and others share 2, which puts them last.
    return FIRST_TYPES.includes(type) ? FIRST_TYPES.indexOf(type) : FIRST_TYPES.length;
  }
}
