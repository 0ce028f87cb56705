/*
 * Looks up equipment in the player's state and sends the wear and take-off requests. Nothing is
 * changed locally after a send. Both lookups and the worn test read the current player model on
 * every call and cope with its absence.
 */
import { PlayerPrefService, TableReaderService, WearAction } from "#data";
import { Context, ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, longEquals, type t_equip } from "#protocol";

/** Finds pieces in the player's state, and asks to wear them or take them off. */
export class EquipDesModel extends ModelBase {
  private get player() {
    return Context.requireService(PlayerPrefService).playerModel;
  }

  readEquipCfg(baseId: number) {
    return Context.requireService(TableReaderService).readOne("base_equip", "id", baseId);
  }

  findEquipById(equipId: t_equip["id"]): t_equip | undefined {
    // Ids go through `longEquals`, since comparing them with `===` would fail for equal ids held
    // in separate objects.
    return equipId && this.player?.equipList.find(({ id }) => longEquals(id, equipId));
  }

  /**
   * Two steps: `equip_list` maps a position to an id, and `equipList` holds the full piece for
   * that id. An empty position gives an undefined id and so no piece.
   */
  findEquippedByPosition(position: number): t_equip | undefined {
    return this.findEquipById(this.player?.equip_list.find(({ pos }) => pos === position)?.id);
  }

  isEquipped(equipId: t_equip["id"]): boolean {
    return equipId !== undefined && (this.player?.equip_list.some(({ id }) => longEquals(id, equipId)) ?? false);
  }

  sendWearEquip({ id }: t_equip): void {
    NetUtil.send(c2s_proto_id.c2s_wear_or_take_off_equip, { id, action_type: WearAction.Wear });
  }

  sendTakeOffEquip({ id }: t_equip): void {
    NetUtil.send(c2s_proto_id.c2s_wear_or_take_off_equip, { id, action_type: WearAction.TakeOff });
  }
}
