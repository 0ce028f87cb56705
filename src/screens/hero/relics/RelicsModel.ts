import { PlayerPrefService, type RelicRow, TableReaderService } from "#data";
import { Context, ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, type t_relics } from "#protocol";

/** `activate_state`; any other value means locked. */
export enum RelicState {
  Activatable = 1,
  Activated = 2,
}

export interface RelicsItemData {
  cfg: RelicRow;
  /** Null until the player has found it. */
  relic: t_relics | null;
  onClickUnlock(data: RelicsItemData): void;
}

/** Every relic of the game, with the player's state of it. */
export class RelicsModel extends ModelBase {
  relicsDataList: RelicsItemData[] = [];

  async refreshRelicsList(): Promise<void> {
    const rows = await Context.requireService(TableReaderService).read("base_relics");
    const owned = new Map(Context.requireService(PlayerPrefService).relicsList.map((relic) => [relic.base_id, relic]));
    this.relicsDataList = rows.map((cfg) => ({
      cfg,
      relic: owned.get(cfg.id) ?? null,
      onClickUnlock: this.activateRelics,
    }));
  }

  /** -1 when none is activated. */
  getLastActivatedRelicsIndex(): number {
    return this.relicsDataList.findLastIndex(({ relic }) => relic?.activate_state === RelicState.Activated);
  }

  readonly activateRelics = ({ cfg, relic }: RelicsItemData): void => {
    if (relic?.activate_state !== RelicState.Activatable) return;
    NetUtil.send(c2s_proto_id.c2s_activate_relics, { base_id: cfg.id });
  };
}
