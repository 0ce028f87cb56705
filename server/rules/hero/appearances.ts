/*
 * Tracks the looks a hero has found, the suits they complete, and which looks are worn. An unlock
 * stores the look first and then tests the suits against the enlarged collection. A look's status
 * is 1 while its reward waits and 2 once nothing is left to claim; the reward request and the red
 * points both go by it. The lists are replaced on change, and the projections derive their updates
 * from them.
 */
import type { t_equip_appearance } from "#protocol";
import { FuncOpenId, RedPointId } from "../../ids";
import type { Found, Player } from "../../state";
import { mustRow, rowsOf } from "../../tables";
import { put } from "../economy/wallet";
import { baseIdOf, type Feature, listChanges, projection, type RedPoint, whole, withParent } from "../Feature";
import { demand } from "../Refusal";
import { rewardRecord } from "../records";
import { type AttributeList, sumOf } from "./power";

export const WINGS_POSITION = 7;

/** Unlocks an appearance, and each suit that it completes; false when the player has it already. */
export function unlockAppearance(player: Player, id: number): boolean {
  if (player.appearances.some((appearance) => appearance.base_id === id)) return false;
  player.appearances = [
    ...player.appearances,
    { base_id: id, status: mustRow("base_equip_appearance", id).reward.length > 0 ? 1 : 2 },
  ];
  // Built after the new look is stored, since that look may be the last one a suit lacks.
  const found = new Set(player.appearances.map((appearance) => appearance.base_id));
  for (const suit of rowsOf("base_equip_appearance_suit")) {
    // Complete suits from earlier pass this test again; unlockSuit ignores those it already holds.
    if (suit.appearance_ids.every((appearance) => found.has(appearance))) unlockSuit(player, suit.id);
  }
  return true;
}

export function unlockSuit(player: Player, id: number): boolean {
  if (player.suits.includes(id)) return false;
  player.suits = [...player.suits, id];
  return true;
}

/** What every hero looks like at first. */
export const defaultAppearances = (): Found[] =>
  rowsOf("base_equip_appearance")
    .filter(({ position, sort }) => position !== WINGS_POSITION && sort === 1)
    .map(({ id }) => ({ base_id: id, status: 2 }));

/**
 * A suit counts by being unlocked, whether or not its looks are worn.
 */
export const suitAttributes = ({ suits }: Player): AttributeList[] =>
  suits.map((id) => mustRow("base_equip_appearance_suit", id).attr_list);

const positionOf = (id: number): number => mustRow("base_equip_appearance", id).position;

const appearanceRecord = ({ base_id, status }: Found): t_equip_appearance => ({ base_id, reward_status: status });

/** How equipment and wings look on the hero, whichever pieces are worn. */
export const appearances: Feature = {
  unlock: FuncOpenId.Skin,
  requests: {
    equip_appearance_info: ({ player }) => ({
      list: player.appearances.map(appearanceRecord),
      wear_list: [...player.wornAppearances],
    }),
    equip_appearance_suit_info: ({ player }) => ({ ids: [...player.suits] }),

    equip_appearance_wear({ player }, { base_id: wanted = [] }) {
      // An empty list passes both checks and so clears what is worn.
      demand(wanted.every((id) => player.appearances.some(({ base_id }) => base_id === id)));
      // One look per position: two ids for the same position leave a set of 1 against a length of
      // 2, and the request is refused. A repeated id fails likewise.
      demand(new Set(wanted.map(positionOf)).size === wanted.length);
      player.wornAppearances = [...wanted];
      return { ret: 1 };
    },

    equip_appearance_clean({ player }) {
      player.wornAppearances = [];
      return { ret: 1 };
    },

    equip_appearance_reward({ player }) {
      // Picked before the statuses change below; afterwards no look would count as waiting.
      const waiting = player.appearances.filter(({ status }) => status === 1);
      const rewards = waiting.map(({ base_id }) => mustRow("base_equip_appearance", base_id).reward);
      // A row's reward is a single [id, amount] pair, so the collected rewards form one list to
      // sum. Two rewards of 50 of one currency become a single entry of 100.
      const total = sumOf([rewards.filter((reward) => reward.length === 2)]);
      // Moving the status to 2 is what stops a second claim, which then finds nothing and replies
      // with an empty list.
      player.appearances = player.appearances.map((found) => (found.status === 1 ? { ...found, status: 2 } : found));
      for (const [id, amount] of total) put(player, id, amount);
      return { reward_list: [...total].map(rewardRecord) };
    },
  },
  projections: {
    equip_appearance_update: projection(
      "equip_appearance_info",
      (player) => player.appearances,
      (before, now) => listChanges(before, now, baseIdOf, appearanceRecord).map(({ lists }) => lists),
    ),
    equip_appearance_suit_update: projection(
      "equip_appearance_suit_info",
      (player) => player.suits,
      (before, now) => [{ add_list: now.filter((id) => !before.includes(id)) }],
    ),
    equip_appearance_wear_list_update: whole("equip_appearance_info", ({ wornAppearances }) => ({
      wear_list: [...wornAppearances],
    })),
  },
  redPoints(player): RedPoint[] {
    const waiting = player.appearances.filter(({ status }) => status === 1);
    // Several waiting rewards in one position share a single point.
    const positions = new Set(waiting.map(({ base_id }) => positionOf(base_id)));
    return withParent(
      RedPointId.Appearance,
      Array.from(positions, (position) => [RedPointId.AppearancePosition, position]),
    );
  },
};
