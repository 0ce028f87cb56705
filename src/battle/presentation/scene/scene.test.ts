/*
 * Runs the scene systems on a test battle world and checks what they leave on the nodes: place,
 * sibling order, activity and opacity. A test adds units, changes their components, advances the
 * battle with step or run, and reads the nodes. Many expected numbers follow from constants in the
 * systems, so a changed gap, buffer or slice count shows up here.
 */
import { describe, expect, test, vi } from "vitest";
import {
  DepthComponent,
  EntityTags,
  HealthComponent,
  MapTranslucencyComponent,
  SummonedCloneLifetimeComponent,
  TargetComponent,
  TransformComponent,
} from "#battle/world";
import { TableReaderService } from "#data";
import { assets, Box, Opacity, Sprite } from "#engine";
import { Context } from "#framework";
import { addCamera, addShownUnit, startScene } from "../testScene";
import { BattleScrollMap } from "./BattleScrollMap";
import { DepthSortSystem } from "./DepthSortSystem";
import { MapTranslucencySystem } from "./MapTranslucencySystem";
import { TransformSyncSystem } from "./TransformSyncSystem";
import { UnitPrefabVisualSystem } from "./UnitPrefabVisualSystem";
import { ViewportCullingSystem } from "./ViewportCullingSystem";

test("a node mirrors its logical transform, but its bar is never mirrored", async () => {
  const battle = await startScene(new TransformSyncSystem(), new UnitPrefabVisualSystem());
  const { entity, node, skeleton } = await addShownUnit(battle, { x: 10, y: 20 });
  const transform = entity.getComponent(TransformComponent)!;
  node.z = 5;
  // A mirrored figure to start with: the visual system must make its scale positive, so that the
  // root's scale alone turns it.
  skeleton.node.scaleX = -0.4;
  transform.rotation = Math.PI / 2;
  for (const facing of [-1, 1]) {
    transform.scale.x = facing;
    await battle.step();
    expect([node.x, node.y, node.z, node.angle]).toEqual([10, 20, 5, 90]);
    expect([skeleton.node.worldScaleX, node.child("bg")!.worldScaleX]).toEqual([0.4 * facing, 1]);
  }
});

test("monsters on one spot are drawn as a queue behind the hero's target, and close up when it falls", async () => {
  const battle = await startScene(new TransformSyncSystem());
  const hero = battle.addHero();
  const imps = [];
  // Three stand on the right and one on the left. Each faces the middle, which gives the last a
  // queue of its own.
  for (const x of [150, 152, 150, -150]) {
    const imp = await addShownUnit(battle, { x, y: 530 });
    imp.entity.getComponent(TransformComponent)!.scale.x = -Math.sign(x);
    imps.push(imp);
  }
  const nodes = imps.map(({ node }) => node);
  const drawn = async () => {
    await battle.run(1);
    return nodes.map(({ x }) => Math.round(x));
  };
  hero.getComponent(TargetComponent)!.targetEntityId = imps[1]!.entity.id;
  // The target leads, since 152 - 24 is less than 150. The next stands at 152 + 76 = 228, the
  // third at 228 + 76 = 304. The one on the left is first of its side and keeps its place.
  expect(await drawn()).toEqual([228, 152, 304, -150]);
  expect(nodes[2]!.y).toBeLessThan(nodes[0]!.y);
  imps[1]!.entity.getComponent(HealthComponent)!.current = 0;
  // The fallen one leaves the queue with a setback of 0 and stays at 152. The others line up anew
  // from 150, 76 apart.
  expect(await drawn()).toEqual([150, 152, 226, -150]);
  expect(imps[2]!.entity.getComponent(TransformComponent)!.position).toMatchObject({ x: 150, y: 530 });
});

// The setback is 90 plus the lead over the owner: 90 at 100 and 130 at 140, both drawn at 10. A
// lead of 100 is above 60 and gives 0. At -50 the clone is already 150 behind, and 90 - 150 is
// held at 0.
test.each([
  [100, 10],
  [140, 10],
  [200, 200],
  [-50, -50],
])("a clone at %i beside its owner at 100 is drawn at %i", async (x, drawnX) => {
  const battle = await startScene(new TransformSyncSystem());
  const owner = battle.addHero({ x: 100 });
  const { entity, node } = await addShownUnit(battle, { x, tag: EntityTags.PLAYER });
  entity.getOrCreateComponent(SummonedCloneLifetimeComponent).ownerEntityId = owner.id;
  await battle.run(1);
  expect(node.x).toBeCloseTo(drawnX, 0);
});

test("enemies more than 200 outside the view are culled until they return; the hero never is", async () => {
  const battle = await startScene(new ViewportCullingSystem());
  const { camera } = addCamera(battle);
  // Shift and scale of the layer show that world positions count: 230 lies at 100 + 460 = 560,
  // still inside the buffer, and 230.5 at 561, outside.
  Object.assign(battle.enenyLayerNode, { x: 100, scaleX: 2 });
  const places = [{ x: 230 }, { x: 230.5 }, { y: -841 }, { x: 9000, tag: EntityTags.PLAYER }];
  const units = await Promise.all(places.map((place) => addShownUnit(battle, place)));
  await battle.step();
  expect(units.map(({ node }) => node.active)).toEqual([true, false, false, true]);
  // The half height with its buffer grows from 840 to 850, and the width grows along, which brings
  // both culled nodes back.
  camera.orthoHeight = 650;
  await battle.step();
  expect(units.every(({ node }) => node.active)).toBe(true);
});

test("the depth sort puts lower feet in front, in every third update", async () => {
  const battle = await startScene(new DepthSortSystem());
  for (const [name, y, zOffset] of [
    ["low", 100, 0],
    ["pulled", 300, 250],
    ["high", 300, 0],
    ["twin", 300, 0],
  ] as const) {
    const { entity, node } = await addShownUnit(battle, { y });
    node.name = name;
    Object.assign(entity.getOrCreateComponent(DepthComponent), { zOffset, updateFrequency: Number.NaN });
  }
  const order = () => battle.enenyLayerNode.children.map(({ name }) => name).join();
  // All four share one layer, so its group has number 0 and waits for tick 3. After two updates
  // the nodes stand as they were added.
  await battle.run(2 / 60);
  expect(order()).toBe("low,pulled,high,twin");
  await battle.step();
  // With y as the foot, the depths are -300, -300, -100 and -50. The sort is stable, so the equal
  // pair keeps its order.
  expect(order()).toBe("high,twin,low,pulled");
});

test("a hero under an occluder is translucent, an enemy never", async () => {
  const battle = await startScene(new MapTranslucencySystem());
  battle.map = { isWalkableWorld: () => true, isTranslucentWorld: (x) => x < 100 };
  const [hero, enemy] = [await addShownUnit(battle, { tag: EntityTags.PLAYER }), await addShownUnit(battle)];
  // Both opacities need the conversion to a byte: 300 is cut to 255 and 127.5 rounds to 128. The
  // enemy is skipped before an Opacity is made, hence the null below.
  for (const { entity } of [hero, enemy]) entity.addComponent(new MapTranslucencyComponent(true, 300, 127.5));
  await battle.step();
  expect([hero.node.getComponent(Opacity)?.opacity, enemy.node.getComponent(Opacity)]).toEqual([128, null]);
  hero.entity.getComponent(TransformComponent)!.position.x = 100;
  await battle.step();
  expect(hero.node.getComponent(Opacity)!.opacity).toBe(255);
});

describe("BattleScrollMap", () => {
  async function start() {
    const battle = await startScene();
    const { camera } = addCamera(battle);
    const panels = () => [...battle.mapLayer.children].sort((a, b) => a.x - b.x);
    const row = () =>
      panels()
        .map((node) => `${node.worldX}:${node.getComponent(Sprite)!.frame?.name}`)
        .join(" ");
    const shows = async (map: string) =>
      panels()[0]!.getComponent(Sprite)!.frame ===
      (await assets.bundle("battle")!.load(`map/${map}/bg/1`, "spriteFrame"));
    return { battle, camera, map: battle.mapLayer.addComponent(BattleScrollMap), panels, row, shows };
  }

  test("three panels cover the view wherever the camera walks, and a step back does not mix them up", async () => {
    const { battle, camera, map, panels, row } = await start();
    battle.mapLayer.y = 300;
    await map.init(1, camera, 20);
    // The panels stand at world y 20, the third argument, although their layer is at 300.
    expect(panels().map((node) => [node.worldY, node.getComponent(Box)!.height])).toEqual(Array(3).fill([20, 1680]));
    // Panels are 720 apart. At 361, past the middle between two of them, the leftmost has gone to
    // the right end. The same happens past 1080, and at 1079 the positions are back.
    const walk = [
      [360, "-720:1 0:2 720:3"],
      [361, "0:2 720:3 1440:1"],
      [1081, "720:3 1440:1 2160:2"],
      [1079, "0:1 720:3 1440:1"],
      [1081, "720:3 1440:1 2160:2"],
    ] as const;
    for (const [x, expected] of walk) {
      camera.node.x = x;
      await battle.step();
      expect(row()).toBe(expected);
    }
  });

  test("a stage beyond the table shows the map of its looped row, an unknown row the default", async () => {
    const { camera, map, shows } = await start();
    const looped = await Context.requireService(TableReaderService).readOne("base_class", "id", 610);
    await map.init(700, camera);
    expect(await shows(looped!.map_res)).toBe(true);
    await map.init(700, camera, 0, "base_arena_area");
    expect(await shows("default")).toBe(true);
  });

  test("the latest call wins over a slower one, and a failed load still completes", async () => {
    const { camera, map, shows, row } = await start();
    const bundle = assets.bundle("battle")!;
    let finishFirst = () => {};
    const load = vi.spyOn(bundle, "loadFolder");
    // Holds the first load open until finishFirst is called, so that the later init can overtake
    // it.
    load.mockReturnValueOnce(
      new Promise((resolve) => {
        finishFirst = () => resolve([]);
      }),
    );
    const first = map.init(1, camera);
    // Without this wait the second init could take the held promise instead of the first.
    await vi.waitUntil(() => load.mock.calls.length > 0);
    await map.init(11, camera);
    finishFirst();
    await first;
    expect(await shows("map2")).toBe(true);
    load.mockRejectedValueOnce(new Error("offline"));
    await map.init(1, camera);
    // The panels stand in place but have no picture, which row prints as undefined.
    expect(row()).toBe("-720:undefined 0:undefined 720:undefined");
  });
});
