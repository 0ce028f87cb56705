/*
 * Collects what the page of one part shows and sends its two one-key requests. These act on the
 * part of the last refresh and change nothing locally; before a first refresh they just show their
 * toast.
 */
import { PlayerPrefService } from "#data";
import { Context, ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";
import { compareGemBagItem, type GemItemData } from "../../GemItemData";
import { freeGems } from "../../ownedGems";
import { describePart, type GemPart, readInlayTables } from "../gemParts";

export interface GemInlayPageData extends GemPart {
  /** Every free gem: any kind fits any part. */
  bagList: GemItemData[];
}

export class GemInlayModel extends ModelBase {
  /** Null until the first refresh. */
  pageData: GemInlayPageData | null = null;

  private readonly tablesRead = readInlayTables();

  /** @param posType 0 for the first part */
  async refreshData(posType: number): Promise<void> {
    const tables = await this.tablesRead;
    const player = Context.requireService(PlayerPrefService).playerModel;
    if (!player) return;
    // The sockets are sorted, so 0 falls back to the lowest part number. The page data carries the
    // part actually chosen, from which the view learns it.
    const part = describePart(player, tables, posType || (tables.sockets[0]?.pos_type ?? 0));
    this.pageData = { ...part, bagList: freeGems(player, tables.gems).sort(compareGemBagItem) };
  }

  /** Needs no empty socket: the server also replaces weaker gems. */
  oneKeyInlay(): void {
    const page = this.pageData;
    // An empty bag and a page not yet loaded both end in the toast.
    if (page?.bagList.length) NetUtil.send(c2s_proto_id.c2s_one_click_inlay_gem, { pos_type: page.posType });
    else this.showToast("没有可镶嵌的宝石");
  }

  oneKeyTakeOff(): void {
    const page = this.pageData;
    // One open socket with a gem is enough; a gem in a locked socket doesn't count.
    if (page?.slots.some(({ unlocked, gemBaseId }) => unlocked && gemBaseId)) {
      NetUtil.send(c2s_proto_id.c2s_one_click_take_off_gem, { pos_type: page.posType });
    } else this.showToast("当前装备没有可卸下的宝石");
  }
}
