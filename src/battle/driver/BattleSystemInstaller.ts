/*
 * Equips a scene with one new instance of each battle system, in the order in which `SYSTEMS`
 * lists them. Scenes share the classes but no system instance, so state held in a system ends with
 * its scene. The wave system is handed back to the caller, the others are reached through the
 * scene.
 */
import * as combat from "#battle/combat";
import * as presentation from "#battle/presentation";
import * as stage from "#battle/stage";
import * as world from "#battle/world";
import { type EcsScene, type EcsSystem, registerSystem } from "#ecs";
import { NetworkSyncSystem } from "#sync/NetworkSyncSystem";

/**
 * The order of a battle frame, and of the listeners of every scene event. A system reads what those before it wrote in
 * the same frame, so a different order is a different battle.
 */
const SYSTEMS: Readonly<Record<string, new () => EcsSystem>> = {
  // Decisions.
  MonsterAISystem: stage.MonsterAISystem,
  NavigationApplySystem: world.NavigationApplySystem,
  PlayerInputSystem: stage.PlayerInputSystem,
  PlayerAutoTargetSystem: stage.PlayerAutoTargetSystem,
  PlayerAutoAttackSystem: stage.PlayerAutoAttackSystem,
  PassiveSkillTriggerSystem: combat.PassiveSkillTriggerSystem,
  AutoActiveSkillSystem: combat.AutoActiveSkillSystem,

  // Motion.
  MovementSystem: world.MovementSystem,
  SpatialIndexSystem: world.SpatialIndexSystem,
  NetworkSyncSystem,

  // Combat.
  ScheduledActionSystem: world.ScheduledActionSystem,
  RuneSpecialEffectSystem: combat.RuneSpecialEffectSystem,
  SkillCastSystem: combat.SkillCastSystem,
  SkillSummonSystem: combat.SkillSummonSystem,
  SkillEffectSystem: combat.SkillEffectSystem,
  DamageApplySystem: combat.DamageApplySystem,
  StatusEffectSystem: combat.StatusEffectSystem,
  SummonedCloneLifetimeSystem: combat.SummonedCloneLifetimeSystem,

  // Presentation.
  EffectAnimationSystem: presentation.EffectAnimationSystem,
  DamageTextSystem: presentation.DamageTextSystem,
  HealthBarSystem: presentation.HealthBarSystem,
  BossHpBarSystem: stage.BossHpBarSystem,
  WaveBarSystem: stage.WaveBarSystem,
  AnimationSystem: presentation.AnimationSystem,
  HitStopSystem: presentation.HitStopSystem,
  HitAnimationSystem: presentation.HitAnimationSystem,

  // The stage machine, then nodes and camera.
  WaveSpawnSystem: stage.WaveSpawnSystem,
  TransformSyncSystem: presentation.TransformSyncSystem,
  ViewportCullingSystem: presentation.ViewportCullingSystem,
  UnitPrefabVisualSystem: presentation.UnitPrefabVisualSystem,
  UnitNameLabelSystem: presentation.UnitNameLabelSystem,
  CameraFollowSystem: presentation.CameraFollowSystem,
  CameraZoomSystem: presentation.CameraZoomSystem,

  // The dead.
  DeadEntityCleanupSystem: stage.DeadEntityCleanupSystem,
  PlayerDeathSystem: stage.PlayerDeathSystem,
};

/**
 * A new or moved entry in `SYSTEMS` shifts the positions that the driver's test checks, such as 8
 * for movement, 9 for the spatial index and 35 for the last system.
 */
export class BattleSystemInstaller {
  static install(scene: EcsScene): { waveSpawnSystem: stage.WaveSpawnSystem } {
    // `Object.entries` keeps the written order for keys like these. A key that looks like a whole
    // number would jump to the front and change the frame order.
    for (const [name, type] of Object.entries(SYSTEMS)) {
      // This runs again for each new scene, with the same pairs of name and class.
      registerSystem(name, type);
      scene.addSystem(new type());
    }
    // The `!` holds only as long as `SYSTEMS` contains `WaveSpawnSystem`; the compiler would not
    // notice if the entry were removed.
    return { waveSpawnSystem: scene.getSystem(stage.WaveSpawnSystem)! };
  }
}
