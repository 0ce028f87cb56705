/** When a rune effect acts. */
export enum RuneTrigger {
  /** Once, in its unit's first frame. */
  BattleStart = 1,
  /** When a skill of its group is executed, or lands a hit. */
  Skill = 2,
  /** When a skill of its group lands a hit. */
  Hit = 4,
}

/** `effect_data` of a rune special entry: which keys it has depends on its `type`. */
export type RuneEffectData = Record<string, unknown>;

export interface RuneBuffConfig {
  id: number;
  buffKind: number;
  buffType: number;
  attrId: number;
}

/** A rune special entry at the level at which a unit has it. */
export interface RuneSpecialEffect {
  /** The attribute that stands for the entry. */
  attributeId: number;
  /** The entry's id, and the key of its cooldown. */
  specialId: number;
  level: number;
  /** The level, capped by the entry's limit. */
  effectiveLevel: number;
  triggerType: number;
  skillGroupId: number;
  /** A copy with the growth of all levels applied. */
  effectData: RuneEffectData;
  chanceDenominator: number;
  buffConfig: RuneBuffConfig | null;
}

/** A deep copy. Table data is plain JSON, and mini-game runtimes lack `structuredClone`. */
export const copyEffectData = (data: RuneEffectData): RuneEffectData => JSON.parse(JSON.stringify(data));
