/*
 * Checks the codec service against the full protocol table, then with sound, broken and randomly
 * damaged frames. Each test gets a new service. What it raises on the event bus is gathered in
 * received and what it writes to the console in lines, so a test can tell a delivered message from
 * a dropped one. Encoding an unknown id throws, whereas a bad incoming frame may only leave a log
 * line.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { EventTrigger } from "#framework/events/EventTrigger";
import { c2s_proto_id, type Encode, numberToLong, PB_MESSAGE, PROTO_ENTRIES, s2c_proto_id } from "#protocol";
import { dice, randomRecord } from "#protocol/testRecords";
import { ProtobufService } from "./ProtobufService";

const lines: unknown[][] = [];
let received: [id: number, record: object, errorCode: number][];
let service: ProtobufService;
/**
 * The event bus ties a subscription to its target and ends it with the target's onDestroy. Without
 * that call after each test, the next one would receive its messages twice.
 */
const listener = { onDestroy() {} };

beforeEach(() => {
  lines.length = 0;
  received = [];
  // Warnings and errors share one list, so their order and their total can both be checked.
  const keep = (...line: unknown[]) => void lines.push(line);
  vi.stubGlobal("console", { ...console, warn: keep, error: keep });
  service = new ProtobufService();
  EventTrigger.on("OnProtoMessage", (...message) => void received.push(message), listener);
});

afterEach(() => {
  listener.onDestroy();
  vi.unstubAllGlobals();
});

test("every message has its id, and its codecs stand on the client's side of it", () => {
  const count = (dir: string) => PROTO_ENTRIES.filter((entry) => entry.dir === dir).length;
  expect(["both", "c2s", "s2c"].map(count)).toEqual([87, 3, 38]);
  // The set drops duplicates, so a repeated id makes the lists differ in length. A bare sort
  // compares the ids as text, which agrees with their numeric order as long as they have equally
  // many digits.
  expect(PROTO_ENTRIES.map(({ id }) => id)).toEqual([...new Set(PROTO_ENTRIES.map(({ id }) => id))].sort());

  const requests = Object.values(c2s_proto_id);
  const replies = Object.values(s2c_proto_id);
  // Messages for both directions count on each side: 87 + 3 requests and 87 + 38 replies.
  expect([requests.length, replies.length]).toEqual([90, 125]);
  expect(service.getRegisteredProtoIds()).toEqual({ encode: requests, decode: replies });
  expect(c2s_proto_id).not.toHaveProperty("c2s_kick_player");
  expect(s2c_proto_id).not.toHaveProperty("s2c_guide_finish");
  expect(lines).toEqual([]);
});

test("a request is a frame of its own", () => {
  const heartbeat = service.encodeMessage(c2s_proto_id.c2s_heartbeat, {});
  // Encodes something else before the first frame is looked at: a shared buffer would have been
  // overwritten by now. The buffer's length also rules out a view into a larger one.
  service.encodeMessage(c2s_proto_id.c2s_use_item, { id: numberToLong(7), num: 1 });
  expect([...heartbeat]).toEqual([0x08, 0x95, 0x4e, 0x12, 0, 0x18, 0]);
  expect(heartbeat.buffer.byteLength).toBe(7);
  expect(() => service.encodeMessage(s2c_proto_id.s2c_kick_player, {})).toThrow("未找到协议ID 11003 的编码函数");
});

test("a received frame is raised with its error code, whatever that is", () => {
  const frame = PB_MESSAGE.encode({ cmd: 12003, error_code: 5 });
  // Hands over the bare ArrayBuffer, the next call a Uint8Array: both kinds are accepted. A frame
  // without data gives an empty record.
  service.handleMessage({ data: frame.buffer });
  service.handleMessage({ data: PB_MESSAGE.encode({ cmd: 12003, data: Uint8Array.of(0x08, 1), error_code: -2 }) });
  expect(received).toStrictEqual([
    [12003, {}, 5],
    [12003, { ret: 1 }, -2],
  ]);
});

// Each row holds a payload and the single console line it must cause. An empty frame has no id and
// falls back to 0. A request id has an encoder but no decoder. The envelope, the record and the
// text fail at different depths, yet all end in the same catch.
test.each([
  ["an empty frame", new Uint8Array(), ["[ProtobufService] 未找到 protoId 0 的解码函数"]],
  ["a request id", PB_MESSAGE.encode({ cmd: 14004 }), ["[ProtobufService] 未找到 protoId 14004 的解码函数"]],
  ["a broken envelope", Uint8Array.of(0x08), ["[ProtobufService] protobuf解码失败:", expect.any(Error)]],
  [
    "a broken record",
    PB_MESSAGE.encode({ cmd: 12003, data: Uint8Array.of(0x08) }),
    ["[ProtobufService] protobuf解码失败:", expect.any(Error)],
  ],
  ["a text", "hello", ["[ProtobufService] protobuf解码失败:", expect.any(Error)]],
])("%s is logged and dropped", (_, data, line) => {
  service.handleMessage({ data });
  expect(lines).toEqual([line]);
  expect(received).toEqual([]);
});

test("a codec can be replaced, and says so", () => {
  const nothing: Encode = () => new Uint8Array();
  // The maps belong to the instance, so the replacement is gone with this test.
  service.registerEncode(12003, nothing);
  expect(service.getEncodeFunction(12003)).toBe(nothing);
  expect(lines).toEqual([["[ProtobufService] 协议ID 12003 的编码函数已存在，将被覆盖"]]);
});

/** How many values a record holds, itself included. */
function sizeOf(value: unknown): number {
  // A text weighs its length and a 64-bit number, known by its low half, weighs one. A record or
  // list adds one for itself, so { ret: 1 } weighs 2.
  if (typeof value === "string") return value.length;
  if (typeof value !== "object" || value === null || "low" in value) return 1;
  return Object.values(value).reduce((sum: number, held) => sum + sizeOf(held), 1);
}

test("no damaged frame stops the session, or costs more than its bytes", () => {
  const roll = dice(7);
  const replies = PROTO_ENTRIES.filter(({ reply }) => reply);
  let frame = new Uint8Array();
  let slowest = 0;
  for (let round = 0; round < 100_000; round++) {
    // A new record every tenth round makes 10,000 frames, each damaged in ten ways.
    if (round % 10 === 0) {
      const { id, reply } = replies[roll(replies.length)]!;
      frame = PB_MESSAGE.encode({ cmd: id, data: reply!.encode(randomRecord(reply!, roll)) });
    }
    // Slicing copies, so the frame stays whole for the next rounds. About a third of the copies
    // are cut short, possibly to nothing. One to three bytes are then overwritten; a hit past the
    // end has no effect, as typed arrays ignore such writes.
    const damaged = frame.slice(0, roll(3) === 0 ? roll(frame.length + 1) : frame.length);
    // The first bytes hold the id: most of the damage shall reach the record behind it.
    for (let hits = 1 + roll(3); hits > 0; hits--) damaged[4 + roll(damaged.length)] = roll(2) === 0 ? 0xff : roll(256);

    received.length = 0;
    lines.length = 0;
    const start = performance.now();
    service.handleMessage({ data: damaged });
    slowest = Math.max(slowest, performance.now() - start);
    // Either one message or one log line, never both and never neither.
    expect(received.length + lines.length).toBe(1);
    // A damaged length must not make the decoder build far more than the frame brought: 20 bytes
    // may yield a weight of 41 at most.
    if (received.length === 1) expect(sizeOf(received[0]![1])).toBeLessThanOrEqual(2 * damaged.length + 1);
  }
  expect(slowest).toBeLessThan(1000);

  received.length = 0;
  // After all the damage a sound frame still gets through, with the error code 0 that stands in
  // for a missing one.
  service.handleMessage({ data: PB_MESSAGE.encode({ cmd: 10005 }) });
  expect(received).toStrictEqual([[10005, {}, 0]]);
});
