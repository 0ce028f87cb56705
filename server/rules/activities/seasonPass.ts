/*
 * Runs a pass whose levels are raised by the experience of daily and weekly tasks or by an advert,
 * and whose levels pay on a basic and a luxury track. Task progress is not stored: it is worked
 * out from the player's deed counters, and only the claims are kept. Changes of level go through
 * `advance`, and claims on both tracks through `claim`. Each new day renews the tasks and may
 * replace the pass with that of the next season.
 */
import type { BattlePassRow, BattlePassTaskRow } from "#data/rows";
import type { t_battle_pass_task } from "#protocol";
import { FIRST_SEASON_DAYS } from "../../config";
import { FuncOpenId, RedPointId, SysAdTimesId } from "../../ids";
import type { Player, SeasonPass } from "../../state";
import { rowOf, rowsOf } from "../../tables";
import { calendarWeekOf, daysPlayed } from "../calendar";
import { useAdvert } from "../economy/adverts";
import { grant } from "../economy/rewards";
import { baseIdOf, changedRecords, type Feature, projection, type Transaction, withParent } from "../Feature";
import { demand } from "../Refusal";
import { Deed } from "./deeds";

const DAILY = 1;
const WEEKLY = 2;

/**
 * `Open` means only unclaimed. It is also sent for levels that are not reached yet or that lack
 * adverts.
 */
enum RewardStatus {
  Open = 1,
  Claimed = 2,
}

enum TaskStatus {
  Running = 1,
  Done = 2,
  Claimed = 3,
}

/** A track of level rewards: where its claims are kept, what it pays, and what it asks besides the level. */
interface Track {
  readonly claims: "basic" | "luxury";
  readonly pays: "reward" | "more_reward";
  adverts(level: BattlePassRow): number;
}

const BASIC: Track = { claims: "basic", pays: "reward", adverts: () => 0 };
const LUXURY: Track = { claims: "luxury", pays: "more_reward", adverts: (level) => level.ad_times_limit };

export const newSeason = (season: number): SeasonPass => ({ season, lv: 1, exp: 0, basic: [], luxury: [] });

const levelsOf = ({ season }: SeasonPass) => rowsOf("base_battle_pass").filter(({ period }) => period === season);

/** The experience that leads from this level to the next; 0 on the last one. */
function neededExp(pass: SeasonPass): number {
  const levels = levelsOf(pass);
  // The need is 0 unless the season has a higher level, so a `lv_up_exp` in the last row has no
  // effect.
  return levels.some(({ lv }) => lv > pass.lv) ? (levels.find(({ lv }) => lv === pass.lv)?.lv_up_exp ?? 0) : 0;
}

function withExp(before: SeasonPass, gained: number): SeasonPass {
  let pass = { ...before, exp: before.exp + gained };
  // What is left over carries on to the next level. If each level needs 100, level 3 with 40
  // experience and a gain of 250 goes to level 4 with 190, then to level 5 with 90. On the last
  // level the need is 0, so the loop ends and the experience stays.
  for (let need = neededExp(pass); need > 0 && pass.exp >= need; need = neededExp(pass)) {
    pass = { ...pass, lv: pass.lv + 1, exp: pass.exp - need };
  }
  return pass;
}

/** The new level follows the reply: the client adds a task's experience by itself, and would count it twice. */
function advance({ player, afterReply }: Transaction, pass: SeasonPass): void {
  // Compares with the old pass, so it has to run before the pass is replaced.
  if (pass.lv !== player.pass.lv) afterReply("battle_pass_lv_update", { lv: pass.lv });
  player.pass = pass;
}

/**
 * The season is checked because level ids of all seasons share one table: an id of another season
 * is refused even if its level number is low enough.
 */
const canClaim = ({ pass, advertTotal }: Player, level: BattlePassRow, track: Track): boolean =>
  level.period === pass.season &&
  level.lv <= pass.lv &&
  advertTotal >= track.adverts(level) &&
  !pass[track.claims].includes(level.id);

function claim(tx: Transaction, id: number, track: Track) {
  const { player } = tx;
  const level = rowOf("base_battle_pass", id);
  // An unknown id finds no row and is refused like a level out of reach.
  demand(level && canClaim(player, level, track));
  player.pass = { ...player.pass, [track.claims]: [...player.pass[track.claims], id] };
  return { reward_list: grant(tx, level[track.pays]) };
}

function rewardRecords({ pass }: Player) {
  const statusOf = (claims: readonly number[], id: number) =>
    claims.includes(id) ? RewardStatus.Claimed : RewardStatus.Open;
  return levelsOf(pass).map(({ id }) => ({
    base_id: id,
    base_status: statusOf(pass.basic, id),
    more_status: statusOf(pass.luxury, id),
  }));
}

function taskRecord(player: Player, { id, task_type, type, args }: BattlePassTaskRow) {
  // The last of the `args` is the target, or 1 if there are none.
  const target = args.at(-1) ?? 1;
  // Progress stops at the target: 12 deeds for a target of 5 are sent as 5. A deed not yet counted
  // is 0.
  const progress = Math.min(target, (task_type === DAILY ? player.deedsToday : player.deedsThisWeek)[type] ?? 0);
  const unclaimed = progress < target ? TaskStatus.Running : TaskStatus.Done;
  // A claim outweighs the progress, so a claimed task stays claimed while its deeds go on being
  // counted.
  return { base_id: id, progress, status: player.claimedTasks.includes(id) ? TaskStatus.Claimed : unclaimed };
}

const taskRecords = (player: Player) => rowsOf("base_battle_pass_task").map((task) => taskRecord(player, task));

/** Kills come by the hundred while no task is on the screen, and the screen asks when it opens. */
function isKillProgress(before: readonly t_battle_pass_task[], { base_id = 0, progress = 0 }: t_battle_pass_task) {
  const earlier = before.find((task) => task.base_id === base_id)?.progress ?? 0;
  // Only a rise is held back. Claiming such a task, or its return to 0 on a new day, does not
  // raise the progress and is still sent.
  return rowOf("base_battle_pass_task", base_id)?.type === Deed.MonsterKilled && progress > earlier;
}

const hasDoneTask = (player: Player, kind: number): boolean =>
  rowsOf("base_battle_pass_task").some(
    (task) => task.task_type === kind && taskRecord(player, task).status === TaskStatus.Done,
  );

const hasLevelReward = (player: Player): boolean =>
  levelsOf(player.pass).some((level) => canClaim(player, level, BASIC) || canClaim(player, level, LUXURY));

const infoOf = (player: Player) => ({
  exp: player.pass.exp,
  lv: player.pass.lv,
  reward_list: rewardRecords(player),
  task_list: taskRecords(player),
});

function renewTasks(player: Player): void {
  const week = calendarWeekOf(player.day);
  // Strictly later, so a clock set back to an earlier week leaves the weekly deeds and claims
  // alone.
  const isNewWeek = week > player.taskWeek;
  const isWeekly = (id: number) => rowOf("base_battle_pass_task", id)?.task_type === WEEKLY;
  // Keeps the latest week ever reached. If it fell from 6 to 5 with the clock, the return to 6
  // would look new and the weekly tasks could be claimed again.
  player.taskWeek = Math.max(week, player.taskWeek);
  player.deedsToday = {};
  if (isNewWeek) player.deedsThisWeek = {};
  // Within a week only the weekly claims survive the day; the daily tasks open again.
  player.claimedTasks = isNewWeek ? [] : player.claimedTasks.filter(isWeekly);
}

/** Daily and weekly tasks raise a level, and each level pays on two tracks. */
export const seasonPass: Feature = {
  unlock: FuncOpenId.BattlePass,
  requests: {
    battle_pass_info: ({ player }) => infoOf(player),
    battle_pass_base_reward: (tx, { base_id = 0 }) => claim(tx, base_id, BASIC),
    battle_pass_more_reward: (tx, { base_id = 0 }) => claim(tx, base_id, LUXURY),

    battle_pass_free_lv_up(tx) {
      const { pass } = tx.player;
      useAdvert(tx, SysAdTimesId.BattlePassFreeLvUp);
      // Refuses on the last level. The advert used above is not lost, since a refused request is
      // not committed.
      demand(neededExp(pass) > 0);
      // The experience gathered so far is kept: level 3 with 40 becomes level 4 with 40.
      advance(tx, { ...pass, lv: pass.lv + 1 });
      return { ret: 1 };
    },

    battle_pass_task_reward(tx, { base_id = 0 }) {
      const { player } = tx;
      const task = rowOf("base_battle_pass_task", base_id);
      demand(task && taskRecord(player, task).status === TaskStatus.Done);
      // Once listed here, the task is no longer `Done`, so a second claim is refused.
      player.claimedTasks = [...player.claimedTasks, base_id];
      advance(tx, withExp(player.pass, task.exp));
      return { exp: task.exp };
    },
  },
  projections: {
    battle_pass_reward_update: projection("battle_pass_info", rewardRecords, (before, now) =>
      changedRecords(before, now, baseIdOf).map((update) => ({ update })),
    ),
    battle_pass_task_update: projection("battle_pass_info", taskRecords, (before, now) => {
      const update = changedRecords(before, now, baseIdOf).filter((task) => !isKillProgress(before, task));
      // All changed tasks go out in one push, and none is sent if only kills went up.
      return update.length > 0 ? [{ update }] : [];
    }),
  },
  redPoints: (player) =>
    withParent(RedPointId.BattlePass, [
      ...(hasLevelReward(player) ? [[RedPointId.BattlePassReward] as const] : []),
      ...(hasDoneTask(player, DAILY) ? [[RedPointId.BattlePassDailyTask] as const] : []),
      ...(hasDoneTask(player, WEEKLY) ? [[RedPointId.BattlePassWeeklyTask] as const] : []),
    ]),
  newDay({ player, push }) {
    // Comes first, so that the push below shows the tasks already renewed.
    renewTasks(player);
    const season = daysPlayed(player) < FIRST_SEASON_DAYS ? 1 : 2;
    // A season never goes back, even if the clock does. On most days the method ends here and the
    // pass is kept.
    if (season <= player.pass.season) return;
    // The old claims and experience go with the old pass, and rewards left unclaimed in it can no
    // longer be had.
    player.pass = newSeason(season);
    // An open screen would add the new season's levels to those of the old one.
    push("battle_pass_info", infoOf(player));
  },
};
