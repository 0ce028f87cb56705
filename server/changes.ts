import { isDeepStrictEqual } from "node:util";
import type { t_red_point } from "#protocol";
import type { Message, ReplyName, RequestName } from "./messages";
import { FEATURES, redPointsOf } from "./rules";
import { type Feature, type Projection, projection, type RedPoint } from "./rules/Feature";
import type { Player } from "./state";

/**
 * The pushes that tell a client what changed, in the order that it needs: a piece is known before it is
 * worn, and the hero's power comes after the attributes. Every projection needs its place here.
 */
const ORDER: readonly ReplyName[] = [
  // Owned
  "item_update",
  "equip_update",
  "gem_update",
  "rune_update",
  "relics_update",
  "equip_appearance_update",
  "equip_appearance_suit_update",
  "wing_update",
  "privilege_update",
  "resource_update",
  // Chosen
  "talent_update",
  "equip_talent_replace_skill",
  "equip_list_update",
  "gem_inlay_list_update",
  "equip_appearance_wear_list_update",
  "rune_slot_update",
  "rune_bond_update",
  "rune_attr_list_update",
  // Totals
  "player_attr_update",
  "player_fight_update",
  // The rest
  "sys_ad_times_update",
  "welfare_update",
  "mine_rank_status_update",
  "player_mail_update",
  "seven_day_sign_update",
  "battle_pass_reward_update",
  "battle_pass_task_update",
  "ad_box_update",
  "dungeon_update",
  "arena_rank_update",
  "arena_times_update",
  // Hints
  "func_open_update",
  "red_point_update",
];

const LIT = 2;
const DARK = 1;

const redPoint = ([base_id, ...args]: RedPoint, status: number): t_red_point => ({ base_id, status, args });

export const litRedPoints = (player: Player, now: number): t_red_point[] =>
  redPointsOf(player, now).map((point) => redPoint(point, LIT));

/** All of them come unasked, after the last request of a log-in. */
const red_point_update = projection<"red_point_update", Map<string, RedPoint>>(
  "rune_info",
  (player, now) => new Map(redPointsOf(player, now).map((point) => [point.join(), point])),
  (before, now) => {
    const lit = [...now].flatMap(([key, point]) => (before.has(key) ? [] : redPoint(point, LIT)));
    const dark = [...before].flatMap(([key, point]) => (now.has(key) ? [] : redPoint(point, DARK)));
    return [{ update_list: [...lit, ...dark] }];
  },
);

/** Throws when a projection has no place in `ORDER`, or shares its name with another: it would never be sent. */
export function orderProjections(features: readonly Feature[]): [ReplyName, Projection][] {
  const byName = new Map<string, Projection>();
  for (const [name, found] of features.flatMap(({ projections = {} }) => Object.entries(projections))) {
    if (!ORDER.includes(name as ReplyName))
      throw new Error(`The projection ${name} is missing from ORDER in server/changes.ts`);
    if (byName.has(name)) throw new Error(`Two features have the projection ${name}`);
    byName.set(name, found);
  }
  return ORDER.filter((name) => byName.has(name)).map((name) => [name, byName.get(name)!]);
}

const PROJECTIONS = orderProjections([...FEATURES, { projections: { red_point_update } }]);

/** What a client was last sent, by push. */
export type Sent = Map<ReplyName, unknown>;

export const allSent = (player: Player, now: number): Sent =>
  new Map(PROJECTIONS.map(([name, { of }]) => [name, of(player, now)]));

/**
 * The pushes for everything that changed since `sent`, which is brought up to date.
 * @param told the requests whose replies carry the same data
 */
export function takeChanges(sent: Sent, player: Player, now: number, told: readonly RequestName[]): Message[] {
  const messages: Message[] = [];
  for (const [name, { info, of, changes }] of PROJECTIONS) {
    const before = sent.get(name);
    const value = of(player, now);
    sent.set(name, value);
    if (told.includes(info) || isDeepStrictEqual(value, before)) continue;
    for (const record of changes(before, value)) messages.push({ name, record });
  }
  return messages;
}
