/*
 * Keeps the ids of privileges without an end and tells the client about those that were added.
 * Reward code calls unlockPrivilege and uses its answer to decide whether the reply mentions the
 * privilege.
 */
import type { Player } from "../../state";
import { type Feature, projection } from "../Feature";

/**
 * Returns false, and changes nothing, for a privilege already held.
 */
export function unlockPrivilege(player: Player, id: number): boolean {
  if (player.privileges.includes(id)) return false;
  player.privileges = [...player.privileges, id];
  return true;
}

const forEver = (base_id: number) => ({ base_id, end_timestamp: 0 });

/** Lasting rights, such as a game without adverts. */
export const privileges: Feature = {
  requests: {
    privilege_info: ({ player }) => ({ list: player.privileges.map(forEver) }),
  },
  projections: {
    privilege_update: projection(
      "privilege_info",
      (player) => player.privileges,
      (before, now) => [{ update_list: now.filter((id) => !before.includes(id)).map(forEver) }],
    ),
  },
};
