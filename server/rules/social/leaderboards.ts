/*
 * Ranks the player among made-up rivals on two boards and pays for the place held when the day
 * changes. The rivals are stored with the player and shared by both boards, while the player's own
 * entry is computed afresh at every look, so the place can move during the day. The day change
 * fixes place and status on each board, and a claim pays for that fixed place, not for the present
 * one. A reward still unclaimed at the next day change goes out by mail.
 */
import type { Span } from "#data/rows";
import { numberToLong, type t_mine_rank_elem } from "#protocol";
import { FIRST_ROBOT_ID, LEADERBOARD_ROBOTS } from "../../config";
import { ConstId, FuncOpenId, RATIO_SCALE, RedPointId } from "../../ids";
import type { Contender, Leaderboard, Player, Prize } from "../../state";
import { constant, rowsOf } from "../../tables";
import { grant } from "../economy/rewards";
import { changedRecords, type Feature, projection, type RedPoint, type Transaction } from "../Feature";
import { heroPower } from "../hero/attributes";
import { demand } from "../Refusal";
import { isWithin } from "../records";
import { letterFrom, MailTemplate, sendMail } from "./mail";
import { robotNames } from "./robotNames";

const BY_STAGE = 1;
const BY_POWER = 2;

const NO_REWARD = 0;
const CLAIMABLE = 2;
const CLAIMED = 3;

/**
 * Equal stages are decided by fewer entries; power has no second criterion.
 */
const ORDERS: Readonly<Record<number, (a: Contender, b: Contender) => number>> = {
  [BY_STAGE]: (a, b) => b.stage - a.stage || a.entries - b.entries,
  [BY_POWER]: (a, b) => b.power - a.power,
};

export const NEW_LEADERBOARDS: readonly Leaderboard[] = [BY_STAGE, BY_POWER].map((type) => ({
  type,
  status: NO_REWARD,
  place: 0,
}));

/**
 * The player's stage is the one still to be won, so the last passed stage is one less.
 */
const contenderOf = (player: Player): Contender => ({
  id: player.id,
  name: player.name,
  lv: player.lv,
  power: heroPower(player),
  stage: player.stage - 1,
  entries: player.allEntries,
});

/** Today's rivals are made around the player's values at this moment, and then stand still. */
function makeRivals({ player, random }: Transaction): void {
  // The table gives spans around the player's own values. Level, stage and entries get an offset
  // added, while power is multiplied: a draw equal to RATIO_SCALE means the same power as the
  // player's. Levels stay at 1 or more.
  const spread = constant<Record<"enter_times" | "fight" | "lv" | "stage_id", Span>>(ConstId.LeaderboardRobots);
  const own = contenderOf(player);
  player.rivals = robotNames(random, LEADERBOARD_ROBOTS).map((name, index) => {
    const stage = own.stage + random.between(...spread.stage_id);
    return {
      id: FIRST_ROBOT_ID + index,
      name,
      lv: Math.max(1, own.lv + random.between(...spread.lv)),
      power: Math.floor((own.power * random.between(...spread.fight)) / RATIO_SCALE),
      stage,
      // Each passed stage took an entry.
      entries: Math.max(stage, Math.max(own.entries, own.stage) + random.between(...spread.enter_times)),
    };
  });
}

/** Best first; the player wins a tie. */
function standings(tx: Transaction, type: number): Contender[] {
  // Rivals are made on first need, so a board can be opened before any day change has happened.
  if (tx.player.rivals.length === 0) makeRivals(tx);
  // Sorting is stable, so putting the player first in the array is what wins him the ties.
  // Appending him would lose them.
  return [contenderOf(tx.player), ...tx.player.rivals].sort(ORDERS[type]);
}

/**
 * The type comes from the request, so an unknown or missing one is refused here.
 */
function boardOf({ leaderboards }: Player, type: number | undefined): Leaderboard {
  const board = leaderboards.find((each) => each.type === type);
  demand(board);
  return board;
}

/**
 * Rank spans include both ends. A place without a row gives an empty list, which the day change
 * reads as no reward.
 */
const rewardFor = (type: number, place: number): readonly Prize[] =>
  rowsOf("base_mine_rank_reward").find((row) => row.type === type && isWithin(place, row.rank))?.reward ?? [];

const contenderRecord = ({ id, name, lv, power, stage, entries }: Contender, index: number): t_mine_rank_elem => ({
  player_id: numberToLong(id),
  rank: index + 1,
  name,
  lv,
  fight: numberToLong(power),
  enter_times: entries,
  max_stage_id: stage,
});

/** The stage board and the power board. The place at midnight earns a reward. */
export const leaderboards: Feature = {
  unlock: FuncOpenId.PersonalRank,
  requests: {
    mine_rank_info(tx, request) {
      const { type, status } = boardOf(tx.player, request.type);
      return { rank: { type, status, list: standings(tx, type).map(contenderRecord) } };
    },

    mine_rank_reward(tx, { type }) {
      const { player } = tx;
      const board = boardOf(player, type);
      demand(board.status === CLAIMABLE);
      // The status is changed before the grant, and a second claim then fails the check above. The
      // board is found by identity, so it has to come from the same array.
      player.leaderboards = player.leaderboards.map((each) => (each === board ? { ...each, status: CLAIMED } : each));
      return { reward_list: grant(tx, rewardFor(board.type, board.place)) };
    },
  },
  projections: {
    mine_rank_status_update: projection(
      "mine_rank_info",
      (player) => player.leaderboards.map(({ type, status }) => ({ type, status })),
      (before, now) => changedRecords(before, now, ({ type }) => type),
    ),
  },
  redPoints: (player) =>
    player.leaderboards
      .filter(({ status }) => status === CLAIMABLE)
      .map(({ type }): RedPoint => [RedPointId.RankReward, type]),
  newDay(tx) {
    const { player, now } = tx;
    // Without the feature no places are recorded and no rewards are earned.
    if (!player.features.includes(FuncOpenId.PersonalRank)) return;
    // Yesterday's open rewards have to be mailed first, because the next step overwrites their
    // status and place.
    for (const { type, status, place } of player.leaderboards) {
      if (status === CLAIMABLE)
        sendMail(player, now, letterFrom(MailTemplate.Leaderboard, place, rewardFor(type, place)));
    }
    player.leaderboards = player.leaderboards.map(({ type }) => {
      // The index starts at 0 and the place at 1. The player is in the standings himself, so the
      // place is at least 1.
      const place = standings(tx, type).findIndex(({ id }) => id === player.id) + 1;
      return { type, place, status: rewardFor(type, place).length > 0 ? CLAIMABLE : NO_REWARD };
    });
    // New rivals come last: made any earlier, they would decide the places of the day that has
    // just ended.
    makeRivals(tx);
  },
};
