import type Long from "long";
import { RecordCodec } from "./codec";

// How a record is written down: each field once, with its kind and its number on the wire.
//
//   export const t_dungeon = record({ type: int32(1), base_id: int32(2) });
//   export type t_dungeon = ValueOf<typeof t_dungeon>;

/** How a field is written and read. */
export type Kind =
  | "int32"
  | "int64"
  | "uint32"
  | "float"
  | "string"
  | "bytes"
  | "one"
  | "int32List"
  | "int64List"
  | "stringList"
  | "list";

/** One row of a record's field table; `Value` is what the field holds when it is present. */
export interface Field<Value = unknown> {
  readonly kind: Kind;
  readonly number: number;
  /** The nested record of the kinds "one" and "list". */
  readonly codec?: RecordCodec;
  /** Never set: carries the type alone. */
  readonly value?: Value;
}

export type Fields = Record<string, Field>;
type Present<F> = F extends Field<infer Value> ? Value : never;

/** A record in memory: every field is absent or present, and nothing stands in for an absent one. */
export type RecordOf<F extends Fields> = keyof F extends never
  ? Record<string, never>
  : { -readonly [Name in keyof F]?: Present<F[Name]> };

/** The TypeScript type of a record object: `ValueOf<typeof t_reward>`. */
export type ValueOf<C> = C extends RecordCodec<infer F> ? RecordOf<F> : never;

const field =
  <Value>(kind: Kind) =>
  (number: number): Field<Value> => ({ kind, number });

export const int32 = field<number>("int32");
export const int64 = field<Long>("int64");
export const uint32 = field<number>("uint32");
export const float = field<number>("float");
export const string = field<string>("string");
export const bytes = field<Uint8Array>("bytes");
export const int32List = field<number[]>("int32List");
export const int64List = field<Long[]>("int64List");
export const stringList = field<string[]>("stringList");

/** A nested record. */
export const one = <F extends Fields>(number: number, codec: RecordCodec<F>): Field<RecordOf<F>> => ({
  kind: "one",
  number,
  codec,
});

/** Any number of nested records. */
export const list = <F extends Fields>(number: number, codec: RecordCodec<F>): Field<RecordOf<F>[]> => ({
  kind: "list",
  number,
  codec,
});

export const record = <const F extends Fields>(fields: F): RecordCodec<F> => new RecordCodec(fields);
