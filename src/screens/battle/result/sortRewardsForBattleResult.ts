import { compareKeys, getRewardKind, type Reward, RewardKind, TableReaderService } from "#data";
import { Context } from "#framework";

/** Resources first, then other goods, both as given; then runes and equipment, the best first. Gives a new list. */
export async function sortRewardsForBattleResult(rewards: readonly Reward[]): Promise<Reward[]> {
  const keyed = await Promise.all(rewards.map(async (reward) => ({ reward, keys: await sortKeysOf(reward) })));
  return keyed.sort((a, b) => compareKeys(a.keys, b.keys)).map(({ reward }) => reward);
}

async function sortKeysOf({ base_id = 0, quality = 0, lv = 0 }: Reward): Promise<number[]> {
  const kind = getRewardKind(base_id);
  if (kind === RewardKind.Resource) return [0];
  if (kind === RewardKind.Rune) return [2, -quality, -lv];
  if (kind !== RewardKind.Equip) return [1];
  const row = await Context.requireService(TableReaderService).readOne("base_equip", "id", base_id);
  return [3, -quality, row?.position ?? Number.POSITIVE_INFINITY, -lv];
}
