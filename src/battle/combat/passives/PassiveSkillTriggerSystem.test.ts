/*
 * Runs passive skills in a small real battle and checks when they fire, through the damage amounts
 * and the recorded `PassiveTrigger` events. `start` defines one passive for each case and gives
 * the hero the basic attack plus the passives asked for. Hero and foe have so much health that
 * neither dies within a test.
 */
import { expect, test } from "vitest";
import { DamageType, SceneEvent, SkillBookComponent, TargetComponent } from "#battle/world";
import { CombatAPI } from "../damage/CombatAPI";
import { BASIC, damage, healthOf, startCombat } from "../testCombat";

const [THIRD_BLOW, REVENGE, ON_ATTACK, PERMANENT, THORNS] = [1, 2, 3, 4, 5];

async function start(...skills: number[]) {
  const combat = await startCombat({
    [THIRD_BLOW]: { trigger_type: 2, trigger_param: 3, cd: 2000, effect_data: [damage(150)] },
    [REVENGE]: { trigger_type: 3, trigger_param: 2, effect_data: [damage(20)] },
    [ON_ATTACK]: { trigger_type: 4, effect_data: [damage(10)] },
    [PERMANENT]: { trigger_type: 5, effect_data: [{ type: "attribute", ids: [16], values: [5000] }] },
    [THORNS]: { trigger_type: 3, trigger_param: 1, effect_data: [damage(1)] },
  });
  const hero = combat.battle.addHero({ skills: [BASIC, ...skills], hp: 1e9 });
  const foe = combat.battle.addUnit({ x: 100, hp: 1e9 });
  return { ...combat, hero, foe, fired: combat.battle.record(SceneEvent.PassiveTrigger) };
}

test("an attack counter counts basic hits only, rests during its cooldown, and lands before the hit that filled it", async () => {
  const { battle, hit, skill, hero, foe, amounts, fired } = await start(THIRD_BLOW);
  hit(hero, foe, ON_ATTACK);
  CombatAPI.applyRawHit(battle, hero, foe, skill(BASIC), 5, DamageType.DOT);
  for (let i = 0; i < 6; i++) hit(hero, foe);
  // The first two amounts are not basic hits and leave the counter at 0. The third basic hit fills
  // it, and its 150 stands before that hit's own 100. The last three hits fall into the 2 s
  // cooldown.
  expect(amounts()).toEqual([10, 5, 100, 100, 150, 100, 100, 100, 100]);
  await battle.run(2.1);
  for (let i = 0; i < 5; i++) hit(hero, foe);
  // The third of these five hits fires the second time; the other two meet the new cooldown.
  expect(fired).toHaveLength(2);
});

test("a counter filled by a kill waits for the next target in range; an on-attack passive lets a kill pass", async () => {
  const { battle, hit, hero, foe, fired } = await start(THIRD_BLOW, ON_ATTACK);
  // Each target dies of its hit, so the full counter finds nobody alive to strike.
  for (let i = 0; i < 3; i++) hit(hero, battle.addUnit({ hp: 1 }));
  hero.getComponent(TargetComponent)!.targetEntityId = battle.addUnit({ x: 461 }).id;
  await battle.step();
  expect(fired).toEqual([]);
  hero.getComponent(TargetComponent)!.targetEntityId = foe.id;
  await battle.run(0.1);
  // One event in several frames: the release empties the counter again.
  expect(fired).toEqual([{ casterId: hero.id, targetId: foe.id, skillId: THIRD_BLOW }]);
});

test("a hurt counter filled from afar fires at the next attacker in range, and banks nothing", async () => {
  const { battle, hit, hero, foe, fired } = await start(REVENGE);
  const archer = battle.addUnit({ x: 900 });
  for (let i = 0; i < 5; i++) hit(archer, hero);
  hero.getComponent(TargetComponent)!.targetEntityId = foe.id;
  await battle.step();
  expect(fired).toEqual([]);
  hit(foe, hero);
  hit(foe, hero);
  // The first hit of the foe releases the full counter, the second only starts a new count of 2.
  // Had the archer's five hits been saved up, there would be two events.
  expect(fired).toMatchObject([{ targetId: foe.id }]);
});

test("a permanent passive acts once", async () => {
  const { battle, hit, hero, foe, amounts } = await start(PERMANENT);
  await battle.run(0.2);
  hit(hero, foe);
  // Several frames have passed, yet the bonus of 5000 turned 100 into 150 just once.
  expect(amounts()).toEqual([150]);
});

test("passives that feed themselves or each other end", async () => {
  const { battle, hit, hero, foe, fired } = await start(ON_ATTACK, THORNS);
  // Without a basic skill all of the hero's damage counts, that of its passives included, which
  // makes a loop possible.
  hero.getComponent(SkillBookComponent)!.basicSkillId = 0;
  foe.getComponent(SkillBookComponent)!.setSkills([ON_ATTACK, THORNS]);
  hit(hero, foe);
  await battle.step();
  expect(fired.length).toBeGreaterThan(3);
  expect(1e9 - healthOf(foe).current).toBeLessThan(1000);
});
