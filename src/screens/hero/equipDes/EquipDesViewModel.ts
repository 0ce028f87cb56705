/*
 * Turns an opened item into the data for one or two popup pages. `buildPages` decides from the
 * player's state which pages exist and what their buttons say, while `describe` gathers name,
 * colour, score and attribute lines for a single piece. Table reads and colours are asynchronous,
 * so a caller that may ask twice has to drop the older answer.
 */
import { type AttributeLine, describeAttributes, UICommonService } from "#data";
import type { Color } from "#engine";
import { BindModel, Context, NumberUnitConverter, ViewModelBase } from "#framework";
import type { t_equip } from "#protocol";
import type { ItemData } from "../bag/ItemData";
import { comparePower } from "../wornEquips";
import { EquipDesModel } from "./EquipDesModel";

/** One page of the popup. */
export interface EquipPageData {
  baseId: number;
  /** Absent when the player no longer has the piece. */
  equip?: t_equip;
  name: string;
  color: Color | null;
  powerText: string;
  /** Against the piece on the other page. */
  powerCompare?: number;
  baseAttrs: AttributeLine[];
  affixes: AttributeLine[];
  /** Without one the button is hidden. */
  buttonText?: string;
}

export interface EquipPages {
  worn?: EquipPageData;
  selected?: EquipPageData;
}

@BindModel(EquipDesModel)
export class EquipDesViewModel extends ViewModelBase<EquipDesModel> {
  /** The opened piece, and beside it the one that it would replace. */
  async buildPages({ base_id, id }: ItemData): Promise<EquipPages> {
    const { model } = this;
    // A missing table row gives position 0.
    const position = (await model.readEquipCfg(base_id))?.position ?? 0;
    // These three lookups run together with no wait between them, so they describe the same moment
    // of the player's state.
    const equip = model.findEquipById(id);
    const rival = model.findEquippedByPosition(position);
    const isWorn = model.isEquipped(id);

    const opened = await this.describe(base_id, equip);
    // A worn piece is shown alone, since comparing it with its own position would compare it with
    // itself.
    if (isWorn) return { worn: { ...opened, buttonText: "卸下" } };
    if (!rival) return { selected: { ...opened, buttonText: "装备" } };
    return {
      worn: await this.describe(rival.base_id ?? 0, rival),
      selected: { ...opened, buttonText: "替换", powerCompare: comparePower(equip, rival) },
    };
  }

  private async describe(baseId: number, equip: t_equip | undefined): Promise<EquipPageData> {
    const common = Context.requireService(UICommonService);
    // Without a piece the page still gets a name and icon id from `baseId`, with a score of 0 and
    // empty lists.
    const { fight = 0, quality, base_attr_list = [], rand_attr_list = [] } = equip ?? {};
    // Affixes are described one at a time because each has its own quality colour, which is put on
    // all lines it yields. `Promise.all` keeps their order, whichever finishes first.
    const affixes = rand_attr_list.map(async (affix) => {
      const color = await common.getQualityColor(affix.quality);
      return (await describeAttributes([[affix.id, affix.val]])).map((line) => ({ ...line, color }));
    });
    return {
      baseId,
      equip,
      affixes: (await Promise.all(affixes)).flat(),
      baseAttrs: await describeAttributes(base_attr_list.map(({ id, val }) => [id, val])),
      name: (await this.model.readEquipCfg(baseId))?.name ?? "",
      color: await common.getQualityColor(quality),
      powerText: NumberUnitConverter.formatGeneral(fight),
    };
  }
}
