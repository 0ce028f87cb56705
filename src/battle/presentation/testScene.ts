/*
 * Builds battle scenes for tests. startScene makes the world with the systems under test; the
 * other helpers then add units, labels or a camera to it, or report a hit. The adding helpers
 * return the nodes and components that a test changes or reads.
 */
import {
  CameraFollowComponent,
  CameraZoomComponent,
  CombatEvent,
  type DamageInfo,
  DamageType,
  EntityTags,
  NodeComponent,
  SkeletonDataRegistry,
  SpineAnimationComponent,
  UnitNodePool,
} from "#battle/world";
import type { EcsSystem, Entity } from "#ecs";
import { Camera, GameNode, Label, Skeleton, scenes } from "#engine";
import { startBattleWorld, type TestBattleScene, type TestUnit } from "#test/battleWorld";

export function startScene(...systems: EcsSystem[]): Promise<TestBattleScene> {
  return startBattleWorld(systems, { withAssets: true });
}

/** A unit with the real prefab and figure: the hero's for the player's side, else an imp's. */
export async function addShownUnit(battle: TestBattleScene, unit: TestUnit = {}) {
  const isHero = unit.tag === EntityTags.PLAYER;
  const entity = isHero ? battle.addHero(unit) : battle.addUnit(unit);
  const layer = isHero ? battle.playerLayerNode : battle.enenyLayerNode;
  // Acquired for the layer of the unit's side, since systems group and place nodes by their
  // parent.
  const node = (await new UnitNodePool().acquire(layer, entity.name))!;
  entity.getOrCreateComponent(NodeComponent).node = node;
  const spine = entity.getOrCreateComponent(SpineAnimationComponent);
  const figures = SkeletonDataRegistry.instance;
  spine.skeletonData = await (isHero ? figures.loadRole() : figures.loadEnemy("", "test"));
  return { entity, node, spine, skeleton: node.findComponent(Skeleton)! };
}

/** One of the optional labels of the bar group. */
export function addLabel(unit: GameNode, name: "name" | "value"): Label {
  const node = new GameNode(name);
  // The bar group must exist already, as on a unit from addShownUnit.
  unit.child("bg")!.add(node);
  return node.addComponent(Label);
}

/**
 * The camera is both the battle's mainCamera and the node of an entity with follow and zoom, so
 * systems that use either way see the same one.
 */
export function addCamera(battle: TestBattleScene) {
  const node = new GameNode("Camera");
  scenes.root!.add(node);
  const camera = node.addComponent(Camera);
  camera.orthoHeight = 640;
  battle.mainCamera = camera;
  const entity = battle.createEntity("MainCamera");
  entity.getOrCreateComponent(NodeComponent).node = node;
  const follow = entity.getOrCreateComponent(CameraFollowComponent);
  return { camera, follow, zoom: entity.getOrCreateComponent(CameraZoomComponent) };
}

/**
 * Emits the event of a hit and lowers no health itself. Fields in damage replace the defaults,
 * since they are spread last.
 */
export function wound(battle: TestBattleScene, target: Entity, damage: Partial<DamageInfo> = {}): void {
  const hit = { sourceId: 0, targetId: target.id, amountRaw: 10, damageType: DamageType.PHYSICAL, ...damage };
  battle.events.emitSync(CombatEvent.DamageApplied, hit as DamageInfo);
}
