import { RewardKind } from "../constants/RewardKind";
import type { TableName } from "../rows";

/** The columns that an icon reads; which of them a table has depends on the kind. */
export interface IconRow {
  icon?: string;
  name?: string;
  quality?: number;
  lv?: number;
}

/** What a caller knows of the single piece. */
interface Piece {
  lv?: number;
  equip?: { quality?: number; lv?: number } | null;
}

interface IconKind {
  table: TableName;
  /** Below "icon/" in the bundle "common". */
  folder: string;
  scale?: number;
  quality?(row: IconRow, piece: Piece): number | undefined;
  /** Kinds without a level show their count. */
  level?(row: IconRow, piece: Piece): number | undefined;
  alwaysNamed?: boolean;
}

const ofRow = (column: "quality" | "lv") => (row: IconRow) => row[column];

/** How each kind of thing becomes an icon. */
export const iconKinds: Record<RewardKind, IconKind> = {
  [RewardKind.Resource]: { table: "base_resource", folder: "res", quality: ofRow("quality") },
  [RewardKind.Item]: { table: "base_item", folder: "item", quality: ofRow("quality"), level: ofRow("lv") },
  [RewardKind.Equip]: {
    table: "base_equip",
    folder: "equip",
    quality: (_, { equip }) => equip?.quality,
    level: (_, { lv, equip }) => lv ?? equip?.lv,
  },
  [RewardKind.Gem]: {
    table: "base_gem",
    folder: "gem",
    quality: ofRow("quality"),
    alwaysNamed: true,
  },
  [RewardKind.Relics]: { table: "base_relics", folder: "relics", quality: ofRow("quality"), scale: 0.5 },
  [RewardKind.Appearance]: { table: "base_equip_appearance", folder: "equip", quality: ofRow("quality") },
  [RewardKind.AppearanceSuit]: { table: "base_equip_appearance_suit", folder: "equip", quality: ofRow("quality") },
  [RewardKind.Rune]: { table: "base_rune", folder: "rune", level: (row, { lv }) => lv ?? row.lv },
};
