/*
 * Plays a duel between a hero and a sturdy foe to check how casts start, strike, break off and
 * close. The tests write requests and emit animation events by hand, since no real animation plays
 * here; where no event is sent, the cast's timer closes it. Results are read from the cast state,
 * the list of damage amounts and the global time stop.
 */
import { expect, test } from "vitest";
import {
  AnimationStateComponent,
  BattleTimeStop,
  CombatEvent,
  destroyAndRecycle,
  SceneEvent,
  StatusEffectType,
  TransformComponent,
} from "#battle/world";
import { BASIC, castOf, damage, giveRunes, healthOf, intentOf, startCombat, statusOf } from "../testCombat";

const [STRIKE, SHIELD, SUMMON, COUNTER, NO_REACH] = [1, 2, 3, 4, 5];

async function startDuel(attackSpeed = 1000) {
  const combat = await startCombat({
    [STRIKE]: { cd: 5000, action_name: "skill1", sound: "\\SFX\\crack", effect_data: [damage(300)] },
    [SHIELD]: { action_name: "growl", buff_data: [{ id: 1002, duration: 3000 }] },
    [SUMMON]: { action_name: "skill2", effect_data: [{ type: "summon" }] },
    [COUNTER]: { trigger_type: 3, cd: 5000, action_name: "skill3", effect_data: [damage(200)] },
    [NO_REACH]: { trigger_type: 0, cast_range: 0 },
  });
  const { battle } = combat;
  const hero = battle.addHero({ skills: [BASIC], attackSpeed });
  // Health far above the few hundred points of damage dealt here, so the foe outlives every test.
  // It stands to the left, which the facing check relies on.
  const foe = battle.addUnit({ x: -100, hp: 1e6 });
  const cast = castOf(hero);
  return {
    ...combat,
    hero,
    foe,
    cast,
    // Writes the request and runs one step, so it is taken up at once unless a cooldown, a running
    // cast or a stun prevents that.
    async request(slot: "Basic" | "Active", skillId = 0) {
      intentOf(hero)[`request${slot}`](skillId, foe.id, "input");
      await battle.step();
    },
    // The default animation is read at the moment of the call, so it names the action that is
    // being cast then. emitSync runs the handlers before it returns.
    keyFrame: (name: string, animation = cast.actionName) =>
      battle.events.emitSync(SceneEvent.SpineEvent, { entityId: hero.id, name, animation }),
    complete: (animation = cast.actionName) =>
      battle.events.emitSync(SceneEvent.SpineComplete, { entityId: hero.id, animation }),
    trigger: () =>
      battle.events.emitSync(SceneEvent.PassiveTrigger, { casterId: hero.id, targetId: foe.id, skillId: COUNTER }),
  };
}

// The duration is 0.8 s divided by the speed factor, plus 0.05 s: at 2000 that is 0.8 / 2 + 0.05 =
// 0.45. At 250 it would be 3.25 and is capped at 3. The cooldown is 1000 / speed; speed 0 plays at
// the normal rate and has no cooldown.
test.each([
  [1000, 0.85, 1],
  [2000, 0.45, 0.5],
  [250, 3, 4],
  [0, 0.85, 0],
])("at attack speed %i a basic cast lasts %f s and cools down for %f s", async (speed, duration, cooldown) => {
  const { battle, request, cast, hero, amounts } = await startDuel(speed);
  await request("Basic");
  expect([cast.phaseTimeLeftSec, cast.cooldownLeftSec]).toEqual([expect.closeTo(duration), cooldown]);
  expect(hero.getComponent(TransformComponent)!.scale.x).toBe(-1);
  // No key frame was sent, so the impact lands when the timer closes the cast.
  await battle.run(duration + 0.05);
  expect([cast.phase, amounts()]).toEqual(["Idle", [100]]);
});

test("basic attacks alternate their actions, wait for their cooldown, and land once each", async () => {
  const { battle, request, cast, keyFrame, complete, amounts } = await startDuel();
  await request("Basic");
  // Neither an event of another animation, nor an unknown key frame, nor another animation's
  // completion may touch the cast.
  keyFrame("event1", "idle");
  keyFrame("step");
  complete("idle");
  expect([cast.actionName, amounts()]).toEqual(["normalA", []]);
  // The first key frame strikes; the second and the completion find the impact already done.
  keyFrame("event1");
  keyFrame("event2");
  complete();
  complete("idle");
  // The cast is over but its cooldown of 1 s is not, so this request waits and starts during the
  // run below.
  await request("Basic");
  expect([cast.phase, amounts()]).toEqual(["Idle", [100]]);
  await battle.run(1);
  expect(cast.actionName).toBe("normalB");
  // An empty animation name fits any cast. With no key frame before it, closing the cast runs the
  // impact.
  complete("");
  expect(amounts()).toEqual([100, 100]);
});

test("a hero's active skill cuts the basic attack short and stops time until it closes", async () => {
  const { battle, request, cast, hero, foe, complete, amounts, sounds } = await startDuel();
  await request("Basic");
  await request("Active", STRIKE);
  expect([cast.slot, BattleTimeStop.isOwner(hero), sounds.at(-1)]).toEqual(["active", true, "crack"]);
  // The foe is paused by the time stop, so its request stays unread until the hero's cast has
  // closed.
  intentOf(foe).requestActive(STRIKE, hero.id, "auto");
  await request("Active", STRIKE);
  expect(castOf(foe).phase).toBe("Idle");
  complete();
  await battle.step();
  // The interrupted basic attack never dealt its 100. The foe's own active skill stops no time,
  // since only a player's does.
  expect([amounts(), castOf(foe).phase, BattleTimeStop.isActive()]).toEqual([[300], "Casting", false]);
  expect([cast.phase, intentOf(hero).hasIntent]).toEqual(["Idle", true]);
  // The hero's second request has waited all along and is taken up once the 5 s cooldown runs out.
  await battle.run(5);
  expect(cast.skillId).toBe(STRIKE);
});

test("a stun ends a cast without its impact, drops requests and holds the cooldowns", async () => {
  const { battle, request, cast, hero, amounts } = await startDuel();
  await request("Active", STRIKE);
  statusOf(hero).addEffect(1003, StatusEffectType.STUN, 2, 0, 0);
  await request("Basic");
  await battle.run(1.5);
  expect([cast.phase, amounts(), BattleTimeStop.isActive(), intentOf(hero).hasIntent]).toEqual([
    "Idle",
    [],
    false,
    false,
  ]);
  // Still the full 5 s after 1.5 s of stun, because a stunned unit returns before its timers are
  // counted down.
  expect(cast.skillCooldowns.get(STRIKE)).toBe(5);
});

test("a buff acts as its cast starts, a summon only at the first key frame, an attack without reach never", async () => {
  const { battle, request, cast, hero, keyFrame, complete } = await startDuel();
  const summons = battle.record(SceneEvent.SummonRequest);
  await request("Active", SHIELD);
  expect(statusOf(hero).effects).toHaveLength(1);
  keyFrame("event1");
  complete();
  await request("Active", SUMMON);
  // A summon ignores the second key frame, so nothing has been requested yet.
  keyFrame("event2");
  expect([statusOf(hero).effects.length, summons.length]).toEqual([1, 0]);
  keyFrame("event1");
  expect(summons).toHaveLength(1);
  complete();
  await request("Basic", NO_REACH);
  expect([cast.phase, intentOf(hero).hasIntent]).toEqual(["Idle", false]);
});

test("a passive with an animation takes over from a basic attack, but not from a skill or on cooldown", async () => {
  const { battle, request, cast, hero, trigger, complete, amounts } = await startDuel();
  await request("Active", STRIKE);
  // The running active skill makes the hero busy, so this trigger is lost and not queued.
  trigger();
  complete();
  expect(intentOf(hero).hasIntent).toBe(false);
  await request("Basic");
  trigger();
  await battle.step();
  expect([cast.slot, BattleTimeStop.isActive()]).toEqual(["passive", false]);
  complete();
  // Now the passive's own cooldown of 5 s turns the trigger away.
  trigger();
  expect([amounts(), intentOf(hero).hasIntent]).toEqual([[300, 200], false]);
});

test.each(["stays", "is recycled"])("a caster that dies of its own impact and %s is left alone", async (fate) => {
  const { battle, request, hero, foe, complete } = await startDuel();
  const animation = hero.getComponent(AnimationStateComponent)!;
  let heir = foe;
  battle.events.on(CombatEvent.Death, () => {
    animation.requestDeath();
    if (fate === "stays") return;
    // The hero's components go back for reuse, and the new unit is marked as casting so that any
    // late write to the hero's old cast state would show.
    destroyAndRecycle(hero);
    heir = battle.addUnit();
    castOf(heir).phase = "Casting";
  });
  // With 1 health left, the damage reflected by the foe kills the hero in the middle of its own
  // impact.
  healthOf(hero).current = 1;
  giveRunes(foe).addReflect(1, 10000, 1, -1);
  await request("Active", STRIKE);
  complete();
  // The time stop must end even when its owner is already gone, else the battle would stay frozen.
  expect(BattleTimeStop.isActive()).toBe(false);
  if (fate === "stays") expect(animation.state).toBe("died");
  else expect(castOf(heir).phase).toBe("Casting");
});
