import type { SkillEffectRecord } from "#data";
import { type Entity, registerRecord } from "#ecs";
import type { SkillData } from "../SkillData";
import { Cooldowns } from "./Cooldowns";

export class SkillBookComponent {
  /** 0: none. It need not be in `skillIds`: a clone knows nothing else. */
  basicSkillId = 0;
  readonly skillIds: number[] = [];

  /** Keeps the ids above 0. `basicSkillId` is taken only when it is one of them. */
  setSkills(skillIds: readonly unknown[] | null | undefined, basicSkillId = 0): void {
    const kept = (skillIds ?? []).map(Number).filter((id) => id > 0);
    this.skillIds.splice(0, this.skillIds.length, ...kept);
    this.basicSkillId = kept.includes(basicSkillId) ? basicSkillId : 0;
  }
}

export type CastSlot = "basic" | "active" | "passive";
export type CastSource = "auto" | "input" | "trigger";

/** At most one wish to cast; a newer one replaces it. */
export class CastIntentComponent {
  hasIntent = false;
  /** In the basic slot, 0 means the unit's basic attack. */
  skillId = 0;
  slot: CastSlot = "basic";
  /** 0: the unit's current target. */
  targetEntityId = 0;
  source: CastSource = "auto";

  requestBasic(skillId: number, targetEntityId: number, source: CastSource): void {
    this.request("basic", skillId, targetEntityId, source);
  }

  requestActive(skillId: number, targetEntityId: number, source: CastSource): void {
    this.request("active", skillId, targetEntityId, source);
  }

  requestPassive(skillId: number, targetEntityId: number, source: CastSource): void {
    this.request("passive", skillId, targetEntityId, source);
  }

  clear(): void {
    this.request("basic", 0, 0, "auto");
    this.hasIntent = false;
  }

  private request(slot: CastSlot, skillId: number, targetEntityId: number, source: CastSource): void {
    this.hasIntent = true;
    this.slot = slot;
    this.skillId = skillId;
    this.targetEntityId = targetEntityId;
    this.source = source;
  }
}

/** The unit's current cast and its cooldowns. */
export class CastStateComponent {
  phase: "Idle" | "Casting" = "Idle";
  skillId = 0;
  /** The skeleton animation of this cast. */
  actionName = "";
  slot: CastSlot = "basic";
  targetEntityId = 0;
  /** Until the basic attack may start again. */
  cooldownLeftSec = 0;
  /** Until the cast ends by itself. */
  phaseTimeLeftSec = 0;
  /** The impact has happened, so the end of the cast must not repeat it. */
  effectTriggered = false;
  /** The cooldowns of active and passive skills; that of the basic attack is `cooldownLeftSec`. */
  readonly skillCooldowns = new Cooldowns();

  /** Forgets the cast. Cooldowns keep running. */
  resetToIdle(): void {
    this.phase = "Idle";
    this.skillId = 0;
    this.actionName = "";
    this.slot = "basic";
    this.targetEntityId = 0;
    this.phaseTimeLeftSec = 0;
    this.effectTriggered = false;
  }
}

/** How a unit chooses active skills by itself. */
export class AutoSkillCastComponent {
  enabled = true;
  /** Chooses only while the player's automatic battle setting is on. */
  requireAutoBattleEnabled = false;
  decisionIntervalSec = 0.3;
  decisionTimerSec = 0;
  /** An area skill needs this many targets, or a boss. */
  minAoeEnemyCount = 2;
  /** At or below this ratio of health, heals and defensive buffs are favoured. */
  lowHpThreshold = 0.45;
}

/** Hit counters and cooldowns of a unit's passive skills. Skill ids of 0 or less are never stored. */
export class PassiveSkillStateComponent {
  readonly counters = new Map<number, number>();
  /** Permanent passives that have taken effect. */
  readonly appliedSkillIds = new Set<number>();
  readonly cooldowns = new Cooldowns();
  readonly cooldownInitializedSkillIds = new Set<number>();

  tickCooldowns(dt: number): void {
    this.cooldowns.tick(dt);
  }

  ensureCooldownInitialized(skillId: number): void {
    if (skillId > 0) this.cooldownInitializedSkillIds.add(skillId);
  }

  startCooldown(skillId: number, cooldownSec: number): void {
    this.ensureCooldownInitialized(skillId);
    if (skillId > 0) this.cooldowns.set(skillId, cooldownSec);
  }

  isCooldownReady(skillId: number): boolean {
    return !this.cooldowns.has(skillId);
  }

  getCooldownLeft(skillId: number): number {
    return this.cooldowns.get(skillId);
  }

  /** Counts one hit and tells whether the counter is full. A full counter stays full. */
  advanceCounter(skillId: number, triggerParam: number): boolean {
    if (skillId <= 0 || triggerParam <= 0) return false;
    this.counters.set(skillId, Math.min(triggerParam, (this.counters.get(skillId) ?? 0) + 1));
    return this.isCounterReady(skillId, triggerParam);
  }

  resetCounter(skillId: number): void {
    if (skillId > 0) this.counters.set(skillId, 0);
  }

  isCounterReady(skillId: number, triggerParam: number): boolean {
    return triggerParam > 0 && (this.counters.get(skillId) ?? 0) >= triggerParam;
  }

  hasApplied(skillId: number): boolean {
    return this.appliedSkillIds.has(skillId);
  }

  markApplied(skillId: number): void {
    if (skillId > 0) this.appliedSkillIds.add(skillId);
  }

  clear(): void {
    this.counters.clear();
    this.appliedSkillIds.clear();
    this.cooldowns.clear();
    this.cooldownInitializedSkillIds.clear();
  }
}

/** The logic of an effect entity that stands or flies on the map and hits what it touches. */
export class SkillEffectComponent {
  /** 0: the effect hits nothing. */
  casterId = 0;
  /** A cache of `casterId`. */
  casterEntity: Entity | null = null;
  skillData: SkillData | null = null;
  facingX = 1;
  lifeTimeLeft = 3;
  /** The prefab path under which the node returns to its pool; empty: the node is destroyed. */
  poolKey = "";
  /** When above 0, hits use this in place of the caster's attack at that moment. */
  attackPowerSnapshot = 0;
  /** Null for the effect of a basic attack. */
  effectConfig: Readonly<SkillEffectRecord> | null = null;
  /** The only unit that a single-target effect may hit; 0: any. */
  targetEntityId = 0;
  collisionMode: "all" | "single_target" = "all";
  movementType: "static" | "projectile" = "static";
  speed = 0;
  hitDetectionEnabled = true;
  hitDelayLeftSec = 0;
  /** Each unit is hit at most once. */
  hitOnce = true;
  destroyOnHit = false;
  destroyOnAnimationFinished = false;
  readonly hitSet = new Set<number>();
}

registerRecord("SkillBook", SkillBookComponent);
registerRecord("CastIntent", CastIntentComponent);
registerRecord("CastState", CastStateComponent);
registerRecord("AutoSkillCast", AutoSkillCastComponent);
registerRecord("PassiveSkillState", PassiveSkillStateComponent);
registerRecord("SkillEffect", SkillEffectComponent);
