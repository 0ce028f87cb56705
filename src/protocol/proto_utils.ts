import Long from "long";

/** The two halves of a 64-bit integer, from whatever source. */
interface LongHalves {
  readonly low: number;
  readonly high: number;
  readonly unsigned?: boolean;
}

const isLong = (value: unknown): value is LongHalves =>
  typeof value === "object" && value !== null && "low" in value && "high" in value;

const toLong = ({ low, high, unsigned }: LongHalves): Long => Long.fromBits(low, high, unsigned);

/** Exact up to 2^53; what isn't a number, or doesn't read as one, gives `fallback`. */
export function longToNumber(value: unknown, fallback = 0): number {
  if (isLong(value)) return toLong(value).toNumber();
  if (typeof value !== "number" && typeof value !== "string") return fallback;
  const number = Number(value);
  return Number.isFinite(number) ? number : fallback;
}

/** Every digit of a 64-bit value; a text is taken as it stands. */
export function longToDecimalString(value: unknown, fallback = "0"): string {
  if (typeof value === "string") return value;
  if (isLong(value)) return toLong(value).toString();
  if (typeof value !== "number" || !Number.isFinite(value)) return fallback;
  return String(Math.trunc(value));
}

/** Compares the halves; `unsigned` doesn't matter, and absent equals absent. */
export function longEquals(a: LongHalves | null | undefined, b: LongHalves | null | undefined): boolean {
  if (!a || !b) return !a && !b;
  return a.low === b.low && a.high === b.high;
}

/** The 64-bit integer of a number without its fraction; 0 for NaN and the infinities. */
export const numberToLong = (value: number): Long => Long.fromNumber(Number.isFinite(value) ? value : 0);

/** The low 32 bits; 0 for what isn't a number. */
export function longToInt32(value: unknown): number {
  if (isLong(value)) return value.low | 0;
  return typeof value === "number" ? value | 0 : 0;
}
