import { PlayerPrefService, TableReaderService } from "#data";
import { Context, ModelBase } from "#framework";

/** One attribute, summed over the unlocked suits. */
export interface SkinAttrEntry {
  attrId: number;
  value: number;
  name: string;
  /** 1 for hundredths of a per cent; absent for an attribute without a row. */
  type?: number;
}

/** The bonuses of all unlocked suits, worn or not. */
export class SkinAttrModel extends ModelBase {
  /** In the order in which the attributes first occur. */
  attrList: SkinAttrEntry[] = [];

  async refreshAttrList(): Promise<void> {
    const tables = Context.requireService(TableReaderService);
    const [suits, attrs] = await Promise.all([
      tables.readById("base_equip_appearance_suit"),
      tables.readById("base_magic_attr"),
    ]);
    const unlocked = Context.requireService(PlayerPrefService).playerModel?.equipAppearanceSuitIds ?? [];
    const sums = new Map<number, number>();
    for (const [attrId, value] of unlocked.flatMap((id) => suits[id]?.attr_list ?? [])) {
      if (attrId && value) sums.set(attrId, (sums.get(attrId) ?? 0) + value);
    }
    this.attrList = Array.from(sums, ([attrId, value]) => {
      const row = attrs[attrId];
      return { attrId, value, name: row?.name ?? `attr${attrId}`, type: row?.type };
    });
  }
}
