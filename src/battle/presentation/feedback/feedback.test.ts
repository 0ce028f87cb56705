/*
 * Runs the feedback systems in small battle scenes and checks what they leave on nodes, labels,
 * materials and the battle's time scale. A scene starts with the system under test, blows arrive
 * through wound or as emitted events, and step and run advance the time. Checks made right after a
 * blow, with no step between, also prove that its effect comes synchronously.
 */
import { describe, expect, test } from "vitest";
import { SkillConfigManager } from "#battle/combat";
import { BattleSlowMotion, CombatEvent, DamageType, EntityTags, ScheduledActionSystem } from "#battle/world";
import type { Entity } from "#ecs";
import { Box, ClipPlayer, Label } from "#engine";
import { addCamera, addShownUnit, startScene, wound } from "../testScene";
import { DamageTextSystem } from "./DamageTextSystem";
import { HitAnimationSystem } from "./HitAnimationSystem";
import { HitFlashSystem } from "./HitFlashSystem";
import { HitStopSystem } from "./HitStopSystem";

describe("DamageTextSystem", () => {
  async function start() {
    const battle = await startScene(new DamageTextSystem());
    const { entity } = await addShownUnit(battle, { x: 50, y: 500, size: [100, 300] });
    await battle.step();
    const labels = () => battle.txtLayerNode.children.filter((node) => node.active).map((n) => n.getComponent(Label)!);
    return { battle, entity, labels };
  }

  // Green alone tells the tints apart: 255 is white, 0 the DOT tint, 117 the lucky one. The last
  // rows fix the precedence: a critical keeps a DOT white, and a lucky hit overrides the DOT tint.
  // 123456789 is 12345.6789 times 万, hence 12346w.
  test.each([
    [{ amountRaw: 100_000_000 }, "-100000000", "damegeFont", 255],
    [{ amountRaw: 123_456_789, isCrit: true }, "-12346w", "critFont", 255],
    [{ amountRaw: 1.5e16, damageType: DamageType.DOT }, "-15000.000z", "damegeFont", 0],
    [{ damageType: DamageType.DOT, isCrit: true }, "-10", "critFont", 255],
    [{ damageType: DamageType.DOT, isLuckyHit: true }, "-10", "damegeFont", 117],
  ])("%j shows %s in %s", async (damage, text, font, green) => {
    const { battle, entity, labels } = await start();
    wound(battle, entity, damage);
    expect(labels().map((label) => [label.text, label.bitmapFont!.name, label.color.g])).toEqual([[text, font, green]]);
  });

  test("a number pops, outlives its unit, fades, and serves the next heal untinted", async () => {
    const { battle, entity, labels } = await start();
    wound(battle, entity, { isLuckyHit: true });
    const label = labels()[0]!;
    entity.destroy();
    // Each row is a time step, then the scale and alpha expected after it. At 0.11 s in all the
    // shrink is half done, so 1.8 falls to 1.36; at 0.6 s a third of the fade has passed, which
    // leaves 170 of 255.
    const steps = [
      [0, 0.5, 255],
      [0.05, 1.8, 255],
      [0.06, 1.36, 255],
      [0.39, 0.92, 255],
      [0.1, 0.92, 170],
    ];
    for (const [dt, scale, alpha] of steps) {
      await battle.step(dt);
      expect([label.node.scaleX, label.color.a]).toEqual([expect.closeTo(scale!), alpha]);
    }
    // Brings the age to 0.81 s, past the lifetime of 0.8 s, so the text goes to the pool.
    await battle.step(0.21);
    expect(labels()).toEqual([]);
    const hero = await addShownUnit(battle, { tag: EntityTags.PLAYER });
    battle.events.emitSync(CombatEvent.Heal, { sourceId: 0, targetId: hero.entity.id, amountRaw: 250 });
    // The same label object shows that the text came from the pool, so the white below proves that
    // the lucky tint and the faded alpha were reset.
    expect(labels()[0]).toBe(label);
    expect([label.text, label.bitmapFont!.name, label.color]).toEqual([
      "+250",
      "healFont",
      { r: 255, g: 255, b: 255, a: 255 },
    ]);
  });

  test("a new number pushes up the older ones of its unit, not those of a unit elsewhere", async () => {
    const { battle, entity, labels } = await start();
    const other = await addShownUnit(battle, { x: 400, y: 500, size: [100, 300] });
    for (const target of [other.entity, entity, entity, entity]) wound(battle, target);
    await battle.step();
    // 804 is the feet at 500, plus 300 of body, plus the gap of 4. Each later number of the same
    // unit adds 32 to the older ones. The other unit stands 350 away, too far for its number to
    // overlap.
    expect(labels().map(({ node }) => [node.x, node.y])).toEqual([
      [400, 804],
      [50, 868],
      [50, 836],
      [50, 804],
    ]);
  });

  test("a long number at the edge of the screen keeps all its digits in view", async () => {
    const { battle, entity, labels } = await start();
    addCamera(battle).camera.node.x = -300;
    wound(battle, entity, { amountRaw: 12345678 });
    const { node } = labels()[0]!;
    // The view reaches 360 to each side of the camera, so its right edge lies at -300 + 360 = 60.
    // The unit at x 50 is still inside, which is the condition for pulling its number in.
    expect(node.x + node.getComponent(Box)!.width / 2).toBeCloseTo(60);
  });

  test("the numbers of neighbours never cover each other", async () => {
    const { battle, entity, labels } = await start();
    const neighbour = await addShownUnit(battle, { x: 110, y: 500, size: [100, 300] });
    for (const target of [entity, neighbour.entity, entity]) wound(battle, target, { amountRaw: 123456 });
    // The third number lifts the unit's first one by 32 and then meets the neighbour's at 804.
    // That one moves on top of it, to 836, and the first already stands clear at 868.
    expect(labels().map(({ node }) => node.y)).toEqual([868, 836, 804]);
  });
});

describe("HitAnimationSystem", () => {
  test("a wounded unit flinches without restarts; only a visible enemy throws a spark, at once", async () => {
    const battle = await startScene(new HitAnimationSystem());
    const hero = await addShownUnit(battle, { tag: EntityTags.PLAYER });
    const [imp, culled] = [await addShownUnit(battle, { x: 200, y: 500 }), await addShownUnit(battle)];
    culled.node.active = false;
    await battle.step();
    for (const { entity } of [hero, imp, culled]) wound(battle, entity);
    // The hero gets no spark because of its tag, the culled enemy because its node is inactive. A
    // spark that had to wait for its prefab would not be here yet.
    expect(battle.effectLayerNode.children.map(({ x, y }) => [x, y])).toEqual([[200, 560]]);
    await battle.run(0.08);
    expect(hero.skeleton.node.scaleY).toBeLessThan(0.4);
    wound(battle, hero.entity);
    await battle.run(0.05);
    // The second blow fell 0.08 s into the flinch. After 0.13 s the scale is back at rest, so the
    // first flinch ran through.
    expect(hero.skeleton.node.scaleY).toBeCloseTo(0.4, 6);
  });

  test("a spark returns once: at the end of its clip, or by a timer that outlives the target", async () => {
    const battle = await startScene(new ScheduledActionSystem(), new HitAnimationSystem());
    const { entity } = await addShownUnit(battle);
    const sparks = battle.effectLayerNode.children;
    await battle.step();
    wound(battle, entity);
    const first = sparks[0]!;
    await battle.run(0.4);
    expect(sparks).toHaveLength(0);

    wound(battle, entity);
    // A paused clip never reports its end, and the owner is destroyed next, so only the timer can
    // bring this spark back.
    first.findComponent(ClipPlayer)!.pause();
    entity.destroy();
    await battle.run(0.4);
    // The pool handed out the same node again. The timer of its first use, due 0.6 s after the
    // first blow, falls within this wait and must not take the spark away from its second use.
    expect(sparks[0]).toBe(first);
    // Now 0.65 s after the second blow, past the fallback of 0.6 s.
    await battle.run(0.25);
    expect(sparks).toHaveLength(0);
  });
});

test("hit stops come from the player's side only, and 50 ms apart", async () => {
  const battle = await startScene(new HitStopSystem());
  const [hero, imp] = [battle.addHero(), battle.addUnit()];
  const [BASIC, HEALING, NOT_LOADED] = [100101, 100401, 100601];
  await Promise.all([BASIC, HEALING].map((id) => SkillConfigManager.instance.getSkillData(id)));
  // Reads the scale straight after the hit, so it must be back at 1 before a later call can prove
  // anything.
  const scaleAfter = (source: Entity, target: Entity, skillId: number) => {
    battle.events.emitSync(CombatEvent.Hit, { sourceId: source.id, targetId: target.id, skillId, hitIndex: 0 });
    return BattleSlowMotion.getScale();
  };
  // In turn: an enemy as the source, a loaded skill that starts no hit stop, and a skill whose
  // data was not loaded. None of them uses up the interval, or the next hit would be refused.
  expect([scaleAfter(imp, hero, BASIC), scaleAfter(hero, imp, HEALING), scaleAfter(hero, imp, NOT_LOADED)]).toEqual([
    1, 1, 1,
  ]);
  expect(scaleAfter(hero, imp, BASIC)).toBe(0.01);
  await battle.step(0.03);
  expect(scaleAfter(hero, imp, BASIC)).toBe(1);
  await battle.step(0.021);
  // 51 ms after the hit stop that began, but only 21 ms after the refused hit: a refusal does not
  // restart the interval.
  expect(scaleAfter(hero, imp, BASIC)).toBe(0.01);
});

test("the white flash fades in real time, on the wounded unit alone", async () => {
  const battle = await startScene(new HitFlashSystem());
  const units = [await addShownUnit(battle), await addShownUnit(battle)];
  for (const { skeleton, spine } of units) skeleton.data = spine.skeletonData;
  await battle.step();
  const intensities = () =>
    units.map(({ skeleton }) => skeleton.picture && skeleton.drawnMaterials[0]!.get("flashIntensity"));
  // In battle time the step of 0.075 s would count as 0.0075 s and leave the flash at 0.95; the
  // 0.5 expected below proves real time.
  BattleSlowMotion.begin(0.1, 10);
  wound(battle, units[0]!.entity);
  // The result is dropped. The call reads the picture once the wound has set the material and
  // before the step writes an intensity.
  intensities();
  await battle.step(0.075);
  expect(intensities()).toEqual([expect.closeTo(0.5), 0]);
  await battle.step(0.1);
  expect(intensities()).toEqual([0, 0]);
});
