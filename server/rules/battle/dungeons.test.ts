/*
 * Plays dungeon runs through the request handlers of both dungeons and kills, since a run is
 * entered and lost in the one and won in the other. play builds a player with the given state and
 * helpers that read his current battle at each call. The tests follow a run through loss,
 * resumption and win, then check which levels may be entered.
 */
import { expect, test } from "vitest";
import { numberToLong } from "#protocol";
import type { Player } from "../../state";
import { codeOf, MORNING, testTransaction } from "../testTransaction";
import { dungeons } from "./dungeons";
import { kills } from "./kills";

const [MINION, ELITE, BOSS] = [300005, 200006, 100005];
/**
 * A day later than MORNING, when the abyss is still closed, as the refusals below show.
 */
const ABYSS_OPENS = MORNING + 86_400_000;
const requests = dungeons.requests!;

function play(values: Partial<Player> = {}, now = ABYSS_OPENS) {
  const tx = testTransaction(values, now);
  const kill = (base_monster_id: number) => kills.requests!.kill_monster!(tx, { base_monster_id }).list!;
  return {
    tx,
    player: tx.player,
    kill,
    enter: (type: number, base_id: number) => requests.dungeon_enter!(tx, { type, base_id }),
    killAll: () => tx.player.battle!.monsters.flatMap(kill),
    info: () => requests.dungeon_info!(tx, {}).info!,
  };
}

test("a lost run is resumed at its survivors, and the last kill pays and opens the next level", () => {
  const { tx, player, enter, kill, info } = play();
  const attr_list = [{ id: 3, val: numberToLong(900) }];
  const survivor = { base_id: ELITE, waves_id: 54, hp: 77, attr_list };
  // Each entry breaks one rule for survivors: the only elite reported a second time, a dead
  // minion, a boss that does not belong to wave 54, and a minion in a wrong wave.
  const impossible = [
    survivor,
    { ...survivor, base_id: MINION, hp: 0 },
    { ...survivor, base_id: BOSS },
    { ...survivor, base_id: MINION, waves_id: 9 },
  ];
  expect(enter(1, 1).monster_list).toEqual([]);
  requests.dungeon_pass_fail!(tx, { type: 1, base_id: 1, monster_list: [survivor, ...impossible] });

  expect(enter(1, 1).monster_list).toMatchObject([survivor]);
  expect(player.battle?.monsters).toEqual([ELITE, MINION, MINION, BOSS]);
  // Leaves one of the two minions alive, so the level must still be 1 before the next kill wins
  // it.
  for (const monster of [ELITE, MINION, BOSS]) kill(monster);
  expect(info()[0].base_id).toBe(1);
  expect(kill(MINION)).toEqual(
    expect.arrayContaining([
      { base_id: 400001, num: 1 },
      { base_id: 2, num: 1000 },
    ]),
  );

  // The run is already won, so this late loss stores no survivors. The two attempts counted below
  // are the two entries.
  requests.dungeon_pass_fail!(tx, { type: 1, base_id: 1, monster_list: [survivor] });
  expect(player.survivors).toEqual([]);
  expect(info()[0]).toEqual({ type: 1, base_id: 2, times: 2, total_times: 3 });
});

test("kills after a loss do not win the run", () => {
  const { tx, enter, killAll, info } = play();
  enter(1, 1);
  requests.dungeon_pass_fail!(tx, { type: 1, base_id: 1 });
  // The battle is kept with the status "lost", so even its last kill opens nothing.
  killAll();
  expect(info()[0].base_id).toBe(1);
});

test("a reported win pays the kills that never arrived, once, and only for the run that is being fought", () => {
  const { tx, player, enter, kill, info } = play();
  const reportWin = (base_id: number) => kills.requests!.dungeon_pass_success!(tx, { type: 2, base_id });
  enter(2, 1001);
  kill(player.battle!.monsters[0]);
  // The run being fought is 1001, so a win reported for 1002 changes nothing.
  reportWin(1002);
  expect(info()[1].base_id).toBe(1001);
  reportWin(1001);
  reportWin(1001);
  // The single kill and the reported win bring five fragments together, and the second report adds
  // none.
  expect([info()[1].base_id, player.runes.length]).toEqual([1002, 5]);

  enter(2, 1002);
  requests.dungeon_pass_fail!(tx, { type: 2, base_id: 1002 });
  reportWin(1002);
  expect(info()[1].base_id).toBe(1002);
});

// The numbers are the highest layer reached, the layer fought and the highest one afterwards.
// Layer 1100 has no successor in the abyss.
test.each([
  ["a lower layer opens nothing", 1003, 1001, 1003],
  ["the highest layer opens the next", 1003, 1003, 1004],
  ["the last layer stays", 1100, 1100, 1100],
])("in the abyss %s, and elites and the boss drop fragments", (_what, reach, layer, after) => {
  const { player, enter, killAll, info } = play({ dungeons: { 2: reach } });
  enter(2, layer);
  killAll();
  expect(info()[1].base_id).toBe(after);
  expect(player.runes).toHaveLength(5);
  // Fragment ids start at 700001 with nine to each quality: 700010 gives 10 / 9, rounded up to
  // quality 2.
  for (const { base_id, quality } of player.runes) expect(Math.ceil((base_id - 700_000) / 9)).toBe(quality);
});

// 1703 says that nothing is left today; 1705 is the code of a demand that names none.
test.each([
  ["a treasure level that is already won", { dungeons: { 1: 2 } }, ABYSS_OPENS, 1, 1, 1705],
  ["a layer above the reach", {}, ABYSS_OPENS, 2, 1002, 1705],
  ["a row of the other dungeon", {}, ABYSS_OPENS, 2, 1, 1705],
  ["the abyss before it opens", {}, MORNING, 2, 1001, 1705],
  ["a fourth run of the day", { dungeonTries: { 1: 3 } }, MORNING, 1, 1, 1703],
])("%s is refused", (_what, values, now, type, row, code) => {
  expect(codeOf(() => play(values, now).enter(type, row))).toBe(code);
});

test("an advert adds an attempt while its counter lasts", () => {
  // Five abyss runs are already counted and the advert counter has room for one more: the first
  // advert lets a run in, the second is refused.
  const { tx, enter } = play({ dungeonTries: { 2: 5 }, adverts: { 14: 1 } });
  const watch = () => requests.dungeon_ad_total_times!(tx, { type: 2 });
  expect([watch, () => enter(2, 1001), watch].map(codeOf)).toEqual([undefined, undefined, 1703]);
});
