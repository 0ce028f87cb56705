/** An attribute id and its value. */
export type AttributePair = [id: number, value: number];

/** A reward id (its range names the table) and the amount. */
export type RewardPair = [id: number, amount: number];

/** First and last value, both included. */
export type Span = [first: number, last: number];

/** What the common item icon reads of a row. */
export interface IconColumns {
  name: string;
  icon: string;
}

/** Icon columns of things whose quality belongs to the kind and not to the single piece. */
export interface QualityIconColumns extends IconColumns {
  /** Row of `base_equip_quality`. */
  quality: number;
}
