/*
 * Sends summon requests into a running fight and checks the clones that come out: their place,
 * life, attack, inherited statuses and draw order, then how they fight, pause and expire, and what
 * a map switch leaves behind.
 */
import { expect, test, vi } from "vitest";
import {
  AttackComponent,
  BattleAttributesComponent,
  BattleTimeStop,
  NameComponent,
  NodeComponent,
  SceneEvent,
  SkillBookComponent,
  StatusEffectType as Status,
  SummonedCloneLifetimeComponent,
  TransformComponent,
} from "#battle/world";
import { BattleAttributeId as Attr } from "#data";
import type { Entity } from "#ecs";
import { BASIC, giveRunes, healthOf, statusOf } from "../testCombat";
import { type Fight, MAX_HP, startFight } from "../testFight";

const CLONE_SKILL = 100501;

/** Between two frames, so that nobody has moved when the clones are there. */
async function summon({ battle }: Fight, caster: Entity, effect: object = {}): Promise<void> {
  const request = { casterId: caster.id, skillId: CLONE_SKILL, effect: { type: "summon", ...effect } };
  battle.events.emitSync(SceneEvent.SummonRequest, request);
  await battle.game.settle();
}

function describeClone(clone: Entity) {
  const { x, y } = clone.getComponent(TransformComponent)!.position;
  const life = clone.getComponent(SummonedCloneLifetimeComponent)!.timeLeftSec;
  return [x, y, life, clone.getComponent(AttackComponent)!.attackPower];
}

test("the clones of a skill and of a rune stand in one row, each with its batch's life and share", async () => {
  const fight = await startFight({
    skills: [CLONE_SKILL],
    attributes: { [Attr.Attack]: 1000, [Attr.AttackPercent]: 9000 },
  });
  const { hero, clones } = fight;
  // Only these 2000 gained in battle count: 1000 × 1.2 = 1200, of which 0.36 gives 432 and the
  // rune's 0.5 gives 600. The 9000 from the start are already in the attack.
  hero.getComponent(BattleAttributesComponent)!.addValue(Attr.AttackPercent, 2000);
  const effect_data = { type: "modify_summon", add_summon_count: 1, duration: 100, inherit_attack: 0.5 };
  giveRunes(hero, { skill_id: 1005, effect_data }, { skill_id: 1005, effect_data: { ...effect_data, duration: 0 } });
  statusOf(hero).addEffect(1002, Status.INVINCIBLE, 3, 0, hero.id);
  statusOf(hero).addEffect(1003, Status.STUN, 3, 0, hero.id);
  await summon(fight, hero, { summon_count: 3, duration: 12000, inherit_attack: 3600 });

  // With four clones x is 40 + (index - 1.5) × 50, so -35 to 115, and odd places stand 16 higher.
  // The two rune rows add one clone between them.
  expect(clones().map(describeClone)).toEqual([
    [-35, 0, 12, 432],
    [15, 16, 12, 432],
    [65, 0, 12, 432],
    [115, 16, 100, 600],
  ]);
  const last = clones().at(-1)!;
  expect([last.name, last.getComponent(NameComponent)!.displayName]).toEqual(["PlayerClone_100501_4", "分身4"]);
  expect(last.getComponent(SkillBookComponent)).toEqual({ basicSkillId: BASIC, skillIds: [] });
  expect(statusOf(last).effects).toEqual([statusOf(hero).effects[0]]);
  // A shared entry would be counted down twice a frame, once for each unit.
  expect(statusOf(last).effects[0]).not.toBe(statusOf(hero).effects[0]);
  expect(fight.battle.playerLayerNode.children.at(-1)).toBe(hero.getComponent(NodeComponent)!.node);
});

test("an opponent's clone walks up and strikes, is never hit, rests in a time stop and outlives its source", async () => {
  const fight = await startFight({});
  const { battle, hero, foe, clones, next, until, addFoe } = fight;
  Object.assign(foe.getComponent(TransformComponent)!, { position: { x: 600, y: 0 }, scale: { x: -1, y: 1 } });
  await addFoe(-150);
  await summon(fight, foe);
  const [clone] = clones();
  // The source faces left, so 600 - 40 = 560. The request names no duration, which leaves the
  // default life of 6 s.
  expect(describeClone(clone!)).toEqual([560, 0, 6, 3600]);

  BattleTimeStop.begin(hero);
  await battle.run(1);
  BattleTimeStop.end(hero);
  expect(describeClone(clone!)[2]).toBe(6);
  healthOf(foe).current = 0;
  expect([await next(2, clone!), healthOf(clone!).current]).toEqual([[3600, 3600], MAX_HP]);
  // Taken while the clone still exists, so that the node can be looked at after the removal.
  const node = clone!.getComponent(NodeComponent)!.node!;
  await until(() => clone!.isDestroyed);
  expect(node.shown).toBe(false);
});

test("a map switch during an assembly ends the whole request and leaves no node", async () => {
  const fight = await startFight({});
  const { battle, hero, clones } = fight;
  const mount = vi.spyOn(battle, "mountPlayerRole");
  const summoned = summon(fight, hero, { summon_count: 3 });
  // The handler is by now waiting for its first clone to be mounted. When that returns, the loop
  // sees the new version and orders no more.
  battle.sceneRuntimeVersion++;
  await summoned;
  // The first clone's entity is still there, but no node of its own.
  expect([mount.mock.calls.length, clones().length, battle.playerLayerNode.children.length]).toEqual([1, 1, 1]);
});
