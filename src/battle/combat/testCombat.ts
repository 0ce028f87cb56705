/*
 * Builds a battle with only the combat systems and gives tests short ways to set it off and read
 * it. `startCombat` makes the world, loads the skills into the shared manager and returns
 * recorders that fill as events come. `hit` and `execute` skip the cast, and the small getters
 * reach a unit's components.
 */
import { vi } from "vitest";
import {
  CastIntentComponent,
  CastStateComponent,
  CombatEvent,
  HealthComponent,
  ScheduledActionSystem,
  type SkillData,
  SpatialIndexSystem,
  StatusEffectComponent,
  TargetComponent,
} from "#battle/world";
import { AudioService, type RuneSpecialEntryRow, type Table } from "#data";
import type { Entity } from "#ecs";
import { LoggerService } from "#framework";
import { startBattleWorld } from "#test/battleWorld";
import { standIn } from "#test/standIn";
import * as combat from ".";

/** Columns of `base_skill` by row id. */
export type TestSkills = Record<number, Record<string, unknown>>;

export const BASIC = 100101;

/**
 * Whole percents become hundredths: 150 gives 15000.
 */
export const damage = (percent: number, more = {}) => ({
  type: "damage",
  damage_percent: percent * 100,
  is_single: 1,
  ...more,
});

/** The combat systems alone. Units have no skeleton, so casts end by their timer. The given skills are loaded. */
export async function startCombat(skills: TestSkills = {}, { withAssets = false } = {}) {
  // Columns given by a test come last and win over the defaults.
  const rows = Object.entries(skills).map(([id, row]) => [id, { id: +id, trigger_type: 1, cast_range: 400, ...row }]);
  const casting = new combat.SkillCastSystem();
  const systems = [
    new combat.PassiveSkillTriggerSystem(),
    new combat.AutoActiveSkillSystem(),
    new SpatialIndexSystem(),
    new ScheduledActionSystem(),
    new combat.RuneSpecialEffectSystem(),
    casting,
    new combat.SkillSummonSystem(),
    new combat.SkillEffectSystem(),
    new combat.DamageApplySystem(),
    new combat.StatusEffectSystem(),
    new combat.SummonedCloneLifetimeSystem(),
  ];
  const base_skill: Table = Object.fromEntries(rows);
  const battle = await startBattleWorld(systems, { tables: { base_skill }, withAssets });
  const log = standIn(LoggerService, { warn: vi.fn(), error: vi.fn() });
  const sounds: string[] = [];
  standIn(AudioService, { playOneShot: async (clip: string) => void sounds.push(clip) });

  const manager = combat.SkillConfigManager.instance;
  // The manager is a singleton, so rows cached by an earlier start must go. Loading every skill
  // here lets `skill` read without waiting; an id outside this list may yield nothing despite its
  // type.
  manager.clearCache();
  await Promise.all([BASIC, ...Object.keys(skills)].map((id) => manager.getSkillData(+id)));
  const skill = (id: number): SkillData => manager.getSkillDataSync(id)!;
  const applied = battle.record(CombatEvent.DamageApplied);

  return {
    battle,
    log,
    sounds,
    skill,
    applied,
    // Worked out at each call, so it includes the hits applied since the last one.
    amounts: () => applied.map((hit) => hit.amountRaw),
    hit: (attacker: Entity, target: Entity, skillId = BASIC) =>
      combat.CombatAPI.applyHit(battle, attacker, target, skill(skillId)),
    /** The impact of a skill, without a cast. */
    execute(caster: Entity, skillId: number, target?: Entity): void {
      // Without a target the caster keeps the one it has.
      if (target) caster.getComponent(TargetComponent)!.targetEntityId = target.id;
      // Rows get trigger type 1 unless they say otherwise, so a test must set 0 to take the path
      // of a basic attack.
      if (skill(skillId).triggerType === 0) casting.executeBasicSkillImpact(caster, skill(skillId));
      else casting.executeSkillEffects(caster, skill(skillId));
    },
  };
}

export const healthOf = (unit: Entity) => unit.getComponent(HealthComponent)!;
/**
 * Creates the component if it is missing, so a mere look gives the unit one; to check that it is
 * gone, use `getComponent`.
 */
export const statusOf = (unit: Entity) => unit.getOrCreateComponent(StatusEffectComponent);
export const castOf = (unit: Entity) => unit.getComponent(CastStateComponent)!;
export const intentOf = (unit: Entity) => unit.getComponent(CastIntentComponent)!;

const RUNE_BUFFS = [1, 5, 6, 8, 9, 10].map((type) => ({ id: type, buff_type: type, attr: type === 1 ? 16 : 0 }));

/** Gives a unit these rune entries at level 1. A `buff_id` is the buff's type; type 1 raises the damage. */
export function giveRunes(unit: Entity, ...entries: Partial<RuneSpecialEntryRow>[]) {
  const rows = entries.map((entry, index) => ({ id: index + 1, trigger_type: 1, ...entry }));
  // Ties each rune attribute to its row through the id, which counts from 1 unless the entry sets
  // its own.
  const attributes = rows.map(({ id }) => ({ id, val: 1, rune_special_id: id }));
  const runes = unit.getOrCreateComponent(combat.RuneSpecialEffectComponent);
  runes.configure(combat.resolveRuneSpecialEffects(attributes, attributes, rows, RUNE_BUFFS).effects);
  return runes.runtime;
}
