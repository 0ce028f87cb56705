/*
 * Runs the control systems in a small battle world and reads the results from the units'
 * components. `start` supplies a hero and two skills, and `command` sends input and advances one
 * step. The systems given to the world ask for casts but do not perform them, so the tests set
 * phases and cooldowns by hand and inspect the request itself. Distances are chosen around
 * `REACH`, where a monster or hero turns from walking to striking.
 */
import { expect, test } from "vitest";
import { SkillConfigManager } from "#battle/combat";
import {
  AnimationStateComponent,
  acquirePooled,
  BattleTimeStop,
  CastIntentComponent,
  CastStateComponent,
  destroyAndRecycle,
  HealthComponent,
  MonsterAIComponent,
  MovementComponent,
  MovementSystem,
  PlayerInputComponent,
  type PlayerOp,
  SceneEvent,
  type StageMachine,
  type StageStatus,
  StatusEffectComponent,
  StatusEffectType,
  TargetComponent,
  TransformComponent,
} from "#battle/world";
import type { EcsSystem, Entity } from "#ecs";
import { startBattleWorld } from "#test/battleWorld";
import { MonsterAISystem } from "./MonsterAISystem";
import { PlayerAutoAttackSystem } from "./PlayerAutoAttackSystem";
import { PlayerAutoTargetSystem } from "./PlayerAutoTargetSystem";
import { PlayerInputSystem } from "./PlayerInputSystem";

const [BASIC, ACTIVE] = [1, 2];
/** Test units are 60 wide, so their bodies are in the basic attack's range up to this distance. */
const REACH = 110;

async function start(...systems: EcsSystem[]) {
  // Both skills have the same range and differ in their trigger: 1 marks the active one.
  const skill = (id: number, trigger_type: number) => ({ id, trigger_type, cast_range: 50, effect_data: [] });
  const battle = await startBattleWorld(systems, {
    tables: { base_skill: { 1: skill(BASIC, 0), 2: skill(ACTIVE, 1) } },
  });
  // The manager is a single shared instance, so rows cached by an earlier test would otherwise
  // carry over.
  SkillConfigManager.instance.clearCache();
  // The systems look up the basic skill without waiting, so its row is loaded beforehand. The
  // active skill is left out, which makes its request go through a real wait.
  await SkillConfigManager.instance.getSkillData(BASIC);
  const hero = battle.addHero({ skills: [BASIC] });
  const command = (...ops: PlayerOp[]) => {
    // All commands are queued before the single step, so they are applied in the same frame.
    for (const op of ops) battle.events.emitSync(SceneEvent.PlayerOp, { entityId: hero.id, op });
    return battle.step();
  };
  return { battle, hero, command };
}

const positionOf = (unit: Entity) => unit.getComponent(TransformComponent)!.position;
const intentOf = (unit: Entity) => unit.getComponent(CastIntentComponent)!;
const castOf = (unit: Entity) => unit.getComponent(CastStateComponent)!;
const targetOf = (unit: Entity) => unit.getComponent(TargetComponent)!.targetEntityId;
const stun = (unit: Entity) => acquirePooled(unit, StatusEffectComponent).addEffect(1, StatusEffectType.STUN, 9, 0, 0);
/** Where it wants to go, where it looks and what it shows. */
const bearingOf = (unit: Entity) => [
  unit.getComponent(MovementComponent)!.direction.x,
  unit.getComponent(TransformComponent)!.scale.x,
  unit.getComponent(AnimationStateComponent)!.state,
];

/**
 * Offers just the members that the automatic attack reads. The `wave` array is kept by reference,
 * so a test can add enemies later; the wall blocks leftward movement alone.
 */
function stageIn(status: StageStatus, wave: Entity[], wallX = -360): StageMachine {
  return {
    status,
    getAliveCurrentWaveEnemies: () => wave,
    isCurrentWaveEnemy: (entity) => wave.includes(entity!),
    isPlayerBlockedByRoomBoundary: (hero, dirX) => dirX < 0 && positionOf(hero).x <= wallX,
  } as Partial<StageMachine> as StageMachine;
}

test("a monster chases up to its range, strikes when ready, and stands until its target is clearly away", async () => {
  const { battle, hero } = await start(new MonsterAISystem());
  // A second, farther hero, so that the target check below proves the nearest one was chosen.
  battle.addHero({ x: -900 });
  const monster = battle.addUnit({ skills: [BASIC] });
  const at = async (x: number) => {
    positionOf(monster).x = x;
    // Wipes the previous request, so `hasIntent` speaks for this step alone.
    intentOf(monster).clear();
    await battle.step();
    return [monster.getComponent(MonsterAIComponent)!.state, intentOf(monster).hasIntent];
  };
  // Two half widths of 30 and a range of 50 make 110. At 111 the gap is 51, just too far.
  expect(await at(REACH + 1)).toEqual(["Chase", false]);
  expect([targetOf(monster), ...bearingOf(monster)]).toEqual([hero.id, -1, -1, "run"]);
  expect(await at(REACH)).toEqual(["Attack", true]);
  // A gap of 70 is the range plus the margin of 20: near enough to stand, too far to strike.
  expect(await at(REACH + 20)).toEqual(["Attack", false]);
  expect(await at(REACH + 21)).toEqual(["Chase", false]);
  // The same distance as two steps before, but the monster was chasing last, so the margin does
  // not apply.
  expect(await at(REACH + 20)).toEqual(["Chase", false]);
  castOf(monster).cooldownLeftSec = 1;
  expect(await at(REACH)).toEqual(["Attack", false]);

  BattleTimeStop.begin(hero);
  // At 500 the monster would chase; the old state shows that the time stop skipped it.
  expect(await at(500)).toEqual(["Attack", false]);
  BattleTimeStop.clear();
  castOf(monster).phase = "Casting";
  stun(monster);
  expect(await at(REACH)).toEqual(["Idle", false]);
  // The stun resets the phase, while the cooldown and the target survive.
  expect([castOf(monster).phase, castOf(monster).cooldownLeftSec, targetOf(monster)]).toEqual(["Idle", 1, hero.id]);
});

test("a dormant unit has no target and is none", async () => {
  const { battle, hero } = await start(new MonsterAISystem(), new PlayerAutoTargetSystem());
  const sleeper = battle.addUnit({ x: 200, skills: [BASIC] });
  sleeper.getComponent(MonsterAIComponent)!.dormant = true;
  await battle.step();
  // Dormancy works both ways: the sleeper looks for nobody, and the hero's search passes it over.
  expect([targetOf(sleeper), targetOf(hero)]).toEqual([0, 0]);
  sleeper.getComponent(MonsterAIComponent)!.dormant = false;
  await battle.step();
  expect([targetOf(sleeper), targetOf(hero)]).toEqual([hero.id, sleeper.id]);
});

/**
 * Fresh instances for each test, in working order: commands first, then target, then action, and
 * movement last, so that a decision moves the hero in the same frame.
 */
const heroSystems = () => [
  new PlayerInputSystem(),
  new PlayerAutoTargetSystem(),
  new PlayerAutoAttackSystem(),
  new MovementSystem(),
];

test("the hero walks on, takes the first of the nearest enemies in sight, and keeps it until it dies", async () => {
  const { battle, hero } = await start(...heroSystems());
  // Both stand at the same spot, so the order of creation decides between them.
  const [first, second] = [battle.addUnit({ x: 700 }), battle.addUnit({ x: 700 })];
  await battle.run(0.9);
  // After 0.9 seconds the enemies are still out of sight, and the hero advances without a target.
  expect([targetOf(hero), ...bearingOf(hero)]).toEqual([0, 1, 1, "run"]);
  await battle.run(3);
  // A precision of -1 allows a difference of just under 5, because the hero halts on the first
  // frame in range and not exactly on the edge.
  expect(positionOf(hero).x).toBeCloseTo(700 - REACH, -1);
  expect(intentOf(hero)).toMatchObject({ hasIntent: true, skillId: BASIC, targetEntityId: first.id, source: "auto" });

  // The second enemy is now much nearer, yet the living first one remains the target.
  positionOf(second).x = positionOf(hero).x - 10;
  await battle.step();
  expect(targetOf(hero)).toBe(first.id);
  first.getComponent(HealthComponent)!.current = 0;
  await battle.step();
  // The new target is behind the hero and in reach, so it turns around without walking.
  expect([targetOf(hero), ...bearingOf(hero)]).toEqual([second.id, 0, -1, "idle"]);
});

test("in a closed room the hero waits for the wave, hunts only that, and stops at the wall", async () => {
  const { battle, hero } = await start(...heroSystems());
  const wave: Entity[] = [];
  battle.waveSpawnSystemRef = stageIn("fighting", wave);
  // Within reach but not part of the wave: the hero must neither strike it nor move.
  battle.addUnit({ x: 100 });
  await battle.run(0.5);
  expect([positionOf(hero).x, intentOf(hero).hasIntent]).toEqual([0, false]);
  // Far away on purpose, since a wave enemy is hunted without a search radius.
  wave.push(battle.addUnit({ x: -2000 }));
  await battle.run(3);
  expect(positionOf(hero).x).toBeCloseTo(-360, -1);
  // The wall ends the walk, not the hunt: the target stays while the hero idles.
  expect([targetOf(hero), ...bearingOf(hero)]).toEqual([wave[0].id, 0, -1, "idle"]);
});

test.each(["stage over", "stunned", "duel locked", "cooling down"])("the hero holds still: %s", async (reason) => {
  const { battle, hero } = await start(...heroSystems());
  // For the cooldown case the enemy is already in reach, so nothing but the cooldown prevents a
  // request. In the other cases a free hero would walk towards 300.
  battle.addUnit({ x: reason === "cooling down" ? REACH : 300 });
  if (reason === "stage over") battle.waveSpawnSystemRef = stageIn("all_cleared", []);
  if (reason === "stunned") stun(hero);
  battle.arenaActionLocked = reason === "duel locked";
  castOf(hero).cooldownLeftSec = 1;
  await battle.run(2);
  expect([positionOf(hero).x, intentOf(hero).hasIntent]).toEqual([0, false]);
});

test("commands steer the hero, but an attack keeps its facing and animation", async () => {
  const { hero, command } = await start(new PlayerInputSystem());
  const input = hero.getComponent(PlayerInputComponent)!;
  await command({ type: "move_dir", x: -3, y: 4 });
  expect(bearingOf(hero)).toEqual([-0.6, -1, "run"]);
  // The squared length is 0.0002, below the limit of 0.0004, so this counts as letting go.
  await command({ type: "move_dir_raw", xRaw: 0.01, yRaw: 0.01 });
  expect(bearingOf(hero)).toEqual([0, -1, "idle"]);
  await command({ type: "stop" });
  // The full value, since the countdown is skipped in the frame of a command that leaves the hero
  // standing.
  expect(input.manualOverrideLeftSec).toBe(0.05);
  await command({ type: "attack" }, { type: "move_dir", x: 1, y: 0 });
  // The hero moves right but still faces left: the request made just before already counts as an
  // attack.
  expect(bearingOf(hero)).toEqual([1, -1, "idle"]);
  expect(intentOf(hero)).toMatchObject({ slot: "basic", source: "input" });
  // Here the hero is moving, so the countdown ran for one frame of 1/60 second.
  expect(input.manualOverrideLeftSec).toBeCloseTo(0.35 - 1 / 60);
});

test.each<[string, number, Partial<CastStateComponent>, boolean]>([
  ["at rest", ACTIVE, {}, true],
  ["during a basic attack", ACTIVE, { phase: "Casting", slot: "basic" }, true],
  ["during another skill", ACTIVE, { phase: "Casting", slot: "passive" }, false],
  ["for a skill that is not active", BASIC, {}, false],
  ["for an unknown skill", 404, {}, false],
])("a tap %s", async (_name, skillId, cast, accepted) => {
  const { hero, command } = await start(new PlayerInputSystem());
  // Puts the cast into the state of the table row, as no cast has really been started.
  Object.assign(castOf(hero), cast);
  await command({ type: "active_skill", skillId });
  expect(intentOf(hero)).toMatchObject(accepted ? { hasIntent: true, slot: "active", skillId } : { hasIntent: false });
});

test("a tap is refused during the cooldown, and never reaches the unit that inherits the hero's records", async () => {
  const system = new PlayerInputSystem();
  const { battle, hero, command } = await start(system);
  const tap = { type: "active_skill", skillId: ACTIVE } as const;
  castOf(hero).skillCooldowns.set(ACTIVE, 2);
  await command(tap);
  // The row itself would be valid; the remaining cooldown is what refuses the tap.
  expect(intentOf(hero).hasIntent).toBe(false);

  castOf(hero).skillCooldowns.clear();
  hero.getComponent(PlayerInputComponent)!.push(tap);
  // Called directly and not through a step, so the request is still waiting for its row when the
  // hero is recycled.
  system.process([hero]);
  destroyAndRecycle(hero);
  // May receive the pooled components of the old hero, so a request written after the wait without
  // a new check could end up here.
  const heir = battle.addHero();
  // Gives the pending request time to finish before the result is read.
  await battle.step();
  expect(intentOf(heir).hasIntent).toBe(false);
});
