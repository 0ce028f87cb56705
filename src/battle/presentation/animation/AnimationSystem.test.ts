/*
 * Runs AnimationSystem in a started scene and checks which animation a unit shows, which events
 * its skeleton raises and how it dies. The tests set component fields the way other systems would,
 * advance time by frames or seconds, then read the skeleton, the components or the recorded
 * events. The logger and the audio service are replaced where their calls matter, so that warnings
 * and sounds can be counted.
 */
import { describe, expect, test, vi } from "vitest";
import { SkillConfigManager } from "#battle/combat";
import {
  AnimationStateComponent,
  BattleSlowMotion,
  BattleTimeStop,
  CastIntentComponent,
  CastStateComponent,
  CombatEvent,
  EntityTags,
  MonsterIdComponent,
  MovementComponent,
  SceneEvent,
  ScheduledActionSystem,
  SpineAnimationComponent,
} from "#battle/world";
import { AudioService } from "#data";
import { EcsSystem, type Entity } from "#ecs";
import { isValid, SkeletonData } from "#engine";
import { LoggerService } from "#framework";
import { standIn } from "#test/standIn";
import { addShownUnit, startScene } from "../testScene";
import { AnimationSystem } from "./AnimationSystem";

const HERO = { tag: EntityTags.PLAYER };

function beginCast(entity: Entity, actionName: string, skillId = 100101): void {
  Object.assign(entity.getComponent(CastStateComponent)!, { phase: "Casting", skillId, actionName });
  // The play id marks a new play. Without raising it, a second cast with the same action would
  // look like the first one still running.
  entity.getComponent(SpineAnimationComponent)!.playId++;
}

/**
 * Each animation turns the root bone for one second and carries no events. Without names the
 * skeleton has nothing to play, not even a fallback.
 */
function skeletonWith(...names: string[]): SkeletonData {
  const turn = { bones: { root: { rotate: [{ time: 1, angle: 10 }] } } };
  const animations = Object.fromEntries(names.map((name) => [name, turn]));
  return new SkeletonData("test", "test", { bones: [{ name: "root" }], animations }, new Map());
}

/**
 * The returned array fills up as warnings arrive, so it can be read at the end of a test.
 */
function recordWarnings(): string[] {
  const warnings: string[] = [];
  standIn(LoggerService, { warn: (_tag: string, text: unknown) => void warnings.push(String(text)) });
  return warnings;
}

describe("the choice of an animation", () => {
  test("a cast beats locomotion, and only a new play id starts the same animation again", async () => {
    const battle = await startScene(new AnimationSystem());
    const { entity, skeleton } = await addShownUnit(battle, HERO);
    const shown = async () => {
      await battle.run(0.1);
      return [skeleton.animation, skeleton.loop];
    };
    expect(await shown()).toEqual(["idle", true]);
    entity.getComponent(MovementComponent)!.isMoving = true;
    expect(await shown()).toEqual(["run", true]);
    beginCast(entity, "normalA");
    expect(await shown()).toEqual(["normalA", false]);
    const first = skeleton.track;
    await battle.step();
    // The track object is compared, not the name, because a restart of the same animation would
    // leave the name unchanged.
    expect(skeleton.track).toBe(first);
    beginCast(entity, "normalA");
    await battle.step();
    expect(skeleton.track).not.toBe(first);
  });

  test("a cast without an action takes it from its skill, once that is loaded", async () => {
    const battle = await startScene(new AnimationSystem());
    const { entity, skeleton } = await addShownUnit(battle, HERO);
    // The empty action name sends the system to the skill's own data, which is not loaded yet, so
    // the unit goes on idling.
    beginCast(entity, "", 100501);
    await battle.run(0.1);
    expect(skeleton.animation).toBe("idle");
    await SkillConfigManager.instance.getSkillData(100501);
    // No new cast is begun: the running one picks up its action as soon as the data is there.
    await battle.step();
    expect(skeleton.animation).toBe("skill2");
  });

  test("a swing that is cut off leaves no trail behind", async () => {
    const battle = await startScene(new AnimationSystem());
    const { entity, skeleton } = await addShownUnit(battle, HERO);
    // Only the first count frames belong to the picture; entries behind them are ignored.
    const showsTrail = () => skeleton.picture!.frames.slice(0, skeleton.picture!.count).some((f) => f.name === "slash");
    beginCast(entity, "normalA");
    await battle.run(0.28);
    expect(showsTrail()).toBe(true);
    // Ends the cast in the middle of the swing, while the trail is still showing.
    entity.getComponent(CastStateComponent)!.resetToIdle();
    await battle.step();
    expect(showsTrail()).toBe(false);
  });

  test("slow motion scales the speed, a time stop holds all but its owner, and a culled unit is left alone", async () => {
    const battle = await startScene(new AnimationSystem());
    const [hero, imp, far] = [await addShownUnit(battle, HERO), await addShownUnit(battle), await addShownUnit(battle)];
    // An inactive node plays the culled unit. Its animation is still "" at the end, so it was
    // never started.
    far.node.active = false;
    hero.spine.timeScale = 1.5;
    BattleSlowMotion.begin(0.5, 10);
    BattleTimeStop.begin(hero.entity);
    await battle.step();
    // The hero owns the time stop and keeps moving at 1.5 * 0.5 = 0.75, while the imp is held at
    // 0.
    expect([hero.skeleton.timeScale, imp.skeleton.timeScale]).toEqual([0.75, 0]);
    BattleTimeStop.clear();
    await battle.step();
    // With the stop gone the slow motion still applies, so the imp runs at 1 * 0.5.
    expect([imp.skeleton.timeScale, imp.skeleton.animation, far.skeleton.animation]).toEqual([0.5, "idle", ""]);
  });

  // "idle" wins although "run" is listed first in the skeleton, "run" wins over an animation
  // outside the preferred order, and "growl" is taken for want of anything else.
  test.each([
    [["run", "idle"], "idle"],
    [["growl", "run"], "run"],
    [["growl"], "growl"],
  ])(
    "a figure with only %j plays %s for a missing action, without restarts and with one warning",
    async (names, fallback) => {
      const battle = await startScene(new AnimationSystem());
      const warnings = recordWarnings();
      const { entity, spine, skeleton } = await addShownUnit(battle);
      spine.skeletonData = skeletonWith(...names);
      beginCast(entity, "skill1");
      await battle.step();
      beginCast(entity, "skill1");
      await battle.run(0.5);
      // The fallback's name never equals the requested one. If that difference caused a new start
      // in each frame, the time would stay near 0 instead of passing 0.4 after half a second.
      expect(skeleton.track!.time).toBeGreaterThan(0.4);
      expect(entity.getComponent(AnimationStateComponent)!.playback).toMatchObject({
        kind: "Cast",
        animationName: fallback,
        loop: false,
      });
      // Two casts met the same gap, but only the first is reported.
      expect(warnings).toEqual([expect.stringContaining(`state 'skill1' 不存在，已兜底播放 '${fallback}'`)]);
    },
  );
});

describe("skeleton events", () => {
  test.each([
    [false, 1],
    [true, 2],
  ])("a swing tells its blow and its end; with a queued cast: %s", async (hasIntent, raised) => {
    const battle = await startScene(new AnimationSystem());
    const { entity, spine } = await addShownUnit(battle, HERO);
    const [events, ends] = [battle.record(SceneEvent.SpineEvent), battle.record(SceneEvent.SpineComplete)];
    // Ends the cast on completion, a job for another system, as only AnimationSystem is given to
    // this scene.
    battle.events.on(SceneEvent.SpineComplete, () => entity.getComponent(CastStateComponent)!.resetToIdle());
    beginCast(entity, "normalA");
    entity.getComponent(CastIntentComponent)!.hasIntent = hasIntent;
    // Double speed lets the swing finish within the 0.4 seconds below, and shows that the speed
    // returns to 1 afterwards.
    spine.timeScale = 2;
    // Read after beginCast, so its own increment is not counted. The system adds one for the
    // return to idle, and one more when a cast is queued.
    const { playId } = spine;
    await battle.run(0.4);
    expect(events).toEqual([{ entityId: entity.id, name: "event1", animation: "normalA" }]);
    expect(ends).toEqual([{ entityId: entity.id, animation: "normalA" }]);
    expect(spine).toMatchObject({ playId: playId + raised, loop: true, timeScale: 1, currentAnimation: "idle" });
  });

  test("a one-shot that cannot start completes half a second after each attempt", async () => {
    // ScheduledActionSystem is needed here because the completion is a delayed action: no track
    // exists that could end.
    const battle = await startScene(new ScheduledActionSystem(), new AnimationSystem());
    const warnings = recordWarnings();
    const { entity, node, spine } = await addShownUnit(battle);
    const ends = battle.record(SceneEvent.SpineComplete);
    spine.skeletonData = skeletonWith();
    beginCast(entity, "skill1");
    // Two frames make two attempts. The node is then switched off, which prevents a third but does
    // not cancel the completions already due.
    await battle.run(2 / 60);
    node.active = false;
    await battle.run(0.4);
    // About 0.43 seconds have passed, short of the half second. The next 0.2 bring both
    // completions.
    expect(ends).toEqual([]);
    await battle.run(0.2);
    expect(ends.map(({ animation }) => animation)).toEqual(["skill1", "skill1"]);
    expect(warnings).toHaveLength(1);
  });
});

describe("death", () => {
  async function dyingImp(...later: EcsSystem[]) {
    const battle = await startScene(new AnimationSystem(), ...later);
    const sounds: string[] = [];
    standIn(AudioService, { playOneShot: async (clip: string) => void sounds.push(clip) });
    const imp = await addShownUnit(battle);
    Object.assign(imp.entity.getComponent(MonsterIdComponent)!, { sound1: "cry", sound2: "fall" });
    // Emitted synchronously, so the effects of a death can be checked right after kill, without a
    // frame in between.
    const kill = () => battle.events.emitSync(CombatEvent.Death, { sourceId: 0, targetId: imp.entity.id });
    // One frame before any death, so that the imp is already shown when it is killed.
    await battle.step();
    return { battle, sounds, kill, ...imp };
  }

  test("a unit dies once: it stops acting, cries, hits the ground and leaves", async () => {
    const { battle, sounds, kill, entity, node, skeleton } = await dyingImp();
    beginCast(entity, "normalA");
    BattleTimeStop.begin(entity);
    kill();
    expect([skeleton.animation, entity.getComponent(CastStateComponent)!.phase]).toEqual(["died", "Idle"]);
    // The dying unit owned the time stop, so its death has to release it; otherwise the others
    // would stay frozen.
    expect(BattleTimeStop.isActive()).toBe(false);
    await battle.run(0.3);
    // A second death event during the animation must not bring another cry.
    kill();
    expect(sounds).toEqual(["cry"]);
    await battle.run(1);
    expect([sounds, entity.isDestroyed, isValid(node)]).toEqual([["cry", "fall"], true, false]);
  });

  test("without a cue in the animation the second sound comes at its start", async () => {
    const { battle, sounds, kill, spine } = await dyingImp();
    spine.skeletonData = skeletonWith("died");
    kill();
    // Far less than the one second the animation lasts, so the second sound cannot have waited for
    // its end.
    await battle.run(0.1);
    expect(sounds).toEqual(["cry", "fall"]);
  });

  test("an enemy that dies while the world is paused stays until the clean-up has seen it", async () => {
    class CleanUp extends EcsSystem {}
    const cleanUp = new CleanUp([MonsterIdComponent]);
    const { battle, kill, entity, node } = await dyingImp(cleanUp);
    // Notes for each run of the clean-up whether the dying unit is still among its entities.
    const seen: boolean[] = [];
    vi.spyOn(cleanUp, "process").mockImplementation((entities) => void seen.push(entities.includes(entity)));
    const world = node.parent!.parent!.child("World")!;
    world.active = false;
    kill();
    // The frames spent paused add no entry to seen, so the clean-up did not run in them.
    await battle.step(5);
    world.active = true;
    await battle.run(2 / 60);
    // The first frame after the pause still shows the unit to the clean-up, and by the second it
    // is gone. Removing it during the pause would give false at once.
    expect(seen).toEqual([true, false]);
  });
});
