/*
 * Turns prizes into changes of the player and reports what came of them. The hundred thousands of
 * an id choose a kind, whose function changes the player and returns prizes again, which then
 * become message records. The returned list can differ from the one asked for: a box becomes a
 * piece of equipment, and a unique thing that is already owned becomes nothing. Ids from outside
 * should pass the reward check first, because granting assumes that the kind exists.
 */
import type { t_reward } from "../../src/protocol";
import { changed, type Prize } from "../state";
import { mustRow, rowOf } from "../tables";
import { addEquip, kindFor } from "./equipment";
import type { Step } from "./Feature";
import { findLook, findSuit } from "./looks";
import { findPrivilege } from "./privileges";
import { put } from "./purse";
import { rewardRecord } from "./records";
import { findRelic } from "./relics";
import { addRune } from "./runes";
import { findWing } from "./wings";

/** Boxes hold a piece for each position, in fifteen qualities. */
const FIRST_BOX = 100_001;
const LAST_BOX = 100_090;
const QUALITIES = 15;

const WING_ITEMS: Readonly<Record<number, number>> = { 110007: 1, 110008: 2 };

type Grant = (step: Step, ...prize: Prize) => Prize[];

/** What there is only one of is left out when the player has it. */
const once = (isNew: boolean, id: number): Prize[] => (isNew ? [[id, 1]] : []);

const stack: Grant = ({ player }, id, amount) => {
  put(player, id, amount);
  return [[id, amount]];
};

const item: Grant = (step, id, amount, _quality, lv) => {
  // Box ids run through fifteen qualities before the next position begins. For 100_017, box is 16,
  // so the position is floor(16 / 15) + 1 = 2 and the quality is 16 % 15 + 1 = 2. The last id,
  // 100_090, gives position 6 and quality 15.
  if (id >= FIRST_BOX && id <= LAST_BOX) {
    const box = id - FIRST_BOX;
    const row = kindFor(Math.floor(box / QUALITIES) + 1, step.player.stage);
    return equip(step, row.id, amount, (box % QUALITIES) + 1, lv);
  }
  // Wings and privileges are unique, so the amount is ignored; other items fall through to the
  // stack.
  if (WING_ITEMS[id]) return once(findWing(step.player, WING_ITEMS[id]), id);
  const privilege = mustRow("base_item", id).args?.["privilege_id"];
  if (privilege === undefined) return stack(step, id, amount);
  return once(findPrivilege(step.player, privilege), id);
};

/**
 * Each piece is made by a call of its own, and an amount of 0 makes none. Without a quality it
 * gets 1.
 */
const equip: Grant = (step, id, amount, quality = 1, lv) =>
  Array.from({ length: amount }, () => addEquip(step, { row: mustRow("base_equip", id), quality, lv })).flat();

const gem: Grant = ({ player }, id, amount) => {
  player.gems = changed(player.gems, id, amount);
  return [[id, amount]];
};

const rune: Grant = (step, id, amount, quality, lv) =>
  Array.from({ length: amount }, () => addRune(step, id, quality, lv)).flat();

/** By the hundred thousands of the reward's id. */
const KINDS = [
  { table: "base_resource", grant: stack },
  { table: "base_item", grant: item },
  { table: "base_equip", grant: equip },
  { table: "base_gem", grant: gem },
  { table: "base_relics", grant: ({ player }, id) => once(findRelic(player, id), id) },
  { table: "base_equip_appearance", grant: ({ player }, id) => once(findLook(player, id), id) },
  { table: "base_equip_appearance_suit", grant: ({ player }, id) => once(findSuit(player, id), id) },
  { table: "base_rune", grant: rune },
] as const satisfies readonly { table: string; grant: Grant }[];

/**
 * The index in KINDS is the id divided by 100_000, rounded down: 200_005 gives 2, base_equip. The
 * order of that list is therefore fixed, and ids from 800_000 up have no kind.
 */
const kindOf = (id: number) => KINDS[Math.floor(id / 100_000)];

export const isReward = (id: number): boolean => {
  const kind = kindOf(id);
  return kind !== undefined && rowOf(kind.table, id) !== undefined;
};

/** Whether each one of it is made by itself. */
export const isMadeSingly = (id: number): boolean =>
  [equip, rune].includes(kindOf(id).grant) || (id >= FIRST_BOX && id <= LAST_BOX);

/** Gives the player all of a list, and tells what he really got. */
export function grant(step: Step, prizes: readonly Prize[]): t_reward[] {
  // Prizes are granted in list order, and the player changes while the list is being mapped.
  return prizes.flatMap((prize) => kindOf(prize[0]).grant(step, ...prize)).map(rewardRecord);
}
