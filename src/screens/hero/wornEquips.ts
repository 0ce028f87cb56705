import type { IPlayerPrefModel } from "#data";
import { longToNumber, type t_equip } from "#protocol";

/** The worn pieces by position. A slot whose piece is missing from the bag counts as empty. */
export function wornEquips({ equip_list, equipList }: IPlayerPrefModel): Map<number, t_equip> {
  const wornIds = new Map(equip_list.map(({ pos = 0, id }) => [pos, longToNumber(id)]));
  const positions = new Map(Array.from(wornIds, ([pos, id]) => [id, pos]));
  const worn = new Map<number, t_equip>();
  for (const equip of equipList) {
    const pos = positions.get(longToNumber(equip.id));
    if (pos && equip.base_id) worn.set(pos, equip);
  }
  return worn;
}

/** 1 when `equip` is stronger than the worn piece, -1 when it is weaker, else 0. */
export const comparePower = (equip: t_equip | undefined, worn: t_equip | undefined): number =>
  Math.sign((equip?.fight ?? 0) - (worn?.fight ?? 0));
