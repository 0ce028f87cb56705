/** One entry of a gem list, slot or icon: a stack from the bag, or a single inlaid gem. */
export interface GemItemData {
  base_id?: number;
  num?: number;
  isEquip?: boolean;
  /** The part and socket of an inlaid gem. */
  pos_type?: number;
  index?: number;
  /** 0 for a gem without a row. */
  lv?: number;
  onClickDetail?(data: GemItemData): void;
}

/** Inlaid gems first, then the higher level, then the higher id. */
export function compareGemBagItem(left: GemItemData, right: GemItemData): number {
  return (
    Number(right.isEquip ?? false) - Number(left.isEquip ?? false) ||
    (right.lv ?? 0) - (left.lv ?? 0) ||
    (right.base_id ?? 0) - (left.base_id ?? 0)
  );
}
