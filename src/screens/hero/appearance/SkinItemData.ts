import type { AppearanceRow, AppearanceSuitRow, IPlayerPrefModel } from "#data";

const REWARD_READY = 1;

/** An entry of an appearance grid: the look of one part, a suit, or a filler. */
export interface SkinItemData {
  id: number;
  name: string;
  quality: number;
  unlockTip: string;
  isUnlocked: boolean;
  isWorn: boolean;
  isSuit: boolean;
  isEmpty: boolean;
  rewardStatus: number;
  /** Id and amount, or nothing. */
  reward: readonly number[];
  /** The appearances that saving it puts on. */
  appearanceIds: readonly number[];

  /** The screen sets these two. */
  isMarked?: boolean;
  onSelect?: (data: SkinItemData) => void;
}

/** Grids get copies of it. */
export const EMPTY_SKIN_ITEM: Readonly<SkinItemData> = {
  id: 0,
  name: "",
  quality: 0,
  unlockTip: "",
  isUnlocked: false,
  isWorn: false,
  isSuit: false,
  isEmpty: true,
  rewardStatus: 0,
  reward: [],
  appearanceIds: [],
};

export const hasReadyReward = ({ rewardStatus, reward }: SkinItemData): boolean =>
  rewardStatus === REWARD_READY && reward.length >= 2;

type Row = AppearanceRow | AppearanceSuitRow;

const compareConfigSort = (a: Row, b: Row): number => a.sort - b.sort || a.id - b.id;

function entryOf(
  { id, name, quality, unlock_tip }: Row,
  appearanceIds: number[],
  player: IPlayerPrefModel,
): SkinItemData {
  const isWorn =
    appearanceIds.length > 0 && appearanceIds.every((piece) => player.equipAppearanceWearIds.includes(piece));
  return { ...EMPTY_SKIN_ITEM, isEmpty: false, id, name, quality, unlockTip: unlock_tip, appearanceIds, isWorn };
}

export function buildPartList(rows: AppearanceRow[], player: IPlayerPrefModel): SkinItemData[] {
  const statuses = new Map(player.equipAppearanceList.map(({ base_id, reward_status }) => [base_id, reward_status]));
  return [...rows].sort(compareConfigSort).map((row) => ({
    ...entryOf(row, [row.id], player),
    isUnlocked: statuses.has(row.id),
    rewardStatus: statuses.get(row.id) ?? 0,
    reward: row.reward,
  }));
}

/** A suit is unlocked when the server says so, whichever of its pieces the player has. */
export function buildSuitList(rows: AppearanceSuitRow[], player: IPlayerPrefModel): SkinItemData[] {
  return [...rows].sort(compareConfigSort).map((row) => ({
    ...entryOf(row, row.appearance_ids, player),
    isSuit: true,
    isUnlocked: player.equipAppearanceSuitIds.includes(row.id),
  }));
}
