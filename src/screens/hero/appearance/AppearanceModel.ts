/*
 * Keeps the tab, the entries and the selection of an appearance screen, and turns the selected
 * entry into a request to wear it. A subclass builds the entries in buildList. The selection is a
 * mere id that is looked up in skinList, so it has no effect until the loaded list contains it.
 */
import { type IPlayerPrefModel, PlayerPrefService } from "#data";
import { Context, ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";
import { buildWearAppearanceIds } from "./looks";
import type { SkinItemData } from "./SkinItemData";

/** Base of the two screens that choose appearances: tabs of entries, a selection, and saving it. */
export abstract class AppearanceModel<Tab extends number = number> extends ModelBase {
  abstract currentTab: Tab;
  /** 0 for none. */
  selectedId = 0;
  skinList: SkinItemData[] = [];

  protected abstract buildList(tab: Tab, player: IPlayerPrefModel): Promise<SkinItemData[]>;

  protected get player() {
    return Context.requireService(PlayerPrefService).playerModel;
  }

  /**
   * False also when nothing is selected or the selected id is not in the list.
   */
  get canSave(): boolean {
    const selected = this.getSelectedItem();
    return selected?.isUnlocked === true && !selected.isWorn;
  }

  /** Clears the selection, also when the tab stays the same. */
  switchTab(tab: Tab): Promise<void> {
    this.currentTab = tab;
    this.selectedId = 0;
    return this.loadSkinList();
  }

  async loadSkinList(): Promise<void> {
    const { currentTab, player } = this;
    const list = player ? await this.buildList(currentTab, player) : [];
    // A list that arrives after a change of tab is dropped, or it would show under the wrong tab.
    if (currentTab === this.currentTab) this.skinList = list;
  }

  selectItem(id: number): void {
    this.selectedId = id;
  }

  getSelectedItem(): SkinItemData | undefined {
    return this.skinList.find(({ id }) => id === this.selectedId);
  }

  requestAppearanceInfo(): void {
    NetUtil.send(c2s_proto_id.c2s_equip_appearance_info, {});
  }

  async saveSelectedSkin(): Promise<void> {
    // Taken before the wait, so a later selection does not alter what is sent.
    const added = this.getSelectedItem()?.appearanceIds;
    if (!this.canSave || !added?.length) return;
    NetUtil.send(c2s_proto_id.c2s_equip_appearance_wear, { base_id: await buildWearAppearanceIds(added) });
  }
}
