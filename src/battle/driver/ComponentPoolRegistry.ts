/*
 * Sets up the pools from which component records are reused, once for the whole run of the
 * program. Each registration names a component class, a limit for idle records and, for some
 * classes, a function that resets a record. The prewarming follows when all of them are
 * registered.
 */
import { RuneSpecialEffectComponent } from "#battle/combat";
import * as world from "#battle/world";
import { registerPool } from "#battle/world";
import { pools } from "#ecs";

/** How many idle records a pool keeps, by how many entities of a kind come and go. */
const EFFECTS = 128;
const UNITS = 64;
/**
 * The limit bounds idle records, not living monsters: when 40 leave at once, 32 records of a class
 * can stay for reuse.
 */
const MONSTERS = 32;
const HEROES = 16;

const PREWARM_COUNT = 8;

/**
 * Serves unrelated classes, since it asks only for a `clear` method.
 */
const clear = (record: { clear(): void }) => record.clear();

/** The pools of component records. They are registered with the first battle and outlive every scene. */
export class ComponentPoolRegistry {
  /**
   * Static, so a second battle finds it set and keeps the pools of the first.
   */
  private static registered = false;

  static registerAll(): void {
    if (ComponentPoolRegistry.registered) return;
    ComponentPoolRegistry.registered = true;

    // Units hold transforms and nodes as well as effects do, so these two need the largest limit.
    registerPool(world.TransformComponent, EFFECTS);
    registerPool(world.NodeComponent, EFFECTS);
    registerPool(world.SkillEffectComponent, EFFECTS);
    registerPool(world.EffectAnimationComponent, EFFECTS);

    registerPool(world.ColliderComponent, UNITS);
    registerPool(world.HealthComponent, UNITS);
    registerPool(world.ManaComponent, UNITS);
    registerPool(world.MovementComponent, UNITS);
    registerPool(world.AttackComponent, UNITS);
    registerPool(world.BattleAttributesComponent, UNITS);
    registerPool(world.CastIntentComponent, UNITS, clear);
    registerPool(world.CastStateComponent, UNITS);
    registerPool(world.SkillBookComponent, UNITS);
    registerPool(world.AutoSkillCastComponent, UNITS);
    registerPool(world.PassiveSkillStateComponent, UNITS, clear);
    registerPool(world.ScheduledActionComponent, UNITS, clear);
    registerPool(world.TargetComponent, UNITS);
    registerPool(world.TagComponent, UNITS);
    registerPool(world.DepthComponent, UNITS);
    // This record is reset through `resetRuntime`, where the others that need a reset use `clear`.
    registerPool(world.AnimationStateComponent, UNITS, (record) => record.resetRuntime());
    registerPool(world.SpineAnimationComponent, UNITS);
    registerPool(world.DamageAdjustmentComponent, UNITS);
    registerPool(world.NameComponent, UNITS);

    registerPool(world.DefenseComponent, MONSTERS);
    registerPool(world.StatsComponent, MONSTERS);
    registerPool(world.MonsterAIComponent, MONSTERS);
    registerPool(world.MonsterAttackGrowthComponent, MONSTERS);
    registerPool(world.MonsterIdComponent, MONSTERS);
    registerPool(world.MonsterTerritoryComponent, MONSTERS);
    registerPool(world.DeathLockComponent, MONSTERS);
    registerPool(world.SummonedCloneLifetimeComponent, MONSTERS);

    registerPool(world.HeroIdComponent, HEROES);
    registerPool(world.StatusEffectComponent, HEROES);
    // The last two have limits of their own, below that of `HEROES`.
    registerPool(RuneSpecialEffectComponent, 8, clear);
    registerPool(world.PlayerInputComponent, 4);

    // Must stay after the registrations, so that it finds the pools in place.
    pools.prewarm(PREWARM_COUNT);
  }
}
