import { Long, type RecordCodec } from ".";

/** Numbers from 0 up to `limit`, the same ones for the same seed. */
export function dice(seed: number): (limit: number) => number {
  let state = seed;
  return (limit) => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return Math.floor((state / 2 ** 32) * limit);
  };
}

const INT32 = [0, 1, 127, 128, 300, 110_003, 2 ** 31 - 1, -1, -(2 ** 31)];
const TEXTS = ["", "a", "22", "阿尔文", "🔥 ember", "x".repeat(200), "长".repeat(90)];

/** A record of which each field is present in two cases of three, with values that need every width on the wire. */
export function randomRecord(codec: RecordCodec, roll: (limit: number) => number): Record<string, unknown> {
  const pick = <T>(values: readonly T[]): T => values[roll(values.length)]!;
  const several = <T>(make: () => T): T[] => Array.from({ length: 1 + roll(4) }, make);
  const int32 = () => pick(INT32);
  const int64 = () => Long.fromBits(int32(), pick([0, 0, int32()]));

  const makers: Record<string, (codec: RecordCodec) => unknown> = {
    int32,
    int64,
    uint32: () => int32() >>> 0,
    float: () => Math.fround(int32() / 7),
    string: () => pick(TEXTS),
    bytes: () => Uint8Array.from(several(() => roll(256))),
    one: (codec) => fill(codec),
    int32List: () => several(int32),
    int64List: () => several(int64),
    stringList: () => several(() => pick(TEXTS)),
    list: (codec) => several(() => fill(codec)),
  };
  const fill = (codec: RecordCodec) =>
    Object.fromEntries(
      Object.entries(codec.fields)
        .filter(() => roll(3) > 0)
        .map(([field, { kind, codec: nested }]) => [field, makers[kind]!(nested!)]),
    );
  return fill(codec);
}
