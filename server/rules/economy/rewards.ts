/*
 * Turns prizes into things the player owns. The hundred thousands of a prize's id pick a handler,
 * which changes the player and returns what was really gained; that list becomes the reply. It can
 * differ from the prizes asked for: boxes turn into pieces, and unique things already owned drop
 * out.
 */
import type { t_reward } from "#protocol";
import { ItemId } from "../../ids";
import { changed, type Prize } from "../../state";
import { mustRow, rowOf } from "../../tables";
import type { Transaction } from "../Feature";
import { unlockAppearance, unlockSuit } from "../hero/appearances";
import { addEquip, kindFor } from "../hero/equipment";
import { unlockRelic } from "../hero/relics";
import { addRune } from "../hero/runes";
import { unlockWing } from "../hero/wings";
import { rewardRecord } from "../records";
import { unlockPrivilege } from "./privileges";
import { put } from "./wallet";

/** Boxes hold a piece for each position, in fifteen qualities. */
const FIRST_BOX = 100_001;
/**
 * Ninety boxes in fifteen qualities make six positions.
 */
const LAST_BOX = 100_090;
const QUALITIES = 15;

const WING_ITEMS: Readonly<Record<number, number>> = { [ItemId.AngelWings]: 1, [ItemId.DevilWings]: 2 };

/**
 * A handler changes the player at once and returns the prizes to report, or an empty list if
 * nothing was gained.
 */
type Grant = (tx: Transaction, ...prize: Prize) => Prize[];

/** A unique reward is left out when the player already owns it. */
const once = (isNew: boolean, id: number): Prize[] => (isNew ? [[id, 1]] : []);

const stack: Grant = ({ player }, id, amount) => {
  put(player, id, amount);
  return [[id, amount]];
};

/**
 * Boxes and wings are settled before the item row is read; what is left is a privilege or goes
 * into the bag. Box 100032 is number 31 counted from 0, so it gives position 3 and quality 2. A
 * quality given with the prize is ignored for a box.
 */
const item: Grant = (tx, id, amount, _quality, lv) => {
  if (id >= FIRST_BOX && id <= LAST_BOX) {
    const box = id - FIRST_BOX;
    const row = kindFor(Math.floor(box / QUALITIES) + 1, tx.player.stage);
    return equip(tx, row.id, amount, (box % QUALITIES) + 1, lv);
  }
  if (WING_ITEMS[id]) return once(unlockWing(tx.player, WING_ITEMS[id]), id);
  const privilege = mustRow("base_item", id).args?.["privilege_id"];
  if (privilege === undefined) return stack(tx, id, amount);
  return once(unlockPrivilege(tx.player, privilege), id);
};

/**
 * Pieces are added one at a time, since each is rolled by itself and may find the bag full. The
 * reply lists what addEquip reports for each.
 */
const equip: Grant = (tx, id, amount, quality = 1, lv) =>
  Array.from({ length: amount }, () => addEquip(tx, { row: mustRow("base_equip", id), quality, lv })).flat();

const gem: Grant = ({ player }, id, amount) => {
  player.gems = changed(player.gems, id, amount);
  return [[id, amount]];
};

const rune: Grant = (tx, id, amount, quality, lv) =>
  Array.from({ length: amount }, () => addRune(tx, id, quality, lv)).flat();

/** By the hundred thousands of the reward's id. */
const KINDS = [
  { table: "base_resource", grant: stack },
  { table: "base_item", grant: item },
  { table: "base_equip", grant: equip },
  { table: "base_gem", grant: gem },
  { table: "base_relics", grant: ({ player }, id) => once(unlockRelic(player, id), id) },
  { table: "base_equip_appearance", grant: ({ player }, id) => once(unlockAppearance(player, id), id) },
  { table: "base_equip_appearance_suit", grant: ({ player }, id) => once(unlockSuit(player, id), id) },
  { table: "base_rune", grant: rune },
] as const satisfies readonly { table: string; grant: Grant }[];

/**
 * The place in KINDS is the key, so the order of its entries must not change: 110003 gives 1, an
 * item, and 2 gives 0, a resource. An id of 800,000 or more has no kind.
 */
const kindOf = (id: number) => KINDS[Math.floor(id / 100_000)];

/**
 * Needs both a known kind and a row in its table. The functions below don't check the kind, so
 * unchecked ids should pass through here first.
 */
export const isReward = (id: number): boolean => {
  const kind = kindOf(id);
  return kind !== undefined && rowOf(kind.table, id) !== undefined;
};

/** Whether each unit of this reward is a separate object, as equipment and runes are. */
export const isMadeSingly = (id: number): boolean =>
  [equip, rune].includes(kindOf(id).grant) || (id >= FIRST_BOX && id <= LAST_BOX);

/** Gives the player all of a list, and returns what was actually granted. */
export function grant(tx: Transaction, prizes: readonly Prize[]): t_reward[] {
  // Prizes are handled in their order, so a unique one listed twice is reported once.
  return prizes.flatMap((prize) => kindOf(prize[0]).grant(tx, ...prize)).map(rewardRecord);
}
