import Long from "long";
import { configure, Reader, util, Writer } from "protobufjs/minimal.js";
import type { Fields, Kind, RecordOf } from "./fields";

// The package loads its own copy of `long`; with this one, every decoded 64-bit value is the `Long` that the game imports.
util.Long = Long;
configure();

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
      const tag = uint32In(reader);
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
          row.codec!.readElements(reader, tag, listIn<Values>(value, name));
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

  /** Reads the element behind `tag` and, as long as that tag fits one byte, all that follow it at once. */
  private readElements(reader: Reader, tag: number, elements: Values[]): void {
    elements.push(this.readNested(reader));
    while (tag < 128 && reader.pos < reader.len && reader.buf[reader.pos] === tag) {
      reader.pos++;
      elements.push(this.readNested(reader));
    }
  }

  private readNested(reader: Reader): Values {
    const length = uint32In(reader);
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

/** What `reader.uint32()` reads, faster for the single byte that most tags and lengths are. */
function uint32In(reader: Reader): number {
  const byte = reader.buf[reader.pos]!;
  if (byte > 127 || reader.pos >= reader.len) return reader.uint32();
  reader.pos++;
  return byte;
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
