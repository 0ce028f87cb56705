import { clampBattleAttribute } from "#data";
import { registerRecord } from "#ecs";
import { longToNumber } from "#protocol";

abstract class Gauge {
  current = 0;
  /** 0: no cap. */
  max = 0;

  clampCurrent(): void {
    if (this.current < 0) this.current = 0;
    else if (this.max > 0 && this.current > this.max) this.current = this.max;
  }
}

export class HealthComponent extends Gauge {
  isAlive(): boolean {
    return this.current > 0;
  }
}

export class ManaComponent extends Gauge {}

export class AttackComponent {
  /** The attack before a skill's multiplier is applied. */
  attackPower = 0;
  /** 1000 is the normal speed. */
  attackSpeed = 0;
}

export class DefenseComponent {
  defense = 0;
  /** 0 to 1. */
  dodgeRate = 0;
  /** 0 to 1. */
  blockRate = 0;
}

export interface BattleAttribute {
  id: number;
  val: number;
}

/** An attribute as the server sends it (a 64-bit value) or as a table gives it (a number). */
export interface AttributeInput {
  readonly id?: number;
  readonly val?: unknown;
}

/** The unit's whole attribute list. Of an id listed twice, the first entry counts. */
export class BattleAttributesComponent {
  readonly values: BattleAttribute[] = [];
  /** By id: the part of the value that was added after the list was set. */
  private readonly gained = new Map<number, number>();

  setFromList(list: readonly AttributeInput[] | null | undefined): void {
    this.values.length = 0;
    this.gained.clear();
    for (const entry of list ?? []) {
      const id = longToNumber(entry.id);
      if (id > 0) this.values.push({ id, val: longToNumber(entry.val) });
    }
  }

  /** Hot. */
  getValue(attrId: number, fallback = 0): number {
    const entry = this.find(attrId);
    return entry ? entry.val : fallback;
  }

  /** Hot. What skills and runes have added since the unit entered the battle. */
  getGainedValue(attrId: number): number {
    return this.gained.get(attrId) ?? 0;
  }

  addValue(attrId: number, delta: number): void {
    if (!Number.isFinite(attrId) || attrId <= 0 || !Number.isFinite(delta) || delta === 0) return;
    this.gained.set(attrId, this.getGainedValue(attrId) + delta);
    const entry = this.find(attrId);
    if (entry) entry.val = clampBattleAttribute(attrId, entry.val + delta);
    else this.values.push({ id: attrId, val: clampBattleAttribute(attrId, delta) });
  }

  private find(attrId: number): BattleAttribute | null {
    const values = this.values;
    for (let i = 0; i < values.length; i++) if (values[i]!.id === attrId) return values[i]!;
    return null;
  }
}

export class DamageAdjustmentComponent {
  /** A plain factor on the damage that the unit deals. */
  adjustment = 1;
}

export class StatsComponent {
  strength = 0;
  agility = 0;
  intelligence = 0;
  stamina = 0;
}

export class CombatStateComponent {
  /** Seconds since the unit last dealt or took damage. */
  outOfCombatTimer = 0;
  outOfCombatThreshold = 5;
}

registerRecord("Health", HealthComponent);
registerRecord("Mana", ManaComponent);
registerRecord("Attack", AttackComponent);
registerRecord("Defense", DefenseComponent);
registerRecord("BattleAttributes", BattleAttributesComponent);
registerRecord("DamageAdjustment", DamageAdjustmentComponent);
registerRecord("Stats", StatsComponent);
registerRecord("CombatState", CombatStateComponent);
