import { getHeapCodeStatistics, queryObjects } from "node:v8";
import { expect, test, vi } from "vitest";
import { Entity } from "#ecs";
import { Component, GameNode, scenes } from "#engine";
import { AutoBattle, Context, EventTrigger, ViewKeys } from "#framework";
import { type Battles, startBattles } from "#test/battles";

const SETTLED_AFTER = 10;
const STAGES = 200;
/** Strong enough for every stage of the run. */
const LEVEL = 5000;
/** Until then the stages bring ten more kinds of monsters, whose skeletons stay cached. */
const ALL_MONSTERS_SEEN_AFTER = 60;
const SKELETONS_MB = 2.5;
/** The runtime's own tables grow a little. */
const HEAP_ALLOWANCE_MB = 0.5;

const subtreeOf = (node: GameNode): GameNode[] => [node, ...node.children.flatMap(subtreeOf)];

/** Compiled code goes on growing for as long as the compiler finds something to optimise. */
function heapWithoutCode(): number {
  const { code_and_metadata_size, bytecode_and_metadata_size } = getHeapCodeStatistics();
  return process.memoryUsage().heapUsed - code_and_metadata_size - bytecode_and_metadata_size;
}

/** What is still reachable, after a full collection. */
function census({ online }: Battles) {
  vi.clearAllMocks();
  online.control.requests();
  online.game.sounds.length = online.toasts.length = 0;
  const alive = (type: object) => queryObjects(type as new () => object, { format: "count" });
  const subscribers = [...EventTrigger["_subscriptions"].values()].flatMap((targets) => [...targets.values()]);
  const tree = subtreeOf(scenes.root!);
  const screens = [online.screen(ViewKeys.MainUI)];
  return {
    entities: alive(Entity),
    // What the lobby shows changes with the player's progress; what is alive beside the tree must not.
    detachedNodes: alive(GameNode) - tree.length,
    detachedComponents: alive(Component) - scenes.root!.findComponents(Component).length,
    nodesOutsideScreens: tree.length - screens.flatMap(subtreeOf).length,
    listeners: subscribers.reduce((sum, handlers) => sum + handlers.size, 0),
    timers: online.game["time"]["waiting"].length,
    heapMb: heapWithoutCode() / 2 ** 20,
  };
}

/** Until the middle of the countdown after the last of them. */
async function playStages(battles: Battles, count: number): Promise<void> {
  const { online } = battles;
  for (let i = 0; i < count; i++) {
    await online.until(() => battles.isRunning);
    await online.until(() => !battles.isRunning && !online.isOpen(ViewKeys.EnterBattleView), 600);
  }
  await online.run(3);
}

test(`${STAGES} stages of the automatic loop leave nothing behind`, async () => {
  const battles = await startBattles();
  const { online } = battles;
  online.control.set({ values: { lv: LEVEL, stage: 30 } });
  Context.requireService(AutoBattle).setEnabled(true);

  await playStages(battles, SETTLED_AFTER);
  const settled = census(battles);
  await playStages(battles, ALL_MONSTERS_SEEN_AFTER - SETTLED_AFTER);
  const cached = census(battles);
  await playStages(battles, STAGES - ALL_MONSTERS_SEEN_AFTER);
  const last = census(battles);

  const counts = { [SETTLED_AFTER]: settled, [ALL_MONSTERS_SEEN_AFTER]: cached, [STAGES]: last };
  for (const [stages, found] of Object.entries(counts)) {
    process.stdout.write(`After ${stages}: ${JSON.stringify(found)}\n`);
  }
  expect(online.player.playerModel?.stage_id).toBe(30 + STAGES);
  expect({ ...last, heapMb: 0 }).toEqual({ ...settled, heapMb: 0 });
  expect(cached.heapMb - settled.heapMb).toBeLessThan(SKELETONS_MB);
  expect(last.heapMb - cached.heapMb).toBeLessThan(HEAP_ALLOWANCE_MB);
});
