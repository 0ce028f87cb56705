/*
 * Plays timed statuses on a foe in a small battle and checks their ticks, heals, animation and
 * effect nodes. Each test builds its own battle with `start`, adds entries straight to the foe's
 * status component, then steps the clock and compares recorded events and node positions.
 */
import { expect, test, vi } from "vitest";
import {
  AnimationStateComponent,
  BattleTimeStop,
  CombatEvent,
  destroyAndRecycle,
  EffectNodePool,
  SpineAnimationComponent,
  StatusEffectType as Status,
  StatusEffectComponent,
  TransformComponent,
} from "#battle/world";
import { GameNode } from "#engine";
import { buffEffectPath } from "../config/effectPaths";
import { SkillBuffConfigManager } from "../config/SkillBuffConfigManager";
import { BASIC, healthOf, startCombat, statusOf } from "../testCombat";

const [STUN, BURN] = [1003, 1005];

async function start() {
  const combat = await startCombat({}, { withAssets: true });
  // Rows and nodes are loaded up front: a buff whose row is not cached shows nothing yet and calls
  // `preloadBuff`, which the hit stun test expects never to happen.
  await SkillBuffConfigManager.instance.preloadBuffs([STUN, BURN]);
  for (const name of ["stun", "burn"]) await EffectNodePool.getInstance().preload(buffEffectPath(name));
  const { battle } = combat;
  const hero = battle.addHero();
  const foe = battle.addUnit({ x: 100 });
  return {
    ...combat,
    hero,
    foe,
    burn: (seconds: number) => statusOf(foe).addEffect(BURN, Status.DOT, seconds, 1000, hero.id, 1, 0, BASIC),
    stun: (seconds: number, id = STUN) => statusOf(foe).addEffect(id, Status.STUN, seconds, 0, hero.id),
    shown: () => battle.effectLayerNode.children.filter((node) => node.active).map(({ x, y }) => [x, y]),
  };
}

test.each([60, 30, 144, 47])(
  "at %i frames a second, burns of 3 s and 5 s tick eight times under one flame",
  async (rate) => {
    const { battle, foe, burn, amounts, shown } = await start();
    burn(3);
    burn(5);
    for (let i = 0; i < 4 * rate; i++) await battle.step(1 / rate);
    expect(shown()).toEqual([[100, 60]]);
    // One frame more than a second, since rounding can leave a sliver of time on the longer burn.
    // At one tick a second the two burns give 3 + 5 = 8 hits.
    for (let i = 0; i <= rate; i++) await battle.step(1 / rate);
    expect(amounts()).toEqual(Array(8).fill(10));
    expect([shown(), foe.getComponent(StatusEffectComponent), battle.entities.length]).toEqual([[], null, 2]);
  },
);

test("a burn rests in a time stop, and goes out at its next tick once its source is dead", async () => {
  const { battle, hero, burn, amounts, shown } = await start();
  burn(5);
  BattleTimeStop.begin(hero);
  await battle.run(2);
  BattleTimeStop.end(hero);
  healthOf(hero).current = 0;
  // The tick timer did not move during the stop, so 0.9 s brings no tick. At 1.1 s the tick is
  // due, finds a source that cannot act and ends the burn without damage.
  await battle.run(0.9);
  expect(shown()).toHaveLength(1);
  await battle.run(0.2);
  expect([amounts(), shown()]).toEqual([[], []]);
});

test("healing over time reports only what was gained", async () => {
  const { battle, hero, foe } = await start();
  const heals = battle.record(CombatEvent.Heal);
  healthOf(foe).current = 950;
  statusOf(foe).addEffect(0, Status.HOT, 3, 30, hero.id);
  await battle.run(3);
  // From 950 the ticks give 30, then the 20 missing to 1000; the third finds full health and
  // reports nothing.
  expect(heals).toEqual([30, 20].map((amountRaw) => ({ sourceId: hero.id, targetId: foe.id, amountRaw })));
});

test("a stun restarts the idle loop once and follows the head; a hit stun's id never reaches the table", async () => {
  const { battle, foe, stun, shown } = await start();
  const preloadBuff = vi.spyOn(SkillBuffConfigManager.instance, "preloadBuff");
  const spine = foe.getOrCreateComponent(SpineAnimationComponent);
  foe.getComponent(AnimationStateComponent)!.requestLocomotion("run");
  stun(1);
  stun(1, Date.now());
  await battle.run(0.2);
  foe.getComponent(TransformComponent)!.position.x = 150;
  await battle.step();
  expect(spine).toMatchObject({ currentAnimation: "idle", loop: true, playId: 1 });
  expect([shown(), preloadBuff.mock.calls]).toEqual([[[150, 120]], []]);
});

test("no node stays behind: not a late one of an earlier stun, nor that of a carrier that a tick removes", async () => {
  const { battle, foe, stun, burn, shown } = await start();
  const late = new GameNode("late");
  let deliver = () => {};
  vi.spyOn(EffectNodePool.getInstance(), "acquire").mockImplementationOnce(async (_path, parent) => {
    await new Promise<void>((resolve) => (deliver = resolve));
    parent!.add(late);
    return late;
  });
  // This stun ends while its node is still loading. The next one has the same id, so only the
  // check for the record itself sends the late node back.
  stun(0.1);
  await battle.run(0.2);
  stun(9);
  await battle.step();
  deliver();
  await battle.step();
  expect(shown()).toHaveLength(1);

  // The first tick destroys its own target in mid-frame, so the flame has to go in the sweep after
  // the units.
  battle.events.on(CombatEvent.DamageApplied, () => destroyAndRecycle(foe));
  burn(9);
  await battle.run(1.1);
  expect([shown(), battle.entities.length]).toEqual([[], 1]);
});
