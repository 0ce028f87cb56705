/*
 * Supplies the inherited appearance model with the looks of one wing, taken from the table that
 * holds the looks of other positions too.
 */
import { WING_APPEARANCE_POSITION } from "#battle/presentation";
import { type IPlayerPrefModel, TableReaderService } from "#data";
import { Context } from "#framework";
import { AppearanceModel } from "../appearance/AppearanceModel";
import { buildPartList, type SkinItemData } from "../appearance/SkinItemData";
import { WingTab } from "../wing/WingTab";

/** The looks of the two wings. */
export class WingSkinModel extends AppearanceModel<WingTab> {
  currentTab = WingTab.Angel;

  protected async buildList(type: WingTab, player: IPlayerPrefModel): Promise<SkinItemData[]> {
    const rows = await Context.requireService(TableReaderService).read("base_equip_appearance");
    // Both conditions are needed: the position picks wings, the tab picks which of the two.
    const looks = rows.filter(({ position, tab }) => position === WING_APPEARANCE_POSITION && tab === type);
    return buildPartList(looks, player);
  }
}
