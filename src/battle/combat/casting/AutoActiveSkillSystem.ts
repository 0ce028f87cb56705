/*
 * Decides which active skill a unit casts by itself, and leaves the casting to SkillCastSystem.
 * For each unit that may decide now, it gathers the living hostiles and a target, scores the ready
 * skills against them and writes the winner into the unit's CastIntentComponent. The cooldowns and
 * the busy state it reads are kept by SkillCastSystem, so a request is made only when that system
 * could take it up.
 */
import {
  AutoSkillCastComponent,
  BattleSystem,
  CastIntentComponent,
  CastStateComponent,
  EntityTags,
  isAlive,
  isPlayerSide,
  isUntargetableClone,
  SkillBookComponent,
  type SkillData,
  SkillTrigger,
  TargetComponent,
  TransformComponent,
} from "#battle/world";
import { GamePrefService } from "#data";
import { type Entity, ecsTime } from "#ecs";
import { Context } from "#framework";
import { SkillConfigManager } from "../config/SkillConfigManager";
import { getBodyEdgeDistanceSquared } from "../damage/bodyGeometry";
import { getAliveHostiles, getHostileTag } from "../effects/skillTargets";
import { assignTarget } from "./aiming";
import { isBusyWithSkill } from "./castState";
import { type DecisionContext, scoreActiveSkill } from "./scoreActiveSkill";

/**
 * Lower bound for the interval in a unit's settings: an interval of 0 still leaves 0.05 s between
 * decisions.
 */
const MIN_DECISION_INTERVAL_SEC = 0.05;

/** Lets units choose their active skills: a few times a second each asks to cast the ready skill that scores best. */
export class AutoActiveSkillSystem extends BattleSystem {
  /**
   * One buffer for all units, refilled by buildContext. A DecisionContext points to it, so it
   * holds good only until the next unit's context is built and must not be kept.
   */
  private readonly hostiles: Entity[] = [];

  constructor() {
    super([
      AutoSkillCastComponent,
      CastIntentComponent,
      CastStateComponent,
      SkillBookComponent,
      TargetComponent,
      TransformComponent,
    ]);
  }

  override process(entities: readonly Entity[]): void {
    // Without the service, auto battle counts as off, and only units that do not require it go on
    // deciding.
    const isAutoBattleOn = Context.getService(GamePrefService)?.gamePrefModel.isAutoBattleOn ?? false;
    for (let i = 0; i < entities.length; i++) {
      const unit = entities[i]!;
      if (!isAlive(unit) || !(isPlayerSide(unit) || unit.tag === EntityTags.ENEMY)) continue;
      const settings = unit.getComponent(AutoSkillCastComponent)!;
      if (settings.enabled && (isAutoBattleOn || !settings.requireAutoBattleEnabled)) this.updateUnit(unit, settings);
    }
  }

  private updateUnit(unit: Entity, settings: AutoSkillCastComponent): void {
    const intent = unit.getComponent(CastIntentComponent)!;
    // The lock drops any request, also one from the player's input. It returns before the
    // countdown, so the timer stands still while the arena is locked.
    if (this.battle.arenaActionLocked) {
      intent.clear();
      return;
    }
    settings.decisionTimerSec -= ecsTime.delta;
    if (settings.decisionTimerSec > 0) return;
    // Restarted before the checks below, so a unit that is busy or has nothing ready looks again
    // after a full interval, not on the next frame.
    settings.decisionTimerSec = Math.max(MIN_DECISION_INTERVAL_SEC, settings.decisionIntervalSec);
    // A clone holds the hero's whole skill list until its assembly is done.
    if (isUntargetableClone(unit) || isBusyWithSkill(unit.getComponent(CastStateComponent)!, intent)) return;
    if (!hasReadyActiveSkill(unit)) return;

    const context = this.buildContext(unit, settings);
    const skill = chooseSkill(context);
    if (!skill) return;
    // Without a target the id is 0: assignTarget then leaves the old target, and the request
    // carries no target of its own.
    const targetId = context.target?.id ?? 0;
    assignTarget(unit, targetId);
    intent.requestActive(skill.id, targetId, "auto");
  }

  private buildContext(unit: Entity, { minAoeEnemyCount, lowHpThreshold }: AutoSkillCastComponent): DecisionContext {
    const { hostiles } = this;
    const hostileTag = getHostileTag(unit);
    hostiles.length = 0;
    for (const hostile of getAliveHostiles(this.battle, hostileTag)) if (isAlive(hostile)) hostiles.push(hostile);
    const current = this.battle.findEntityById(unit.getComponent(TargetComponent)!.targetEntityId);
    // A living target of the hostile side is kept even when another opponent is nearer, so the
    // unit does not switch between decisions. The nearest one is sought only when there is no such
    // target.
    const target = isAlive(current) && current.tag === hostileTag ? current : findNearest(unit, hostiles);
    return { unit, target, hostiles, minAoeEnemyCount, lowHpThreshold };
  }
}

function readyActiveSkill(unit: Entity, skillId: number): SkillData | null {
  if (unit.getComponent(CastStateComponent)!.skillCooldowns.has(skillId)) return null;
  // A skill whose row is not available yet counts as not ready, and is asked for again at a later
  // decision.
  const skill = SkillConfigManager.instance.getOrPreload(skillId);
  return skill?.triggerType === SkillTrigger.Active ? skill : null;
}

/** Most monsters have none, and need not look around. */
function hasReadyActiveSkill(unit: Entity): boolean {
  const { skillIds } = unit.getComponent(SkillBookComponent)!;
  for (let i = 0; i < skillIds.length; i++) if (readyActiveSkill(unit, skillIds[i]!)) return true;
  return false;
}

/** The skill with the highest score; in a tie, the earlier one. */
function chooseSkill(context: DecisionContext): SkillData | null {
  let best: SkillData | null = null;
  // Starting at 0 bars skills that score nothing: if all score 0 the result is null, and the unit
  // makes no request instead of wasting a cooldown.
  let bestScore = 0;
  for (const skillId of context.unit.getComponent(SkillBookComponent)!.skillIds) {
    const skill = readyActiveSkill(context.unit, skillId);
    const score = skill ? scoreActiveSkill(skill, context) : 0;
    if (score <= bestScore) continue;
    best = skill;
    bestScore = score;
  }
  return best;
}

function findNearest(unit: Entity, others: readonly Entity[]): Entity | null {
  let nearest: Entity | null = null;
  let nearestDistance = Number.POSITIVE_INFINITY;
  for (const other of others) {
    // Squared distances rank the same as plain ones, so no root is needed. An empty list gives
    // null, and of two equally near the earlier stays.
    const distance = getBodyEdgeDistanceSquared(unit, other);
    if (distance >= nearestDistance) continue;
    nearest = other;
    nearestDistance = distance;
  }
  return nearest;
}
