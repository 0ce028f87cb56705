/*
 * Watches units and damage and announces each passive skill that is due as a `PassiveTrigger`
 * event. Hits reach it through `onCombatDamage`, which advances counters and fires on-attack
 * passives; the frame update runs cooldowns, releases attack counters that are still full, and
 * applies permanent passives. Counters, cooldowns and applied marks live in the unit's
 * `PassiveSkillStateComponent`. The event is synchronous, so the damage that a passive deals can
 * lead back into the listener before the first call has ended.
 */
import {
  acquirePooled,
  BattleSystem,
  BattleTimeStop,
  CombatEvent,
  type DamageInfo,
  DamageType,
  isAlive,
  isUntargetableClone,
  PassiveSkillStateComponent,
  SceneEvent,
  SkillBookComponent,
  type SkillData,
  SkillTrigger,
  TargetComponent,
} from "#battle/world";
import { type Entity, ecsTime } from "#ecs";
import { SkillConfigManager } from "../config/SkillConfigManager";
import { isBodyEdgeWithinRange } from "../damage/bodyGeometry";

/** Decides when passive skills fire: by counting hits dealt and taken, at every basic hit, or once at the start. */
export class PassiveSkillTriggerSystem extends BattleSystem {
  /** For the frame update only. The damage listener re-enters itself and takes a new list each time. */
  private readonly frameSkills: SkillData[] = [];
  /** The passives whose trigger is still running. They neither count nor fire, so no chain of passives is endless. */
  private readonly running: { unit: Entity; skill: SkillData }[] = [];

  constructor() {
    super([SkillBookComponent]);
  }

  override onInitialize(): void {
    this.listen(CombatEvent.DamageApplied, this.onCombatDamage);
  }

  override process(entities: readonly Entity[]): void {
    for (let i = 0; i < entities.length; i++) {
      const unit = entities[i]!;
      if (!usesPassives(unit) || BattleTimeStop.shouldPauseEntity(unit)) continue;
      // Ticked first, so a cooldown that ends in this frame already allows a release below. Dead
      // or paused units do not get here, and their cooldowns stand still.
      acquirePooled(unit, PassiveSkillStateComponent).tickCooldowns(ecsTime.delta);
      this.releaseReadyCounterSkills(unit);
      this.applyPermanentSkills(unit);
    }
  }

  /** An attack counter that filled without a target in reach fires as soon as there is one. */
  private releaseReadyCounterSkills(unit: Entity): void {
    const targetId = unit.getComponent(TargetComponent)?.targetEntityId ?? 0;
    const count = collectPassiveSkills(unit, SkillTrigger.AttackCount, this.frameSkills);
    for (let i = 0; i < count; i++) {
      const skill = this.frameSkills[i]!;
      // Read anew for each skill, as the release of the one before runs listeners that can change
      // the unit.
      const state = unit.getComponent(PassiveSkillStateComponent);
      state?.ensureCooldownInitialized(skill.id);
      // Only looks at the counter; hits alone advance it. Hurt counters are not released here and
      // wait for the next hit taken.
      if (!state?.isCooldownReady(skill.id) || !state.isCounterReady(skill.id, skill.triggerParam)) continue;
      if (this.canReleasePassiveSkill(unit, skill, targetId)) this.releasePassiveSkill(unit, skill, targetId);
    }
  }

  private applyPermanentSkills(unit: Entity): void {
    const count = collectPassiveSkills(unit, SkillTrigger.Permanent, this.frameSkills);
    for (let i = 0; i < count; i++) {
      const skill = this.frameSkills[i]!;
      const state = unit.getComponent(PassiveSkillStateComponent);
      if (!state || state.hasApplied(skill.id)) continue;
      // Marked before the event goes out, so that nothing the event sets off can find the skill
      // still unapplied.
      state.markApplied(skill.id);
      this.emitPassiveSkill(unit, skill, 0);
    }
  }

  private onCombatDamage(damage: DamageInfo): void {
    // Damage over time counts neither as a hit dealt nor as a hit taken.
    if (damage.damageType === DamageType.DOT) return;
    this.triggerAttackerPassiveSkills(damage);
    // Looked up only now, because the attacker's passives may just have removed or killed the
    // target.
    const target = this.battle.findEntityById(damage.targetId);
    if (target && usesPassives(target)) this.advanceCounterSkills(target, SkillTrigger.HurtCount, damage.sourceId);
  }

  /** Only basic attacks count; for a unit without one, all its damage does. */
  private triggerAttackerPassiveSkills({ sourceId, targetId, skillId }: DamageInfo): void {
    const attacker = this.battle.findEntityById(sourceId);
    if (!attacker || !usesPassives(attacker) || !this.battle.findEntityById(targetId)) return;
    const basicSkillId = attacker.getComponent(SkillBookComponent)?.basicSkillId ?? 0;
    if (basicSkillId > 0 && skillId !== basicSkillId) return;
    this.advanceCounterSkills(attacker, SkillTrigger.AttackCount, targetId);
    for (const skill of this.getLoadedPassiveSkills(attacker, SkillTrigger.OnAttack)) {
      // Emitted directly: an on-attack passive uses no counter, and no cooldown is checked or
      // started for it here.
      if (this.canReleasePassiveSkill(attacker, skill, targetId)) this.emitPassiveSkill(attacker, skill, targetId);
    }
  }

  private advanceCounterSkills(unit: Entity, trigger: SkillTrigger, targetId: number): void {
    for (const skill of this.getLoadedPassiveSkills(unit, trigger)) {
      // The release of an earlier skill in the list can destroy the unit itself.
      if (unit.isDestroyed) return;
      const state = acquirePooled(unit, PassiveSkillStateComponent);
      // The cooldown is asked first, so hits during it are not counted. With a parameter of 3 and
      // a cooldown of 2 s, the third hit fires, and hits within the next 2 s leave the count at 0.
      if (!state.isCooldownReady(skill.id) || !state.advanceCounter(skill.id, skill.triggerParam)) continue;
      // When the target is dead or out of range the counter is not reset, which leaves the skill
      // ready for a later hit or frame.
      if (this.canReleasePassiveSkill(unit, skill, targetId)) this.releasePassiveSkill(unit, skill, targetId);
    }
  }

  private getLoadedPassiveSkills(unit: Entity, trigger: SkillTrigger): SkillData[] {
    const skills: SkillData[] = [];
    collectPassiveSkills(unit, trigger, skills);
    if (this.running.length === 0) return skills;
    // Unit and skill must both match: while a passive runs on one unit, another unit can still
    // fire the same skill.
    return skills.filter((skill) => !this.running.some((held) => held.unit === unit && held.skill === skill));
  }

  private canReleasePassiveSkill(unit: Entity, skill: SkillData, targetId: number): boolean {
    const target = this.battle.findEntityById(targetId);
    return isAlive(target) && isBodyEdgeWithinRange(unit, target, skill.range);
  }

  private releasePassiveSkill(unit: Entity, skill: SkillData, targetId: number): void {
    // Emptied before the event, while the cooldown starts after it. In between, the `running` list
    // keeps the skill from counting its own damage. The component is fetched again because
    // listeners may have removed it.
    unit.getComponent(PassiveSkillStateComponent)?.resetCounter(skill.id);
    this.emitPassiveSkill(unit, skill, targetId);
    unit.getComponent(PassiveSkillStateComponent)?.startCooldown(skill.id, skill.cooldown);
  }

  private emitPassiveSkill(unit: Entity, skill: SkillData, targetId: number): void {
    this.running.push({ unit, skill });
    // Has to be synchronous: a deferred event would be handled after the `pop`, when the skill no
    // longer counts as running. Nested calls remove their own entries first, so `pop` takes off
    // the one pushed here.
    this.battle.events.emitSync(SceneEvent.PassiveTrigger, { casterId: unit.id, targetId, skillId: skill.id });
    this.running.pop();
  }
}

const usesPassives = (unit: Entity): boolean => isAlive(unit) && !isUntargetableClone(unit);

/** Hot. Writes the unit's loaded skills of one trigger to the start of `out`, and returns how many there are. */
function collectPassiveSkills(unit: Entity, trigger: SkillTrigger, out: SkillData[]): number {
  const skillIds = unit.getComponent(SkillBookComponent)?.skillIds;
  if (!skillIds) return 0;
  let count = 0;
  for (let i = 0; i < skillIds.length; i++) {
    const skill = SkillConfigManager.instance.getOrPreload(skillIds[i]!);
    // A skill without data is passed over in this call and looked up again in the next. Entries of
    // `out` beyond the count are left from earlier calls and must not be read.
    if (skill?.triggerType === trigger) out[count++] = skill;
  }
  return count;
}
