/*
 * Builds a snapshot of one wing's page from the wing table, the owned wings, the bag and the worn
 * looks. The current tab is the only state kept here; `refreshPageData` returns a new object at
 * each call, so callers can hold a page while the tab moves on. Rows of a wing form a chain
 * through `next_id`, and a row without a successor is the highest level.
 */
import { WING_APPEARANCE_POSITION } from "#battle/presentation";
import {
  type AttributeLine,
  describeAttributes,
  ItemId,
  PlayerPrefService,
  TableReaderService,
  type WingRow,
} from "#data";
import { Context, ModelBase } from "#framework";
import { WingTab } from "./WingTab";

/** The materials whose amounts the header shows. */
export const WING_ITEM_IDS = [ItemId.WingFeather, ItemId.AngelStone, ItemId.DevilStone] as const;

export const MAX_LEVEL_TEXT = "已满级";

export interface WingCostRow {
  itemId: number;
  have: number;
  cost: number;
  isEnough: boolean;
}

/** A wing now and after its next step. */
export interface WingPageData {
  type: WingTab;
  wingIcon: string;
  /** The look of the wing's stage; 0 while the hero wears a look of this wing. */
  appearanceId: number;
  /** The next step enters a higher stage. */
  isAdvance: boolean;
  isMaxLevel: boolean;
  currLvText: string;
  nextLvText: string;
  currAttrRows: AttributeLine[];
  nextAttrRows: AttributeLine[];
  costRows: WingCostRow[];
  /** In the order of `WING_ITEM_IDS`. */
  itemCounts: number[];
}

/**
 * Stage 2 at level 11 reads "2阶11级"; without a row both numbers are 0.
 */
const formatWingLvText = (row: WingRow | undefined): string => `${row?.stage_lv ?? 0}阶${row?.lv ?? 0}级`;

export class WingModel extends ModelBase {
  currentTab = WingTab.Angel;

  private get player() {
    return Context.requireService(PlayerPrefService);
  }

  switchTab(tab: WingTab): void {
    this.currentTab = tab;
  }

  /** For the tab that is current at the call. */
  async refreshPageData(): Promise<WingPageData> {
    // Read before the first await, so that a tab change during the table reads cannot mix two
    // wings in one page.
    const type = this.currentTab;
    const rows = (await Context.requireService(TableReaderService).read("base_wing")).filter(
      (row) => row.type === type,
    );
    const owned = this.player.wingList.find((wing) => wing.type === type);
    // A wing that is not owned, or whose level has no row, is shown as the first row of its type.
    const current: WingRow | undefined = rows.find(({ lv }) => lv === owned?.lv) ?? rows[0];
    const next = rows.find(({ id }) => id === current?.next_id);
    // The look may stand on another row than the current one, so the first row of the same stage
    // that has one is taken.
    const stageLook = rows.find((row) => row.stage_lv === current?.stage_lv && row.appearance_id)?.appearance_id ?? 0;
    // The fields are evaluated in the order written. Costs and item counts come before the first
    // await here, so both see the same bag.
    return {
      type,
      wingIcon: current?.icon.trim() ?? "",
      isAdvance: next !== undefined && next.stage_lv > current.stage_lv,
      isMaxLevel: !next,
      currLvText: formatWingLvText(current),
      nextLvText: next ? formatWingLvText(next) : MAX_LEVEL_TEXT,
      costRows: this.buildCostRows(next),
      itemCounts: WING_ITEM_IDS.map((id) => this.player.getItemAmount(id)),
      currAttrRows: await describeAttributes(current?.attr_list ?? []),
      nextAttrRows: await describeAttributes(next?.attr_list ?? []),
      appearanceId: (await this.wearsLookOf(type)) ? 0 : stageLook,
    };
  }

  private buildCostRows(next: WingRow | undefined): WingCostRow[] {
    // The price stands on the row to be reached, so at the highest level the list is empty. Pairs
    // without an item or with a cost of 0 or less are dropped.
    return (next?.deduct_reward ?? [])
      .filter(([itemId, cost]) => itemId && cost > 0)
      .map(([itemId, cost]) => {
        const have = this.player.getItemAmount(itemId);
        // An exact amount suffices: 100 of 100 is enough, 37 of 100 is not.
        return { itemId, have, cost, isEnough: have >= cost };
      });
  }

  private async wearsLookOf(type: WingTab): Promise<boolean> {
    const looks = await Context.requireService(TableReaderService).readById("base_equip_appearance");
    const worn = this.player.playerModel?.equipAppearanceWearIds ?? [];
    // The position is checked as well as the tab, because the worn ids are not limited to wings.
    // An id without a row matches nothing.
    return worn.some((id) => looks[id]?.position === WING_APPEARANCE_POSITION && looks[id].tab === type);
  }
}
