/*
 * These tests step a real scene and read the results off the nodes. They cover which units get a
 * bar and in which frame, how label and fill follow the hit points, and that a name is written a
 * single time. State carries over from one step to the next within a test, so the order of the
 * steps matters.
 */
import { expect, test } from "vitest";
import {
  DeathLockComponent,
  EntityTags,
  HealthComponent,
  MonsterIdComponent,
  MonsterType,
  NameComponent,
  SummonedCloneLifetimeComponent,
} from "#battle/world";
import { type GameNode, Sprite } from "#engine";
import { addLabel, addShownUnit, startScene } from "../testScene";
import { HealthBarSystem } from "./HealthBarSystem";
import { UnitNameLabelSystem } from "./UnitNameLabelSystem";

const fillOf = (unit: GameNode) => unit.findByPath("bg/bar")!.getComponent(Sprite)!;

test("heroes and monsters have bars of their own colour; bosses, clones and the dead have none", async () => {
  const battle = await startScene(new HealthBarSystem());
  const units = [];
  for (const tag of [EntityTags.PLAYER, EntityTags.ENEMY, EntityTags.PLAYER, EntityTags.ENEMY]) {
    units.push(await addShownUnit(battle, { tag, size: [100, 300] }));
  }
  // An elite keeps the ordinary enemy bar; of the two monsters only the boss loses it.
  units[1]!.entity.getComponent(MonsterIdComponent)!.monsterType = MonsterType.Elite;
  units[2]!.entity.getOrCreateComponent(SummonedCloneLifetimeComponent);
  units[3]!.entity.getComponent(MonsterIdComponent)!.monsterType = MonsterType.Boss;
  await battle.step();
  // A hidden bar yields false here, and a shown one yields the name of its frame.
  expect(units.map(({ node }) => fillOf(node).node.shown && fillOf(node).frame!.name)).toEqual([
    "pb_xuetiao_a1",
    "pb_xuetiao_b1",
    false,
    false,
  ]);
  // The body is 300 high, and the bar group sits at its top.
  expect(units[0]!.node.child("bg")!.y).toBe(300);
  // This unit had a bar a step ago, so the lock has to hide one that is already showing.
  units[1]!.entity.getOrCreateComponent(DeathLockComponent).locked = true;
  await battle.step();
  expect(units[1]!.node.child("bg")!.active).toBe(false);
});

test("the bar follows the hit points; hits too small to see add up", async () => {
  const battle = await startScene(new HealthBarSystem());
  const { entity, node } = await addShownUnit(battle, { tag: EntityTags.PLAYER });
  const value = addLabel(node, "value");
  // Each case builds on the one before. 1234.4 gives 0.24688, only 0.00006 from the drawn 0.24694,
  // so the fill stays. 1234.1 gives 0.24682, which is 0.00012 away from the drawn value, so it is
  // redrawn. Comparing with the previous frame instead would miss both steps.
  const cases = [
    [1234.7, 5000, "1234/5000", 0.24694],
    [1234.4, 5000, "1234/5000", 0.24694],
    [1234.1, 5000, "1234/5000", 0.24682],
    [-5, 5000, "0/5000", 0],
    [0, 0, "0/0", 1],
  ] as const;
  for (const [current, max, text, fill] of cases) {
    Object.assign(entity.getComponent(HealthComponent)!, { current, max });
    await battle.step();
    expect([value.text, fillOf(node).fillRange]).toEqual([text, expect.closeTo(fill, 7)]);
  }
});

test("a name is written once, as soon as there is a label for it", async () => {
  const battle = await startScene(new UnitNameLabelSystem());
  const { entity, node } = await addShownUnit(battle);
  const name = entity.getOrCreateComponent(NameComponent);
  name.displayName = "小鬼";
  await battle.step();
  // The first step found no label and must not have marked the unit as done, or the name would
  // never appear.
  const label = addLabel(node, "name");
  await battle.step();
  // The unit is done by now, so this new name must not reach the label.
  name.displayName = "大鬼";
  await battle.step();
  expect(label.text).toBe("小鬼");
});
