import { Context } from "#framework";
import { getRewardKind, RewardKind } from "../constants/RewardKind";
import type { TableRows } from "../rows";
import { TableReaderService } from "../tables/TableReaderService";

type EquipRow = TableRows["base_equip"];

export interface SortableReward {
  base_id?: number;
  quality?: number;
  lv?: number;
  /** 1 better than the worn piece, -1 worse. */
  powerCompare?: number;
  equip?: { fight?: unknown; lv?: unknown } | null;
}

/** Rows never change in a run, and the bag sorts hundreds of pieces at once. */
const equipRows = new Map<number, EquipRow | null>();

/** Puts equipment first, in its order of use, and leaves all else in the order given. Gives a new list. */
export async function sortRewardsWithEquipRule<T extends SortableReward>(list: readonly T[]): Promise<T[]> {
  const isEquip = (entry: T) => getRewardKind(entry.base_id ?? 0) === RewardKind.Equip;
  const pieces = await Promise.all(
    list.filter(isEquip).map(async (entry) => ({ entry, keys: sortKeys(entry, await equipRowOf(entry.base_id ?? 0)) })),
  );
  pieces.sort((a, b) => compareKeys(a.keys, b.keys));
  return [...pieces.map(({ entry }) => entry), ...list.filter((entry) => !isEquip(entry))];
}

async function equipRowOf(id: number): Promise<EquipRow | null> {
  const known = equipRows.get(id);
  if (known !== undefined) return known;
  const tables = Context.requireService(TableReaderService);
  const row = await tables.readOne("base_equip", "id", id);
  equipRows.set(id, row);
  return row;
}

/** Smaller comes first, by the first key that differs. */
function sortKeys({ base_id = 0, quality = 0, lv, powerCompare = 0, equip }: SortableReward, row: EquipRow | null) {
  return [
    powerCompare > 0 ? 0 : 1,
    row?.position ?? Number.POSITIVE_INFINITY,
    -(asNumber(equip?.fight) ?? 0),
    -quality,
    -(asNumber(equip?.lv) ?? asNumber(lv) ?? 0),
    base_id,
  ];
}

/** Compares two lists of sort keys by the first key that differs. */
export function compareKeys(a: readonly number[], b: readonly number[]): number {
  const at = a.findIndex((key, i) => key !== b[i]);
  return at < 0 ? 0 : a[at] < b[at] ? -1 : 1;
}

const asNumber = (value: unknown): number | undefined => (typeof value === "number" ? value : undefined);
