/** What a reward id names. */
export enum RewardKind {
  Resource = 1,
  Item = 2,
  Equip = 3,
  Gem = 4,
  Relics = 5,
  Appearance = 6,
  AppearanceSuit = 7,
  Rune = 8,
}

const KINDS_BY_HUNDRED_THOUSANDS = [
  RewardKind.Resource,
  RewardKind.Item,
  RewardKind.Equip,
  RewardKind.Gem,
  RewardKind.Relics,
  RewardKind.Appearance,
  RewardKind.AppearanceSuit,
];

/** The kind by the range of the id. What isn't a positive number counts as an item. */
export function getRewardKind(baseId: number): RewardKind {
  if (!Number.isFinite(baseId) || baseId <= 0) return RewardKind.Item;
  return KINDS_BY_HUNDRED_THOUSANDS[Math.floor(baseId / 100000)] ?? RewardKind.Rune;
}
