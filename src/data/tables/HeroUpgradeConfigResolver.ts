import type { HeroLevelUpRow, HeroSacrificeUpRow } from "../rows";
import {
  type NumericLoopResult,
  readConstNumber,
  resolveNumericLoopId,
  warnAs,
  wholeNumber,
} from "./NumericLoopResolver";
import type { TableReaderService } from "./TableReaderService";

/** Table, row of `base_const` with the highest level, and row of `base_numeric_loop`. */
export const HERO_UPGRADE_RULES = {
  level: { table: "base_hero_lv_up", maxLvConstId: 8, loopId: 2 },
  sacrifice: { table: "base_hero_sacrifice_up", maxLvConstId: 9, loopId: 3 },
} as const;

export type HeroUpgradeKind = keyof typeof HERO_UPGRADE_RULES;

interface UpgradeRows {
  level: HeroLevelUpRow;
  sacrifice: HeroSacrificeUpRow;
}

export interface HeroUpgradeConfig<Row = HeroLevelUpRow | HeroSacrificeUpRow> {
  /** The next step, or null at the highest level and when there is no row. */
  config: Row | null;
  isMaxLevel: boolean;
  currentLv: number;
  targetLv: number;
  /** The `lv` of the row that was looked up. */
  effectiveLv: number;
  /** 0 when there is none. */
  maxLv: number;
  loop: NumericLoopResult | null;
}

/** The row that describes the hero's next step from this level; never fails. */
export async function resolveHeroUpgradeConfig<Kind extends HeroUpgradeKind>(
  table: TableReaderService,
  kind: Kind,
  level: number,
  tag: string,
): Promise<HeroUpgradeConfig<UpgradeRows[Kind]>> {
  const rules = HERO_UPGRADE_RULES[kind];
  const currentLv = Math.max(1, wholeNumber(level));
  const targetLv = currentLv + 1;
  const maxLv = await readConstNumber(table, rules.maxLvConstId, tag);
  if (maxLv > 0 && currentLv >= maxLv) {
    return { config: null, isMaxLevel: true, currentLv, targetLv, effectiveLv: currentLv, maxLv, loop: null };
  }
  // The loop counts by the level to reach, a row of its own by the level to leave.
  const loop = await resolveNumericLoopId(table, rules.loopId, targetLv, tag);
  const effectiveLv = loop?.mappedId ?? currentLv;
  let config: UpgradeRows[Kind] | null = null;
  try {
    config = (await table.readOne(rules.table, "lv", effectiveLv)) as UpgradeRows[Kind] | null;
  } catch (error) {
    warnAs(tag, `Failed to read ${rules.table} lv=${effectiveLv}`, error);
  }
  return { config, isMaxLevel: false, currentLv, targetLv, effectiveLv, maxLv, loop };
}
