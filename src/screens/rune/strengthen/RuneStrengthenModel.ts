/*
 * Holds the ring of slots for strengthening, joins each with what its next attempt shows and
 * costs, and sends the request. refreshSlotList must have run before selectSlot or strengthenSlot
 * can find a slot, since both look the id up in slotList. Sending changes nothing here; new levels
 * and costs appear with the next refresh.
 */
import type { RuneSlotStrengthenRow } from "#data";
import { ModelBase } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";
import { buildSlotList, type RuneSlotData } from "../shared/RuneSlotData";
import { ownedRunes, readRowsById, readTable } from "../shared/runeState";
import { MAX_LEVEL_TEXT, resolveStrengthenState, type StrengthenState } from "./strengthenState";

export type RuneStrengthenSlotData = RuneSlotData & StrengthenState;

type LevelsBySlot = Map<number, RuneSlotStrengthenRow[]>;

/** The slots with their levels, and the one that the player has picked. */
export class RuneStrengthenModel extends ModelBase {
  slotList: RuneStrengthenSlotData[] = [];
  /** 0 while no slot is open. */
  selectedSlotId = 0;
  /** Grouped once: the table is large, and one success brings several refreshes. */
  private levels: LevelsBySlot | null = null;

  get selectedSlot(): RuneStrengthenSlotData | undefined {
    return this.slot(this.selectedSlotId);
  }

  async refreshSlotList(): Promise<void> {
    const [slotRows, runeRows, levels] = await Promise.all([
      readRowsById("base_rune_slot"),
      readRowsById("base_rune"),
      this.levels ?? readLevelsBySlot(),
    ]);
    this.levels = levels;
    this.slotList = buildSlotList(slotRows, ownedRunes(runeRows)).map((slot) => ({
      ...slot,
      ...resolveStrengthenState(levels.get(slot.slotId) ?? [], Math.max(0, slot.lv)),
    }));
    // A pick that is still open survives the refresh. Otherwise the first open slot is taken,
    // which is the lowest because buildSlotList sorts by id.
    if (!this.selectedSlot?.unlock) this.selectedSlotId = this.slotList.find(({ unlock }) => unlock)?.slotId ?? 0;
  }

  selectSlot(slotId: number): boolean {
    const slot = this.slot(slotId);
    if (slot?.unlock) this.selectedSlotId = slotId;
    else if (slot) this.showToast(slot.unlockText);
    return slot?.unlock ?? false;
  }

  /** True when the request was sent. */
  strengthenSlot(slotId = this.selectedSlotId): boolean {
    const slot = this.slot(slotId);
    if (!slot) return false;
    const refusal = refusalOf(slot);
    if (refusal) this.showToast(refusal);
    else NetUtil.send(c2s_proto_id.c2s_rune_slot_strengthen, { slot_id: slotId });
    return !refusal;
  }

  private slot(slotId: number): RuneStrengthenSlotData | undefined {
    return this.slotList.find((slot) => slot.slotId === slotId);
  }
}

/**
 * The order counts: at the highest level costRows is empty and every() on it is true, so without
 * the isMaxLevel check the request would go out.
 */
function refusalOf({ unlock, unlockText, isMaxLevel, costRows }: RuneStrengthenSlotData): string | null {
  if (!unlock) return unlockText;
  if (isMaxLevel) return MAX_LEVEL_TEXT;
  return costRows.every((row) => row.isEnough) ? null : "材料不足";
}

async function readLevelsBySlot(): Promise<LevelsBySlot> {
  const levels: LevelsBySlot = new Map();
  // Sorted before grouping, so that the rows of a slot ascend by lv as resolveStrengthenState
  // requires.
  for (const row of (await readTable("base_rune_slot_strengthen")).sort((a, b) => a.lv - b.lv)) {
    // push returns the new length, which is never 0, so a falsy result means that the slot has no
    // group yet.
    if (!levels.get(row.slot_id)?.push(row)) levels.set(row.slot_id, [row]);
  }
  return levels;
}
