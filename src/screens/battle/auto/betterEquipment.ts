/*
 * Finds upgrades among the pieces the player owns. The owned list is indexed by id; each worn
 * piece is taken out of that index and its fight becomes the mark for its slot. The remaining
 * pieces then compete slot by slot, each winner raising the mark. The player model is only read,
 * and nothing is put on here.
 */
import { PlayerPrefService, TableReaderService } from "#data";
import { Context } from "#framework";
import { longToNumber, type t_equip } from "#protocol";

/** For each slot the strongest unworn piece that beats the worn one, in slot order. Of equals the first stays. */
export async function getBetterEquipmentsByPosition(): Promise<t_equip[]> {
  const { equipList = [], equip_list = [] } = Context.requireService(PlayerPrefService).playerModel ?? {};
  const tables = Context.requireService(TableReaderService);
  const unworn = new Map(equipList.filter(({ id }) => id).map((piece) => [longToNumber(piece.id), piece]));

  const powerToBeat = new Map<number, number>();
  for (const { pos = 0, id } of equip_list) {
    if (!id) continue;
    // Has to come before the delete, because the worn piece's fight is read from the same map.
    powerToBeat.set(pos, unworn.get(longToNumber(id))?.fight ?? 0);
    unworn.delete(longToNumber(id));
  }

  const choices = new Map<number, t_equip>();
  for (const piece of unworn.values()) {
    const { base_id = 0, fight = 0 } = piece;
    const slot = (await tables.readOne("base_equip", "id", base_id))?.position ?? 0;
    // With 100 worn, pieces of 120, 150 and 150 raise the mark to 150, and the second 150 is
    // skipped. A piece without a table row gets slot 0 and drops out.
    if (slot <= 0 || fight <= (powerToBeat.get(slot) ?? 0)) continue;
    powerToBeat.set(slot, fight);
    choices.set(slot, piece);
  }
  return [...choices].sort((a, b) => a[0] - b[0]).map(([, piece]) => piece);
}
