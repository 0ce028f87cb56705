/*
 * Runs the loot spawner and the corpse cleanup together in a small battle world, with network
 * sending replaced by a spy so that each test hands in the server's replies itself. A shared setup
 * gives the spawner a floor layer to drop on and a bag node to fly to. The tests then advance
 * battle time in chosen steps and check positions, glows and entity counts at moments that follow
 * from the durations in the drop config. Changing those durations shifts what is visible at each
 * check.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { HealthComponent, MonsterIdComponent, NodeComponent, UnitNodePool } from "#battle/world";
import { UICommonService } from "#data";
import { ClipPlayer, GameNode, Sprite } from "#engine";
import { Context } from "#framework";
import { NetUtil } from "#net";
import { startBattleWorld } from "#test/battleWorld";
import { DeadEntityCleanupSystem } from "../outcome/DeadEntityCleanupSystem";
import { DropItemSpawner } from "./DropItemSpawner";

const SWORD = { base_id: 210001, num: 1 };

async function start() {
  const battle = await startBattleWorld([new DeadEntityCleanupSystem()], { withAssets: true });
  Context.getContainer().register(new UICommonService());
  const floor = battle.floorLayerNode;
  const bag = new GameNode("target");
  battle.txtLayerNode.add(bag);
  DropItemSpawner.attachSceneNodes(floor, bag);
  const send = vi.spyOn(NetUtil, "send").mockImplementation(() => {});
  // The spawner is one shared object, so its nodes and idle pieces must go before the next test.
  // Clearing keeps unanswered kills as stale, so a test should answer the kills it records.
  onTestFinished(() => {
    send.mockRestore();
    DropItemSpawner.clear();
  });
  // Zero health makes the unit a corpse for the cleanup system, and its node's x tells later which
  // kill a piece of loot belongs to.
  const addCorpse = async (x: number, monsterId = 300001) => {
    const monster = battle.addUnit();
    const node = (await UnitNodePool.getInstance().acquire(battle.enenyLayerNode, "monster"))!;
    node.x = x;
    monster.addComponent(new NodeComponent(node));
    monster.getComponent(MonsterIdComponent)!.monsterId = monsterId;
    monster.getComponent(HealthComponent)!.current = 0;
  };
  return { battle, floor, bag, send, addCorpse };
}

test("each kill is reported once, its reply drops the loot where it fell, and the loot flies into the moving bag", async () => {
  const { battle, floor, bag, send, addCorpse } = await start();
  for (const x of [1000, 2000, 3000]) await addCorpse(x);
  // Monster id 0 sends no report, which is why four corpses make three calls.
  await addCorpse(4000, 0);
  await battle.run(0.5);
  expect(send).toHaveBeenCalledTimes(3);
  // Replies pair with kills by order. The first drops one piece at 1000, since its entry with num
  // 0 is filtered out; the null uses up the kill at 2000; the third lands at 3000; the fourth
  // finds no kill left and drops nothing.
  DropItemSpawner.consumeKillResponse([
    { ...SWORD, quality: 5 },
    { base_id: 2, num: 0 },
  ]);
  DropItemSpawner.consumeKillResponse(null);
  DropItemSpawner.consumeKillResponse([SWORD]);
  DropItemSpawner.consumeKillResponse([SWORD]);
  await battle.run(1);
  const pieces = [...floor.children];
  // A piece lands up to 60 units aside, so rounding to thousands recovers the place of the kill.
  expect(pieces.map(({ x }) => Math.round(x / 1000))).toEqual([1, 3]);
  const glows = pieces.map((piece) => piece.child("dropEffect")!);
  expect(glows.map((glow) => glow.active && glow.getComponent(ClipPlayer)!.defaultClip !== null)).toEqual([
    true,
    false,
  ]);

  // A piece pops for 0.45 s, rests for 1 s and flies for 0.45 s, so 1.6 s after the replies it is
  // in flight, and the bag moves under way.
  await battle.run(0.6);
  bag.x = -500;
  await battle.run(0.5);
  expect([floor.children.length, ...pieces.map(({ x }) => x)]).toEqual([0, -500, -500]);
  expect(bag.scaleX).toBeGreaterThan(1.3);
  await battle.run(0.5);
  expect([bag.scaleX, glows[0].active]).toEqual([1, false]);
  expect([battle.entities.length, battle.enenyLayerNode.children.length]).toEqual([0, 0]);
});

test("a reused piece does not show its previous reward while the new icon loads", async () => {
  const { battle, floor } = await start();
  const dropIcon = async () => {
    DropItemSpawner.recordKill({ x: 0, y: 0 });
    DropItemSpawner.consumeKillResponse([SWORD]);
    await battle.run(0.1);
    return floor.children[0].findByPath("commonItem/icon")!.getComponent(Sprite)!;
  };
  const icon = await dropIcon();
  expect(icon.frame).not.toBeNull();
  // Longer than the 1.9 s a piece needs to reach the bag, so it is back in the pool for the second
  // drop.
  await battle.run(3);
  vi.spyOn(Context.requireService(UICommonService), "loadIconSpriteFrame").mockReturnValue(new Promise(() => {}));
  expect(await dropIcon()).toBe(icon);
  expect(icon.frame).toBeNull();
});

test("at most ten dead enemies are removed in a frame", async () => {
  const { battle } = await start();
  for (let count = 0; count < 12; count++) battle.addUnit({ hp: 0 });
  battle.addHero({ hp: 0 });
  const left: number[] = [];
  // Nothing goes until about 2 s have passed; then ten of the twelve enemies leave in one step and
  // two in the next, and the dead hero stays.
  for (const dt of [0.1, 1.9, 0.2, 0.1]) left.push(await battle.step(dt).then(() => battle.entities.length));
  expect(left).toEqual([13, 13, 3, 1]);
});

// The list holds the expected result of each reply and so also their number. After 1 s the old
// kill still claims the first reply; after 8 s it is past the 5 s limit and gets skipped.
test.each([
  ["that arrives late is not the next battle's", 1, [false, true]],
  ["that never arrives takes nothing from the next battle", 8, [true]],
])("a reply of an ended battle %s", async (_name, pauseSec, counted) => {
  const { battle, floor, bag } = await start();
  DropItemSpawner.recordKill({ x: 1000, y: 0 });
  DropItemSpawner.clear();
  await battle.run(pauseSec);
  DropItemSpawner.attachSceneNodes(floor, bag);
  DropItemSpawner.recordKill({ x: 2000, y: 0 });
  expect(counted.map(() => DropItemSpawner.consumeKillResponse([SWORD]))).toEqual(counted);
  await battle.step();
  expect(floor.children.map(({ x }) => Math.round(x / 1000))).toEqual([2]);
});
