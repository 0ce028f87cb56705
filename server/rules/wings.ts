/*
 * Stores a level for each pair of wings and derives attributes, messages and red points from the
 * matching table rows. A pair that the player doesn't own has no entry, which the upgrade check
 * treats as level 0.
 */
import type { WingRow } from "../../src/data/rows";
import type { Player } from "../state";
import { rowOf, rowsOf } from "../tables";
import { type Feature, type RedPoint, underOne, view } from "./Feature";
import { findLook } from "./looks";
import type { AttributeList } from "./power";
import { canPay } from "./purse";
import { newAmounts, pairsOf } from "./records";

const TYPES = [1, 2];

/**
 * The row is taken for granted, so the table needs one for each level a player can have, and a
 * level 0 row for both types.
 */
const wingAt = (type: number, lv: number): WingRow =>
  rowsOf("base_wing").find((row) => row.type === type && row.lv === lv)!;

/** The first level of a pair, with its look; false when the player has that pair already. */
export function findWing(player: Player, type: number): boolean {
  // The result tells the caller whether the pair is new; an owned pair keeps its level.
  if (player.wings[type]) return false;
  player.wings = { ...player.wings, [type]: 1 };
  const { appearance_id } = wingAt(type, 1);
  if (appearance_id) findLook(player, appearance_id);
  return true;
}

export const wingAttributes = ({ wings }: Player): AttributeList[] =>
  pairsOf(wings).map(([type, lv]) => wingAt(type, lv).attr_list);

const wingRecord = ([type, lv]: readonly [number, number]) => ({ type, lv });

/** The angel's and the devil's pair of wings. */
export const wings: Feature = {
  unlock: 14,
  requests: {
    wing_info: ({ player }) => ({ list: pairsOf(player.wings).map(wingRecord) }),
  },
  views: {
    wing_update: view(
      "wing_info",
      (player) => player.wings,
      (before, now) => [{ update_list: newAmounts(before, now).map(wingRecord) }],
    ),
  },
  redPoints(player) {
    const ready = TYPES.filter((type) => {
      // For a pair not owned, the level 0 row points to the first level. At the last level no next
      // row is found, so no red point appears.
      const next = rowOf("base_wing", wingAt(type, player.wings[type] ?? 0).next_id);
      return next && canPay(player, next.deduct_reward);
    });
    return underOne(
      34,
      ready.map((type): RedPoint => [35, type]),
    );
  },
};
