/*
 * Decides which features a player has, from table conditions on beaten monsters, passed stages and
 * days since creation. The stored list is also an input of the next check: a feature once open
 * stays open without its condition being tested again, until its closing condition holds.
 */
import type { Player } from "../state";
import { rowsOf } from "../tables";
import { daysBetween } from "./calendar";
import { type Feature, projection, type Transaction } from "./Feature";

const MONSTER_BEATEN = 1;
const STAGE_PASSED = 2;
const DAY_REACHED = 3;

/** Whether an unlock condition of a table holds. */
export function isMet({ beaten, stage, created }: Player, now: number, type: number, args: readonly number[]): boolean {
  if (type === MONSTER_BEATEN) return beaten.includes(args[0]);
  // The player's stage is the one still to be won, so passing stage 10 means standing at 11 or
  // later.
  if (type === STAGE_PASSED) return stage > args[0];
  // The day of creation counts as day 1. An unknown type is never met.
  return type === DAY_REACHED && daysBetween(created, now) + 1 >= args[0];
}

/** Opens and closes features; for after each kill, won stage and change of day. */
export function checkUnlocks({ player, now }: Transaction): void {
  // Closing wins over opening, even when both conditions hold at once.
  const open = rowsOf("base_func_open").filter(
    ({ id, open_type, open_args, close_type, close_args }) =>
      (player.features.includes(id) || isMet(player, now, open_type, open_args)) &&
      !(close_type && close_args && isMet(player, now, close_type, close_args)),
  );
  player.features = open.map(({ id }) => id);
}

/** The features that progress has opened. */
export const unlocks: Feature = {
  requests: {
    func_open_info: ({ player }) => ({ open_list: [...player.features] }),
  },
  projections: {
    func_open_update: projection(
      "func_open_info",
      (player) => player.features,
      (before, now) => [
        {
          update_list: now.filter((id) => !before.includes(id)),
          close_list: before.filter((id) => !now.includes(id)),
        },
      ],
    ),
  },
  newDay: checkUnlocks,
};
