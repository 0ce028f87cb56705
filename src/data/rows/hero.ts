import type { AttributePair, IconColumns, QualityIconColumns, RewardPair } from "./shared";

/** `base_hero` */
export interface HeroRow {
  id: number;
  model_id?: string;
  model_size?: [width: number, height: number];
  skill_list: number[];
  sound1?: string;
  sound2?: string;
  /** At level 1. */
  init_attr: AttributePair[];
}

interface HeroUpgradeRow {
  lv: number;
  /** How the larger gain is had: 1 not at all, 2 advert, 3 share. */
  type: number;
  attr_list: AttributePair[];
  more_attr_list: AttributePair[];
}

/** `base_hero_lv_up`: the step from level `lv` to the next, paid in experience. */
export interface HeroLevelUpRow extends HeroUpgradeRow {
  cost_exp: number;
}

/** `base_hero_sacrifice_up`: the step from sacrifice level `lv` to the next, paid in essence. */
export interface HeroSacrificeUpRow extends HeroUpgradeRow {
  cost: number;
}

/** `base_talent`: a node of the talent tree. */
export interface TalentRow extends IconColumns {
  id: number;
  /** 1 points, 2 advert. */
  type: number;
  cost: number;
  /** One of these must be active. */
  pre_id: number[];
  pos: { PosX: number; PosY: number };
  /** 0 for none. */
  skill_id: number;
  reset?: number;
  attr_list?: AttributePair[];
}

/** `base_wing`: a level of a wing. */
export interface WingRow extends IconColumns {
  id: number;
  /** 1 angel, 2 devil. */
  type: number;
  /** Counted through all stages. */
  lv: number;
  stage_lv: number;
  next_id: number;
  attr_list: AttributePair[];
  /** The price of reaching this row. */
  deduct_reward: RewardPair[];
  appearance_id?: number;
}

/** `base_relics` */
export interface RelicRow extends QualityIconColumns {
  id: number;
  attr_list: AttributePair[];
}
