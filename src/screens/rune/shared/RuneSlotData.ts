import type { RowsById } from "#data";
import { type RuneItemData, readRuneId } from "./RuneItemData";
import { player } from "./runeState";

const LOCKED_BACKGROUND = "img_fuwendi5";
const PLAIN_BACKGROUND = "img_fuwendi4";
/** By the `type` of the worn rune. */
const BACKGROUNDS: Record<number, string | undefined> = {
  2001: "img_fuwendi1",
  2002: "img_fuwendi3",
  2003: "img_fuwendi2",
};

/** One slot of the ring. */
export interface RuneSlotData {
  readonly slotId: number;
  /** Its strengthening level. */
  readonly lv: number;
  readonly unlock: boolean;
  /** 0 when empty. */
  readonly runeId: number;
  /** Absent also when the slot names a rune that the player's list lacks. */
  readonly runeData: RuneItemData | undefined;
  /** What a tap on the locked slot says. */
  readonly unlockText: string;
  readonly pos: readonly [x: number, y: number];
  readonly bgName: string;
}

/** The player's slots in ascending order. */
export function buildSlotList(rows: RowsById<"base_rune_slot">, runes: readonly RuneItemData[]): RuneSlotData[] {
  const slots = player().runeSlotList.map(({ slot_id: slotId = 0, lv = 0, unlock, rune_id }): RuneSlotData => {
    const runeId = readRuneId(rune_id);
    const runeData = runes.find(({ id }) => id === runeId);
    const row = rows[slotId];
    return {
      slotId,
      lv,
      unlock: unlock === 1,
      runeId,
      runeData,
      unlockText: row?.desc || "符文孔位未解锁",
      pos: row?.pos ?? [0, 0],
      bgName: resolveSlotBgName(unlock === 1, runeData?.cfg?.type),
    };
  });
  return slots.sort((a, b) => a.slotId - b.slotId);
}

function resolveSlotBgName(unlock: boolean, runeType = 0): string {
  return unlock ? (BACKGROUNDS[runeType] ?? PLAIN_BACKGROUND) : LOCKED_BACKGROUND;
}
