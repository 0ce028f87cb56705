import type { AttributePair, IconColumns, QualityIconColumns, RewardPair } from "./shared";

/** `base_resource`: a currency. */
export interface ResourceRow extends QualityIconColumns {
  id: number;
}

/** `base_item`: a thing in the bag. */
export interface ItemRow extends QualityIconColumns {
  id: number;
  args?: Record<string, number>;
}

/** `base_equip`: a kind of equipment; level, quality and attributes belong to the single piece. */
export interface EquipRow extends IconColumns {
  id: number;
  position: number;
  appearance_id?: number;
  /** First stage that drops it. */
  stage_id: number;
  attr_list: AttributePair[];
}

/** `base_equip_quality` */
export interface EquipQualityRow {
  id: number;
  /** The frame behind an icon. */
  bg: string;
  quality_color: [red: number, green: number, blue: number, alpha: number];
  /** The glow behind a drop. */
  effect?: string;
  attr_rate: number;
  break_reward: RewardPair[];
}

/** `base_equip_appearance`: a look of one body part or of the wings (`position` 7). */
export interface AppearanceRow extends QualityIconColumns {
  id: number;
  position: number;
  sort: number;
  unlock_tip: string;
  /** One pair, or nothing for wings. */
  reward: RewardPair | [];
  /** Wings only: 1 angel, 2 devil. */
  tab?: number;
  /** In the order of the position's slots. */
  spine_attachments: string[];
}

/** `base_equip_appearance_suit`: a set of looks. */
export interface AppearanceSuitRow extends QualityIconColumns {
  id: number;
  sort: number;
  unlock_tip: string;
  appearance_ids: number[];
  attr_list: AttributePair[];
}
