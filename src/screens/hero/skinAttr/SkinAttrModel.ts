import { PlayerPrefService, TableReaderService } from "#data";
import { Context, ModelBase } from "#framework";

export class SkinAttrModel extends ModelBase {
  /** The bonuses of all unlocked suits, worn or not, by attribute in the order of first occurrence. */
  async sumSuitAttributes(): Promise<Map<number, number>> {
    const suits = await Context.requireService(TableReaderService).readById("base_equip_appearance_suit");
    const unlocked = Context.requireService(PlayerPrefService).playerModel?.equipAppearanceSuitIds ?? [];
    const sums = new Map<number, number>();
    for (const [attrId, value] of unlocked.flatMap((id) => suits[id]?.attr_list ?? [])) {
      if (attrId && value) sums.set(attrId, (sums.get(attrId) ?? 0) + value);
    }
    return sums;
  }
}
