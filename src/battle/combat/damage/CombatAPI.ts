import {
  CombatEvent,
  canReceiveHit,
  type DamageInfo,
  DamageType,
  HealthComponent,
  type IGameSceneFacade,
  MonsterIdComponent,
  type SkillData,
  SkillTrigger,
} from "#battle/world";
import { PlayerPrefService } from "#data";
import type { Entity } from "#ecs";
import { Context } from "#framework";
import {
  applyMonsterAdDamageReduction,
  calculateBattleDamage,
  type DamageInput,
  type DamageResult,
  selectMonsterAdDamageReduction,
  shouldTriggerComboHit,
  toFactor,
} from "./BattleDamageCalculator";
import * as body from "./bodyGeometry";
import * as attributes from "./unitAttributes";

export interface HitOptions {
  /** For damage that runes deal: it sets off no rune effect and is not reflected. Default false. */
  suppressRuneSpecial?: boolean;
  /** Default true. */
  allowCombo?: boolean;
}

/** One hit on its way. It outlives the events that it raises, so it cannot be shared. */
interface Hit {
  scene: IGameSceneFacade;
  attacker: Entity;
  target: Entity;
  skill: SkillData;
  formulaAttack: number;
  damageType: DamageType;
  hitIndex: number;
  options?: HitOptions;
}

// Shared by all hits: no event is raised between filling and reading them.
const attackerSnapshot = new attributes.ActorSnapshot();
const targetSnapshot = new attributes.ActorSnapshot();
const input: DamageInput = {
  mode: "pve",
  kind: "normal",
  formulaAttack: 0,
  attacker: attackerSnapshot,
  target: targetSnapshot,
};

/**
 * Computes and announces every hit of the battle; `DamageApplySystem` takes the health.
 * A hit runs to its end, with everything that it sets off, inside the call that starts it.
 */
export class CombatAPI {
  static readonly buildDamageActorSnapshot = attributes.buildDamageActorSnapshot;
  static readonly buildBattleAttributeSnapshot = attributes.buildBattleAttributeSnapshot;
  static readonly getEffectiveAttackPower = attributes.getEffectiveAttackPower;
  static readonly buildFormulaAttack = attributes.buildFormulaAttack;
  static readonly getAttackSpeedMultiplier = attributes.getAttackSpeedMultiplier;
  static readonly getAttackSpeed = attributes.getAttackSpeed;
  static readonly hasStatus = attributes.hasStatus;

  static readonly getFacingX = body.getFacingX;
  static readonly getBodyAabb = body.getBodyAabb;
  static readonly getBodyEdgeDistanceSquared = body.getBodyEdgeDistanceSquared;
  static readonly isBodyEdgeWithinRange = body.isBodyEdgeWithinRange;
  static readonly getBodyHalfWidth = body.getBodyHalfWidth;
  static readonly getBodyHeight = body.getBodyHeight;

  /** A hit at the skill's own multiplier. False when the target cannot be hit. */
  static applyHit(
    scene: IGameSceneFacade | null,
    attacker: Entity | null,
    target: Entity | null,
    skill: SkillData,
    hitIndex = 0,
  ): boolean {
    if (!scene || !attacker || !isHittable(target)) return false;
    const multiplier = skill.damageMultiplier[Math.min(hitIndex, skill.damageMultiplier.length - 1)];
    const formulaAttack = attributes.buildFormulaAttack(attacker, multiplier, skill.baseDamage);
    land({ scene, attacker, target, skill, formulaAttack, damageType: DamageType.PHYSICAL, hitIndex });
    return true;
  }

  /** A hit whose attack value the caller has worked out. False when the target cannot be hit. */
  static applyRawHit(
    scene: IGameSceneFacade | null,
    attacker: Entity | null,
    target: Entity | null,
    skill: SkillData,
    rawBeforeDef: number,
    damageType = DamageType.PHYSICAL,
    options?: HitOptions,
  ): boolean {
    if (!scene || !attacker || !isHittable(target)) return false;
    land({ scene, attacker, target, skill, formulaAttack: rawBeforeDef, damageType, hitIndex: 0, options });
    return true;
  }

  /** Hot. The one place where attack percentage gained in battle counts. */
  static computeFinalDamage(
    scene: IGameSceneFacade,
    attacker: Entity,
    target: Entity,
    formulaAttack: number,
    damageType: DamageType,
    skill: SkillData,
  ): DamageResult {
    input.mode = scene.arenaBattleActive ? "pvp" : "pve";
    input.kind = CombatAPI.isNormalAttackDamage(skill, damageType) ? "normal" : "skill";
    input.formulaAttack = formulaAttack * toFactor(attributes.getGainedAttackPercent(attacker));
    attributes.buildDamageActorSnapshot(attacker, attackerSnapshot);
    attributes.buildDamageActorSnapshot(target, targetSnapshot);
    return calculateBattleDamage(input);
  }

  static isNormalAttackDamage(skill: SkillData, damageType: DamageType): boolean {
    return skill.triggerType === SkillTrigger.Basic && damageType !== DamageType.DOT;
  }

  /** Some monsters strike softer the more adverts the player has watched. */
  static applyMonsterOutgoingDamageReduction(attacker: Entity, amount: number): number {
    const table = attacker.getComponent(MonsterIdComponent)?.damageReduc;
    if (!table?.length) return amount;
    const adverts = Context.getService(PlayerPrefService)?.getSysAdTotalTimes() ?? 0;
    const reduction = selectMonsterAdDamageReduction(adverts, table);
    return reduction > 0 ? applyMonsterAdDamageReduction(amount, reduction) : amount;
  }

  static buildDamageInfo(
    attacker: Entity,
    target: Entity,
    skill: SkillData,
    amountRaw: number,
    damageType: DamageType,
    facingX: number,
    isCrit: boolean,
    isLuckyHit = false,
    options?: HitOptions,
  ): DamageInfo {
    return {
      sourceId: attacker.id,
      targetId: target.id,
      amountRaw,
      damageType,
      isCrit,
      isLuckyHit,
      hitstunTime: damageType === DamageType.DOT ? 0 : skill.stunSecond,
      knockbackForce: skill.knockbackForce,
      facingX,
      skillId: skill.id,
      suppressRuneSpecial: options?.suppressRuneSpecial === true,
    };
  }
}

/** Alive, with health to lose, and no clone. */
export function isHittable(target: Entity | null): target is Entity {
  return target?.getComponent(HealthComponent)?.isAlive() === true && canReceiveHit(target);
}

/** Asks for a fixed amount of rune damage, which passes no formula and sets off no further rune effect. */
export function requestTrueDamage(
  scene: IGameSceneFacade,
  source: Entity,
  target: Entity,
  amountRaw: number,
  skillId: number,
): void {
  scene.events.emitSync(CombatEvent.DamageRequest, {
    sourceId: source.id,
    targetId: target.id,
    amountRaw,
    damageType: DamageType.TRUE,
    isCrit: false,
    isLuckyHit: false,
    hitstunTime: 0,
    knockbackForce: 0,
    facingX: 0,
    skillId,
    suppressRuneSpecial: true,
  });
}

function land(hit: Hit): void {
  const { scene, attacker, target, skill, hitIndex } = hit;
  const facingX = body.getFacingX(attacker, target);
  const request = rollDamage(hit, facingX);
  scene.events.emitSync(CombatEvent.Hit, { sourceId: attacker.id, targetId: target.id, skillId: skill.id, hitIndex });
  scene.events.emitSync(CombatEvent.DamageRequest, request);
  if (rollCombo(hit)) scene.events.emitSync(CombatEvent.DamageRequest, rollDamage(hit, facingX));
}

function rollDamage(hit: Hit, facingX: number): DamageInfo {
  const { scene, attacker, target, skill, formulaAttack, damageType, options } = hit;
  const result = CombatAPI.computeFinalDamage(scene, attacker, target, formulaAttack, damageType, skill);
  const amount = CombatAPI.applyMonsterOutgoingDamageReduction(attacker, result.amount);
  const { isCrit, isLuckyHit } = result;
  return CombatAPI.buildDamageInfo(attacker, target, skill, amount, damageType, facingX, isCrit, isLuckyHit, options);
}

function rollCombo({ attacker, target, skill, damageType, options }: Hit): boolean {
  if (options?.allowCombo === false || !CombatAPI.isNormalAttackDamage(skill, damageType)) return false;
  return isHittable(target) && shouldTriggerComboHit(attributes.buildDamageActorSnapshot(attacker, attackerSnapshot));
}
