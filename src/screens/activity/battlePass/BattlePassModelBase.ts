import { PlayerPrefService, TableReaderService } from "#data";
import { Context, ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";

export interface BattlePassLvUpdate {
  lv?: number;
  exp?: number;
  /** Experience gained. */
  expDelta?: number;
}

/** The player state does not hold the season pass: the header and each page ask for it and keep their own copy. */
export abstract class BattlePassModelBase extends ModelBase {
  protected readonly player = Context.requireService(PlayerPrefService);
  protected readonly tables = Context.requireService(TableReaderService);

  /** All adverts that the player has ever watched. */
  get adTimes(): number {
    return this.player.getSysAdTotalTimes();
  }

  requestInfo(): void {
    NetUtil.send(c2s_proto_id.c2s_battle_pass_info, {});
  }
}
