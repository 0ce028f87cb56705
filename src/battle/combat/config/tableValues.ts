import { RATIO_SCALE } from "#data";
import { random } from "#engine";
import { longToNumber } from "#protocol";

export const MS_PER_SEC = 1000;

/** Times of effect and buff records up to this value are seconds; larger ones are milliseconds. */
const LARGEST_TIME_IN_SEC = 100;
/** Chances up to this value are thousandths; larger ones are ten-thousandths. */
const SMALL_CHANCE_SCALE = 1000;

/** A number, numeric text or 64-bit integer as a finite number; anything else gives `fallback`. */
export function readNumber(value: unknown, fallback = 0): number {
  return typeof value === "string" && value.trim() === "" ? fallback : longToNumber(value, fallback);
}

export function readPositive(value: unknown, fallback = 0): number {
  const number = readNumber(value);
  return number > 0 ? number : fallback;
}

export const readInteger = (value: unknown): number => Math.trunc(readNumber(value));

export const readPositiveInteger = (value: unknown): number => Math.max(0, readInteger(value));

export const isNumeric = (value: unknown): boolean => !Number.isNaN(readNumber(value, Number.NaN));

export const readText = (value: unknown): string => String(value ?? "").trim();

/** The name of an asset, or "" where the table holds one of its placeholders for "none". */
export function readAssetName(value: unknown, ...placeholders: string[]): string {
  const name = readText(value);
  return placeholders.includes(name) ? "" : name;
}

export function readList<T = unknown>(value: unknown): readonly T[] {
  return Array.isArray(value) ? value : [];
}

export function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === "object" && value !== null && !Array.isArray(value);
}

/** A time of an effect, buff or summon record, in seconds. */
export function msToSec(value: unknown): number {
  const time = readPositive(value);
  return time > LARGEST_TIME_IN_SEC ? time / MS_PER_SEC : time;
}

/** What a chance of this size is counted against. */
export function getChanceDenominator(chance: unknown): number {
  const value = readNumber(chance);
  return value > 0 && value <= SMALL_CHANCE_SCALE ? SMALL_CHANCE_SCALE : RATIO_SCALE;
}

/** A record without a `chance` always passes, and draws no random number. */
export function rollChance(record: { readonly chance?: unknown }, denominator: number): boolean {
  if (!Object.hasOwn(record, "chance")) return true;
  const chance = readNumber(record.chance);
  return chance > 0 && random.next() < chance / denominator;
}
