/*
 * Keeps the relics a player owns, each with a status: 1 when it is owned but idle, 2 once
 * activated. `unlockRelic` adds an idle one, the activation request moves it to 2, and from then
 * on `relicAttributes` hands out its table attributes. Nothing here moves a status back.
 */
import type { t_relics } from "#protocol";
import { FuncOpenId, RedPointId } from "../../ids";
import type { Found, Player } from "../../state";
import { mustRow } from "../../tables";
import { baseIdOf, type Feature, listChanges, projection } from "../Feature";
import { demand } from "../Refusal";
import type { AttributeList } from "./power";

/** False when the player has it already. */
export function unlockRelic(player: Player, id: number): boolean {
  if (player.relics.some((relic) => relic.base_id === id)) return false;
  // Assigns a new array instead of pushing, so a list taken earlier still shows the former state
  // and can be compared with this one.
  player.relics = [...player.relics, { base_id: id, status: 1 }];
  return true;
}

export const relicAttributes = ({ relics }: Player): AttributeList[] =>
  relics.filter(({ status }) => status === 2).map(({ base_id }) => mustRow("base_relics", base_id).attr_list);

const relicRecord = ({ base_id, status }: Found): t_relics => ({ base_id, activate_state: status });

/** Relics from the treasure dungeon; an active one works for good. */
export const relics: Feature = {
  unlock: FuncOpenId.Relics,
  requests: {
    relics_info: ({ player }) => ({ list: player.relics.map(relicRecord) }),

    activate_relics({ player }, { base_id }) {
      const wanted = player.relics.find((relic) => relic.base_id === base_id);
      demand(wanted);
      // A relic that is already active is left as it is, and the request still answers 1, so
      // repeating it is harmless.
      if (wanted.status === 1)
        player.relics = player.relics.with(player.relics.indexOf(wanted), { ...wanted, status: 2 });
      return { ret: 1 };
    },
  },
  projections: {
    relics_update: projection(
      "relics_info",
      (player) => player.relics,
      (before, now) => listChanges(before, now, baseIdOf, relicRecord).map(({ lists }) => lists),
    ),
  },
  // The hint stays while at least one owned relic is idle.
  redPoints: (player) => (player.relics.some(({ status }) => status === 1) ? [[RedPointId.Relics]] : []),
};
