/*
 * The follow tests place a hero, step the scene and compare the positions of camera and HUD; the
 * zoom test reads the ortho height and the bounds derived from it. Expected values follow from
 * exponential easing and from clamping to the bounds.
 */
import { expect, test } from "vitest";
import { TransformComponent } from "#battle/world";
import { GameNode, scenes } from "#engine";
import { addCamera, startScene } from "../testScene";
import { CameraFollowSystem } from "./CameraFollowSystem";
import { CameraZoomSystem } from "./CameraZoomSystem";

test("camera and HUD follow the hero through its layer; in a duel and without a hero they stay", async () => {
  const battle = await startScene(new CameraFollowSystem());
  const { camera, follow } = addCamera(battle);
  Object.assign(follow, { onlyFollowX: true, fixedY: 640, smoothTime: 1 });
  // The hero's x of 300 is local to this layer, so in the world it is 100 + 300 * 0.5 = 250.
  Object.assign(battle.playerLayerNode, { x: 100, scaleX: 0.5 });
  let hud = scenes.root!;
  for (const name of ["Game", "map", "battleInfoNode"]) {
    hud.add(new GameNode(name));
    hud = hud.child(name)!;
  }
  // Only x may follow the camera; this height has to survive every step.
  hud.y = 77;
  const hero = battle.addHero({ x: 300, y: 530 });
  const places = async () => {
    await battle.step();
    return [camera.node.x, camera.node.y, hud.x, hud.y];
  };
  expect(await places()).toEqual([250, 640, 250, 77]);
  battle.arenaBattleActive = true;
  // Camera and hero are both moved by hand. The camera must stay at 0 and ignore the hero, while
  // the HUD comes along to 0.
  camera.node.x = 0;
  hero.getComponent(TransformComponent)!.position.x = 900;
  expect(await places()).toEqual([0, 640, 0, 77]);
  battle.arenaBattleActive = false;
  hero.destroy();
  expect(await places()).toEqual([0, 640, 0, 77]);
});

test("a free camera eases towards its goal inside the bounds, then snaps", async () => {
  const battle = await startScene(new CameraFollowSystem());
  const { camera, follow } = addCamera(battle);
  Object.assign(follow, { smoothTime: 0.25, bounds: { minX: 0, maxX: 1000, minY: 0, maxY: 200 } });
  // The goal of 3000 is clamped to 1000. At 60 steps a second the first one covers 1 - exp(-1 /
  // 15) of that, about 64.5.
  battle.addHero({ x: 3000, y: 100 });
  await battle.step();
  expect(camera.node.x).toBeCloseTo(64.5, 1);
  await battle.run(3);
  expect([camera.node.x, camera.node.y, follow.smoothTime]).toEqual([1000, 100, 0]);
});

test("the zoom leaves the camera alone at rest, eases to its target and centres a narrow map", async () => {
  const battle = await startScene(new CameraZoomSystem());
  const { camera, follow, zoom } = addCamera(battle);
  battle.mapBounds = { width: 500, height: 4000 };
  zoom.defaultOrthoHeight = 500;
  await battle.step();
  // Level and target are equal, so the default height of 500 is not applied.
  expect(camera.orthoHeight).toBe(640);
  zoom.targetZoom = 2;
  await battle.step();
  expect(camera.orthoHeight / 500).toBeCloseTo(1.1248, 4);
  await battle.run(1);
  // The height is 500 * 2 = 1000, which leaves 1000 to 3000 vertically. Half the map's width, 250,
  // caps the horizontal inset, so both x bounds meet in the middle.
  expect([camera.orthoHeight, follow.bounds]).toEqual([1000, { minX: 250, maxX: 250, minY: 1000, maxY: 3000 }]);
});
