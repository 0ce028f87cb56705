/*
 * Reports the player's row and attempts in each visible dungeon, and derives both the change
 * messages and the red points from that same list. Attempts used and extra attempts are kept by
 * dungeon type, and a new day clears both.
 */
import type { t_dungeon } from "../../src/protocol";
import type { Player } from "../state";
import { constant } from "../tables";
import { type Feature, type RedPoint, underOne, view } from "./Feature";

/**
 * The id of a constant that holds the attempts by dungeon type, not a number of attempts.
 */
const ATTEMPTS = 5;
const TREASURE = 1;
const ABYSS = 2;
const FIRST_ROWS: Readonly<Record<number, number>> = { [TREASURE]: 1, [ABYSS]: 1001 };

/** Where the player stands in each dungeon that he can see. */
const dungeonList = (player: Player): t_dungeon[] =>
  (player.features.includes(18) ? [TREASURE, ABYSS] : [TREASURE]).map((type) => ({
    type,
    base_id: player.dungeons[type] ?? FIRST_ROWS[type],
    times: player.dungeonTries[type] ?? 0,
    total_times: constant<Record<number, number>>(ATTEMPTS)[type] + (player.dungeonExtras[type] ?? 0),
  }));

/** The treasure dungeon and the abyss. */
export const dungeons: Feature = {
  unlock: 5,
  requests: {
    dungeon_info: ({ player }) => ({ info: dungeonList(player) }),
  },
  views: {
    dungeon_update: view("dungeon_info", dungeonList, (before, now) => {
      // The list is built anew each time, so entries are compared by their text. Each changed or
      // newly visible dungeon gives one update.
      const known = new Set(before.map((entry) => JSON.stringify(entry)));
      return now.filter((entry) => !known.has(JSON.stringify(entry))).map((update) => ({ update }));
    }),
  },
  redPoints(player) {
    const playable = dungeonList(player).filter(({ times = 0, total_times = 0 }) => times < total_times);
    return underOne(
      1,
      playable.map(({ type = 0 }): RedPoint => [2, type]),
    );
  },
  // Unused extra attempts lapse too, while the row reached in each dungeon stays.
  newDay({ player }) {
    player.dungeonTries = {};
    player.dungeonExtras = {};
  },
};
