/*
 * Keeps the drops of one battle in two module-level stores, one for stacks and one for equipment.
 * `push` filters and files the rows, `snapshot` returns them sorted, and `drain` also empties the
 * stores. `Battle` resets them when it is created and drains them for the result screen.
 */
import { getRewardKind, RewardKind } from "#data";
import type { t_reward } from "#protocol";

type RewardRow = t_reward & { base_id: number; num: number };

const stacks = new Map<string, RewardRow>();
const equips: RewardRow[] = [];

/** Adds up the drops of the current battle: the server grants them kill by kill and never repeats them. */
export class BattleRewardCollector {
  static reset(): void {
    stacks.clear();
    equips.length = 0;
  }

  static push(list: readonly t_reward[] = []): void {
    for (const { base_id, num = 0, quality, lv } of list) {
      // A missing number becomes 0 and is skipped; NaN or Infinity would spoil a stack's sum for
      // good.
      if (!base_id || !Number.isFinite(num) || num <= 0) continue;
      const kind = getRewardKind(base_id);
      if (kind === RewardKind.Equip) equips.push({ base_id, num, quality, lv });
      else if (kind === RewardKind.Rune) addToStack({ base_id, num, quality, lv });
      else addToStack({ base_id, num, quality });
    }
  }

  /** Resources, then the other stacks, then equipment in order of arrival. The rows are copies. */
  static snapshot(): t_reward[] {
    const rank = (row: RewardRow) => (getRewardKind(row.base_id) === RewardKind.Resource ? 0 : 1);
    const sorted = [...stacks.values()].sort((a, b) => rank(a) - rank(b) || compareStackableReward(a, b));
    return [...sorted, ...equips].map((row) => ({ ...row }));
  }

  static drain(): t_reward[] {
    const rows = BattleRewardCollector.snapshot();
    BattleRewardCollector.reset();
    return rows;
  }
}

/**
 * The first row becomes the stack and is changed in place later, so `push` must pass a new object,
 * not the caller's row.
 */
function addToStack(row: RewardRow): void {
  const key = getStackKey(row.base_id, row.quality, row.lv);
  const stack = stacks.get(key);
  if (stack) stack.num += row.num;
  else stacks.set(key, row);
}

function getStackKey(baseId: number, quality = 0, lv = 0): string {
  return `${baseId}|${quality}|${lv}`;
}

/**
 * Runes that differ only in level compare as equal, and the stable sort leaves them in order of
 * arrival.
 */
function compareStackableReward(a: RewardRow, b: RewardRow): number {
  return a.base_id - b.base_id || (a.quality ?? 0) - (b.quality ?? 0);
}
