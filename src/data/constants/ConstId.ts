/** Rows of `base_const`. */
export enum ConstId {
  NameLength = 1,
  FirstKillRewards = 2,
  EquipBagSize = 3,
  LeaderboardRobots = 4,
  DungeonAttempts = 5,
  RatingStage = 6,
  MaxStage = 7,
  MaxLevel = 8,
  MaxSacrificeLevel = 9,
  EquipLevelsPerStage = 10,
  /**
   * The ids skip 11, so the explicit numbers must stay.
   */
  EquipGrowthByPosition = 12,
  StageLoopStart = 13,
}
