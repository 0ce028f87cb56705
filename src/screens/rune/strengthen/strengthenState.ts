import type { RuneSlotStrengthenRow } from "#data";
import { player } from "../shared/runeState";

export const MAX_LEVEL_TEXT = "已满级";

export interface RuneStrengthenCostRow {
  itemId: number;
  have: number;
  cost: number;
  isEnough: boolean;
}

/** What the page says about the next attempt on a slot. */
export interface StrengthenState {
  /** Empty at the highest level. */
  costRows: RuneStrengthenCostRow[];
  isMaxLevel: boolean;
  lvText: string;
  upTipText: string;
  rateText: string;
}

type Level = Pick<RuneSlotStrengthenRow, "lv" | "rate" | "cli_prob"> & { deduct_reward: unknown };

/**
 * A level without a row of its own counts as the highest.
 * @param levels the rows of one slot, in ascending order of `lv`
 */
export function resolveStrengthenState(levels: readonly Level[], lv: number): StrengthenState {
  const current = levels.find((row) => row.lv === lv);
  const boost = (current ?? levels.findLast((row) => row.lv < lv))?.rate ?? 0;
  const lvText = `Lv.${lv}`;
  const boostText = `孔位基础属性增幅：${formatPercent(boost)}%`;
  if (!current || isMaxStrengthenCfg(current)) {
    return { costRows: [], isMaxLevel: true, lvText, upTipText: boostText, rateText: `成功率：${MAX_LEVEL_TEXT}` };
  }
  const nextBoost = levels.find((row) => row.lv > lv)?.rate ?? boost;
  return {
    costRows: buildCostRows(current.deduct_reward),
    isMaxLevel: false,
    lvText,
    upTipText: `${boostText}->${formatPercent(nextBoost)}%`,
    rateText: `成功率：${formatPercent(current.cli_prob)}%`,
  };
}

/** -1, "-1" and [-1] all mark the end. */
const isMaxStrengthenCfg = ({ deduct_reward }: Level): boolean => Number(deduct_reward) === -1;

/** Turns hundredths of a per cent into per cent. */
const formatPercent = (value = 0): number => Math.round(Math.max(0, value)) / 100;

/** The price is one pair of item and count, or a list of such pairs. */
function normalizeDeductReward(price: unknown): number[][] {
  if (!Array.isArray(price)) return [];
  return typeof price[0] === "number" ? [price] : price.filter(Array.isArray);
}

function buildCostRows(price: unknown): RuneStrengthenCostRow[] {
  return normalizeDeductReward(price)
    .filter(([itemId, cost]) => itemId > 0 && cost > 0)
    .map(([itemId, cost]) => {
      const have = player().getItemAmount(itemId);
      return { itemId, have, cost, isEnough: have >= cost };
    });
}
