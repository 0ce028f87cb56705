/*
 * Plays the leaderboards through two changes of day and redeems codes in several spellings,
 * calling the request handlers directly on a test transaction. The steps of the first test build
 * on each other: each day change starts from the player that the earlier steps left behind.
 */
import { expect, test } from "vitest";
import { FuncOpenId } from "../../ids";
import { passTime, redPointsOf } from "..";
import { codeOf, MORNING, testTransaction } from "../testTransaction";
import { leaderboards } from "./leaderboards";
import { redeemCodes } from "./redeemCodes";

const DAY = 86_400_000;

test("the place at midnight earns a reward, which is mailed when it is not claimed by the next", () => {
  const tx = testTransaction({ features: [FuncOpenId.PersonalRank] });
  const { player } = tx;
  const board = (type: number) => leaderboards.requests!.mine_rank_info!(tx, { type }).rank!;
  const claim = (type: number) => leaderboards.requests!.mine_rank_reward!(tx, { type });
  const stages = board(1).list!.map(({ max_stage_id }) => max_stage_id!);
  expect(stages).toHaveLength(50);
  expect(stages).toEqual(stages.toSorted((a, b) => b - a));
  // Before the first day change there is nothing to claim, and a board of type 3 doesn't exist;
  // both are refused with the same code.
  expect([codeOf(() => claim(1)), codeOf(() => board(3))]).toEqual([1705, 1705]);

  // A huge attribute lifts the player to the top of the power board, past rivals made around his
  // earlier power.
  player.lvAttrs = { 1: 9999 };
  expect(board(2).list![0].name).toBe(player.name);
  passTime({ ...tx, now: MORNING + DAY });
  expect(redPointsOf(player, tx.now)).toEqual(
    expect.arrayContaining([
      [28, 1],
      [28, 2],
    ]),
  );
  // The new rivals are made around the raised power, so the lead is gone, yet the claim still pays
  // for yesterday's first place.
  expect(board(2).list![0].name).not.toBe(player.name);
  expect(claim(2).reward_list![0]).toEqual({ base_id: 2, num: 500 });
  expect([board(2).status, codeOf(() => claim(2))]).toEqual([3, 1705]);

  passTime({ ...tx, now: MORNING + 2 * DAY });
  // Exactly one letter is expected: the power reward was claimed, so just the stage board's is
  // mailed.
  expect(player.mails).toMatchObject([{ title: "冲刺榜奖励" }]);
});

test("a code pays once, however it is spelt", () => {
  const tx = testTransaction();
  // The first two spellings are one code, so the second counts as used. The others are unknown,
  // and the player ends with a single payment.
  const infos = [" ember ", "EMBER", "constructor", ""].map(
    (code) => redeemCodes.requests!.redeem_code!(tx, { code }).info,
  );
  expect(infos).toEqual(["兑换成功", "兑换码已使用", "兑换码无效", "兑换码无效"]);
  expect(tx.player.resources).toEqual({ 2: 888 });
});
