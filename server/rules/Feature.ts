import { isDeepStrictEqual } from "node:util";
import type { FuncOpenId, RedPointId } from "../ids";
import type { ReplyName, ReplyOf, RequestName, RequestOf } from "../messages";
import type { Random } from "../random";
import type { Player } from "../state";

/** One atomic change of a player, such as a request. It is committed only when it ends without an error. */
export interface Transaction {
  /** A copy whose fields can be replaced. */
  readonly player: Player;
  /** Milliseconds since 1970. */
  readonly now: number;
  readonly random: Random;
  /** Sends an extra push, ahead of those that the projections make. */
  push<Name extends ReplyName>(name: Name, record: ReplyOf<Name>): void;
  /** Sends a push after the reply. */
  afterReply<Name extends ReplyName>(name: Name, record: ReplyOf<Name>): void;
}

type Handler<Name extends RequestName> = (
  tx: Transaction,
  request: RequestOf<Name>,
) => Name extends ReplyName ? ReplyOf<Name> : void;

/** Derives one push from the player's state, by comparing a value with the one that the client was last sent. */
export interface Projection<Name extends ReplyName = ReplyName> {
  /** The request whose reply carries the whole value, which makes the push needless. */
  readonly info: RequestName;
  readonly of: (player: Player, now: number) => unknown;
  /** Called only when the two differ. */
  readonly changes: (before: unknown, now: unknown) => ReplyOf<Name>[];
}

/** A red point: its id, and which one of a family. */
export type RedPoint = readonly [id: RedPointId, ...args: number[]];

/** The points plus their parent, which is lit when any of them is. */
export const withParent = (id: RedPointId, points: readonly RedPoint[]): RedPoint[] =>
  points.length > 0 ? [...points, [id]] : [];

/** All that one feature of the game adds to the server. */
export interface Feature {
  readonly requests?: { readonly [Name in RequestName]?: Handler<Name> };
  readonly projections?: { readonly [Name in ReplyName]?: Projection<Name> };
  /** The row of `base_func_open` that opens the feature to the player; until then its red points stay dark. */
  readonly unlock?: FuncOpenId;
  /** The red points that are lit. */
  redPoints?(player: Player, now: number): RedPoint[];
  /** Runs at each log-in, after the timed changes. */
  logIn?(tx: Transaction): void;
  newDay?(tx: Transaction): void;
  /** Applies the timed changes that are due. */
  passTime?(tx: Transaction): void;
  /** When `passTime` is next due, in milliseconds since 1970. After `passTime` it must lie in the future. */
  nextMoment?(player: Player): number | undefined;
}

export function projection<Name extends ReplyName, Value>(
  info: RequestName,
  of: (player: Player, now: number) => Value,
  changes: (before: Value, now: Value) => ReplyOf<Name>[],
): Projection<Name> {
  return { info, of, changes: changes as Projection<Name>["changes"] };
}

/** A push that sends the whole value whenever any of it changed. */
export function whole<Name extends ReplyName>(
  info: RequestName,
  of: (player: Player, now: number) => ReplyOf<Name>,
): Projection<Name> {
  return projection(info, of, (_before, now) => [now]);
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

/** The records that are new or differ in any field. */
export function changedRecords<Entry>(
  before: readonly Entry[],
  now: readonly Entry[],
  keyOf: (entry: Entry) => number,
): Entry[] {
  const known = new Map(before.map((entry) => [keyOf(entry), entry]));
  return now.filter((entry) => !isDeepStrictEqual(known.get(keyOf(entry)), entry));
}

export const idOf = (entry: { readonly id: number }): number => entry.id;
export const baseIdOf = (entry: { readonly base_id: number }): number => entry.base_id;
