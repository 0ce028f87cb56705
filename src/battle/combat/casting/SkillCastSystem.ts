/*
 * Carries a cast from request to impact through two shared components: CastIntentComponent holds
 * what a unit is asked to do, CastStateComponent what it is doing. The per-frame update counts
 * timers down, closes or interrupts a running cast, and otherwise takes up the request. Animation
 * events come in between: key frames run the impact early and a completion closes the cast before
 * its timer does. Whichever comes first wins, because the impact is marked in the cast state. A
 * player's active skill also holds the battle's time stop, which each way of ending the cast has
 * to release.
 */
import {
  AttackComponent,
  BattleSystem,
  BattleTimeStop,
  CastIntentComponent,
  type CastSlot,
  CastStateComponent,
  EntityTags,
  isAlive,
  isStunned,
  isUnitSkillAnimation,
  type PassiveTriggerInfo,
  SceneEvent,
  SkillBookComponent,
  type SkillData,
  SkillTrigger,
  type SpineCompleteInfo,
  type SpineEventInfo,
  TargetComponent,
  TransformComponent,
} from "#battle/world";
import { type Entity, ecsTime } from "#ecs";
import { SkillConfigManager } from "../config/SkillConfigManager";
import { hasEffect, isOffensive } from "../config/skillTraits";
import { CombatAPI } from "../damage/CombatAPI";
import { executeBasicSkillImpact, executeSkillEffects } from "../effects/executeSkillEffects";
import { assignTarget, faceTarget, stopNavigation } from "./aiming";
import {
  clearInterruptedAction,
  forceReplay,
  getCastDuration,
  playCastAction,
  restoreNormalSpeed,
  resumeLocomotion,
} from "./castAnimation";
import { canAct, isBusyWithSkill, isSkillRequested } from "./castState";
import { playSkillSound } from "./playSkillSound";

/** At this attack speed a unit attacks once a second and its animation plays as it was made. */
const NORMAL_ATTACK_SPEED = 1000;
const FIRST_KEY_FRAME = "event1";
const SECOND_KEY_FRAME = "event2";
const TIME_STOP_REASON = "player_active_skill";

/**
 * Turns each unit's one cast request into a cast that is timed by its animation. The impact runs once: at the first
 * key frame, else when the cast closes. Casts start only in `process`; events do no more than write the request.
 */
export class SkillCastSystem extends BattleSystem {
  private readonly skills = SkillConfigManager.instance;
  /** By unit and skill id: the index of the action name that comes next. */
  private readonly actionNameCursors = new WeakMap<Entity, Map<number, number>>();

  constructor() {
    super([AttackComponent, CastIntentComponent, CastStateComponent, SkillBookComponent, TransformComponent]);
  }

  override onInitialize(): void {
    this.listen(SceneEvent.SpineEvent, this.onSpineEvent);
    this.listen(SceneEvent.SpineComplete, this.onSpineComplete);
    this.listen(SceneEvent.PassiveTrigger, this.onPassiveSkillTrigger);
  }

  override process(entities: readonly Entity[]): void {
    for (let i = 0; i < entities.length; i++) {
      const unit = entities[i]!;
      // A paused unit is skipped entirely: its cast timer, cooldowns and request stay as they are
      // until time moves on.
      if (isAlive(unit) && !BattleTimeStop.shouldPauseEntity(unit)) this.updateUnit(unit);
    }
  }

  /** Closes the unit's cast, running its impact if that is still due. False when `animation` is not the cast's. */
  finishCast(unit: Entity, animation: string, source: "timer" | "complete"): boolean {
    const cast = unit.getComponent(CastStateComponent);
    if (!cast || !this.isCurrentCastAnimation(cast, animation)) return false;
    // Read before the impact, which may destroy the unit; its cast state could then already serve
    // another unit.
    const endsTimeStop = cast.slot === "active";
    const skill = this.skills.getSkillDataSync(cast.skillId);
    if (skill) this.runImpact(unit, cast, skill);
    // Has to come before the check for a destroyed unit, or a caster killed by its own impact
    // would leave the battle stopped.
    if (endsTimeStop) BattleTimeStop.end(unit);
    // The impact may have killed the caster, by a reflection, or ended the scene.
    if (unit.isDestroyed) return true;
    cast.resetToIdle();
    // A caster that died in its impact but still exists keeps its death animation; resuming
    // locomotion would replace it.
    if (!canAct(unit)) return true;
    resumeLocomotion(unit);
    // When the timer closes the cast, the animation may still be playing and must be replaced.
    // After a completion it has already ended.
    if (source === "timer") forceReplay(unit);
    return true;
  }

  executeBasicSkillImpact(caster: Entity, skill: SkillData): void {
    executeBasicSkillImpact({ scene: this.battle, caster, skill });
  }

  executeSkillEffects(caster: Entity, skill: SkillData): void {
    executeSkillEffects({ scene: this.battle, caster, skill });
  }

  /** An active skill that neither strikes nor summons acts as soon as its cast starts. */
  executeInstantEffects(caster: Entity, skill: SkillData, cast: CastStateComponent): void {
    // The impact is marked as done here, so later key frames and the close of the cast do not
    // apply the buff a second time.
    if (cast.slot === "active" && !hasEffect(skill, "summon") && !isOffensive(skill))
      this.runImpact(caster, cast, skill);
  }

  private updateUnit(unit: Entity): void {
    const cast = unit.getComponent(CastStateComponent)!;
    const intent = unit.getComponent(CastIntentComponent)!;
    // A stun ends the cast without its impact and gives no cooldown back. Returning before the
    // countdown below also freezes the cooldowns while it lasts.
    if (isStunned(unit)) {
      intent.clear();
      if (cast.phase === "Casting") this.interruptCast(unit, cast);
      BattleTimeStop.end(unit);
      stopNavigation(unit);
      return;
    }

    // Cooldowns run on during a cast: an attack of 0.85 s with a cooldown of 1 s leaves a wait of
    // about 0.15 s after it closes.
    cast.phaseTimeLeftSec = Math.max(0, cast.phaseTimeLeftSec - ecsTime.delta);
    cast.cooldownLeftSec = Math.max(0, cast.cooldownLeftSec - ecsTime.delta);
    cast.skillCooldowns.tick(ecsTime.delta);

    if (cast.phase === "Casting") {
      if (cast.phaseTimeLeftSec <= 0) {
        this.finishCast(unit, cast.actionName, "timer");
        return;
      }
      // Only a basic attack gives way, and only to a requested skill. In all other cases the unit
      // goes on facing its target, and a new request waits until the cast closes.
      if (cast.slot !== "basic" || !isSkillRequested(intent)) {
        this.aim(unit, cast.targetEntityId);
        return;
      }
      // The basic attack loses its impact unless a key frame has already run it. The update then
      // goes on to the request in the same frame.
      this.interruptCast(unit, cast);
    }
    if (intent.hasIntent) this.consumeIntent(unit, intent, cast);
  }

  private interruptCast(unit: Entity, cast: CastStateComponent): void {
    clearInterruptedAction(unit);
    cast.resetToIdle();
  }

  /** The request waits for its cooldown and its table row; one that can never be cast is dropped. */
  private consumeIntent(unit: Entity, intent: CastIntentComponent, cast: CastStateComponent): void {
    const { slot } = intent;
    const isBasic = slot === "basic";
    // Basic attacks share one cooldown per unit, while other skills have one per skill id.
    // Returning here keeps the request, so it is tried again on the next update.
    if (isBasic ? cast.cooldownLeftSec > 0 : cast.skillCooldowns.has(intent.skillId)) return;
    const basicSkillId = isBasic ? unit.getComponent(SkillBookComponent)!.basicSkillId : 0;
    // A basic request with skill id 0 stands for the unit's own basic skill.
    const skill = this.skills.getOrPreload(intent.skillId || basicSkillId);
    if (!skill) return;

    const targetId = intent.targetEntityId || (unit.getComponent(TargetComponent)?.targetEntityId ?? 0);
    // The slot, skill and target have been read by now. From here on the request is used up, even
    // if a check below drops it.
    intent.clear();
    if (isBasic && skill.range <= 0 && !skill.effectPrefab) return;
    // The target may have been lost between the trigger and this update. Active and basic requests
    // are not checked for that.
    if (slot === "passive" && this.isTargetLost(targetId)) return;
    assignTarget(unit, targetId);
    this.aim(unit, targetId);
    this.startCast(unit, cast, skill, slot, targetId);
  }

  private startCast(unit: Entity, cast: CastStateComponent, skill: SkillData, slot: CastSlot, targetId: number): void {
    const attackSpeed = CombatAPI.getAttackSpeed(unit);
    // Only basic attacks follow attack speed: 2000 plays at double rate. A speed of 0 gives 1,
    // which keeps getCastDuration from dividing by zero.
    const timeScale = slot === "basic" && attackSpeed > 0 ? attackSpeed / NORMAL_ATTACK_SPEED : 1;
    const actionName = this.nextActionName(unit, skill);
    const animation = playCastAction(unit, actionName, timeScale);
    // Without an animation no key frame will come to play the sound, so it is played at the start.
    if (!animation) playSkillSound(skill);

    cast.phase = "Casting";
    cast.skillId = skill.id;
    cast.actionName = actionName;
    cast.slot = slot;
    cast.targetEntityId = targetId;
    cast.phaseTimeLeftSec = getCastDuration(actionName, animation, timeScale);
    // Must be cleared before executeInstantEffects, since runImpact does nothing while the mark is
    // set.
    cast.effectTriggered = false;
    // The cooldown counts from the start of the cast, so an interrupted cast has still used it up.
    if (slot === "basic") cast.cooldownLeftSec = getBasicCooldown(skill, attackSpeed);
    else cast.skillCooldowns.set(skill.id, skill.cooldown);

    if (slot === "active" && unit.tag === EntityTags.PLAYER) BattleTimeStop.begin(unit, TIME_STOP_REASON);
    // Comes last because it may run the impact, which reads the slot and mark written above and
    // may affect the caster itself.
    this.executeInstantEffects(unit, skill, cast);
  }

  /** Marks the impact first: it raises events that lead back here. */
  private runImpact(unit: Entity, cast: CastStateComponent, skill: SkillData): void {
    if (cast.effectTriggered) return;
    cast.effectTriggered = true;
    if (cast.slot === "basic") this.executeBasicSkillImpact(unit, skill);
    else this.executeSkillEffects(unit, skill);
  }

  private onSpineEvent({ entityId, name, animation }: SpineEventInfo): void {
    const unit = this.battle.findEntityById(entityId);
    if (!name || !unit || !canAct(unit)) return;
    const cast = unit.getComponent(CastStateComponent);
    // The phase is checked here because isCurrentCastAnimation also accepts any animation for an
    // idle unit.
    if (cast?.phase !== "Casting" || !this.isCurrentCastAnimation(cast, animation)) return;
    const skill = this.skills.getSkillDataSync(cast.skillId);
    if (!skill) return;
    if (skill.actionNames.length > 0) playSkillSound(skill);
    // A skill that summons waits for the first key frame, so a second one arriving alone leaves
    // the summon to the first or to the close of the cast.
    const firesOnSecond = cast.slot === "basic" || !hasEffect(skill, "summon");
    if (name === FIRST_KEY_FRAME || (name === SECOND_KEY_FRAME && firesOnSecond)) this.runImpact(unit, cast, skill);
  }

  private onSpineComplete({ entityId, animation }: SpineCompleteInfo): void {
    const unit = this.battle.findEntityById(entityId);
    if (!unit) return;
    if (canAct(unit)) {
      this.finishCast(unit, animation, "complete");
      return;
    }
    // A unit that can no longer act gets no impact; its cast is only cleared and its time stop
    // released.
    unit.getComponent(CastStateComponent)?.resetToIdle();
    restoreNormalSpeed(unit);
    BattleTimeStop.end(unit);
  }

  /** A passive with a skill animation becomes a cast of its own; any other acts at once. */
  private onPassiveSkillTrigger({ casterId, targetId, skillId }: PassiveTriggerInfo): void {
    const caster = this.battle.findEntityById(casterId);
    if (!caster || !canAct(caster)) return;
    const skill = this.skills.getOrPreload(skillId);
    if (!skill || this.isTargetLost(targetId)) return;
    assignTarget(caster, targetId);
    if (skill.actionNames.some(isUnitSkillAnimation)) {
      this.requestPassiveCast(caster, skill, targetId);
      return;
    }
    // This path starts no cast: it neither checks nor sets a cooldown here, and does not interrupt
    // what the caster is doing.
    playSkillSound(skill);
    this.executeSkillEffects(caster, skill);
  }

  private requestPassiveCast(caster: Entity, skill: SkillData, targetId: number): void {
    const cast = caster.getComponent(CastStateComponent);
    const intent = caster.getComponent(CastIntentComponent);
    // A unit that lacks the cast components cannot queue a cast, so the effects run at once. If
    // the skill is cooling down or the unit is busy with a skill, the trigger is lost and not
    // saved for later.
    if (!cast || !intent) this.executeSkillEffects(caster, skill);
    else if (!cast.skillCooldowns.has(skill.id) && !isBusyWithSkill(cast, intent)) {
      intent.requestPassive(skill.id, targetId, "trigger");
    }
  }

  private isCurrentCastAnimation(cast: CastStateComponent, animation: string): boolean {
    // An unnamed animation fits any cast, and any animation fits an idle unit, so a completion
    // with no cast under way still leads back to locomotion.
    if (!animation || cast.phase === "Idle" || !cast.skillId) return true;
    // An exact match keeps the late completion of an earlier animation from closing the present
    // cast.
    if (cast.actionName) return animation === cast.actionName;
    return this.skills.getSkillDataSync(cast.skillId)?.actionNames.includes(animation) ?? true;
  }

  /** A skill with several actions takes them in turn, for each unit by itself. */
  private nextActionName(unit: Entity, { id, actionName, actionNames }: SkillData): string {
    if (actionNames.length <= 1) return actionName;
    const cursors = this.actionNameCursors.get(unit) ?? new Map<number, number>();
    // With normalA and normalB the index goes 0, 1, 0: after index 1 the next is (1 + 1) % 2 = 0.
    const index = cursors.get(id) ?? 0;
    this.actionNameCursors.set(unit, cursors.set(id, (index + 1) % actionNames.length));
    return actionNames[index]!;
  }

  private isTargetLost(targetId: number): boolean {
    // Id 0 means that no target was named, which does not count as lost.
    return targetId > 0 && !canAct(this.battle.findEntityById(targetId));
  }

  private aim(unit: Entity, targetId: number): void {
    // If the target is gone the unit keeps its facing. Navigation stops either way, so the unit
    // stands still while it casts.
    faceTarget(unit, this.battle.findEntityById(targetId));
    stopNavigation(unit);
  }
}

function getBasicCooldown(skill: SkillData, attackSpeed: number): number {
  // A skill of another trigger type used as a basic attack keeps its own cooldown if it has one.
  // Otherwise speed decides: 1000 / 250 = 4 s. At speed 0 the result is 0 instead of infinity, so
  // only the cast itself delays the next attack.
  if (skill.triggerType !== SkillTrigger.Basic && skill.cooldown > 0) return skill.cooldown;
  return attackSpeed > 0 ? NORMAL_ATTACK_SPEED / attackSpeed : 0;
}
