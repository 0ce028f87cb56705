/*
 * Steps a small battle world with just the systems under test and checks the resulting positions,
 * movement state and query results. The movement table runs one step per condition and compares it
 * with a full step. The quadtree is tested alone on hand-placed circles, then through
 * SpatialIndexSystem against a brute-force search over random positions.
 */
import { expect, test } from "vitest";
import { type Entity, NavAgent } from "#ecs";
import { GameUtil, v2Set } from "#framework";
import { startBattleWorld } from "#test/battleWorld";
import * as world from "..";
import { acquirePooled, EntityTags, MovementComponent, Quadtree, type QuadtreeItem, TransformComponent } from "..";

const { ENEMY, PLAYER } = EntityTags;

const nothing = () => {};
const stun = (unit: Entity) =>
  acquirePooled(unit, world.StatusEffectComponent).addEffect(1, world.StatusEffectType.STUN, 1, 0, 0);
const wishToAttack = (unit: Entity) => unit.getComponent(world.CastIntentComponent)!.requestBasic(0, 0, "auto");
/**
 * Writes the phase straight into the record, as no cast system runs in this world.
 */
const casting = (slot: world.CastSlot) => (unit: Entity) =>
  Object.assign(unit.getComponent(world.CastStateComponent)!, { phase: "Casting", slot });

// The last column is the share of a full step that the unit should make.
test.each<[string, EntityTags, (unit: Entity, other: Entity) => unknown, number]>([
  ["a walking monster", ENEMY, nothing, 1],
  ["a monster about to attack", ENEMY, wishToAttack, 0],
  ["a hero about to attack", PLAYER, wishToAttack, 1],
  ["a hero in a basic attack", PLAYER, casting("basic"), 1],
  ["a hero in an active skill", PLAYER, casting("active"), 0],
  ["a stunned hero", PLAYER, stun, 0],
  ["the owner of a time stop", PLAYER, (unit) => world.BattleTimeStop.begin(unit), 1],
  ["a unit held by a time stop", ENEMY, (_, other) => world.BattleTimeStop.begin(other), 0],
  ["a unit in slow motion", ENEMY, () => world.BattleSlowMotion.begin(0.1, 1), 0.1],
])("the step of %s", async (_, tag, prepare, ratio) => {
  const battle = await startBattleWorld([new world.MovementSystem()]);
  const unit = battle.addUnit({ tag, speed: 100 });
  const movement = Object.assign(unit.getComponent(MovementComponent)!, { isMoving: true });
  v2Set(movement.direction, 3, 4);
  // The second unit is there to own the time stop that freezes the first.
  prepare(unit, battle.addHero());
  await battle.step(0.1);
  // A full step is (3, 4) / 5 * 100 * 0.1 = (6, 8); slow motion at 0.1 leaves (0.6, 0.8).
  expect(unit.getComponent(TransformComponent)!.position).toEqual({
    x: expect.closeTo(6 * ratio),
    y: expect.closeTo(8 * ratio),
  });
  // The wish survives the step as it was set, neither normalized nor cleared, even for a unit that
  // was held.
  expect(movement.direction).toEqual({ x: 3, y: 4 });
});

test("an enabled navigation agent steers its unit, until the unit is stunned", async () => {
  // With both systems running, the exact position below also proves that MovementSystem leaves the
  // unit alone; a step of its own would shift x away from 40.
  const battle = await startBattleWorld([new world.NavigationApplySystem(), new world.MovementSystem()]);
  const unit = battle.addUnit();
  const agent = Object.assign(unit.getComponent(NavAgent)!, { enabled: true });
  v2Set(agent.position, 40, 50);
  v2Set(agent.velocity, -30, 0);
  await battle.step();
  // The agent moves left at 30, well above the turning threshold, so the unit is mirrored.
  expect(unit.getComponent(TransformComponent)).toMatchObject({ position: { x: 40, y: 50 }, scale: { x: -1 } });
  expect(unit.getComponent(world.AnimationStateComponent)!.state).toBe("run");

  stun(unit);
  await battle.step();
  expect([agent.enabled, unit.getComponent(MovementComponent)!.isMoving]).toEqual([false, false]);
});

test("the tree splits at the 17th item and answers cell by cell, touching included", () => {
  const tree = new Quadtree({ x: 0, y: 0, w: 100, h: 100 });
  const found = (x: number, y: number, r: number) => {
    const out: QuadtreeItem[] = [];
    tree.queryCircle(x, y, r, out);
    return out.map(({ id }) => id);
  };
  // Alternately top right and bottom left.
  for (let id = 0; id < 16; id++) tree.insert({ id, x: id % 2 ? 10 : 90, y: id % 2 ? 10 : 90, r: 1, tag: 0 });
  // Sixteen items still fit in the root, which returns them in the order of insertion.
  expect(found(50, 50, 99).slice(0, 3)).toEqual([0, 1, 2]);
  tree.insert({ id: 16, x: 50, y: 50, r: 10, tag: 0 });
  // Item 16 lies across both mid lines and stays in the root, which answers first. The others
  // moved down, and the bottom left cell with the odd ids comes before the top right one.
  expect(found(50, 50, 99).slice(0, 3)).toEqual([16, 1, 3]);
  // The reach is 5 + 10 = 15: a distance of 15 touches, 15.1 misses.
  expect([found(65, 50, 5), found(65.1, 50, 5)]).toEqual([[16], []]);
  // The circle ends at x = -50, short of the box that starts at 0.
  expect(tree.insert({ id: 17, x: -100, y: 50, r: 50, tag: 0 })).toBe(false);
});

test("the index finds exactly the targetable units in reach, however far from the origin they walk", async () => {
  const battle = await startBattleWorld([new world.SpatialIndexSystem()]);
  // Reaches below 0 and beyond the default map size of 4096, so the box has to grow on both sides.
  const anywhere = () => GameUtil.getRandomFloat(-3000, 9000);
  // Every tenth unit has 0 hp and must not be found. The width of 100 gives the body radius of 50
  // used below.
  const units = Array.from({ length: 200 }, (_, i) => battle.addUnit({ y: 530, hp: i % 10, size: [100, 180] }));
  battle.addHero({ y: 530 });
  const place = (unit: Entity) => unit.getComponent(TransformComponent)!.position;

  for (let frame = 0; frame < 20; frame++) {
    for (const unit of units) place(unit).x = anywhere();
    await battle.step();
    const x = frame === 0 ? 0 : anywhere();
    // All units share the probe's y, so the distance in x alone decides.
    const inReach = units.filter((unit) => world.isAlive(unit) && Math.abs(place(unit).x - x) <= 400 + 50);
    const items = battle.queryCache.queryCircleByTag(battle.spatialIndex, x, 530, 400, ENEMY);
    // The tree answers in cell order, so both id lists are sorted the same way before comparing.
    expect(items.map(({ id }) => id).sort()).toEqual(inReach.map(({ id }) => id).sort());
  }
});
