/*
 * Plays the arena through its request handlers: the robot ranking, duels and their pay, daily
 * attempts, and the evening and stage settlements. enterArena gives each test its own player and
 * short helpers. Later or earlier moments are made by passing a copy of the transaction with
 * another `now`; the copy shares the player, so changes add up from pass to pass.
 */
import { expect, test } from "vitest";
import { longToNumber, numberToLong } from "#protocol";
import { FuncOpenId, ItemId } from "../../ids";
import { nextMoment, passTime } from "..";
import { amountOf } from "../economy/wallet";
import { codeOf, testTransaction } from "../testTransaction";
import { arena } from "./arena";

const requests = arena.requests!;
/** The test player is made on Monday the 4th. */
const may = (day: number, hour: number) => new Date(2026, 4, day, hour).getTime();

function enterArena(area = 1, place = 0) {
  const tx = testTransaction({ features: [FuncOpenId.Arena] });
  const { player } = tx;
  player.arena = { ...player.arena, area, place };
  // Sets settlesAt to the first coming evening. While it is still 0, settle mails nothing, so
  // later passes would have nothing due.
  passTime(tx);
  const ranking = () => requests.arena_rank_info!(tx, {}).list!;
  // Ranks count from 1 and the list from 0. The ranking is read at each call, so it follows
  // earlier swaps.
  const challenge = (rank: number) => requests.arena_challenge!(tx, { target_id: ranking()[rank - 1].id });
  const report = (result: number) => requests.arena_challenge_result!(tx, { result });
  return { tx, player, ranking, challenge, report, info: () => requests.arena_info!(tx, {}).info! };
}

test("a new player stands last below 49 distinct robots, the first half as strong again", () => {
  const { tx, player, ranking, challenge } = enterArena();
  const list = ranking();
  expect(list.at(-1)).toMatchObject({ rank: 50, name: player.name });
  expect(new Set(list.map(({ name }) => name)).size).toBe(50);
  expect(new Set(list.slice(0, 3).map((row) => row.equip_appearance_ids![0])).size).toBe(3);
  const attackOf = (rank: number) => longToNumber(challenge(rank).target!.attr_list![0].val);
  // If 1200 is half as strong again, the hero's own attack is 800, and the last robot's 480 is 0.6
  // of it.
  expect([attackOf(1), attackOf(49)]).toEqual([1200, 480]);

  // The robots keep the snapshot taken when the arena was filled, so a stronger hero must not
  // change their rows. His own row is left out of the comparison.
  player.lvAttrs = { 1: 9999 };
  expect(ranking().slice(0, 49)).toEqual(list.slice(0, 49));
  expect(requests.arena_peak_rank_info!(tx, {}).peak_list).toHaveLength(50);
});

test("only a win against a better place swaps the two, and each duel pays once", () => {
  const { player, ranking, challenge, report, info } = enterArena();
  const names = () => ranking().map(({ name }) => name);
  const before = names();
  challenge(7);
  const answer = report(1);
  // Rank 7 is index 6 and the last place is index 49; nobody else moves.
  const swapped = before.with(6, player.name).with(49, before[6]);
  expect(names()).toEqual(swapped);
  // The duel is over after the first report, so both repeats get the stored reply, even the one
  // with another result.
  expect([report(1), report(2)]).toEqual([answer, answer]);

  // A loss to rank 1 and a win against rank 8, which stands below the player's 7, both leave the
  // order alone.
  challenge(1);
  report(2);
  challenge(8);
  report(1);
  expect(names()).toEqual(swapped);
  expect(info()).toEqual({ area_id: 1, rank: 7, total_times: 5, times: 2 });
  // Two wins at 20 and one loss at 5; the repeated reports add nothing.
  expect(amountOf(player, ItemId.WingFeather)).toBe(20 + 5 + 20);
});

test("attempts run out, grow by advert and return the next day; nobody duels themselves", () => {
  const { tx, player, challenge, info } = enterArena();
  // The player's own id is in the ranking but not among the robots, so it is refused before an
  // attempt is counted: five duels still follow.
  expect(codeOf(() => requests.arena_challenge!(tx, { target_id: numberToLong(player.id) }))).toBe(1705);
  for (let duel = 0; duel < 5; duel++) challenge(1);
  expect(codeOf(() => challenge(1))).toBe(1703);
  requests.arena_watch_ad_times!(tx, {});
  expect(info()).toMatchObject({ total_times: 6, times: 1 });
  passTime({ ...tx, now: may(5, 0) });
  expect(info()).toMatchObject({ total_times: 5, times: 5 });
});

// Two mails mean that a daily and a stage settlement fell due together. Anyone who changes area
// starts there in place 50.
test.each([
  // Until, area and place before, mails, area and place after
  ["before the evening", may(4, 21), [2, 10], 0, [2, 10]],
  ["on Monday evening", may(4, 22), [2, 10], 1, [2, 10]],
  ["on Wednesday evening, high", may(6, 22), [2, 10], 2, [3, 50]],
  ["on Wednesday evening, in between", may(6, 22), [2, 11], 2, [2, 11]],
  ["on Wednesday evening, low", may(6, 22), [2, 41], 2, [1, 50]],
  ["in the lowest area", may(6, 22), [1, 50], 2, [1, 50]],
  ["in the highest area", may(6, 22), [6, 1], 2, [6, 1]],
  ["after weeks away", may(29, 9), [2, 1], 2, [3, 50]],
  ["when the clock is set back", may(1, 9), [2, 1], 0, [2, 1]],
])("settlement %s", (_when, now, [area, place], mails, after) => {
  const { tx, player, info } = enterArena(area, place);
  passTime({ ...tx, now });
  passTime({ ...tx, now });
  // Each mail names the old place, because rewards are sent before the player is moved.
  expect(player.mails.map(({ content }) => content.includes(`第${place}名`))).toEqual(Array(mails).fill(true));
  expect([info().area_id, info().rank]).toEqual(after);
  expect(nextMoment(player)).toBeGreaterThan(now);
});

test("an evening that was settled is not settled again when the clock was set back", () => {
  const { tx, player } = enterArena(2, 1);
  // After Wednesday evening settlesAt is Thursday evening and stays there, so the second Monday
  // and Wednesday send nothing.
  for (const now of [may(6, 22), may(4, 9), may(4, 22), may(6, 22)]) passTime({ ...tx, now });
  expect([player.mails.length, player.arena.area]).toEqual([2, 3]);
  expect(requests.arena_info!(tx, {})).toMatchObject({
    daily_timestamp: may(7, 22) / 1000,
    week_timestamp: may(9, 22) / 1000,
  });
  passTime({ ...tx, now: may(7, 22) });
  expect(player.mails).toHaveLength(3);
});
