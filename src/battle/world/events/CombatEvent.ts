import { defineEvent } from "#ecs";

export enum DamageType {
  PHYSICAL = 0,
  MAGICAL = 1,
  /** A fixed amount that bypasses the formulas. */
  TRUE = 2,
  /** A tick of damage over time. */
  DOT = 3,
}

/** Who does something to whom. Either entity may be gone when the event is heard. */
export interface CombatPair {
  readonly sourceId: number;
  readonly targetId: number;
}

export interface DamageInfo extends CombatPair {
  /** In a request: the damage before shields. Afterwards: the health that was really removed. */
  readonly amountRaw: number;
  readonly damageType: DamageType;
  readonly isCrit: boolean;
  readonly isLuckyHit: boolean;
  /** Seconds. */
  readonly hitstunTime: number;
  /** How far the target is pushed along `facingX`. */
  readonly knockbackForce: number;
  /** 1, -1, or 0 for no direction. */
  readonly facingX: number;
  /** The skill's row, not its group. */
  readonly skillId: number;
  /** Damage made by a rune or a reflection: runes neither change it, nor reflect it, nor react to it. */
  readonly suppressRuneSpecial: boolean;
}

export interface SettledDamageInfo extends DamageInfo {
  readonly actualDamage: number;
}

/** A heal that has been applied. */
export interface HealInfo extends CombatPair {
  /** The health that was really restored. */
  readonly amountRaw: number;
  /** Absent for healing over time. */
  readonly skillId?: number;
}

export interface HitInfo extends CombatPair {
  readonly skillId: number;
  /** Within a skill of several hits. */
  readonly hitIndex: number;
}

export interface SkillExecutedInfo {
  readonly casterId: number;
  /** 0: none. */
  readonly targetId: number;
  readonly skillId: number;
  readonly skillGroupId: number;
}

/** The events of one hit. They all run inside the call that lands it, and may start further hits. */
export const CombatEvent = {
  Hit: defineEvent<HitInfo>("combat_hit"),
  DamageRequest: defineEvent<DamageInfo>("combat_damage_request"),
  Dodge: defineEvent<CombatPair>("combat_dodge"),
  DamageApplied: defineEvent<DamageInfo>("combat_damage"),
  Heal: defineEvent<HealInfo>("combat_heal"),
  Death: defineEvent<CombatPair>("combat_death"),
  /** Only after damage that the target survives. */
  RuneDamageSettled: defineEvent<SettledDamageInfo>("rune_special_damage_settled"),
  /** Before any effect of the skill. */
  SkillExecuted: defineEvent<SkillExecutedInfo>("combat_skill_executed"),
} as const;
