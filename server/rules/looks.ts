/*
 * Keeps the looks and suits that a player has found, and reports them to the client. Finding a
 * look may complete suits, and suits, not single looks, give attributes. A look whose reward still
 * waits has status 1 and lights a red point for its position; status 2 means that none waits.
 */
import type { t_equip_appearance } from "../../src/protocol";
import type { Found, Player } from "../state";
import { mustRow, rowsOf } from "../tables";
import { baseIdOf, type Feature, listChanges, type RedPoint, underOne, view, whole } from "./Feature";
import type { AttributeList } from "./power";

/**
 * The position of wings in the look table; no wing look is among the first ones.
 */
const WINGS = 7;

/** Unlocks a look, and each suit that it completes; false when the player has it already. */
export function findLook(player: Player, id: number): boolean {
  if (player.looks.some((look) => look.base_id === id)) return false;
  player.looks = [
    ...player.looks,
    { base_id: id, status: mustRow("base_equip_appearance", id).reward.length > 0 ? 1 : 2 },
  ];
  // Built after the new look has been added, since that look may be the last piece of a suit.
  const found = new Set(player.looks.map((look) => look.base_id));
  for (const suit of rowsOf("base_equip_appearance_suit")) {
    // Suits completed earlier come up again here, and `findSuit` leaves them as they are.
    if (suit.appearance_ids.every((look) => found.has(look))) findSuit(player, suit.id);
  }
  return true;
}

export function findSuit(player: Player, id: number): boolean {
  // Keeps each id single, so that a suit's attributes are not counted twice.
  if (player.suits.includes(id)) return false;
  player.suits = [...player.suits, id];
  return true;
}

/** What every hero looks like at first. */
export const defaultLooks = (): Found[] =>
  rowsOf("base_equip_appearance")
    .filter(({ position, sort }) => position !== WINGS && sort === 1)
    .map(({ id }) => ({ base_id: id, status: 2 }));

export const suitAttributes = ({ suits }: Player): AttributeList[] =>
  suits.map((id) => mustRow("base_equip_appearance_suit", id).attr_list);

/**
 * The protocol's `reward_status` is the stored `status` under another name.
 */
const lookRecord = ({ base_id, status }: Found): t_equip_appearance => ({ base_id, reward_status: status });

/** How equipment and wings look on the hero, whatever he wears. */
export const looks: Feature = {
  unlock: 10,
  requests: {
    equip_appearance_info: ({ player }) => ({ list: player.looks.map(lookRecord), wear_list: [...player.wornLooks] }),
    equip_appearance_suit_info: ({ player }) => ({ ids: [...player.suits] }),
  },
  views: {
    equip_appearance_update: view(
      "equip_appearance_info",
      (player) => player.looks,
      (before, now) => listChanges(before, now, baseIdOf, lookRecord).map(({ lists }) => lists),
    ),
    equip_appearance_suit_update: view(
      "equip_appearance_suit_info",
      (player) => player.suits,
      (before, now) => [{ add_list: now.filter((id) => !before.includes(id)) }],
    ),
    equip_appearance_wear_list_update: whole("equip_appearance_info", ({ wornLooks }) => ({
      wear_list: [...wornLooks],
    })),
  },
  redPoints(player): RedPoint[] {
    const waiting = player.looks.filter(({ status }) => status === 1);
    // Several waiting looks at one position give one point: two at position 3 light a single `[30,
    // 3]`.
    const positions = new Set(waiting.map(({ base_id }) => mustRow("base_equip_appearance", base_id).position));
    return underOne(
      29,
      Array.from(positions, (position) => [30, position]),
    );
  },
};
