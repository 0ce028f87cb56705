// Every message of the game server, for both sides of the wire. A record's object encodes and decodes it, and the
// record's TypeScript type has the same name:
//
//   const request: c2s_use_item = { id: numberToLong(7), num: 1 };
//   const bytes = c2s_use_item.encode(request);   // 08 07 18 01
//   const { id, num } = c2s_use_item.decode(bytes);
//
// A field that is absent stays absent, on the wire and in the decoded record: whoever reads it supplies the default.
// One frame of the socket is one envelope around such a record:
//
//   PB_MESSAGE.encode({ cmd: c2s_proto_id.c2s_use_item, data: bytes, error_code: 0 });
//
// 64-bit fields hold a `Long`; the functions of `proto_utils` turn it into a number or a text and back.

export { default as Long } from "long";
export * from "./ClientProto";
export type { RecordCodec } from "./codec";
export type { ValueOf } from "./fields";
export * from "./ProtoRegistry";
export * from "./pb_activity";
export * from "./pb_battle";
export * from "./pb_common";
export * from "./pb_item";
export * from "./pb_login";
export * from "./pb_player";
export * from "./proto_utils";
export * from "./records";
export * from "./ServerProto";
