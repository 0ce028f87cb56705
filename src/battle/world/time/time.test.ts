/*
 * Checks the clocks of a battle: the time stop, which holds entities by owner; the slow motion,
 * which scales time; and the scheduled actions, which obey the time stop. The tests build a fresh
 * battle and drive it by hand with `step` or `run`, so the amounts of time passed are exact.
 */
import { expect, test, vi } from "vitest";
import { startBattleWorld } from "#test/battleWorld";
import {
  BattleSlowMotion,
  BattleTimeStop,
  destroyAndRecycle,
  HealthComponent,
  ScheduledActionSystem,
  scheduleAction,
} from "..";

test("a time stop has one owner, and only that one ends it", async () => {
  const battle = await startBattleWorld();
  const [first, second] = [battle.addHero(), battle.addHero()];
  BattleTimeStop.begin(first);
  BattleTimeStop.begin(second);
  // The second `begin` took the stop over, so its former owner, 0 and null leave it running.
  for (const other of [first, 0, null]) BattleTimeStop.end(other);
  // The owner gets its full second; the other hero, and null for no unit, get 0.
  expect([first, second, null].map((unit) => BattleTimeStop.getDeltaTime(unit, 1))).toEqual([0, 1, 0]);
  BattleTimeStop.end(second.id);
  expect(BattleTimeStop.shouldPauseEntity(null)).toBe(false);
});

test("slow motion runs through its segments by the wall clock, and a new request replaces it", async () => {
  const battle = await startBattleWorld();
  const segments = [
    [1, 5],
    [0.001, 1],
    [0.3, 0.5],
  ].map(([scale, durationSec]) => ({ scale: scale!, durationSec: durationSec! }));
  BattleSlowMotion.beginSequence(segments);
  const scales: number[] = [];
  for (let i = 0; i < 4; i++) {
    scales.push(BattleSlowMotion.getScale());
    await battle.step(0.5);
  }
  // The segment at scale 1 leaves no trace, though 5 s long. 0.001 is raised to 0.01 and lasts 1 s
  // of wall time, two steps of 0.5; then 0.3 fills one step.
  expect(scales).toEqual([0.01, 0.01, 0.3, 1]);

  BattleSlowMotion.beginSequence(segments);
  BattleSlowMotion.begin(0.5, 0.04, "hit_stop");
  expect(BattleSlowMotion.getReason()).toBe("hit_stop");
  await battle.step(0.05);
  expect(BattleSlowMotion.isActive()).toBe(false);
});

test("timed actions wait out a time stop with their owner and die with it, unless told otherwise", async () => {
  const battle = await startBattleWorld([new ScheduledActionSystem()]);
  const [hero, held, dying, gone] = [battle.addHero(), battle.addUnit(), battle.addUnit(), battle.addUnit()];
  const ran: string[] = [];
  const schedule = (name: string, ownerId: number) =>
    scheduleAction(battle, name, ownerId, 0.1, ({ owner }) => ran.push(owner ? name : `${name}, unowned`));
  schedule("held", held.id);
  schedule("hero", hero.id);
  schedule("dying", dying.id);
  schedule("gone", gone.id).cancelWhenOwnerInvalid = false;
  BattleTimeStop.begin(hero);
  // Invalid by health alone: the unit stays in the battle, yet its action is dropped.
  dying.getComponent(HealthComponent)!.current = 0;
  destroyAndRecycle(gone);

  await battle.run(1);
  expect(ran).toEqual(["hero", "gone, unowned"]);
  BattleTimeStop.clear();
  await battle.run(0.2);
  // The count covers actions too, which are entities: four units less the recycled one leaves 3,
  // so no action remains.
  expect([ran.slice(2), battle.entities.length]).toEqual([["held"], 3]);
});

test("a callback may fail, schedule another for the next pass, or end the scene", async () => {
  const battle = await startBattleWorld([new ScheduledActionSystem()]);
  const tooLate = vi.fn();
  scheduleAction(battle, "fails", 0, 0, () => JSON.parse("{"));
  scheduleAction(battle, "schedules", 0, 0, () => {
    scheduleAction(battle, "ends", 0, 0, () => battle.end());
    scheduleAction(battle, "too late", 0, 0, tooLate);
  });
  await battle.step();
  // Both have no delay, yet wait: a pass runs nothing that was added during it. The failed parse
  // stopped neither the pass nor the next callback.
  expect(battle.entities.map(({ name }) => name)).toEqual(["ends", "too late"]);
  await battle.step();
  expect([battle.isEnded, tooLate.mock.calls]).toEqual([true, []]);
});
