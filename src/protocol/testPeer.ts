import protobuf from "protobufjs";
import { records } from "./records";

const SCALARS: Record<string, string> = {
  int32: "int32",
  int64: "int64",
  uint32: "uint32",
  float: "float",
  string: "string",
  bytes: "bytes",
  int32List: "int32",
  int64List: "int64",
  stringList: "string",
};

/**
 * The same records in the hands of a stock Protocol Buffers library, for tests and benchmarks: its code is generated
 * from our field tables and shares nothing else with ours but the reader and the writer.
 */
const peer = new protobuf.Root();

const names = new Map<unknown, string>(Object.entries(records).map(([name, record]) => [record, name]));

for (const [name, record] of Object.entries(records)) {
  const type = new protobuf.Type(name);
  for (const [fieldName, { kind, number, codec }] of Object.entries(record.fields)) {
    const rule = kind.toLowerCase().endsWith("list") ? "repeated" : "optional";
    const packed = kind === "int32List" || kind === "int64List";
    type.add(
      new protobuf.Field(fieldName, number, SCALARS[kind] ?? names.get(codec)!, rule, undefined, {
        ...(packed && { packed }),
      }),
    );
  }
  peer.add(type);
}
peer.resolveAll();

export const peerType = (name: string): protobuf.Type => peer.lookupType(name);
