/*
 * Checks our codecs against protobufjs, which works from the stored wire.proto and so serves as an
 * independent judge. The first two tests compare the schema: names, field numbers, types and
 * message ids. The third sends random records through both sides in both directions, and the last
 * pins down the inputs on which the two are expected to differ.
 */
import { expect, test } from "vitest";
import { c2s_proto_id, type RecordCodec, records, s2c_proto_id } from ".";
import { peer, peerType } from "./testPeer";
import { dice, randomRecord } from "./testRecords";

const ROUNDS = 40;

test("the records are those of wire.proto, field for field", () => {
  const codecs = Object.entries<RecordCodec>(records);
  const names = new Map(codecs.map(([name, codec]) => [codec, name]));
  const ours = codecs.flatMap(([record, { fields }]) => [
    record,
    ...Object.entries(fields).map(([name, { kind, number, codec }]) => {
      // A nested record is named by looking up its codec object, so the codec in a field must be
      // the very object exported in `records`. A scalar kind loses its suffix: `int32List` becomes
      // `int32`, and the list test on the next line adds "[]".
      const type = codec ? names.get(codec) : kind.replace("List", "");
      return `${record}.${name} = ${number}: ${type}${/list$/i.test(kind) ? "[]" : ""}`;
    }),
  ]);
  const stored = peer.nestedArray
    .filter(({ name }) => name !== "ProtoId")
    .flatMap(({ name: record }) => [
      record,
      ...peerType(record).fieldsArray.map(
        ({ name, id, type, repeated }) => `${record}.${name} = ${id}: ${type}${repeated ? "[]" : ""}`,
      ),
    ]);
  expect(ours.sort()).toEqual(stored.sort());
});

test("the message ids are those of wire.proto", () => {
  expect(c2s_proto_id).toEqual({ ...peer.lookupEnum("ProtoId.Request").values });
  expect(s2c_proto_id).toEqual({ ...peer.lookupEnum("ProtoId.ReplyOrPush").values });
});

test("a stock Protocol Buffers library reads and writes every record as we do", () => {
  // The fixed seed makes a failing round repeatable.
  const roll = dice(20260);
  for (const [name, codec] of Object.entries<RecordCodec>(records)) {
    const type = peerType(name);
    for (let round = 0; round < ROUNDS; round++) {
      const value = randomRecord(codec, roll);
      const bytes = codec.encode(value);
      expect(Buffer.from(type.encode(value).finish()).equals(bytes), name).toBe(true);
      expect(codec.decode(bytes), name).toStrictEqual(value);
      expect(type.toObject(type.decode(bytes)), name).toEqual(value);
    }
  }
});

test("where the two part", () => {
  const nothing = new Uint8Array();
  expect(peerType("s2c_use_item").decode(nothing)).toHaveProperty("ret", 0);
  expect("ret" in records.s2c_use_item.decode(nothing)).toBe(false);

  // An empty list that is present costs us two bytes, a tag and a zero length; protobufjs writes
  // nothing.
  expect(peerType("t_scene_obj").encode({ equip_base_ids: [] }).finish()).toHaveLength(0);
  expect(records.t_scene_obj.encode({ equip_base_ids: [] })).toHaveLength(2);

  // Field 1 comes twice, first holding type 1, then base_id 5. protobufjs merges the two, while
  // our decoder keeps only the later one.
  const twice = Uint8Array.of(0x0a, 2, 0x08, 1, 0x0a, 2, 0x10, 5);
  expect(peerType("s2c_dungeon_update").decode(twice).toJSON()).toEqual({ update: { type: 1, base_id: 5 } });
  expect(records.s2c_dungeon_update.decode(twice)).toStrictEqual({ update: { base_id: 5 } });

  // A zero tag stands between two fields: our decoder ends there and never reads the second, while
  // protobufjs throws.
  const ended = Uint8Array.of(0x08, 1, 0x00, 0x10, 2);
  expect(() => peerType("t_wing").decode(ended)).toThrow();
  expect(records.t_wing.decode(ended)).toStrictEqual({ type: 1 });
});
