import type { t_dungeon } from "#protocol";
import { ConstId, DungeonType, FuncOpenId, RedPointId } from "../../ids";
import type { Player } from "../../state";
import { constant } from "../../tables";
import { type Feature, projection, type RedPoint, withParent } from "../Feature";

const TREASURE = DungeonType.TYPE1;
const ABYSS = DungeonType.TYPE2;
/** The row of `base_func_open` that shows the abyss. */
const ABYSS_FEATURE = 18;
const FIRST_ROWS: Readonly<Record<number, number>> = { [TREASURE]: 1, [ABYSS]: 1001 };

/** The player's progress in each visible dungeon. */
const dungeonList = (player: Player): t_dungeon[] =>
  (player.features.includes(ABYSS_FEATURE) ? [TREASURE, ABYSS] : [TREASURE]).map((type) => ({
    type,
    base_id: player.dungeons[type] ?? FIRST_ROWS[type],
    times: player.dungeonTries[type] ?? 0,
    total_times: constant<Record<number, number>>(ConstId.DungeonAttempts)[type] + (player.dungeonExtras[type] ?? 0),
  }));

/** The treasure dungeon and the abyss. */
export const dungeons: Feature = {
  unlock: FuncOpenId.Dungeon,
  requests: {
    dungeon_info: ({ player }) => ({ info: dungeonList(player) }),
  },
  projections: {
    dungeon_update: projection("dungeon_info", dungeonList, (before, now) => {
      const known = new Set(before.map((entry) => JSON.stringify(entry)));
      return now.filter((entry) => !known.has(JSON.stringify(entry))).map((update) => ({ update }));
    }),
  },
  redPoints(player) {
    const playable = dungeonList(player).filter(({ times = 0, total_times = 0 }) => times < total_times);
    return withParent(
      RedPointId.Dungeon,
      playable.map(({ type = 0 }): RedPoint => [RedPointId.DungeonType, type]),
    );
  },
  newDay({ player }) {
    player.dungeonTries = {};
    player.dungeonExtras = {};
  },
};
