import { RATIO_SCALE } from "#data";
import { registerRecord, removeInOrder } from "#ecs";
import { v2 } from "#framework";
import { DeathSounds } from "./unit";

/** Any other value is an ordinary monster. */
export const MonsterType = { Boss: 1, Elite: 2 } as const;

const NO_REDUCTIONS = Object.freeze([]);

export class MonsterIdComponent extends DeathSounds {
  /** Row of `base_monster`. */
  monsterId = 0;
  /** The server's id of this very monster; 0 when it sent none. */
  serverMonsterId = 0;
  /** Row of `base_waves`. */
  waveId = 0;
  monsterType = 0;
  /** Players who have watched more adverts than a threshold take less damage from this monster. */
  damageReduc: readonly (readonly [adCountThreshold: number, reductionPer10000: number])[] = NO_REDUCTIONS;
}

export type MonsterAIState = "Idle" | "Chase" | "Attack";

export class MonsterAIComponent {
  enabled = true;
  state: MonsterAIState = "Idle";
  /** A dormant unit stands idle and is nobody's target. */
  dormant = false;
}

/** An attack factor that grows with each basic attack of the monster. */
export class MonsterAttackGrowthComponent {
  initialFactorPer10000 = 0;
  addPerAttackPer10000 = 0;
  maxFactorPer10000 = 0;
  attackCount = 0;

  setup(initial: number, addPerAttack: number, max: number): void {
    this.initialFactorPer10000 = Math.max(0, initial);
    this.addPerAttackPer10000 = Math.max(0, addPerAttack);
    this.maxFactorPer10000 = Math.max(0, max);
    this.attackCount = 0;
  }

  get canGrow(): boolean {
    return this.initialFactorPer10000 > 0 && this.addPerAttackPer10000 > 0 && this.maxFactorPer10000 > 0;
  }

  get currentFactorPer10000(): number {
    if (!this.canGrow) return RATIO_SCALE;
    return Math.min(this.initialFactorPer10000 + this.attackCount * this.addPerAttackPer10000, this.maxFactorPer10000);
  }

  calculateAttackPower(baseAttack: number): number {
    return (Math.max(0, baseAttack) * this.currentFactorPer10000) / RATIO_SCALE;
  }

  recordAttack(): void {
    if (this.canGrow) this.attackCount++;
  }
}

interface Hatred {
  readonly playerId: number;
  hatred: number;
}

/** Home ground and hatred of a monster. The monster AI drives only units that have this record. */
export class MonsterTerritoryComponent {
  spawnPointId = 0;
  readonly birthPos = v2();
  territoryRadius = 0;
  /** A unit with hatred is never culled. */
  hatred = 0;
  readonly hatredList: Hatred[] = [];
  aggroMax = 0;
  aggroDecay = 0;
  aggroGain = 0;
  healthRegenRate = 0;

  getHatred(playerId: number): number {
    return this.entryOf(playerId)?.hatred ?? 0;
  }

  /** A value of 0 or less forgets the player. */
  setHatred(playerId: number, hatred: number): void {
    const id = playerId | 0;
    if (id <= 0) return;
    const entry = this.entryOf(id);
    if (entry && hatred > 0) entry.hatred = hatred;
    else if (entry) removeInOrder(this.hatredList, entry);
    else if (hatred > 0) this.hatredList.push({ playerId: id, hatred });
  }

  clearHatredList(): void {
    this.hatredList.length = 0;
    this.hatred = 0;
  }

  /** The earliest of equals; 0 when nobody is hated. */
  pickTopHatredPlayerId(): number {
    let top: Hatred = { playerId: 0, hatred: 0 };
    for (const entry of this.hatredList) if (entry.hatred > top.hatred) top = entry;
    return top.playerId;
  }

  private entryOf(playerId: number): Hatred | undefined {
    return this.hatredList.find((entry) => entry.playerId === playerId);
  }
}

registerRecord("MonsterId", MonsterIdComponent);
registerRecord("MonsterAI", MonsterAIComponent);
registerRecord("MonsterAttackGrowth", MonsterAttackGrowthComponent);
registerRecord("MonsterTerritory", MonsterTerritoryComponent);
