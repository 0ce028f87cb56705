import type { SkillBuffRecord, SkillEffectRecord } from "#data";

export enum SkillType {
  MELEE = 1,
  PROJECTILE = 2,
  ACTIVE = 3,
  PASSIVE = 4,
  BUFF = 5,
}

/** Only `SINGLE` changes behaviour: such a basic attack strikes its target and nobody else. */
export enum TargetType {
  SINGLE = 1,
  CIRCLE = 2,
  SECTOR = 3,
  RECT = 4,
  SELF = 5,
}

/** What sets a skill off. */
export enum SkillTrigger {
  Basic = 0,
  Active = 1,
  /** After `triggerParam` basic hits of its unit. */
  AttackCount = 2,
  /** After `triggerParam` hits taken. */
  HurtCount = 3,
  OnAttack = 4,
  /** Once, when its unit enters the battle. */
  Permanent = 5,
}

/** A row of `base_skill` as the battle reads it: times in seconds, factors as ratios. */
export class SkillData {
  id = 0;
  icon = "";
  sound = "";
  /** The group that the levels of one skill share. */
  skillId = 0;
  triggerType = SkillTrigger.Basic;
  triggerParam = 0;
  skillType = SkillType.MELEE;
  targetType = TargetType.SINGLE;
  baseDamage = 0;
  cooldown = 0;
  /** By hit index; the last factor stands for all later hits. */
  damageMultiplier: readonly number[] = [1];
  range = 0;
  effectPrefab = "";
  /** 0 at the target, 1 at the caster. */
  effectSpawn: 0 | 1 = 0;
  knockbackForce = 0;
  stunSecond = 0;
  actionName = "";
  actionNames: readonly string[] = [];
  bulletSpeed = 0;
  /** Slow-motion scale in ten-thousandths, then its length in milliseconds. */
  hitStopArgs: readonly number[] = [];
  /** The table's own records. */
  effectData: readonly Readonly<SkillEffectRecord>[] = [];
  buffData: readonly Readonly<SkillBuffRecord>[] = [];
}
