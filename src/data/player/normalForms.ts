/*
 * Turns raw advert, gift and wing entries from the protocol into plain objects with number fields,
 * and drops those without a usable key. The list versions run each entry through its single
 * version and merge repeats with `upsert`, so a stored list holds each key once.
 */
import { longToNumber, type t_sys_ad_times, type t_welfare, type t_wing } from "#protocol";
import { upsert } from "./lists";
import { WelfareStatus } from "./WelfareId";

/** Adverts of one kind that are left today. */
export interface SysAdTimes {
  base_id: number;
  times: number;
}

export interface Welfare {
  base_id: number;
  status: number;
}

export interface Wing {
  type: number;
  lv: number;
}

/** These give null for an entry without a usable key. */
export function normalizeSysAdTimes(entry: t_sys_ad_times): SysAdTimes | null {
  const base_id = longToNumber(entry.base_id);
  return base_id > 0 ? { base_id, times: Math.max(0, longToNumber(entry.times)) } : null;
}

export function normalizeWelfare(entry: t_welfare): Welfare | null {
  const base_id = longToNumber(entry.base_id);
  // A status of 0 becomes Unclaimed, so stored gifts do not carry a 0.
  return base_id > 0 ? { base_id, status: longToNumber(entry.status) || WelfareStatus.Unclaimed } : null;
}

export function normalizeWing(entry: t_wing): Wing | null {
  const type = longToNumber(entry.type);
  const lv = longToNumber(entry.lv);
  // Level 0 is valid, but type 0 is not.
  return type > 0 && lv >= 0 ? { type, lv } : null;
}

/** Each key once: at the place of its first entry, with the values of its last. */
function normalizeList<Raw, Entry>(
  list: Raw[] | undefined,
  normalize: (raw: Raw) => Entry | null,
  keyOf: (entry: Entry) => number,
): Entry[] {
  const result: Entry[] = [];
  for (const raw of list ?? []) {
    const entry = normalize(raw);
    // Ids 1, 2, 1 with times 5, 3, 4 end as id 1 with 4, then id 2 with 3.
    if (entry) upsert(result, entry, keyOf);
  }
  return result;
}

/**
 * A missing id reads as 0, which the talent and privilege updates treat as no key.
 */
export const baseIdOf = (entry: { base_id?: number }): number => entry.base_id ?? 0;
export const typeOf = (entry: { type?: number }): number => entry.type ?? 0;

export const normalizeSysAdTimesList = (list?: t_sys_ad_times[]): SysAdTimes[] =>
  normalizeList(list, normalizeSysAdTimes, baseIdOf);
export const normalizeWelfareList = (list?: t_welfare[]): Welfare[] => normalizeList(list, normalizeWelfare, baseIdOf);
export const normalizeWingList = (list?: t_wing[]): Wing[] => normalizeList(list, normalizeWing, typeOf);
