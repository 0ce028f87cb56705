import { type HeroUpgradeKind, PlayerPrefService, resolveHeroUpgradeConfig, TableReaderService } from "#data";
import type { AttributePair } from "#data/rows/shared";
import { Context, ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";

const TAG = "UpLvModel";

/** Which of the hero's two levels the popup raises. */
export enum UpLvViewType {
  UpLv = 0,
  SacrificeUp = 1,
}

/** How the larger grant is had: `type` of the table's rows. */
export enum GetType {
  /** The row offers no larger grant. */
  Defualt = 1,
  AD = 2,
  Share = 3,
}

/** Which grant the server is asked for. */
export enum UpgradeStep {
  Plain = 1,
  Enhanced = 2,
}

export interface AttributeGrant {
  attrId: number;
  value: number;
}

interface UpgradePreview {
  /** The level to reach. */
  lv: string;
  btnLabel1: string;
  btnLabel2: string;
  getType: GetType;
  attrList: AttributeGrant[];
  moreAttrList: AttributeGrant[];
}

const NO_PREVIEW: UpgradePreview = {
  lv: "",
  btnLabel1: "",
  btnLabel2: "",
  getType: GetType.Defualt,
  attrList: [],
  moreAttrList: [],
};

/** What the next level grants, and the two requests for it. The server knows the price. */
export class UpLvModel extends ModelBase {
  previewData: UpgradePreview = NO_PREVIEW;

  async loadPreview(viewType: UpLvViewType): Promise<void> {
    const player = Context.requireService(PlayerPrefService).playerModel;
    if (!player) {
      this.previewData = NO_PREVIEW;
      return;
    }
    const isLevel = viewType === UpLvViewType.UpLv;
    const row = isLevel ? await this.rowOf("level", player.lv) : await this.rowOf("sacrifice", player.sacrifice_lv);
    this.previewData = {
      lv: isLevel ? `${player.lv + 1}级` : "",
      btnLabel1: isLevel ? "升级" : "一次祝福",
      btnLabel2: isLevel ? "觉醒升级" : "大量祝福",
      getType: row?.type ?? GetType.Defualt,
      attrList: grantsOf(row?.attr_list),
      moreAttrList: grantsOf(row?.more_attr_list),
    };
  }

  onUpLv(type: UpgradeStep): void {
    NetUtil.send(c2s_proto_id.c2s_player_lv_up, { type });
  }

  onUpSacrificeLv(type: UpgradeStep): void {
    NetUtil.send(c2s_proto_id.c2s_player_sacrifice_up, { type });
  }

  private async rowOf(kind: HeroUpgradeKind, lv: number) {
    return (await resolveHeroUpgradeConfig(Context.requireService(TableReaderService), kind, lv, TAG)).config;
  }
}

const grantsOf = (pairs: AttributePair[] = []): AttributeGrant[] => pairs.map(([attrId, value]) => ({ attrId, value }));
