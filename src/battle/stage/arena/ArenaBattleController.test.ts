/*
 * Drives ArenaBattleController through a fake host and reads back what it does to the labels, the
 * defences and the host's switches. A test calls setUp, enters the arena, then passes seconds to
 * after, where each call is one single update. Large steps thus also show that time left over from
 * the countdown reaches the fight.
 */
import { expect, test, vi } from "vitest";
import { DefenseComponent, HealthComponent } from "#battle/world";
import type { Entity } from "#ecs";
import { GameNode, Label } from "#engine";
import { EventTrigger, GameEvent } from "#framework";
import { startBattleWorld } from "#test/battleWorld";
import { ArenaBattleController } from "./ArenaBattleController";
import { normalizeArenaDefenseDecaySchedule } from "./ArenaDefenseDecay";
import type { ArenaHost } from "./ArenaHost";

const AREA = { id: 1, name: "\t青铜", time_limit: 60, def_down: [[30, 300]] };

/**
 * A test replaces host methods through changes, which are spread last.
 */
async function setUp(changes: Partial<ArenaHost> = {}) {
  const battle = await startBattleWorld([], { tables: { base_arena_area: { 1: AREA } } });
  const [hero, enemy] = [battle.addHero({ defense: 1000 }), battle.addUnit({ defense: 600 })];
  const labels = Array.from({ length: 3 }, () => new GameNode().addComponent(Label));
  const done = async () => {};
  const state = { paused: false, dormant: false, results: [] as boolean[] };
  const host = {
    // Read at each call, so a test can raise the version to play a newer scene.
    getSceneVersion: () => battle.sceneRuntimeVersion,
    getContainerReady: () => null,
    getMapReady: () => null,
    getArenaHudLabels: () => ({
      arenaNameLabel: labels[0],
      arenaEndTimeLabel: labels[1],
      arenaDownTimeLabel: labels[2],
    }),
    getArenaNodeActive: () => false,
    getPlayerEntity: () => hero,
    getArenaEnemyEntity: () => enemy,
    isEntityAlive: (entity) => battle.isEntityAlive(entity),
    showBattleTransition: done,
    hideBattleTransition: done,
    waitBattleTransitionMinDuration: done,
    closeBattleEntryViews: vi.fn(),
    openBattleControlView: done,
    initArenaScene: () => {},
    createArenaPlayers: done,
    setBattleUpdatePaused: (paused) => Object.assign(state, { paused }),
    setArenaEnemyDormant: (dormant) => Object.assign(state, { dormant }),
    syncArenaCameraToArenaCenter: () => {},
    abandonEntry: vi.fn(),
    ...changes,
  } satisfies ArenaHost;
  EventTrigger.on(GameEvent.BattleEnd, ({ win }) => state.results.push(win), { onDestroy() {} });
  const duel = new ArenaBattleController(host);
  const after = (sec: number) => {
    duel.updateArenaBattle(sec);
    return labels.map(({ text }) => text);
  };
  return { battle, host, duel, hero, enemy, state, after };
}

test("the countdown holds both sides, then the clock runs and wears their defence down to the floor", async () => {
  const { duel, hero, enemy, state, after } = await setUp();
  const defenses = () => [hero, enemy].map((unit) => unit.getComponent(DefenseComponent)!.defense);
  // Area 0 is raised to 1, the one row of the table.
  await duel.enterArena({}, 0);
  // Half a second of the three is left and shows as 1.
  expect(after(2.5)).toEqual(["青铜", "1:00", "1"]);
  expect([duel.active, duel.actionLocked, state.dormant]).toEqual([true, true, true]);
  // The next 2.5 seconds end the countdown with 2 to spare, which the clock takes: 60 - 2 = 58.
  // Both defences have lost 60.
  expect(after(2.5)).toEqual(["青铜", "0:58", ""]);
  expect([duel.actionLocked, state.dormant, ...defenses()]).toEqual([false, false, 940, 540]);
  expect(after(49)[1]).toBe("0:09");
  // The hero has lost 600. The same loss would leave the opponent 0, so 1 is the floor.
  expect(defenses()).toEqual([400, 1]);
});

test.each<[string, ("hero" | "enemy")[], boolean]>([
  ["the opponent falls", ["enemy"], true],
  ["both fall", ["hero", "enemy"], true],
  ["the hero falls", ["hero"], false],
  ["time runs out", [], false],
])("when %s, one result follows two seconds later", async (_name, fallen, win) => {
  const { duel, state, after, ...units } = await setUp();
  await duel.enterArena({}, 1);
  for (const who of fallen) (units[who] as Entity).getComponent(HealthComponent)!.current = 0;
  // A fallen side is noticed half a second into the fight. Without one, 63 seconds use up 3 of
  // countdown and 60 of clock.
  after(fallen.length > 0 ? 3.5 : 63);
  // 1.5 of the 2 seconds have passed, so nothing is reported yet.
  after(1.5);
  expect([duel.actionLocked, state]).toEqual([true, { paused: false, dormant: true, results: [] }]);
  after(0.5);
  // A further update must not report again.
  after(9);
  expect(state).toEqual({ paused: true, dormant: true, results: [win] });
});

test("an area without a row still has its duel", async () => {
  const { duel, hero, after } = await setUp();
  await duel.enterArena({}, 404);
  // 13 seconds less the countdown of 3 leave 50 of the default 60.
  expect(after(13)).toEqual(["Arena ", "0:50", ""]);
  expect(hero.getComponent(DefenseComponent)!.defense).toBe(1000);
});

test("a failed entry leads back, and one that is overtaken leaves the screens alone", async () => {
  const { battle, host, duel } = await setUp({ createArenaPlayers: () => Promise.reject(new Error("no figure")) });
  const overtaken = duel.enterArena({}, 1);
  // The entry has read the version and is waiting, so it sees the change at its first check and
  // stops before it creates players.
  battle.sceneRuntimeVersion++;
  await overtaken;
  expect(host.closeBattleEntryViews).not.toHaveBeenCalled();
  expect(host.abandonEntry).not.toHaveBeenCalled();
  await duel.enterArena({}, 1);
  expect(host.abandonEntry).toHaveBeenCalledOnce();
  expect(duel.active).toBe(false);
});

test("a decay schedule keeps its valid steps, the later of two equal ones", () => {
  // Dropped are the pairs with a first number of 0 or 10.5, the one with a second of -1, and the
  // one without a second.
  const raw = [[20, 5], [0, 300], [10.5, 300], [30, -1], [40], [10, 300], [10, 100]];
  expect(normalizeArenaDefenseDecaySchedule(raw).join(" ")).toBe("10,100 20,5");
});
