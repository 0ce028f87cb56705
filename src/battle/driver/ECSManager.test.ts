/*
 * Runs whole battles through the driver, from the lobby to the result and back, and checks the
 * screens, the scene and the requests that were sent. A test brings up the client with
 * `startBattles` or `startAtStage`, enters a stage, dungeon or duel, and lets `fight` run until
 * there is a result to compare. Some raise server messages or battle events by hand to hit a
 * certain moment. The cases of the seed test share a list and depend on their order.
 */
import { expect, test, vi } from "vitest";
import {
  AttackComponent,
  BattleSlowMotion,
  CombatEvent,
  HealthComponent,
  NodeComponent,
  PlayerInputComponent,
  TransformComponent,
} from "#battle/world";
import { ResourceId } from "#data";
import { type Entity, ecsTime, systemNameOf } from "#ecs";
import { Skeleton, scenes } from "#engine";
import { Context, EventTrigger, GameEvent, ViewKeys } from "#framework";
import { Relogin } from "#net";
import { c2s_proto_id, type s2c_enter_scene } from "#protocol";
import { type Battles, startBattles } from "#test/battles";
import { ECSManager } from "./ECSManager";
import { resolveArenaSpawnOffsetX } from "./scene/ArenaSetup";

const WEAKEST_OPPONENT = 900049;

/**
 * Gives the contents of the requests with this name. Tests call it once, at their end, so that the
 * count covers the whole battle.
 */
const sent = ({ online }: Battles, name: string) =>
  online.control.requests().flatMap((request) => (request.name === name ? [request.record] : []));
const xOf = (unit: Entity) => unit.getComponent(TransformComponent)!.position.x;

async function startAtStage(stage: number): Promise<Battles> {
  const battles = await startBattles();
  battles.online.control.set({ values: { stage } });
  await battles.online.run();
  return battles;
}

test("a new player wins the first stage, is shown what was granted, and is back in a lobby without a battle", async () => {
  const battles = await startBattles();
  const { online } = battles;
  const experienceBefore = online.player.getResourceAmount(ResourceId.Experience);
  battles.askForStage();
  // At 0.9 s the loading screen is still up; at 1.2 s it has given way to the battle controls.
  await online.run(0.9);
  const screens = () =>
    [ViewKeys.MainUI, ViewKeys.EnterBattleView, ViewKeys.PlayCtrlView].map((key) => online.isOpen(key));
  expect(screens()).toEqual([false, true, false]);
  await online.run(0.3);
  expect(screens()).toEqual([false, false, true]);

  const { win, currClass, rewards } = await battles.fight();
  // What the account gained must equal the experience row on the result screen, so no drop is lost
  // or counted twice.
  const gained = online.player.getResourceAmount(ResourceId.Experience) - experienceBefore;
  expect([win, currClass, gained > 0]).toEqual([true, 1, true]);
  expect(rewards).toContainEqual(expect.objectContaining({ base_id: ResourceId.Experience, num: gained }));

  await battles.leave();
  // The next stage number may arrive after the lobby is back, so it is waited for.
  await online.until(() => online.player.playerModel?.stage_id === 2);
  expect([screens(), scenes.at("Game"), sent(battles, "fail_stage_id")]).toEqual([[true, false, false], null, []]);
});

test("a battle runs 35 systems, with the index between motion and casting, and the dead last", async () => {
  const battles = await startBattles();
  await battles.enterStage();
  const names = battles.scene.systems.map(systemNameOf);
  const order = ["Movement", "SpatialIndex", "SkillCast", "DamageApply", "WaveSpawn", "CameraFollow", "PlayerDeath"];
  // Positions count from 1, and a missing system would show as 0.
  expect(order.map((name) => names.indexOf(`${name}System`) + 1)).toEqual([8, 9, 13, 16, 27, 32, 35]);
});

/**
 * Outlives the single cases: after the two runs with seed 5 the set holds one log, and seed 6 adds
 * a second.
 */
const fights: string[] = [];
test.each([5, 5, 6])("the same seed gives the same fight, hit for hit (seed %i)", async (seed) => {
  const battles = await startBattles({ seed });
  battles.online.control.set({ values: { stage: 3, lv: 10 } });
  await battles.enterStage();
  // Ids are logged relative to the hero's, so the logs agree even if a later battle starts from
  // other ids.
  const firstId = battles.hero.id;
  let hits = "";
  battles.scene.events.on(CombatEvent.DamageApplied, ({ sourceId, targetId, amountRaw }) => {
    // The frame number is part of the line, so a hit that only comes at another time also counts
    // as a difference.
    hits += `${ecsTime.frames}: ${sourceId - firstId} hits ${targetId - firstId} for ${amountRaw}\n`;
  });
  await battles.fight();
  fights.push(hits);
  expect(new Set(fights).size).toBe(seed === 5 ? 1 : 2);
});

test("a lost stage is reported once, and a second ending changes nothing", async () => {
  const battles = await startAtStage(30);
  await battles.enterStage();
  expect(await battles.fight()).toMatchObject({ win: false, currClass: 30, battleConfigTable: "base_class" });
  // The phase is already "over", so `Battle.end` returns at once for both. Otherwise the second
  // would send another `fail_stage_id`.
  EventTrigger.dispatch(GameEvent.BattleEnd, { win: true });
  EventTrigger.dispatch(GameEvent.BattleEnd, { win: false });
  await battles.online.run();
  expect([(await battles.fight()).win, sent(battles, "fail_stage_id").length]).toEqual([false, 1]);
});

test("a hero who falls after the last wave has won, and is offered no chase", async () => {
  const battles = await startBattles();
  const { online } = battles;
  online.control.set({ values: { stage: 5, lv: 150 } });
  await battles.enterStage();
  const { scene, hero } = battles;
  await online.until(() => scene.waveSpawnSystemRef?.status === "all_cleared", 120);
  // Without the boss's slow motion, the body is gone before the result is due.
  BattleSlowMotion.clear();
  // The death is staged after the last clear, where `Battle.end` ignores a defeat: nothing is
  // shown as lost and no `fail_stage_id` goes out.
  hero.getComponent(HealthComponent)!.current = 0;
  scene.events.emitSync(CombatEvent.Death, { sourceId: 0, targetId: hero.id });
  await online.run(3.2);
  expect([hero.isDestroyed, online.isOpen(ViewKeys.StageExtraMonsterView)]).toEqual([true, false]);
  expect([(await battles.fight()).win, sent(battles, "fail_stage_id")]).toEqual([true, []]);
});

// By the times of the first test, the first three delays fall into the loading and 8 s into the
// running battle.
test.each([0, 0.02, 0.5, 8])(
  "a map switch %f s after the entry leaves one hero and the skill bar",
  async (delaySec) => {
    const battles = await startBattles();
    const { online } = battles;
    const enter = (data: s2c_enter_scene) => EventTrigger.dispatch(GameEvent.EnterScene, data);
    enter({ obj_list: [{ name: "first" }] });
    const { scene } = battles;
    await online.run(delaySec);
    enter({ obj_list: [{ name: "second" }], main_stage_id: 999_999 });
    await online.run(0.05);
    // The scene is reused, but the enemies are gone and the hero stands near the start again.
    expect([battles.scene === scene, battles.enemies.length, xOf(battles.hero) < 50]).toEqual([true, 0, true]);

    await online.run(1.2);
    // A first hero whose loading ends late would appear here as a second child.
    expect(scene.playerLayerNode!.children.map(({ name }) => name)).toEqual(["second"]);
    expect(scene.hud.classLabel!.text).toBe("第999999关");
    const screens = [ViewKeys.MainUI, ViewKeys.EnterBattleView, ViewKeys.PlayCtrlView];
    expect(screens.map((key) => online.isOpen(key))).toEqual([false, false, true]);
  },
);

test("a battle that is left while it loads leaves no node and keeps the lobby", async () => {
  const battles = await startBattles();
  EventTrigger.dispatch(GameEvent.EnterScene, {});
  // Leaving follows in the same tick, before the loading can finish; the 2 s then give a late load
  // time to show itself.
  EventTrigger.dispatch(GameEvent.LeaveScene);
  await battles.online.run(2);
  const screens = [ViewKeys.MainUI, ViewKeys.PlayCtrlView].map((key) => battles.online.isOpen(key));
  expect([scenes.at("Game"), screens]).toEqual([null, [true, false]]);
});

test("the world and its skeletons stand still until a lost connection is back", async () => {
  const battles = await startBattles();
  const { online } = battles;
  await battles.enterStage();
  const skeleton = battles.hero.getComponent(NodeComponent)!.node!.findComponent(Skeleton)!;
  online.control.drop({ refuse: 2 });
  await online.run(0.5);
  // Read half a second after the drop, when the client has noticed it; from here the count must
  // not move for 2 s.
  const frames = ecsTime.frames;
  await online.run(2);
  // Skeletons are checked on their own, because a world that takes no steps does not by itself
  // stop their playback.
  expect([ecsTime.frames, skeleton.timeScale]).toEqual([frames, 0]);
  await online.until(() => ecsTime.frames > frames);
  expect(skeleton.timeScale).toBeGreaterThan(0);
});

test("the driver outlives a reload of the launch scene, and its copy stands down", async () => {
  const { online } = await startBattles();
  const driver = ECSManager.instance;
  Context.requireService(Relogin).relogin("test");
  await online.logIn();
  // The list equals `[true]` only if exactly one driver is left and it is the one from before the
  // reload.
  expect(scenes.root!.findComponents(ECSManager).map((found) => found === driver)).toEqual([true]);
});

test("a lost dungeon reports its living monsters, with health that fits the wire", async () => {
  const battles = await startAtStage(30);
  const { online } = battles;
  battles.askForDungeon(1, 1);
  await battles.untilEntered();
  // With an attack of 1 the hero hardly hurts anyone, so two monsters can be alive together.
  battles.hero.getComponent(AttackComponent)!.attackPower = 1;
  await online.until(() => battles.enemies.length >= 2);
  const [giant, wounded] = battles.enemies;
  // 2 ** 33 does not fit a signed 32-bit number and is reported as 2 ** 31 - 1; the 57.9 below is
  // cut to 57.
  giant!.getComponent(HealthComponent)!.current = 2 ** 33;
  wounded!.getComponent(HealthComponent)!.current = 57.9;
  EventTrigger.dispatch(GameEvent.BattleEnd, { win: false });

  const { returnViews, battleConfigTable } = await battles.fight();
  await online.run();
  expect([battleConfigTable, returnViews?.at(-1)?.param]).toEqual([
    "base_dungeon",
    { dungeonType: 1, fallbackBaseId: 1 },
  ]);
  // Arrays are matched by length and position, so exactly these two monsters must be reported, in
  // this order.
  expect(sent(battles, "dungeon_pass_fail")).toMatchObject([
    { type: 1, base_id: 1, monster_list: [{ hp: 2 ** 31 - 1 }, { hp: 57 }] },
  ]);
});

test("duellists start face to face and wait for the countdown; the server's verdict is shown", async () => {
  const battles = await startAtStage(30);
  battles.askForDuel(WEAKEST_OPPONENT);
  await battles.untilEntered();
  const { hero, scene } = battles;
  const opponent = scene.entities.find(({ name }) => name.startsWith("ArenaEnemyPlayer"))!;
  // An order to walk left during the countdown: two seconds later the hero must still be at -220.
  scene.dispatchPlayerOp("local", { type: "move_dir", x: -1, y: 0 });
  await battles.online.run(2);
  expect([xOf(hero), xOf(opponent), opponent.getComponent(PlayerInputComponent)]).toEqual([-220, 220, null]);

  expect(await battles.fight()).toMatchObject({ win: true, hideClass: true, returnViewKey: ViewKeys.ArenaView });
  // The client reports 1 for a win, but the result screen waits for the server's answer.
  expect(sent(battles, "arena_challenge_result")).toEqual([{ result: 1 }]);
});

// The previous test wins against this opponent, so the loss comes from the verdict alone. With
// `mute` no answer arrives, and `Battle.update` settles the duel as lost after 10 s.
test.each(["error", "mute"] as const)("a duel whose verdict meets an %s ends as lost", async (trouble) => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const battles = await startAtStage(30);
  battles.online.control[trouble]({ cmd: c2s_proto_id.c2s_arena_challenge_result, code: 1 });
  battles.askForDuel(WEAKEST_OPPONENT);
  expect(await battles.fight()).toMatchObject({ win: false, rewards: [] });
});

test("a battle whose window is resized looks as one that began at the new size", async () => {
  const battles = await startBattles();
  await battles.enterStage();
  const camera = battles.scene.mainCamera!;
  const hud = scenes.at("Game/map/battleInfoNode")!;
  const layoutAt = async (height: number) => {
    battles.online.game.resize(720, height);
    await battles.online.run(0.1);
    // `orthoHeight` is half the visible height: at 1680 it is 840, and a camera at height 840 has
    // its lower edge at 0.
    return { bottom: camera.node.worldY - camera.orthoHeight, height: 2 * camera.orthoHeight, hudLift: hud.y };
  };
  expect(await layoutAt(1680)).toEqual({ bottom: 0, height: 1680, hudLift: 310 });
  // Going back to the smaller size shows that the lift of 310 does not stick.
  expect(await layoutAt(1280)).toEqual({ bottom: 0, height: 1280, hudLift: 0 });
});

test("duellists stay in view on every screen", () => {
  // Most sizes give three tenths, as 800 gives 240. For 1600 that would be 480, but the offset
  // stops at 420; a size of 0 gives 220.
  expect([0, 400, 600, 720, 800, 1280, 1600].map(resolveArenaSpawnOffsetX)).toEqual([
    220, 120, 180, 220, 240, 384, 420,
  ]);
});
