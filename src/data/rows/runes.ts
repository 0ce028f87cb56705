import type { AttributePair, IconColumns, RewardPair, Span } from "./shared";

/** `base_rune`: a kind of rune. */
export interface RuneRow extends IconColumns {
  id: number;
  lv: number;
  /** 1 fragment, 2 complete. */
  rune_form: number;
  type: number;
  /** Bloodline 1 to 3. */
  bond_type: number;
  break_reward: RewardPair[];
  /** Per level. */
  attr_list: AttributePair[];
}

/** `base_rune_bond`: a bonus of a bloodline. */
export interface RuneBondRow {
  id: number;
  type: number;
  /** The last one counts. */
  special_base_ids: number[];
  desc: string;
  /** Summed rune level that activates it. */
  num: number;
}

/** `base_rune_rare_entry`: a rare affix of runes and equipment. */
export interface RuneRareEntryRow {
  id: number;
  attr_id: number;
  /** Value at quality 1. */
  range: Span;
  /** 1: never drawn. The row stays for the saves that name it. */
  retired?: number;
}

/** `base_rune_slot` */
export interface RuneSlotRow {
  id: number;
  desc: string;
  pos: [x: number, y: number];
  unlock_type: number;
  args: number[];
}

/** `base_rune_slot_strengthen`: a level of a slot. */
export interface RuneSlotStrengthenRow {
  id: number;
  slot_id: number;
  lv: number;
  rate: number;
  cli_prob: number;
  prob: number;
  /** The price of the next step; -1 when there is none. */
  deduct_reward: RewardPair | -1;
}

/** `base_rune_special_entry`: a rune effect in battle. */
export interface RuneSpecialEntryRow {
  id: number;
  /** 1 once at the start, 2 when a skill of the group is used or hits, 4 when it hits. */
  trigger_type: number;
  skill_id?: number;
  /** Highest level; 0 for none. */
  limit: number;
  effect_data: { type: string; [key: string]: string | number };
  /** What each level above 1 adds to the number of the same name. */
  growth_data: Record<string, number>;
  desc: string;
}
