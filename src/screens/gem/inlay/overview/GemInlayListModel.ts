/*
 * Builds the rows of the inlay overview: the data of each part, plus its name, its set-effect line
 * and its lock text. Each refresh waits for the tables and then rebuilds the whole list from the
 * player's current data.
 */
import { getPosName, type IPlayerPrefModel, PlayerPrefService } from "#data";
import { Context, ModelBase } from "#framework";
import { describePart, type GemPart, type InlayTables, readInlayTables, socketRowsOf } from "../gemParts";

export interface GemInlayListPartData extends GemPart {
  posName: string;
  /** The set-effect line; empty while the part holds no gem. */
  attrText: string;
  /** None of its sockets is unlocked. */
  locked: boolean;
  lockText: string;
}

export class GemInlayListModel extends ModelBase {
  partList: GemInlayListPartData[] = [];

  /**
   * Started once with the model; later refreshes await the same promise instead of reading again.
   */
  private readonly tablesRead = readInlayTables();

  async refreshData(): Promise<void> {
    const tables = await this.tablesRead;
    // Fetched after the wait, so the list shows the player as of now. Without a player the old
    // list stays.
    const player = Context.requireService(PlayerPrefService).playerModel;
    if (player) this.partList = createPartList(player, tables);
  }
}

function createPartList(player: IPlayerPrefModel, tables: InlayTables): GemInlayListPartData[] {
  // The sockets are sorted by part and a Set keeps the order of insertion, so each part comes
  // once, in ascending order.
  return [...new Set(tables.sockets.map(({ pos_type }) => pos_type))].map((posType) => {
    const part = describePart(player, tables, posType);
    const hasGem = player.gemInlayList.some(({ pos_type, base_id }) => pos_type === posType && base_id);
    // The part opens with its earliest socket; a row without a limit counts as stage 0.
    const firstStage = Math.min(...socketRowsOf(tables, posType).map(({ stage_limit }) => stage_limit ?? 0));
    return {
      ...part,
      posName: getPosName(posType),
      attrText: hasGem ? createAttrText(part) : "",
      locked: !part.slots.some(({ unlocked }) => unlocked),
      lockText: `通关${firstStage}关后解锁`,
    };
  });
}

function createAttrText({ totalGemLv, effects }: GemPart): string {
  // The effects ascend, so the last active one is the highest: at level 13 with thresholds 5 and
  // 12 it is that of 12. Below 5 only the level is shown.
  const effect = effects.findLast(({ active }) => active)?.desc;
  return `宝石等级：Lv${totalGemLv}${effect ? `，${effect}` : ""}`;
}
