import type { AttributePair, QualityIconColumns, Span } from "./shared";

/** `base_gem` */
export interface GemRow extends QualityIconColumns {
  id: number;
  type: number;
  lv: number;
  attr_list: AttributePair[];
}

/** `base_gem_inlay_effect`: a set effect of an equipment part. */
export interface GemInlayEffectRow {
  id: number;
  pos_type: number;
  quality: number;
  desc: string;
  /** Summed gem level; only the first number counts. */
  total_lv: Span;
  attr_list: AttributePair[];
  skill_list?: number[];
}

/** `base_gem_inlay_pos`: a gem socket. */
export interface GemInlayPosRow {
  id: number;
  pos_type: number;
  index: number;
  /** 1 by stage, 2 by advert. */
  unlock_type: number;
  stage_limit: number;
}

/** `base_gem_pool`: the chance of a gem level in a draw. */
export interface GemPoolRow {
  id: number;
  pool_lv: number;
  gem_lv: number;
  weight: number;
}

/** `base_gem_pool_lv` */
export interface GemPoolLevelRow {
  pool_lv: number;
  /** To the next level; 0 on the last. */
  exp: number;
}

/** `base_gem_shop`: a way to draw gems. */
export interface GemShopRow {
  id: number;
  type: number;
  /** Free uses a day; 0 for no limit. */
  buy_limit: number;
  /** Seconds between free draws. */
  cd: number;
  /** Diamonds. */
  cost: number;
  /** The experience that a draw adds to the level of the gem pool. */
  exp: number;
}
