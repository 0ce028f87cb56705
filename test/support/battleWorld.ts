import { onTestFinished } from "vitest";
import { ComponentPoolRegistry } from "#battle/driver/ComponentPoolRegistry";
import * as world from "#battle/world";
import { acquirePooled, EntityTags } from "#battle/world";
import { BundleName, type Table } from "#data";
import { shippedTables } from "#data/tables/shippedTables";
import { EcsCore, type EcsEvent, EcsScene, type EcsSystem, type Entity, ecsLog, NavAgent } from "#ecs";
import { assets, type Camera, Component, engine, GameNode, Layer, scenes } from "#engine";
import { type HeadlessGame, startHeadless } from "#engine/headless";
import { Context, EventTrigger, v2Set } from "#framework";

export interface TestUnit {
  /** Default: `ENEMY`, with the records of a monster. */
  tag?: EntityTags;
  x?: number;
  y?: number;
  /** Default 1000. */
  hp?: number;
  /** Default 100. */
  attack?: number;
  defense?: number;
  /** Default 200. */
  speed?: number;
  /** Default 1000. */
  attackSpeed?: number;
  /** Values by `BattleAttributeId`. */
  attributes?: Record<number, number>;
  /** The first is the basic attack. */
  skills?: number[];
  /** Default 60 by 120. */
  size?: [width: number, height: number];
}

/** A battle scene without a driver or a map. A test sets whichever member of the facade it needs. */
export class TestBattleScene extends EcsScene implements world.IGameSceneFacade {
  readonly queryCache = new world.QueryCache();
  spatialIndex: world.Quadtree | null = null;
  playerEntity: Entity | null = null;
  mainCamera: Camera | null = null;
  mapBounds: world.IGameSceneFacade["mapBounds"] = null;
  map: world.WalkableBattleMap | null = null;
  battleMode: world.BattleMode = "sideScroll";
  mapLayer = addLayer("MapLayer");
  floorLayerNode = addLayer("FloorLayer");
  enenyLayerNode = addLayer("EnenyLayer");
  playerLayerNode = addLayer("PlayerLayer");
  effectLayerNode = addLayer("EffectLayer");
  txtLayerNode = addLayer("TxtLayer");
  bossHpbarNode: GameNode | null = null;
  bossHpbar: GameNode | null = null;
  waveSpawnSystemRef: world.StageMachine | null = null;
  sceneRuntimeVersion = 0;
  arenaBattleActive = false;
  arenaActionLocked = false;

  constructor(readonly game: HeadlessGame) {
    super();
  }

  isEntityAlive(entity: Entity | null): boolean {
    return entity !== null && this.findEntityById(entity.id) === entity;
  }

  mountPlayerRole(_options: world.MountOptions): Promise<void> {
    return Promise.reject(new Error("This scene assembles no heroes"));
  }

  /** The battle's time is global, so a fight that ends in mid-cast would freeze the next one. */
  override unload(): void {
    this.sceneRuntimeVersion++;
    world.BattleTimeStop.clear();
    world.BattleSlowMotion.clear();
  }

  /** The first one becomes `playerEntity`. */
  addHero(unit: TestUnit = {}): Entity {
    const hero = this.addUnit({ ...unit, tag: EntityTags.PLAYER });
    this.playerEntity ??= hero;
    return hero;
  }

  /** A unit with every record of a fighter, but without a node. */
  addUnit(unit: TestUnit = {}): Entity {
    const { tag = EntityTags.ENEMY, hp = 1000, skills = [], size: [width, height] = [60, 120] } = unit;
    const entity = this.createEntity(EntityTags[tag]);
    entity.tag = tag;
    const add = <T extends object>(type: new () => T, values: Partial<T> = {}) =>
      Object.assign(acquirePooled(entity, type), values);

    v2Set(add(world.TransformComponent).position, unit.x, unit.y);
    add(world.MovementComponent, { speed: unit.speed ?? 200 });
    add(world.ColliderComponent, { colliderType: "rect", width, height, offsetY: height / 2 });
    add(world.HealthComponent, { current: hp, max: hp });
    add(world.AttackComponent, { attackPower: unit.attack ?? 100, attackSpeed: unit.attackSpeed ?? 1000 });
    add(world.DefenseComponent, { defense: unit.defense ?? 0 });
    const attributes = Object.entries(unit.attributes ?? {}).map(([id, val]) => ({ id: Number(id), val }));
    add(world.BattleAttributesComponent).setFromList(attributes);
    add(world.SkillBookComponent).setSkills(skills, skills[0]);
    add(world.TagComponent).add(tag === EntityTags.ENEMY ? "Enemy" : "Player");
    for (const type of FIGHTER_RECORDS) add<object>(type);
    for (const type of tag === EntityTags.ENEMY ? MONSTER_RECORDS : HERO_RECORDS) add<object>(type);
    return entity;
  }

  /** A list that grows by a copy of the payload at every emission. */
  record<P>(event: EcsEvent<P>): P[] {
    const heard: P[] = [];
    this.events.on(event, (payload) => heard.push({ ...payload }));
    return heard;
  }

  /** One frame of the engine, with the world's update in it. An error of a system or listener rejects it. */
  step(dt?: number): Promise<void> {
    return this.game.step(dt);
  }

  run(sec: number): Promise<void> {
    return this.game.run(sec);
  }
}

const FIGHTER_RECORDS = [
  world.DamageAdjustmentComponent,
  world.TargetComponent,
  world.CastIntentComponent,
  world.CastStateComponent,
  world.AutoSkillCastComponent,
  world.AnimationStateComponent,
];
const MONSTER_RECORDS = [world.MonsterIdComponent, world.MonsterAIComponent, world.MonsterTerritoryComponent, NavAgent];
const HERO_RECORDS = [world.HeroIdComponent, world.PlayerInputComponent];

function addLayer(name: string): GameNode {
  const layer = new GameNode(name);
  layer.layer = Layer.Battle;
  scenes.root!.add(layer);
  return layer;
}

class WorldUpdater extends Component {
  readonly core = new EcsCore();

  override update(dt: number): void {
    this.core.update(world.BattleSlowMotion.scaleDeltaTime(dt));
  }
}

export interface BattleWorldOptions {
  seed?: number;
  /** Rows in place of the shipped ones, by table. */
  tables?: Record<string, Table>;
  /** Loads the built bundle of the battle, for systems that make nodes. */
  withAssets?: boolean;
}

/**
 * A headless game that runs only these systems, over the shipped tables. Call it inside a test; it ends with the test.
 *
 * ```ts
 * const battle = await startBattleWorld([new MovementSystem()]);
 * const hero = battle.addHero({ x: 100 });
 * await battle.run(1);
 * ```
 */
export async function startBattleWorld(
  systems: readonly EcsSystem[] = [],
  { seed, tables, withAssets }: BattleWorldOptions = {},
): Promise<TestBattleScene> {
  const game = await startHeadless({ seed });
  if (withAssets) await assets.loadBundle(BundleName.Battle);
  Context.getContainer().register(shippedTables(tables));
  ComponentPoolRegistry.registerAll();
  ecsLog.error = engine.report;

  const scene = new TestBattleScene(game);
  const { core } = addLayer("World").addComponent(WorldUpdater);
  core.setScene(scene);
  for (const system of systems) scene.addSystem(system);

  onTestFinished(() => {
    core.destroy();
    EventTrigger.offAll();
    Context.getContainer().dispose();
  });
  return scene;
}
