import type { GameNode } from "#engine";
import type { t_gem, t_gem_inlay } from "#protocol";
import { cellsAt, nodeAt, textAt } from "#test/lobby";

export const red = (lv: number): number => 300000 + lv;
export const green = (lv: number): number => 300030 + lv;

export const stacks = (...pairs: [gem: number, num: number][]): t_gem[] =>
  pairs.map(([base_id, num]) => ({ base_id, num }));

/** The unlocked sockets of a part, from the first on; 0 is an empty one. */
export const sockets = (pos_type: number, ...gems: number[]): t_gem_inlay[] =>
  gems.map((base_id, at) => ({ pos_type, index: at + 1, base_id, unlock: 1 }));

/** Such as "3级红宝石 5", or "3级红宝石 worn". */
export function describeCell(cell: GameNode): string {
  const icon = nodeAt(cell, "icon/commonItem");
  return `${textAt(icon, "namelb")} ${nodeAt(icon, "isEquip").active ? "worn" : textAt(icon, "lb")}`;
}

export const bagOf = (screen: GameNode): string[] => cellsAt(screen, "bagList").map(describeCell);
