import { isDeepStrictEqual } from "node:util";
import type { t_red_point } from "#protocol";
import type { Message, ReplyName, RequestName } from "./messages";
import { FEATURES, redPointsOf } from "./rules";
import { type Projection, projection, type RedPoint } from "./rules/Feature";
import type { Player } from "./state";

/**
 * The pushes that tell a client what changed, in the order that it needs: a piece is known before it is
 * worn, and the hero's power comes after the attributes.
 */
const ORDER = [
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
] as const satisfies readonly ReplyName[];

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

const projections: { readonly [Name in ReplyName]?: Projection<Name> } = Object.assign(
  { red_point_update },
  ...FEATURES.map((feature) => feature.projections),
);
const PROJECTIONS = ORDER.flatMap((name) =>
  projections[name] ? [[name, projections[name] as Projection] as const] : [],
);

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
