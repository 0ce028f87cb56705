import type { RuneRow } from "#data";
import { longToNumber, type t_rune, type t_rune_slot } from "#protocol";

const FRAGMENT = 1;
const COMPLETE = 2;

/** The filters of the bag, in the order of their toggles. */
export enum RuneBagTab {
  All = 0,
  Fragment = 1,
  Rune = 2,
}

/** One rune as the screens show it. Built anew at every refresh. */
export interface RuneItemData {
  /** Requests send its 64-bit `id` unchanged. */
  readonly rune: t_rune;
  readonly cfg: RuneRow | undefined;
  /** The rune's id as a number, which is easier to compare. */
  readonly id: number;
  readonly baseId: number;
  readonly name: string;
  readonly icon: string;
  /** Level and quality are those of the instance, not of its table row. */
  readonly lv: number;
  readonly quality: number;
  readonly form: number;
  readonly isFragment: boolean;
  readonly isComplete: boolean;
  readonly isEquipped: boolean;
  /** 0 when it is not worn. */
  readonly slotId: number;

  // Set by the owner of the list.
  selected: boolean;
  showSelectNode?: boolean;
  onClickDetail?: (data: RuneItemData) => void;
}

export const readRuneId = (value: unknown): number => longToNumber(value, 0);

export function isRuneEquipped(
  rune: t_rune,
  slots: readonly t_rune_slot[] = [],
): { isEquipped: boolean; slotId: number } {
  const id = readRuneId(rune.id);
  // An empty slot lists the id 0.
  const slot = id === 0 ? undefined : slots.find(({ rune_id }) => readRuneId(rune_id) === id);
  return { isEquipped: slot !== undefined, slotId: slot?.slot_id ?? 0 };
}

export function createRuneItemData(
  rune: t_rune,
  cfg: RuneRow | undefined,
  slots?: readonly t_rune_slot[],
): RuneItemData {
  const form = cfg?.rune_form ?? 0;
  return {
    rune,
    cfg,
    id: readRuneId(rune.id),
    baseId: rune.base_id ?? 0,
    name: cfg?.name ?? "",
    icon: cfg?.icon ?? "",
    lv: rune.lv ?? 0,
    quality: rune.quality ?? 0,
    form,
    isFragment: form === FRAGMENT,
    isComplete: form === COMPLETE,
    ...isRuneEquipped(rune, slots),
    selected: false,
  };
}

/** Worn first, then complete, then the better and the newer. */
export function compareRuneBagItem(left: RuneItemData, right: RuneItemData): number {
  return (
    Number(right.isEquipped) - Number(left.isEquipped) ||
    Number(right.isComplete) - Number(left.isComplete) ||
    right.quality - left.quality ||
    right.lv - left.lv ||
    right.baseId - left.baseId ||
    right.id - left.id
  );
}

/** Always a new list. */
export function filterRuneBagItems(list: readonly RuneItemData[], tab: RuneBagTab): RuneItemData[] {
  if (tab === RuneBagTab.Fragment) return list.filter((data) => data.isFragment);
  if (tab === RuneBagTab.Rune) return list.filter((data) => data.isComplete);
  return [...list];
}
