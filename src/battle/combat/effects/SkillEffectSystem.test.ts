/*
 * Runs real skill effects in a test battle: a skill is executed, simulated time passes, and the
 * hits are compared with the effect nodes still active. The three skills cover a shot flying at
 * one target, an area effect that ends with its animation, and a delayed bolt. Each test calls
 * start() for a combat of its own, so no hits carry over.
 */
import { expect, test } from "vitest";
import {
  AttackComponent,
  BattleTimeStop,
  CombatEvent,
  destroyAndRecycle,
  EffectAnimationComponent,
  EffectNodePool,
  TransformComponent,
} from "#battle/world";
import { skillEffectPath } from "../config/effectPaths";
import { damage, healthOf, startCombat } from "../testCombat";

const [SHOT, WHIRL, BOLT] = [1, 2, 3];

async function start() {
  const skills = {
    [SHOT]: { trigger_type: 0, effect: "shot", effect_spwan: 1, effect_data: [damage(100, { bullet_speed: 800 })] },
    [WHIRL]: { effect: "skill_1008", effect_spwan: 1, effect_data: [{ type: "damage", count: 2 }] },
    [BOLT]: { effect: "skill_1002", effect_data: [damage(300, { delay: 700 })] },
  };
  const combat = await startCombat(skills, { withAssets: true });
  for (const { effect } of Object.values(skills)) await EffectNodePool.getInstance().preload(skillEffectPath(effect));
  const { battle } = combat;
  const hero = battle.addHero();
  const shown = () => battle.effectLayerNode.children.filter((node) => node.active).length;
  return { ...combat, hero, shown, struck: () => combat.applied.map((hit) => hit.targetId) };
}

test("a shot keeps the aim and the power of its start, passes others by, and ends at its target", async () => {
  const { battle, execute, hero, applied, shown } = await start();
  // Stands in the line of fire at 200 and must be passed, because the shot is locked on the unit
  // at 500.
  battle.addUnit({ x: 200 });
  const target = battle.addUnit({ x: 500 });
  execute(hero, SHOT, target);
  // Turning the hero and cutting its attack after the launch must change neither the direction nor
  // the 100 damage.
  hero.getComponent(TransformComponent)!.scale.x = -1;
  hero.getComponent(AttackComponent)!.attackPower = 1;
  await battle.run(0.5);
  expect([applied.length, shown()]).toEqual([0, 1]);
  await battle.run(0.1);
  expect(applied).toMatchObject([{ targetId: target.id, amountRaw: 100 }]);
  // The hero and the two units remain; the effect entity is gone.
  expect([shown(), battle.entities.length]).toEqual([0, 3]);
});

test("a shot whose target has died flies on harmlessly until its time is up", async () => {
  const { battle, execute, hero, applied, shown } = await start();
  const [target] = [300, 500].map((x) => battle.addUnit({ x }));
  execute(hero, SHOT, target);
  // The lock stays on the dead unit's id, so the unit at 500 is crossed without a hit.
  healthOf(target!).current = 0;
  await battle.run(0.95);
  expect(shown()).toBe(1);
  await battle.run(0.1);
  expect([applied, shown()]).toEqual([[], 0]);
});

test("each area effect hits everybody in its box once, and ends with its animation", async () => {
  const { battle, execute, hero, struck, shown } = await start();
  // The box reaches a unit at -260 but not the one at 261, whose id is left out of the
  // destructuring.
  const [left, right] = [-260, 100, 261].map((x) => battle.addUnit({ x }).id);
  execute(hero, WHIRL);
  await battle.run(3);
  // A count of 2 spawns two effects, and each hits both units once although it overlaps them for
  // many frames.
  expect([struck(), shown()]).toEqual([[left, right, left, right], 2]);
  for (const entity of battle.entities)
    Object.assign(entity.getComponent(EffectAnimationComponent) ?? {}, { finished: true });
  await battle.step();
  expect(shown()).toBe(0);
});

test("an effect waits out its delay, stands still in another's time stop, and goes with its caster", async () => {
  const { battle, execute, hero, amounts, shown } = await start();
  const foe = battle.addUnit({ x: 300 });
  execute(foe, BOLT, hero);
  await battle.run(0.6);
  // About 0.1 s of the 0.7 s delay is left, and the 3 s of the stop must not use it up.
  BattleTimeStop.begin(hero);
  await battle.run(3);
  expect(amounts()).toEqual([]);
  BattleTimeStop.end(hero);
  await battle.run(0.15);
  execute(foe, BOLT, hero);
  destroyAndRecycle(foe);
  await battle.run(0.75);
  expect([amounts(), shown()]).toEqual([[300], 0]);
});

test("a node that arrives after a map switch goes back, and a hit may end the scene", async () => {
  const { battle, execute, hero, struck, shown } = await start();
  const [first] = [100, 150].map((x) => battle.addUnit({ x }));
  execute(hero, BOLT, first);
  // The skill has been executed but its node has not arrived, so the spawn meets a changed
  // version.
  battle.sceneRuntimeVersion++;
  await battle.step();
  expect([shown(), battle.entities.length]).toEqual([0, 3]);

  battle.events.on(CombatEvent.DamageApplied, () => battle.end());
  execute(hero, WHIRL);
  await battle.run(0.5);
  // Both units stand in the box, but the first hit ends the battle and the second must not follow.
  expect([struck(), battle.entities]).toEqual([[first!.id], []]);
});
