import type { Chance } from "../chance";
import type { ReplyName, ReplyOf, RequestName, RequestOf } from "../messages";
import type { Player } from "../state";

/** One step of play, such as a request. What it does to the player counts only when it comes to its end. */
export interface Step {
  /** A copy whose fields can be replaced. */
  readonly player: Player;
  /** Milliseconds since 1970. */
  readonly now: number;
  readonly chance: Chance;
  /** Tells the client more than what changed, before all that did. */
  push<Name extends ReplyName>(name: Name, record: ReplyOf<Name>): void;
  /** Tells the client something that must not come before the reply. */
  afterReply<Name extends ReplyName>(name: Name, record: ReplyOf<Name>): void;
}

type Handler<Name extends RequestName> = (
  step: Step,
  request: RequestOf<Name>,
) => Name extends ReplyName ? ReplyOf<Name> : void;

/** How one push follows from the player: it is made of what differs from what the client was last sent. */
export interface View<Name extends ReplyName = ReplyName> {
  /** The request whose reply says all of it. */
  readonly info: RequestName;
  readonly of: (player: Player, now: number) => unknown;
  /** Asked only when the two differ. */
  readonly changes: (before: unknown, now: unknown) => ReplyOf<Name>[];
}

/** A red point: its id, and which one of a family. */
export type RedPoint = readonly [id: number, ...args: number[]];

/** The points, and one above them that is lit with any of them. */
export const underOne = (id: number, points: readonly RedPoint[]): RedPoint[] =>
  points.length > 0 ? [...points, [id]] : [];

/** All that one feature of the game adds to the server. */
export interface Feature {
  readonly requests?: { readonly [Name in RequestName]?: Handler<Name> };
  readonly views?: { readonly [Name in ReplyName]?: View<Name> };
  /** The row of `base_func_open` that opens the feature to the player; until then its red points stay dark. */
  readonly unlock?: number;
  /** The red points that are lit. */
  redPoints?(player: Player, now: number): RedPoint[];
  newDay?(step: Step): void;
  /** Does what time alone brings, as soon as it is due. */
  passTime?(step: Step): void;
  /** When that is, in milliseconds since 1970; once `passTime` has been, it lies ahead. */
  nextMoment?(player: Player): number | undefined;
}

export function view<Name extends ReplyName, Value>(
  info: RequestName,
  of: (player: Player, now: number) => Value,
  changes: (before: Value, now: Value) => ReplyOf<Name>[],
): View<Name> {
  return { info, of, changes: changes as View<Name>["changes"] };
}

/** A push that always says everything, whenever any of it changed. */
export function whole<Name extends ReplyName>(
  info: RequestName,
  of: (player: Player, now: number) => ReplyOf<Name>,
): View<Name> {
  return view(info, of, (_before, now) => [now]);
}

/** What was added to a list, changed in it and lost from it, if anything was. */
export function listChanges<Entry, Sent>(
  before: readonly Entry[],
  now: readonly Entry[],
  keyOf: (entry: Entry) => number,
  recordOf: (entry: Entry) => Sent,
) {
  const left = new Map(before.map((entry) => [keyOf(entry), entry]));
  const lists: { add_list: Sent[]; update_list: Sent[] } = { add_list: [], update_list: [] };
  for (const entry of now) {
    const known = left.get(keyOf(entry));
    left.delete(keyOf(entry));
    if (!known) lists.add_list.push(recordOf(entry));
    else if (known !== entry) lists.update_list.push(recordOf(entry));
  }
  const isSame = lists.add_list.length + lists.update_list.length + left.size === 0;
  return isSame ? [] : [{ lists, gone: [...left.keys()] }];
}

export const idOf = (entry: { readonly id: number }): number => entry.id;
export const baseIdOf = (entry: { readonly base_id: number }): number => entry.base_id;
