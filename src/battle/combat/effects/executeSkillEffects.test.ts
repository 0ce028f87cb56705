/*
 * Checks what the records and buffs of a skill do when it is executed, from tick times and areas
 * to chances and refusals. Most tests give startWith one table row, call use() for hero against
 * foe, and read the hits, statuses or warnings that result. Time passes only through battle.run
 * and step, so hits seen straight after use() came without delay.
 */
import { expect, test, vi } from "vitest";
import { CombatEvent, MonsterAttackGrowthComponent, StatusEffectType as Status } from "#battle/world";
import { ecsTime } from "#ecs";
import { random } from "#engine";
import { BASIC, castOf, damage, healthOf, startCombat, statusOf } from "../testCombat";

async function startWith(row: Record<string, unknown>) {
  const combat = await startCombat({ 1: row });
  const hero = combat.battle.addHero();
  // With 1e6 health the foe outlives even the 50 hits of the largest record.
  const foe = combat.battle.addUnit({ x: 100, hp: 1e6 });
  await combat.battle.step();
  return { ...combat, hero, foe, use: () => combat.execute(hero, 1, foe) };
}

// A count of 1 yields to the duration: 1000 / 160 gives six ticks. In the last row the interval of
// 50 counts as seconds, so the second tick lies beyond the 2 s run.
test.each([
  [{ count: 3 }, [0, 0, 0]],
  [{ count: 100 }, Array(50).fill(0)],
  [{ count: 1, duration: 1000, interval: 160 }, [0, 0.16, 0.32, 0.48, 0.64, 0.8]],
  [{ duration: 600, interval: 200, delay: 1 }, [1, 1.2, 1.4]],
  [{ count: 2, interval: 50 }, [0]],
])("the damage record %j hits at its times", async (record, expected) => {
  const { battle, use } = await startWith({ effect_data: [damage(100, record)] });
  const start = ecsTime.total;
  const times: number[] = [];
  battle.events.on(CombatEvent.Hit, () => times.push(ecsTime.total - start));
  use();
  await battle.run(2);
  // One digit of precision accepts a difference below 0.05 s, as ticks fall on frames.
  expect(times).toEqual(expected.map((time) => expect.closeTo(time, 1)));
});

test("later ticks die with their caster", async () => {
  const { battle, use, hero, amounts } = await startWith({ effect_data: [damage(100, { count: 5, interval: 500 })] });
  use();
  await battle.run(0.7);
  // The ticks at 0 and 0.5 s have run; the remaining three must vanish along with their timed
  // actions.
  healthOf(hero).current = 0;
  await battle.run(2);
  expect([amounts(), battle.entities.length]).toEqual([[100, 100], 2]);
});

// A "buff" record alone counts as handled, so no fallback hit follows. An unknown type warns, a
// record without a type stays silent, and the fallback hit then uses the 25000 percent value.
test.each([
  [[{ type: "buff" }], [], []],
  [[{ type: "constructor", damage_percent: 25000 }, {}], [250], ["未支持的技能效果类型: skill=1, type=constructor"]],
])("a skill of the records %j deals %j", async (effect_data, dealt, warnings) => {
  const { use, amounts, log } = await startWith({ effect_data });
  use();
  expect([amounts(), log.warn.mock.calls.map((call) => call[1])]).toEqual([dealt, warnings]);
});

test("an area reaches its radius beyond both bodies, also left of the start; its debuff reaches 180", async () => {
  const row = { effect_data: [{ type: "damage", radius: 300 }], buff_data: [{ id: 1013, duration: 3, value: 5 }] };
  const { battle, use, foe, applied } = await startWith(row);
  // The bodies add 60 to a radius: 300 reaches -360 but not 361, and the debuff's 180 reaches -240
  // only.
  const [near, edge] = [-240, -360, 361].map((x) => battle.addUnit({ x }));
  battle.addHero({ x: 50 });
  await battle.step();
  use();
  expect(applied.map((hit) => hit.targetId)).toEqual([foe.id, near!.id, edge!.id]);
  expect([near!, edge!].map((unit) => statusOf(unit).getAttributeValueSum(2))).toEqual([-5, 0]);
});

test("a single melee blow hits the cast's target anywhere; a sweeping one all who stand in front", async () => {
  const { battle, execute, use, hero, foe, applied } = await startWith({
    trigger_type: 0,
    cast_range: 100,
    effect_data: [{ type: "heal" }],
  });
  // The sweep still reaches 130; 131 is one too far and -100 is behind the hero.
  const [edge, far] = [130, 5000, 131, -100].map((x) => battle.addUnit({ x }));
  await battle.step();
  use();
  // The target stored in the cast wins over the foe passed to execute.
  castOf(hero).targetEntityId = far!.id;
  execute(hero, BASIC, foe);
  expect(applied.map((hit) => hit.targetId)).toEqual([foe.id, edge!.id, far!.id]);
});

test("a monster grows only after its blow", async () => {
  const { execute, hero, foe, amounts } = await startWith({});
  foe.getOrCreateComponent(MonsterAttackGrowthComponent).setup(5000, 5000, 12000);
  for (let i = 0; i < 3; i++) execute(foe, BASIC, hero);
  // The first blow lands before any growth; the third stops at 120 instead of rising by another
  // 50.
  expect(amounts()).toEqual([50, 100, 120]);
});

// The roll must be below the chance: 72 succeeds at 0.0719 and fails at 0.072. 1000 is certain,
// but 1001 is read out of 10000, and a text counts as no chance.
test.each([
  [72, 0.0719, 1],
  [72, 0.072, 0],
  [1000, 0.9999, 1],
  [1001, 0.1002, 0],
  [0, 0, 0],
  ["x", 0, 0],
])("a buff with the chance %j, at the random number %f, is applied %i times", async (chance, number, count) => {
  const { use, hero } = await startWith({ buff_data: [{ id: 1004, value: 10000, chance }] });
  const next = vi.spyOn(random, "next").mockReturnValue(number);
  use();
  // Restored before the assertion, so that a failure leaves no fixed random number to later tests.
  next.mockRestore();
  expect(statusOf(hero).effects).toMatchObject(Array(count).fill({ type: Status.BLOCK, timeLeft: Infinity }));
});

test("a heal's delay is milliseconds, and a buff of no known kind is refused", async () => {
  const row = { effect_data: [{ type: "heal", value: 500.9, delay: 50 }], buff_data: [{ id: 1006 }] };
  const { battle, use, hero, log } = await startWith(row);
  healthOf(hero).current = 100;
  use();
  expect(healthOf(hero).current).toBe(100);
  await battle.run(0.1);
  // The 500.9 is rounded down before it is added to 100.
  expect([healthOf(hero).current, statusOf(hero).effects]).toEqual([600, []]);
  expect(log.warn).toHaveBeenCalledWith("SkillCastSystem", "未识别的 Buff 配置: id=1006");
});
