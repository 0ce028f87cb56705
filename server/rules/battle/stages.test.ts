/*
 * Plays the main stages through their request handlers, with a fixed clock and a test player. Most
 * tests call enter, which puts the player into a stage and returns helpers that report waves and
 * kills or let time pass. The checks follow three things: when a stage counts as won, that each
 * kill pays once however its report arrives, and when the next stage is announced.
 */
import { expect, test } from "vitest";
import { ResourceId } from "../../ids";
import type { Battle, Player } from "../../state";
import { mustRow } from "../../tables";
import { logIn, nextMoment, passTime } from "..";
import { Deed } from "../activities/deeds";
import { MORNING, testTransaction } from "../testTransaction";
import { kills } from "./kills";
import { setStage, stages } from "./stages";
import { monstersOf, wavesOf } from "./waves";

const [MINION, BOSS, CHASER] = [300001, 100001, 400001];

/**
 * The later moments are copies of one transaction that share its player, so a kill at 8000 ms acts
 * on the same battle as the win before it.
 */
function enter(stage = 1) {
  const tx = testTransaction();
  setStage(tx.player, stage);
  const after = (ms: number) => ({ ...tx, now: MORNING + ms });
  const requests = stages.requests!;
  const pass = (...waves: number[]) => waves.map((base_id) => requests.pass_waves_id!(tx, { base_id }));
  requests.enter_scene!(tx, {});
  return {
    tx,
    player: tx.player,
    requests,
    pass,
    win: () => pass(...wavesOf(mustRow("base_class", stage))),
    kill: (base_monster_id: number, ms = 0) => kills.requests!.kill_monster!(after(ms), { base_monster_id }).list!,
    // Returns all announcements told so far, not just those of this moment. Expecting the same
    // list twice therefore proves that nothing was added.
    noticesAfter(ms: number) {
      passTime(after(ms));
      return tx.told.filter(({ name }) => name === "pass_stage_id").map(({ record }) => record);
    },
  };
}

test("a stage is won by the reports of all its waves, and announced after the result screen has opened", () => {
  const { tx, player, requests, pass, noticesAfter } = enter();
  // The second report of wave 11 finds nothing left to remove. Wave 12 is still open, so the stage
  // isn't won yet.
  pass(11, 11, 15, 21);
  expect(player.stage).toBe(1);
  // The first 12 wins the stage. The second finds no running battle and is ignored, as is the
  // failure reported after it.
  pass(12, 12);
  requests.fail_stage_id!(tx, {});
  expect([player.stage, player.entries, player.battle?.status]).toEqual([2, 0, "won"]);
  // Stage 1 adds no chase monster, so the short delay applies.
  expect(nextMoment(player)).toBe(MORNING + 3500);
  expect(noticesAfter(3499)).toEqual([]);
  expect(noticesAfter(3500)).toEqual([{ stage_id: 2 }]);
  expect(noticesAfter(60_000)).toHaveLength(1);
});

test("a lost stage cannot be won any more, and its next entry counts on", () => {
  const { tx, player, requests, win } = enter();
  requests.fail_stage_id!(tx, {});
  win();
  expect(player.stage).toBe(1);
  expect(requests.enter_scene!(tx, {})).toMatchObject({ main_stage_id: 1, enter_times: 2 });
});

// Entering the next stage sends the announcement at once. The info reply already names the new
// stage, so there the announcement is dropped.
test.each([
  ["enter_scene", [{ stage_id: 2 }]],
  ["main_stage_info", []],
] as const)("%s settles a waiting announcement", (request, notices) => {
  const { tx, requests, win, noticesAfter } = enter();
  win();
  requests[request]!(tx, {});
  expect(noticesAfter(0)).toEqual(notices);
  expect(noticesAfter(60_000)).toEqual(notices);
});

test("each monster of the battle pays once, also after the win, and the first boss pays more and opens features", () => {
  const { tx, player, requests, kill, win } = enter();
  // This monster isn't in the battle, so its report is answered with an empty list.
  expect(kill(100002)).toEqual([]);
  // Each paid report takes one entry out of the battle. Stage 1 holds five of these, so two of the
  // seven reports bring nothing.
  expect(Array.from({ length: 7 }, () => kill(MINION)).filter((list) => list.length > 0)).toHaveLength(5);
  expect(player.resources[ResourceId.Experience]).toBe(5 * mustRow("base_monster", MINION).exp);

  // Records of pieces carry a level, while experience and stacked goods don't.
  const piecesOf = (list: ReturnType<typeof kill>) => list.filter(({ lv }) => lv).map(({ base_id }) => base_id);
  // The first piece is the random drop. The two fixed ones come from the first victory and stand
  // last, as takeLoot puts them there.
  expect(piecesOf(kill(BOSS))).toEqual([expect.any(Number), 210001, 230001]);
  expect(player.features).toEqual([1, 10]);

  // The attribute raises experience from here on. The stage was not won before, so it can be
  // entered again, but the boss is already beaten and its extra pieces stay out.
  player.lvAttrs = { 11: 5000 };
  requests.enter_scene!(tx, {});
  win();
  const again = kill(BOSS);
  expect(again[0]).toEqual({ base_id: ResourceId.Experience, num: 180 });
  expect(piecesOf(again)).toHaveLength(1);
});

const FIRST_MONSTERS = wavesOf(mustRow("base_class", 1)).flatMap(monstersOf);
const ALL_OF_FIRST_STAGE = {
  features: [1, 10],
  kills: FIRST_MONSTERS.length,
  exp: FIRST_MONSTERS.reduce((sum, id) => sum + mustRow("base_monster", id).exp, 0),
};
/**
 * Leaves out random drops, so that totals can be compared exactly.
 */
const gainsOf = ({ features, deedsToday, resources }: Player) => ({
  features,
  kills: deedsToday[Deed.MonsterKilled],
  exp: resources[ResourceId.Experience],
});

test("a win pays the kills that were not reported, and a late report only hears what it brought", () => {
  const { player, kill, win } = enter();
  kill(MINION);
  win();
  expect(gainsOf(player)).toEqual(ALL_OF_FIRST_STAGE);
  const { equips } = player;

  // The win has already granted this, and the report just takes the stored answer. The next report
  // finds neither a stored answer nor a monster left.
  expect(kill(BOSS).map(({ base_id }) => base_id)).toEqual(expect.arrayContaining([210001, 230001]));
  expect(kill(BOSS)).toEqual([]);
  win();
  expect([gainsOf(player), player.equips]).toEqual([ALL_OF_FIRST_STAGE, equips]);
});

// The first save is paid through its won battle, the second through the stages before the current
// one, because a lost battle pays nothing. There the list of unbeaten monsters is made before any
// is paid, so all five equal monsters count although the first marks their kind as beaten.
test.each<[string, Battle]>([
  ["its last battle", { kind: "stage", id: 1, status: "won", waves: [], monsters: FIRST_MONSTERS }],
  ["an earlier battle", { kind: "stage", id: 2, status: "lost", waves: [21], monsters: [300002] }],
])("a save that was never paid for the kills of %s is paid at the log-in, once", (_which, battle) => {
  const tx = testTransaction({ stage: 2, battle });
  for (let times = 0; times < 2; times++) {
    logIn(tx);
    expect(gainsOf(tx.player)).toEqual(ALL_OF_FIRST_STAGE);
  }
});

test("the chase monster counts after the win only, and holds back the announcement", () => {
  const fought = enter(5);
  // The chase monster joins the battle when the stage is won, so an earlier report pays nothing.
  expect(fought.kill(CHASER)).toEqual([]);
  fought.win();
  expect(fought.player.features).toContain(11);
  expect(fought.kill(CHASER, 8000)).not.toEqual([]);
  expect(fought.kill(CHASER, 8000)).toEqual([]);
  expect(fought.player.chaseKills).toBe(1);
  // The kill at 8000 ms moves the announcement to 8000 + 3500 = 11,500 ms.
  expect(fought.noticesAfter(11_499)).toEqual([]);
  expect(fought.noticesAfter(11_500)).toEqual([{ stage_id: 6 }]);

  // Without that kill the announcement waits until its latest moment. The log-in pays for the
  // monsters of the waves but leaves the chase monster out.
  const left = enter(5);
  left.win();
  logIn(left.tx);
  expect(left.player.beaten).not.toContain(CHASER);
  expect(left.noticesAfter(14_999)).toEqual([]);
  expect(left.noticesAfter(15_000)).toEqual([{ stage_id: 6 }]);
});
