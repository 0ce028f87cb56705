/*
 * Supplies the appearance lists for the skin screen and sends its requests. `buildList` reads one
 * of two tables, depending on the tab, and combines the rows with the player's state. The requests
 * return nothing here; the view listens for events to learn of changes.
 */
import { type IPlayerPrefModel, PosType, TableReaderService } from "#data";
import { Context } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";
import { AppearanceModel } from "../appearance/AppearanceModel";
import { buildPartList, buildSuitList, hasReadyReward, type SkinItemData } from "../appearance/SkinItemData";

/** The tabs in the order of their toggles. */
export enum SkinUITab {
  Weapon = 0,
  Helmet = 1,
  Clothes = 2,
  Pants = 3,
  Shoes = 4,
  /** The suits. */
  Skin = 5,
}

/**
 * Partial because the suits have no single position; `buildList` handles that tab before it looks
 * here.
 */
const TAB_TO_POS: Readonly<Partial<Record<SkinUITab, PosType>>> = {
  [SkinUITab.Weapon]: PosType.Weapon,
  [SkinUITab.Helmet]: PosType.Helmet,
  [SkinUITab.Clothes]: PosType.Clothes,
  [SkinUITab.Pants]: PosType.Pants,
  [SkinUITab.Shoes]: PosType.Shoes,
};

/** The appearances of five equipment parts, and the suits. */
export class SkinModel extends AppearanceModel<SkinUITab> {
  currentTab = SkinUITab.Weapon;

  /**
   * False as well while there is no player model, so clearing then ends in the toast.
   */
  get canClearAppearance(): boolean {
    return (this.player?.equipAppearanceWearIds.length ?? 0) > 0;
  }

  protected async buildList(tab: SkinUITab, player: IPlayerPrefModel): Promise<SkinItemData[]> {
    const tables = Context.requireService(TableReaderService);
    if (tab === SkinUITab.Skin) return buildSuitList(await tables.read("base_equip_appearance_suit"), player);
    // All five part tabs share one table, so the rows are narrowed to the tab's position.
    const rows = (await tables.read("base_equip_appearance")).filter(({ position }) => position === TAB_TO_POS[tab]);
    return buildPartList(rows, player);
  }

  requestSuitInfo(): void {
    NetUtil.send(c2s_proto_id.c2s_equip_appearance_suit_info, {});
  }

  claimRewardIfNeeded(data: SkinItemData): void {
    // Called for each selected look, so the check keeps looks without a ready reward from sending
    // anything. The request names no look.
    if (hasReadyReward(data)) NetUtil.send(c2s_proto_id.c2s_equip_appearance_reward, {});
  }

  clearAppearance(): void {
    if (this.canClearAppearance) NetUtil.send(c2s_proto_id.c2s_equip_appearance_clean, {});
    else this.showToast("当前没有穿戴幻化");
  }
}
