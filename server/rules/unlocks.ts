import type { Player } from "../state";
import { rowsOf } from "../tables";
import { daysBetween } from "./calendar";
import { type Feature, type Step, view } from "./Feature";

/** Whether a condition of progress holds: 1 a monster is beaten, 2 a stage is passed, 3 a day of the role has come. */
export function isMet({ beaten, stage, created }: Player, now: number, type: number, args: readonly number[]): boolean {
  if (type === 1) return beaten.includes(args[0]);
  if (type === 2) return stage > args[0];
  return type === 3 && daysBetween(created, now) + 1 >= args[0];
}

/** Opens and closes features; for after each kill, won stage and change of day. */
export function checkUnlocks({ player, now }: Step): void {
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
  views: {
    func_open_update: view(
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
