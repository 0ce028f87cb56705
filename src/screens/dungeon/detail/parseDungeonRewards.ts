import type { SlotReward } from "#screens/rewards/RewardSlot";

/** The `reward` of a dungeon: pairs, objects with `base_id` and `num`, or objects from id to amount; one or a list. */
export function parseDungeonRewards(reward: unknown): SlotReward[] {
  return (Array.isArray(reward) ? reward : [reward])
    .flatMap(pairsIn)
    .map(([id, amount]) => ({ id: Number(id), amount: Number(amount ?? 1) }))
    .filter(({ id }) => id > 0);
}

function pairsIn(entry: unknown): unknown[][] {
  if (Array.isArray(entry)) return [entry];
  if (typeof entry !== "object" || entry === null) return [];
  const { base_id, baseId, num } = entry as Record<string, unknown>;
  const id = base_id ?? baseId;
  return Number(id) > 0 ? [[id, num]] : Object.entries(entry);
}
