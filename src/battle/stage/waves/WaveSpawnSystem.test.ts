/*
 * Plays whole battles through the wave machine, from loading the tables to the result. The tests
 * place the hero in a room, kill what has spawned, and compare one common list of wave reports,
 * chase offers and results, so that their order is checked too. The player death system runs
 * alongside, as a fallen hero also ends a battle. No system here removes the dead or moves
 * monsters, so corpses stay countable and monsters stand where they entered.
 */
import { expect, test, vi } from "vitest";
import {
  AttackComponent,
  BattleSlowMotion,
  CombatEvent,
  EntityTags,
  HealthComponent,
  MonsterAttackGrowthComponent,
  MonsterIdComponent,
  MovementComponent,
  NodeComponent,
  SkillBookComponent,
  TransformComponent,
} from "#battle/world";
import type { Entity } from "#ecs";
import { EventTrigger, GameEvent } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id, numberToLong } from "#protocol";
import { type BattleWorldOptions, startBattleWorld } from "#test/battleWorld";
import { PlayerDeathSystem } from "../outcome/PlayerDeathSystem";
import { normalizeDamageReduc } from "./monsterStats";
import { WaveSpawnSystem } from "./WaveSpawnSystem";

const [MINION, ELITE, BOSS, CHASER] = [300001, 200001, 100001, 400001];
const GROUND = 530;
/**
 * An id that none of the tables below holds.
 */
const MISSING = 987_654;

/**
 * The three lists run in parallel: kind, number and side of entry. In the first wave, route 0
 * brings the minions in from the right and route 1 the elites from the left.
 */
const wave = (id: number, monster_id: number[], count: number[], route: number[] = []) => ({
  id,
  monster_id,
  count,
  route,
});
const ground = (id: number, waves_ids: number[], boss_waves: number[] = []) => ({ id, waves_ids, boss_waves });
const byId = <Row extends { id: number }>(...rows: Row[]) => Object.fromEntries(rows.map((row) => [row.id, row]));
/**
 * The boss wave has a count of 0, yet its boss still appears. Boss waves are fought after the
 * ordinary ones.
 */
const TABLES = {
  base_waves: byId(
    wave(1, [MINION, ELITE], [2, 3], [0, 1]),
    wave(2, [MINION], [12]),
    wave(3, [], []),
    wave(9, [BOSS], [0]),
  ),
  base_class: byId(ground(1, [1], [9]), ground(2, [2]), ground(3, [3, MISSING, 3])),
  base_dungeon: byId(ground(1, [1, 2], [9])),
};

const positionOf = (unit: Entity) => unit.getComponent(TransformComponent)!.position;
const idOf = (unit: Entity) => unit.getComponent(MonsterIdComponent)!.monsterId;

async function startStage(tables: BattleWorldOptions["tables"] = TABLES) {
  const machine = new WaveSpawnSystem();
  const battle = await startBattleWorld([machine, new PlayerDeathSystem()], { tables, withAssets: true });
  battle.waveSpawnSystemRef = machine;
  const hero = battle.addHero({ y: GROUND });
  const heard: unknown[] = [];
  // Replaces the real sending; of all messages only the reports of passed waves are kept.
  vi.spyOn(NetUtil, "send").mockImplementation((id, record) => {
    if (id === c2s_proto_id.c2s_pass_waves_id) heard.push(record);
  });
  EventTrigger.on(GameEvent.BattleEnd, (result) => heard.push(result), machine);
  EventTrigger.on(GameEvent.StageExtraMonsterReady, (offer) => heard.push(offer), machine);
  const monsters = () => battle.entities.filter(({ tag }) => tag === EntityTags.ENEMY);
  // The event is sent by hand because the player death system starts its countdown on the event
  // and does not look at the health.
  const kill = (unit: Entity) => {
    unit.getComponent(HealthComponent)!.current = 0;
    battle.events.emitSync(CombatEvent.Death, { sourceId: 0, targetId: unit.id });
  };
  // Sets the hero down at the place directly, without passing the points between, and lets one
  // step react to it.
  const walkTo = (x: number) => {
    positionOf(hero).x = x;
    return battle.step();
  };
  return {
    battle,
    machine,
    hero,
    heard,
    monsters,
    kill,
    walkTo,
    async enter(...battleOf: Parameters<WaveSpawnSystem["resetForBattle"]>) {
      machine.resetForBattle(...battleOf);
      await battle.step();
    },
    // One round of kills is not enough: monsters enter one after another, and the room stays in
    // the fight until its queue is empty as well.
    async clearRoom(x: number) {
      await walkTo(x);
      while (machine.status === "fighting") {
        monsters().forEach(kill);
        await battle.step();
      }
    },
  };
}

test("a stage leads room by room through its waves to the win", async () => {
  const { battle, machine, hero, heard, monsters, enter, walkTo, clearRoom } = await startStage();
  await enter(1, GROUND);
  // The first room is centred on 120 and is set off there, not one unit earlier.
  await walkTo(119);
  expect([machine.status, monsters().length]).toEqual(["idle", 0]);
  await walkTo(120);
  expect([machine.status, monsters().length]).toEqual(["fighting", 1]);
  await battle.run(3);
  // The room is 720 wide. From the right they enter at 120 + 720 + 200 = 1040, from the left at
  // 120 - 360 - 100 = -340, and each further one of a side stands 50 further out.
  expect(monsters().map((monster) => [idOf(monster), positionOf(monster).x])).toEqual([
    [MINION, 1040],
    [ELITE, -340],
    [MINION, 1090],
    [ELITE, -390],
    [ELITE, -440],
  ]);

  // The wall is at 120 - 360 = -240, so the hero is put back there.
  await walkTo(-250);
  expect(positionOf(hero).x).toBe(-240);
  // At the wall only a real push to the left is blocked; a tiny value such as -0.0005 does not
  // count as a direction.
  expect([-1, -0.0005, 1].map((dirX) => machine.isPlayerBlockedByRoomBoundary(hero, dirX))).toEqual([
    true,
    false,
    false,
  ]);

  await clearRoom(120);
  expect([machine.status, BattleSlowMotion.isActive()]).toEqual(["idle", false]);
  // The second room lies 400 further on. Clearing the last wave starts the slow motion, which the
  // first room did not.
  await clearRoom(520);
  expect(BattleSlowMotion.getScale()).toBe(0.1);
  // Both waves are reported at once, but the win is still to come after 2.9 seconds.
  await battle.run(2.9);
  expect(heard).toEqual([{ base_id: 1 }, { base_id: 9 }]);
  await battle.run(5);
  expect(heard.slice(2)).toEqual([{ win: true }]);
});

test("no more than ten monsters are alive at once", async () => {
  const { battle, monsters, kill, enter, walkTo } = await startStage();
  await enter(2, GROUND);
  await walkTo(120);
  await battle.run(10);
  expect(monsters()).toHaveLength(10);
  kill(monsters()[0]);
  await battle.run(2);
  // Ten living and the one corpse: the eleventh monster took the free place, and the twelfth still
  // waits in the queue.
  expect(monsters()).toHaveLength(11);
});

test("an empty wave clears itself, a missing one is left out, and a repeated one is reported once", async () => {
  const { battle, machine, heard, enter, walkTo } = await startStage();
  await enter(3, GROUND);
  await walkTo(520);
  await battle.run(3.2);
  // The missing id is skipped while loading, but the repeated one keeps both its places.
  expect(machine.totalWaves).toBe(2);
  expect(heard).toEqual([{ base_id: 3 }, { win: true }]);
});

test("a battle without a row ends without a result, and a load that is overtaken changes nothing", async () => {
  const { battle, machine, heard, enter } = await startStage();
  await enter(MISSING, GROUND, "base_dungeon");
  await battle.run(4);
  expect([machine.status, machine.loadFailed, heard]).toEqual(["ended", true, []]);

  // The three battles are started without waiting, so their loads overlap. Only the last may
  // count: stage 2 has a single wave, and the failed load of the first must not mark it as failed.
  // A rejected promise of an overtaken load would also fail the test here.
  const loads = [MISSING, 1, 2].map((classId) => {
    machine.resetForBattle(classId, GROUND, classId === MISSING ? "base_dungeon" : "base_class");
    return machine.preloadConfiguredBattleResources();
  });
  await Promise.all([...loads, battle.step()]);
  expect([machine.status, machine.loadFailed, machine.totalWaves]).toEqual(["idle", false, 1]);
});

test("a hero who falls with the last monster has lost, two seconds later", async () => {
  const { battle, hero, heard, monsters, kill, enter, walkTo, clearRoom } = await startStage();
  await enter(1, GROUND);
  await clearRoom(120);
  await walkTo(520);
  // Hero and boss fall before the machine can take another step. The hero's death decides, and the
  // boss wave is not even reported.
  [...monsters(), hero].forEach(kill);
  await battle.run(1.9);
  expect(heard).toEqual([{ base_id: 1 }]);
  await battle.run(5);
  expect(heard).toEqual([{ base_id: 1 }, { win: false }]);
});

test.each(["left", "killed", "fatal", "fatal while offered"])(
  "the stage is won with the chase monster %s",
  async (end) => {
    const { battle, machine, hero, heard, monsters, kill, enter, walkTo } = await startStage();
    await enter(3, GROUND, "base_class", null, CHASER);
    // Too early, as nothing has been offered yet; the call has no effect and the offer still comes
    // later.
    machine.startStageExtraMonsterFight();
    await walkTo(520);
    await battle.run(5);
    // Empties the list while checking it, so that the last check sees only the result.
    expect(heard.splice(0)).toEqual([{ base_id: 3 }, { monsterId: CHASER }]);

    if (end === "left") machine.skipStageExtraMonster();
    if (end === "fatal while offered") kill(hero);
    await battle.step();
    machine.startStageExtraMonsterFight();
    // The second call must not bring a second chase monster.
    machine.startStageExtraMonsterFight();
    const fought = end === "killed" || end === "fatal";
    expect(monsters().map((monster) => [idOf(monster), positionOf(monster).x])).toEqual(fought ? [[CHASER, -200]] : []);
    // The hero's death counts as a win here, because the stage was already won before the chase.
    if (fought) kill(end === "killed" ? monsters()[0] : hero);
    await battle.run(6);
    expect(heard).toEqual([{ win: true }]);
  },
);

test("a dungeon goes on with the monsters that were left, and reports no wave", async () => {
  const { battle, machine, heard, monsters, enter, walkTo, clearRoom } = await startStage();
  const attr_list = [{ id: 3, val: numberToLong(3000) }];
  // All survivors belong to wave 2. The one with 0 health is dropped from the plan, so two
  // monsters replace the twelve of the table.
  const left = (id: number, hp: number) => ({ id: numberToLong(id), base_id: MINION, waves_id: 2, hp, attr_list });
  // The chase monster is passed on purpose: a dungeon ignores it, and no offer may be heard.
  await enter(1, GROUND, "base_dungeon", [left(7, 5000), left(8, 0), left(9, 1200)], CHASER);
  await walkTo(120);
  await battle.run(2);
  // The fight resumes at the second wave, whose room now takes the first place at 120. The first
  // survivor's 5000 health is cut to the maximum of 3000 from its attributes, while the other
  // keeps its 1200.
  expect(machine.currentWaveIndex).toBe(1);
  expect(
    monsters().map((monster) => [
      monster.getComponent(MonsterIdComponent)!.serverMonsterId,
      monster.getComponent(HealthComponent)!.current,
      monster.getComponent(MovementComponent)!.speed,
      monster.getComponent(TransformComponent)!.scale.x,
    ]),
  ).toEqual([
    [7, 3000, 10, -1],
    [9, 1200, 10, 1],
  ]);
  await clearRoom(120);
  // Places count from the resumed wave, so the boss wave is one interval on, at 120 + 400.
  await clearRoom(520);
  await battle.run(4);
  expect(heard).toEqual([{ win: true }]);
});

test("a stage beyond the table takes its monsters' values from the loop, also above 32 bits", async () => {
  const loop = {
    id: 1,
    loop_start_id: 631,
    loop_id_range: [1, 2],
    monst_base_attr: [[1, 2_859_367_579]],
    monst_grow_attr: [
      [1, 15_310_947],
      [3, 40],
    ],
    b_base_attr: [[1, 5]],
  };
  const { monsters, enter, walkTo, clearRoom } = await startStage({ ...TABLES, base_numeric_loop: byId(loop) });
  await enter(633, GROUND);
  await walkTo(120);
  // Two steps of growth at 40 each, with no base value for health: 2 * 40 = 80.
  expect(monsters()[0].getComponent(HealthComponent)!.max).toBe(80);
  await clearRoom(120);
  await walkTo(520);
  // The dead of the first room are still in the list, so its minion and elite come first and the
  // boss of the second room last.
  const [minion, elite, boss] = [0, 1, -1].map((at) => monsters().at(at)!);
  // 2859367579 + 2 * 15310947 = 2889989473, which is beyond the signed 32-bit range and would turn
  // negative in a bitwise operation. The boss has a base of 5 and no growth.
  expect([minion, boss].map((monster) => monster.getComponent(AttackComponent)!.attackPower)).toEqual([
    2_889_989_473, 5,
  ]);
  // Without lists of its own in the loop, the elite keeps its row.
  expect(elite.getComponent(MovementComponent)!.speed).toBeGreaterThan(10);
  expect(boss.getComponent(SkillBookComponent)!.basicSkillId).toBe(200101);
  expect(boss.getComponent(MonsterAttackGrowthComponent)!.currentFactorPer10000).toBe(600);
  // The right entrance of the second room: 520 + 720 + 200.
  expect(boss.getComponent(NodeComponent)!.node!.x).toBe(1440);
});

test("a monster that is gone before its node arrives leaves no node behind", async () => {
  const { battle, machine, hero, monsters, enter } = await startStage();
  await enter(1, GROUND);
  positionOf(hero).x = 120;
  // Called directly, so that nothing is awaited between the spawn and the destruction and the node
  // cannot arrive in between.
  machine.process();
  monsters()[0].destroy();
  await battle.game.settle();
  expect(battle.enenyLayerNode.children).toEqual([]);
});

test("rows of damage reduction are cut to whole numbers, and those without a threshold dropped", () => {
  // A negative threshold, a row with one value and a bare number are dropped; 5.9 becomes 5, and
  // text in place of a number becomes 0.
  expect(normalizeDamageReduc([[-1, 500], [5.9, 1600], ["x", 2400], [3], 7])).toEqual([
    [5, 1600],
    [0, 2400],
  ]);
});
