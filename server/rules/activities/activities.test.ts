/*
 * Plays the daily activities by calling their request handlers directly on a test transaction. The
 * player is shared by all days made from one transaction, so claims, deeds and counters pile up
 * from day to day. Refusals are turned into their numeric codes, which tells a paid claim from a
 * refused one. The long run checks what forty days pay in total, and the shorter tests pin down a
 * clock set back, level-ups, refusals and the wheel's guarantee.
 */
import { expect, test } from "vitest";
import type { t_reward } from "#protocol";
import { WHEEL } from "../../config";
import { FuncOpenId, ItemId, RedPointId, ResourceId, WelfareId } from "../../ids";
import { rowsOf } from "../../tables";
import { passTime, redPointsOf } from "..";
import { amountOf } from "../economy/wallet";
import type { Transaction } from "../Feature";
import { Refusal } from "../Refusal";
import { MORNING, testTransaction } from "../testTransaction";
import { countDeed, Deed } from "./deeds";
import { roulette } from "./roulette";
import { newSeason, seasonPass } from "./seasonPass";
import { signIn } from "./signIn";
import { welfare } from "./welfare";

const DAY_MS = 86_400_000;
/**
 * A feature may leave out any handler, so the merged map is cast to have them all; a wrong name
 * would show only when it is called.
 */
const rules = { ...roulette.requests, ...seasonPass.requests, ...signIn.requests, ...welfare.requests } as Required<
  NonNullable<typeof signIn.requests>
>;

/** The reply, or the error code of a refusal. */
function attempt<Reply>(request: () => Reply): Reply | number {
  try {
    return request();
  } catch (error) {
    // Only a refusal becomes a value; any other error must still fail the test.
    if (error instanceof Refusal) return error.code;
    throw error;
  }
}

function onDay(tx: Transaction, day: number): Transaction {
  // Copies the transaction but not its player, so `passTime` works on the state that the earlier
  // days left behind.
  const later = { ...tx, now: MORNING + day * DAY_MS };
  passTime(later);
  return later;
}

test("forty days, some of them missed, pay every reward once, and no badge stays lit", () => {
  const start = testTransaction({ advertTotal: 60 });
  const features = [FuncOpenId.SevenDaySign, FuncOpenId.BattlePass, FuncOpenId.DayGift];
  const badges = [RedPointId.SevenDaySign, RedPointId.BattlePass, RedPointId.Welfare];
  const missed = [1, 2, 13, 20, 21, 22];
  const paid: Record<string, number[]> = {};

  for (let day = 0; day < 40; day++) {
    // A missed day gets no `passTime` either, so the next played day catches up on several at
    // once: day 23 comes right after day 19.
    if (missed.includes(day)) continue;
    const tx = onDay(start, day);
    tx.player.features = features;
    // Only the parent points are compared. The points below them, such as the one for daily tasks,
    // are filtered out.
    const lit = () => redPointsOf(tx.player, tx.now).filter(([id]) => badges.includes(id));
    const claimAll = (name: keyof typeof rules, ids: readonly { id: number }[]) => {
      const rule = rules[name] as (tx: Transaction, request: { base_id: number }) => unknown;
      paid[name] ??= [];
      // Each id is tried twice in a row of attempts, so a reward that could be claimed again on
      // the same day would be listed twice.
      for (const { id } of [...ids, ...ids]) {
        if (typeof attempt(() => rule(tx, { base_id: id })) !== "number") paid[name].push(id);
      }
    };
    // Enough deeds of each type to finish the tasks that count it, whatever their targets.
    for (const { type } of rowsOf("base_battle_pass_task")) countDeed(tx.player, type, 1000);
    expect(lit()).toHaveLength(badges.length);

    // The order matters. The advert's reward opens only once the day itself is claimed, and the
    // tasks must pay their experience before the levels it reaches can be claimed.
    claimAll("seven_day_sign", rowsOf("base_seven_day_sign"));
    claimAll("seven_day_ad_sign", rowsOf("base_seven_day_sign"));
    claimAll("battle_pass_task_reward", rowsOf("base_battle_pass_task"));
    claimAll("battle_pass_base_reward", rowsOf("base_battle_pass"));
    claimAll("battle_pass_more_reward", rowsOf("base_battle_pass"));
    claimAll("welfare_reward", [{ id: WelfareId.DayGiftReward }]);
    expect(lit()).toEqual([]);
  }

  const range = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, at) => first + at);
  // The days 13 and 20 end a week, so they cannot be made up for.
  const weeks = [range(1, 7), range(8, 13), range(8, 13), range(8, 14), range(8, 14), range(8, 12)].flat();
  // A day of catching up keeps the order of the ids: day 3 pays 2, 3 and 4, because days 1 and 2
  // were missed.
  expect(paid.seven_day_sign).toEqual(weeks);
  expect(paid.seven_day_ad_sign).toEqual(weeks);
  // The second season has ten days of 160 experience, and one Monday with 700.
  expect(paid.battle_pass_base_reward).toEqual(range(1, 54));
  // The first season gives the ids 1 to 30. In the second, 10 × 160 + 700 = 2300 experience lifts
  // a new pass from level 1 to level 24, which gives 31 to 54.
  expect(paid.battle_pass_more_reward).toEqual(range(1, 54));
  const timesOf = (task: number) => paid.battle_pass_task_reward.filter((id) => id === task).length;
  // Forty days less six missed leave 34 claims of a daily task and of the gift. The weekly task
  // pays once in each of the six weeks that begin on the days 0, 7, 14, 21, 28 and 35.
  expect([timesOf(10001), timesOf(20001), paid.welfare_reward.length]).toEqual([34, 6, 34]);
});

test("a clock that is set back renews the day, but neither the sign-in's week nor that of the pass", () => {
  const start = testTransaction();
  const claimable = (tx: Transaction) => rules.seven_day_sign_info(tx, {}).list!.filter(({ status }) => status === 2);
  const later = onDay(start, 13);
  // Day 13 is the last of the second week, so all seven of its days are claimed here.
  for (const day of claimable(later)) rules.seven_day_sign(later, day);
  countDeed(start.player, Deed.AdvertWatched, 12);
  for (const base_id of [10003, 20001]) rules.battle_pass_task_reward(later, { base_id });
  const week = rules.seven_day_sign_info(later, {});
  const { deedsThisWeek } = start.player;

  // Two steps back and one forward again. The daily task 10003 drops out of the claimed ones,
  // while the weekly 20001 stays, so returning to day 13 must not open it a second time.
  for (const day of [6, 0, 13]) {
    expect(rules.seven_day_sign_info(onDay(start, day), {})).toEqual(week);
    expect(start.player).toMatchObject({ deedsThisWeek, claimedTasks: [20001] });
  }
  // Day 14 starts a new week for both: only its first day can be claimed, and the weekly task is
  // open again.
  expect(claimable(onDay(start, 14))).toHaveLength(1);
  expect(start.player.claimedTasks).toEqual([]);
});

test("a task's experience rolls over levels, and the new level is told after the reply", () => {
  const tx = testTransaction({ pass: { ...newSeason(1), lv: 3, exp: 40 } });
  countDeed(tx.player, Deed.AdvertWatched, 12);
  expect(rules.battle_pass_task_reward(tx, { base_id: 10003 })).toEqual({ exp: 20 });
  // 40 + 20 = 60 experience is not enough for level 4, so nothing is told yet.
  expect(tx.told).toEqual([]);
  rules.battle_pass_task_reward(tx, { base_id: 20001 });
  expect(tx.player.pass).toMatchObject({ lv: 4, exp: 60 });
  expect(tx.told).toEqual([{ name: "battle_pass_lv_update", record: { lv: 4 } }]);
});

test.each([
  ["a free level at the last level", "battle_pass_free_lv_up", {}, { pass: { ...newSeason(1), lv: 30 } }, 1705],
  ["a free level without an advert left", "battle_pass_free_lv_up", {}, { adverts: {} }, 1703],
  ["a level not reached", "battle_pass_base_reward", { base_id: 2 }, {}, 1705],
  ["a level of another season", "battle_pass_base_reward", { base_id: 31 }, {}, 1705],
  ["a luxury reward with too few adverts", "battle_pass_more_reward", { base_id: 1 }, { advertTotal: 4 }, 1705],
  ["a running task", "battle_pass_task_reward", { base_id: 10001 }, {}, 1705],
  ["the advert of a day before its sign-in", "seven_day_ad_sign", { base_id: 1 }, {}, 1705],
  ["the sidebar gift before the visit", "welfare_reward", { base_id: 2 }, {}, 1705],
  ["a draw without a ticket", "lucky_roulette_draw", { times: 1 }, {}, 1701],
  ["a draw of a negative number", "lucky_roulette_draw", { times: -10 }, {}, 1705],
] as const)("%s is refused", (_what, name, request, values, code) => {
  // An accepted request returns an object, which can never equal the code, so a missing refusal
  // fails here.
  expect(attempt(() => rules[name](testTransaction(values), request as never))).toBe(code);
});

test("the wheel grants what its slot shows, and the grand prize within 80 draws", () => {
  // Exactly enough tickets for 100 draws of ten.
  const tx = testTransaction({ items: [{ id: 1, base_id: ItemId.RouletteTicket, num: 1000 }] });
  const wheel = rules.lucky_roulette_info(tx, {}).list!;
  const draws = Array.from({ length: 100 }, () => rules.lucky_roulette_draw(tx, { times: 10 }).list!).flat();
  for (const draw of draws) expect(draw).toEqual(wheel[draw.index! - 1]);
  expect(new Set(draws.map(({ index }) => index)).size).toBe(WHEEL.length);

  // One character for each draw, with "!" for the grand prize. Splitting at it leaves the runs
  // without one; the longest must be exactly 79, so the guarantee on the 80th draw has to take
  // effect at least once.
  const between = draws.map(({ index }) => (index === 1 ? "!" : ".")).join("");
  expect(Math.max(...between.split("!").map((run) => run.length))).toBe(79);
  const diamonds = (sum: number, { base_id, num }: t_reward) => sum + (base_id === ResourceId.Diamond ? num! : 0);
  const won = draws.flatMap(({ reward_list }) => reward_list!).reduce(diamonds, 0);
  // The balance must match the sum of the announced prizes, so a prize that is shown but not
  // granted, or granted twice, is noticed.
  expect([amountOf(tx.player, ResourceId.Diamond), amountOf(tx.player, ItemId.RouletteTicket)]).toEqual([won, 0]);
});
