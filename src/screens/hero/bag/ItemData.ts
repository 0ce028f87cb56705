import type { t_equip } from "#protocol";

/** A cell of the bag, or a worn piece. */
export interface ItemData {
  /** 0 for a filler cell. */
  base_id: number;
  id?: t_equip["id"];
  isEmpty?: boolean;
  equip?: t_equip;
  quality?: number;
  /** 1 stronger than the piece worn at its position, -1 weaker. */
  powerCompare?: number;
  onClickDetail?: (data: ItemData) => void;
}

export const itemDataOf = (equip: t_equip, powerCompare?: number): ItemData => ({
  base_id: equip.base_id ?? 0,
  id: equip.id,
  equip,
  quality: equip.quality,
  powerCompare,
});
