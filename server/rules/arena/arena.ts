/*
 * Lets a player duel robots for a place and stores the course of a duel on the player. A challenge
 * spends an attempt and sets `duel`; the result clears it, may swap places, pays, and keeps the
 * reply for repeats. The ranking functions create the robots when they are first needed. passTime
 * settles the evenings that are due and tells the client when a stage has ended.
 */
import { longToNumber, type s2c_arena_info } from "#protocol";
import { ARENA_ATTEMPTS } from "../../config";
import { FuncOpenId, RedPointId, SysAdTimesId } from "../../ids";
import type { Player } from "../../state";
import { mustRow } from "../../tables";
import { useAdvert } from "../economy/adverts";
import { grant } from "../economy/rewards";
import { type Feature, type Transaction, whole } from "../Feature";
import { battleUnit } from "../hero/attributes";
import { Code, demand } from "../Refusal";
import { seconds } from "../records";
import { overtake, ownRanking, peakRanking, placeOf, populatedArena } from "./ranking";
import { robotUnit } from "./robots";
import { comingSettlements, settle } from "./settlement";

const WON = 1;

/**
 * Counts attempts used, not those left: 5 a day and 1 extra with 5 used give a total of 6 and 1
 * left.
 */
function attemptsOf({ arenaTries, arenaExtras }: Player) {
  const total_times = ARENA_ATTEMPTS + arenaExtras;
  return { total_times, times: total_times - arenaTries };
}

function infoOf(tx: Transaction): s2c_arena_info {
  const { player } = tx;
  const { daily, stage } = comingSettlements(tx);
  return {
    info: { area_id: player.arena.area, rank: placeOf(player.arena), ...attemptsOf(player) },
    daily_timestamp: seconds(daily),
    week_timestamp: seconds(stage),
  };
}

const isOpen = ({ features }: Player): boolean => features.includes(FuncOpenId.Arena);

/** A ladder of areas. In each the player duels robots for a place, which is rewarded every evening. */
export const arena: Feature = {
  unlock: FuncOpenId.Arena,
  requests: {
    arena_info: infoOf,
    arena_rank_info: (tx) => ({ list: ownRanking(tx) }),
    arena_peak_rank_info: (tx) => ({ peak_list: peakRanking(tx) }),

    arena_challenge(tx, { target_id }) {
      const { player } = tx;
      const { area, model, robots } = populatedArena(tx);
      const robot = robots.find(({ id }) => id === longToNumber(target_id));
      // Both checks come before the attempt is counted, so a refused challenge costs nothing.
      demand(robot);
      demand(attemptsOf(player).times > 0, Code.NothingLeftToday);
      player.arenaTries++;
      // This ends a dungeon run as well: a later dungeon_pass_fail finds no running battle and
      // stores no survivors.
      player.battle = null;
      // The area is kept with the duel because a stage may end before the result arrives. The
      // reward then still comes from the area where the duel began.
      player.duel = { area, opponent: robot.id };
      return { self: battleUnit(player), target: robotUnit(model, robot) };
    },

    // Never refused: the client's result screen waits for the reply. A repeat gets the same reply again.
    arena_challenge_result(tx, { result = 0 }) {
      const { player } = tx;
      const { duel } = player;
      if (!duel) return player.duelReply ?? { ret: 1, result, reward_list: [] };
      // From here on another result finds no duel and gets the stored reply instead of a second
      // reward.
      player.duel = null;
      if (result === WON && overtake(player, duel.opponent))
        tx.push("arena_rank_update", { update_list: ownRanking(tx) });
      const { success_reward, fail_reward } = mustRow("base_arena_area", duel.area);
      player.duelReply = { ret: 1, result, reward_list: grant(tx, result === WON ? success_reward : fail_reward) };
      return player.duelReply;
    },

    arena_watch_ad_times(tx) {
      useAdvert(tx, SysAdTimesId.ArenaAdAddTime);
      tx.player.arenaExtras++;
      return { ret: 1 };
    },
  },
  projections: {
    arena_times_update: whole("arena_info", attemptsOf),
  },
  redPoints: (player) => (attemptsOf(player).times > 0 ? [[RedPointId.Arena]] : []),
  newDay({ player }) {
    player.arenaTries = 0;
    player.arenaExtras = 0;
  },
  passTime(tx) {
    // settle is true only at the end of a stage, so a plain daily settlement pushes nothing here.
    if (!isOpen(tx.player) || !settle(tx)) return;
    // For an arena screen that is open at this moment.
    tx.push("arena_info", infoOf(tx));
    // The end of a stage has emptied the robots; building the ranking fills the arena again with
    // the hero's present strength.
    tx.push("arena_rank_update", { update_list: ownRanking(tx) });
  },
  nextMoment: (player) => (isOpen(player) ? player.arena.settlesAt : undefined),
};
