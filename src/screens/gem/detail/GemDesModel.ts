/*
 * Reads the name and attributes of a gem, finds a free socket for it and sends the inlay and
 * removal requests. Sending does not wait for an answer.
 */
import { type AttributeLine, describeAttributes, PlayerPrefService, TableReaderService } from "#data";
import { Context, ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";

export interface GemDescription {
  name: string;
  attributes: AttributeLine[];
}

export class GemDesModel extends ModelBase {
  /** Blank for a gem without a row. */
  async describe(baseId: number): Promise<GemDescription> {
    const row = await Context.requireService(TableReaderService).readOne("base_gem", "id", baseId);
    // A missing row becomes an empty name and an empty attribute list, so the caller needs no null
    // check.
    return { name: row?.name ?? "", attributes: await describeAttributes(row?.attr_list ?? []) };
  }

  /** The part's lowest socket that is unlocked and empty. */
  getFirstEmptyInlayIndex(posType: number): number | undefined {
    const sockets = Context.requireService(PlayerPrefService).playerModel?.gemInlayList ?? [];
    // With sockets 3 and 1 free the result is 1; with none free it is undefined. Sockets without
    // an index are dropped, and the comparator is needed because the default sort compares numbers
    // as text.
    return sockets
      .filter(({ pos_type, unlock = 0, base_id }) => pos_type === posType && unlock > 0 && !base_id)
      .flatMap(({ index }) => index ?? [])
      .sort((a, b) => a - b)[0];
  }

  sendInlayGem(posType: number, index: number, baseId: number): void {
    NetUtil.send(c2s_proto_id.c2s_inlay_gem, { pos_type: posType, index, base_id: baseId });
  }

  sendTakeOffGem(posType: number, index: number): void {
    NetUtil.send(c2s_proto_id.c2s_take_off_gem, { pos_type: posType, index });
  }
}
