import Long from "long";
import { configure, Reader, util, Writer } from "protobufjs/minimal.js";

// The package loads its own copy of `long`; with this one, every decoded 64-bit value is the `Long` that the game imports.
util.Long = Long;
configure();

type Kind =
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
  readonly codec?: Codec;
  /** Never set: carries the type alone. */
  readonly value?: Value;
}

type Fields = Record<string, Field>;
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

/**
 * A record's object: turns records into bytes and back by the field table alone.
 *
 * What is present is written, whatever its value; what is absent is not, and a decoded record holds only what arrived.
 * A malformed frame throws, and nothing else comes of it.
 */
export class RecordCodec<F extends Fields = Fields> {
  private readonly Plain = plainObject();
  private readonly rows: readonly Row[];
  private readonly rowsByNumber: readonly (Row | undefined)[];

  constructor(readonly fields: F) {
    this.rows = Object.entries(fields)
      .map(([name, { kind, number, codec }]) => ({ name, kind, number, codec, tag: (number << 3) | WIRE_TYPES[kind] }))
      .sort((a, b) => a.number - b.number);
    const byNumber: (Row | undefined)[] = Array(1 + (this.rows.at(-1)?.number ?? 0)).fill(undefined);
    for (const row of this.rows) byNumber[row.number] = row;
    this.rowsByNumber = byNumber;
  }

  /** The bytes of a record, in a buffer of their own and of exactly their length. */
  encode(value: RecordOf<F>): Uint8Array<ArrayBuffer> {
    // A writer that is in use, or that an error left half-way, is never handed out again.
    const writer = idleWriter ?? new Writer();
    idleWriter = undefined;
    this.write(writer, value as Values);
    const bytes = new Uint8Array(writer.pos);
    bytes.set(writer.buf.subarray(0, writer.pos));
    writer.pos = 0;
    idleWriter = writer;
    return bytes;
  }

  /** The record in `bytes`. A field of the kind "bytes" is a view on them, not a copy. */
  decode(bytes: Uint8Array): RecordOf<F> {
    return this.read(new Reader(bytes)) as RecordOf<F>;
  }

  private write(writer: Writer, value: Values): void {
    for (const row of this.rows) {
      const held = value[row.name];
      if (held === undefined || held === null) continue;
      if (row.kind === "list") {
        for (const element of held as Values[]) row.codec!.writeNested(writer, row.tag, element);
        continue;
      }
      if (row.kind === "stringList") {
        for (const element of held as string[]) writer.uint32(row.tag).string(element);
        continue;
      }
      if (row.kind === "one") {
        row.codec!.writeNested(writer, row.tag, held as Values);
        continue;
      }
      writer.uint32(row.tag);
      switch (row.kind) {
        case "int32":
          writer.int32(held as number);
          break;
        case "int64":
          writer.int64(held as Long);
          break;
        case "uint32":
          writer.uint32(held as number);
          break;
        case "float":
          writer.float(held as number);
          break;
        case "string":
          writer.string(held as string);
          break;
        case "bytes":
          writer.bytes(held as Uint8Array);
          break;
        case "int32List":
          writer.int32s(held as number[]);
          break;
        case "int64List":
          writer.int64s(held as Long[]);
          break;
      }
    }
  }

  private writeNested(writer: Writer, tag: number, value: Values): void {
    writer.uint32(tag).fork();
    this.write(writer, value);
    writer.ldelim();
  }

  /** Reads from the reader's position up to its limit `len`. */
  private read(reader: Reader): Values {
    const value = new this.Plain();
    while (reader.pos < reader.len) {
      let tag = reader.buf[reader.pos]!;
      if (tag < 128) reader.pos++;
      else tag = reader.uint32();
      const number = tag >>> 3;
      if (number === 0) return value;
      const row = number < this.rowsByNumber.length ? this.rowsByNumber[number] : undefined;
      if (row === undefined) {
        skip(reader, tag & 7);
        continue;
      }
      const { name } = row;
      switch (row.kind) {
        case "int32":
          value[name] = reader.int32();
          break;
        case "int64":
          value[name] = reader.int64();
          break;
        case "list":
          listIn<Values>(value, name).push(row.codec!.readNested(reader));
          break;
        case "one":
          value[name] = row.codec!.readNested(reader);
          break;
        case "string":
          value[name] = reader.string();
          break;
        case "bytes":
          value[name] = reader.bytes();
          break;
        case "uint32":
          value[name] = reader.uint32();
          break;
        case "float":
          value[name] = reader.float();
          break;
        case "stringList":
          listIn<string>(value, name).push(reader.string());
          break;
        case "int32List": {
          const numbers = listIn<number>(value, name);
          if ((tag & 7) === PACKED) reader.int32s(numbers);
          else numbers.push(reader.int32());
          break;
        }
        case "int64List": {
          const longs = listIn<ReturnType<Reader["int64"]>>(value, name);
          if ((tag & 7) === PACKED) reader.int64s(longs);
          else longs.push(reader.int64());
          break;
        }
      }
    }
    return value;
  }

  private readNested(reader: Reader): Values {
    const length = reader.uint32();
    const limit = reader.len;
    const end = reader.pos + length;
    if (end > limit) throw new RangeError(`nested record of ${length} bytes runs past the end`);
    reader.len = end;
    const value = this.read(reader);
    reader.len = limit;
    return value;
  }
}

type Codec = RecordCodec<Fields>;
type Values = Record<string, unknown>;

interface Row {
  readonly name: string;
  readonly kind: Kind;
  readonly number: number;
  readonly tag: number;
  readonly codec: Codec | undefined;
}

const PACKED = 2;

const WIRE_TYPES: Record<Kind, number> = {
  int32: 0,
  int64: 0,
  uint32: 0,
  float: 5,
  string: 2,
  bytes: 2,
  one: 2,
  int32List: PACKED,
  int64List: PACKED,
  stringList: 2,
  list: 2,
};

let idleWriter: Writer | undefined;

/**
 * Makes what `{}` makes. Objects of one constructor share their layouts among themselves alone, so that a record's
 * fields are found and added faster than with one `{}` for all records.
 */
function plainObject(): new () => Values {
  function Plain() {}
  Plain.prototype = Object.prototype;
  return Plain as unknown as new () => Values;
}

/** The list that a field holds, which its first element makes. */
function listIn<Element>(value: Values, name: string): Element[] {
  const held = value[name] as Element[] | undefined;
  if (held !== undefined) return held;
  const made: Element[] = [];
  value[name] = made;
  return made;
}

/** Passes over a field that the table lacks. */
function skip(reader: Reader, wireType: number): void {
  if (wireType === 0) reader.uint32();
  else if (wireType === 1) reader.skip(8);
  else if (wireType === 2) reader.skip(reader.uint32());
  else if (wireType === 5) reader.skip(4);
  else throw new Error(`no field has the wire type ${wireType}`);
}
