import { type AttributeLine, type RowsById, UICommonService } from "#data";
import { WHITE } from "#engine";
import { Context } from "#framework";
import { readRowsById } from "./runeState";

/** Normal attributes have no quality and count as 1. */
export const readAttrQuality = (quality?: number): number => Math.max(1, Math.trunc(quality || 1));

/** Turns the attributes of runes into rows, for the detail popup and the forge's preview alike. */
export class RuneAttrTables {
  private constructor(
    private readonly attributes: RowsById<"base_magic_attr">,
    private readonly rareEntries: RowsById<"base_rune_rare_entry">,
    private readonly qualities: RowsById<"base_equip_quality">,
  ) {}

  static async load(): Promise<RuneAttrTables> {
    const tables = await Promise.all([
      readRowsById("base_magic_attr"),
      readRowsById("base_rune_rare_entry"),
      readRowsById("base_equip_quality"),
    ]);
    return new RuneAttrTables(...tables);
  }

  /** The attribute that a rare entry raises. An unknown entry is taken as an attribute itself. */
  attrIdOfRare(entryId = 0): number {
    return this.rareEntries[entryId]?.attr_id || entryId;
  }

  attrRow(attrId: number, value: unknown, quality?: number): AttributeLine {
    const attribute = this.attributes[attrId];
    const text = Context.requireService(UICommonService).formatAttrValue(value, attribute?.type, true);
    return { ...this.textRow(attrId, attribute?.name ?? String(attrId), quality), valueText: text };
  }

  /** A row without a value, in the colour of its quality. */
  textRow(attrId: number, name: string, quality?: number): AttributeLine {
    const rgba = this.qualities[readAttrQuality(quality)]?.quality_color;
    return { attrId, name, valueText: "", color: rgba ? { r: rgba[0], g: rgba[1], b: rgba[2], a: rgba[3] } : WHITE };
  }
}
