import { readFileSync } from "node:fs";
import protobuf from "protobufjs";

/**
 * The stored wire format in the hands of a stock Protocol Buffers library, for tests and benchmarks. It shares nothing
 * with our codecs but the reader and the writer.
 */
export const peer = protobuf.parse(readFileSync(new URL("./wire.proto", import.meta.url), "utf8"), {
  keepCase: true,
}).root;
peer.resolveAll();

export const peerType = (name: string): protobuf.Type => peer.lookupType(name);
