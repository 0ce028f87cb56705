import { registerRecord } from "#ecs";

export enum StatusEffectType {
  DOT = 0,
  HOT = 1,
  STUN = 2,
  SLOW = 3,
  INVINCIBLE = 4,
  ATTACK_SPEED_PERCENT = 5,
  ATTACK_PERCENT = 6,
  BLOCK = 7,
  CRIT_RATE = 8,
  CRIT_DAMAGE = 9,
  ATTRIBUTE = 10,
}

export interface StatusEffectEntry {
  /** Row of `base_skill_buff`; a hit stun has the clock's time instead. Entries may share an id. */
  id: number;
  type: StatusEffectType;
  /** Seconds; may be infinite. */
  duration: number;
  /** The entry counts only while this is above 0. */
  timeLeft: number;
  /** `DOT`: ten-thousandths of the source's attack. `HOT`: health. `BLOCK`: strength. `ATTRIBUTE`: the change. */
  value: number;
  tickInterval: number;
  tickTimer: number;
  sourceId: number;
  /** The attribute that an effect of the type `ATTRIBUTE` changes. */
  attrId: number;
  /** The skill that the damage of an effect of the type `DOT` is credited to. */
  skillId: number;
}

/** The buffs and debuffs on a unit, in order of application. The queries are hot. */
export class StatusEffectComponent {
  readonly effects: StatusEffectEntry[] = [];

  /** Never merges with an earlier entry: repeated buffs stack. */
  addEffect(
    id: number,
    type: StatusEffectType,
    durationSec: number,
    value: number,
    sourceId: number,
    tickInterval = 1,
    attrId = 0,
    skillId = 0,
  ): void {
    const duration = Math.max(0, durationSec || 0);
    const tickTimer = tickInterval;
    this.effects.push({
      id,
      type,
      duration,
      timeLeft: duration,
      value,
      tickInterval,
      tickTimer,
      sourceId,
      attrId,
      skillId,
    });
  }

  hasEffectType(type: StatusEffectType): boolean {
    for (let i = 0; i < this.effects.length; i++) {
      const effect = this.effects[i]!;
      if (effect.type === type && effect.timeLeft > 0) return true;
    }
    return false;
  }

  hasEffectId(id: number): boolean {
    for (let i = 0; i < this.effects.length; i++) {
      const effect = this.effects[i]!;
      if (effect.id === id && effect.timeLeft > 0) return true;
    }
    return false;
  }

  getValueSum(type: StatusEffectType): number {
    return this.sum(type, null);
  }

  getAttributeValueSum(attrId: number): number {
    return this.sum(StatusEffectType.ATTRIBUTE, attrId);
  }

  private sum(type: StatusEffectType, attrId: number | null): number {
    let sum = 0;
    for (let i = 0; i < this.effects.length; i++) {
      const effect = this.effects[i]!;
      if (effect.type !== type || effect.timeLeft <= 0) continue;
      if (attrId === null || effect.attrId === attrId) sum += effect.value;
    }
    return sum;
  }
}

registerRecord("StatusEffect", StatusEffectComponent);
