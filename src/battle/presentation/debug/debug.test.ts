/*
 * The first test checks the overlay geometry and that both overlays vanish with the shared switch.
 * The second checks the state texts, including that death outranks the AI state and that heroes
 * are left alone.
 */
import { expect, onTestFinished, test } from "vitest";
import { SkillConfigManager } from "#battle/combat";
import { EntityTags, HealthComponent, MonsterAIComponent } from "#battle/world";
import { Drawing } from "#engine";
import { addLabel, addShownUnit, startScene } from "../testScene";
import { AttackRangeVisualSystem } from "./AttackRangeVisualSystem";
import { ColliderVisualSystem } from "./ColliderVisualSystem";
import { UnitStateLabelSystem } from "./UnitStateLabelSystem";

test("overlays outline body and reach, and go with their switch", async () => {
  const battle = await startScene(new ColliderVisualSystem(), new AttackRangeVisualSystem());
  const { node } = await addShownUnit(battle, { size: [150, 300], skills: [200201] });
  // The overlay fills before it strokes, so the second shape is the outline.
  const outline = (name: string) => node.child(name)?.getComponent(Drawing)?.shapes[1]?.contours[0]?.points;
  // Without this wait the range could still be 0 in the step below.
  await SkillConfigManager.instance.getSkillData(200201);
  await battle.step();
  expect(outline("ColliderVisual")).toEqual([-75, 0, 75, 0, 75, 300, -75, 300]);
  // The circle starts at its rightmost point: centre (0, 150) and a range of 180.
  expect(outline("AttackRangeVisual")!.slice(0, 2)).toEqual([180, 150]);
  // The switch is static and would stay off for later tests, even if this one fails.
  onTestFinished(() => {
    ColliderVisualSystem.debugDrawEnabled = true;
  });
  ColliderVisualSystem.debugDrawEnabled = false;
  await battle.step();
  expect([outline("ColliderVisual"), outline("AttackRangeVisual")]).toEqual([undefined, undefined]);
});

test("monsters show their state in place of their name", async () => {
  const battle = await startScene(new UnitStateLabelSystem());
  const units = await Promise.all([{}, {}, {}, { tag: EntityTags.PLAYER }].map((unit) => addShownUnit(battle, unit)));
  const labels = units.map(({ node }) => addLabel(node, "name"));
  for (const { entity } of units.slice(1, 3)) entity.getComponent(MonsterAIComponent)!.state = "Chase";
  // This one is both chasing and out of hit points, and must read as dead.
  units[2]!.entity.getComponent(HealthComponent)!.current = 0;
  await battle.step();
  expect(labels.map(({ text }) => text)).toEqual(["待机", "追击", "死亡", ""]);
});
