/*
 * Times encoding and decoding of two records, a large bag and a battle entry, with the project's
 * codec and with a protobufjs type. The messages are built once when the module loads, and each is
 * encoded once up front so that both decoders read the same bytes. The two sides take turns within
 * every round, and the ratio of their lowest times is printed.
 */
import {
  numberToLong,
  type RecordCodec,
  type RecordName,
  records,
  type s2c_enter_scene,
  type s2c_equip_info,
} from "#protocol";
import { peerType } from "#protocol/testPeer";

const attributes = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ id: index + 1, val: numberToLong(1234 * (index + 1)) }));

/**
 * The index varies the pieces: at index 7 the level is 8, the quality 1 and there are three random
 * attributes, while at 0, 4, 8 and so on that list is empty.
 */
const bag: s2c_equip_info = {
  list: Array.from({ length: 500 }, (_, index) => ({
    id: numberToLong(70_000 + index),
    base_id: 200_101 + (index % 60),
    lv: 1 + (index % 80),
    base_attr_list: attributes(3),
    fight: 5000 + 37 * index,
    quality: 1 + (index % 7),
    rand_attr_list: Array.from({ length: index % 4 }, (_, affix) => ({ id: 10 + affix, val: 150 * affix, quality: 2 })),
  })),
};

const entry: s2c_enter_scene = {
  obj_list: [
    {
      id: numberToLong(2 ** 40),
      name: "阿尔文",
      base_hero_id: 1001,
      attr_list: attributes(35),
      skill_list: [10011, 10021, 10031, 10041],
      lv: 42,
      equip_appearance_ids: [501011, 502011],
      equip_base_ids: [200101, 200201, 200301, 200401, 200501, 200601],
    },
  ],
  main_stage_id: 118,
  chase_monster_id: 301,
  enter_times: 3,
  chase_kill_num: 12,
};

/** Microseconds a call. */
function microseconds(work: () => void, calls: number): number {
  const start = performance.now();
  for (let call = 0; call < calls; call++) work();
  // The factor 1000 turns milliseconds into microseconds: 40 calls in 20 ms give 500.
  return ((performance.now() - start) * 1000) / calls;
}

/** Compares our codec with the code that protobufjs generates for the same records. 1.00 is as fast, above is slower. */
export async function run(): Promise<void> {
  const cases: [title: string, name: RecordName, message: Record<string, unknown>, calls: number][] = [
    ["a bag of 500 pieces", "s2c_equip_info", bag, 40],
    ["a battle entry", "s2c_enter_scene", entry, 4000],
  ];
  for (const [title, name, message, calls] of cases) {
    const record: RecordCodec = records[name];
    const type = peerType(name);
    const bytes = record.encode(message);
    // In protobufjs `encode` only returns a writer, and `finish` makes the bytes, so without it
    // their side would skip part of the work.
    const works: Record<string, [ours: () => void, theirs: () => void]> = {
      encode: [() => record.encode(message), () => type.encode(message).finish()],
      decode: [() => record.decode(bytes), () => type.decode(bytes)],
    };
    for (const [verb, [ours, theirs]] of Object.entries(works)) {
      // The best round counts: what else runs on the machine only ever adds.
      let [our, their] = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY];
      for (let round = 0; round < 30; round++) {
        our = Math.min(our, microseconds(ours, calls));
        their = Math.min(their, microseconds(theirs, calls));
      }
      const ratio = (our / their).toFixed(2);
      console.log(
        `protocol: ${verb} ${title}, ${bytes.length} bytes: ${our.toFixed(1)} µs, ${ratio} × protobufjs's generated code`,
      );
    }
  }
}
