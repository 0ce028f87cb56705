/** The `base_id` of a red point as the server sends it. Brackets give the `args` of those that form a family. */
export enum RedPointId {
  Dungeon = 1,
  /** [dungeon type] */
  DungeonType = 2,
  LevelUp = 4,
  Sacrifice = 5,
  Gem = 6,
  GemMerge = 7,
  GemMergeAll = 8,
  GemInlay = 10,
  /** [part] */
  GemPart = 11,
  /** [part, socket] */
  GemSocket = 12,
  ShopDraw3 = 13,
  ShopDraw10 = 14,
  Shop = 15,
  Talent = 16,
  Relics = 17,
  SevenDaySign = 18,
  BattlePass = 20,
  BattlePassReward = 21,
  BattlePassDailyTask = 23,
  BattlePassWeeklyTask = 24,
  Bag = 26,
  StageReward = 27,
  /** [leaderboard type] */
  RankReward = 28,
  Appearance = 29,
  /** [position] */
  AppearancePosition = 30,
  /** [welfare id] */
  Welfare = 31,
  LuckyRoulette = 32,
  Mail = 33,
  Wing = 34,
  /** [wing type] */
  WingType = 35,
  Arena = 36,
  Rune = 37,
  RuneWear = 38,
  /** [slot] */
  RuneWearSlot = 39,
  RuneStrengthen = 40,
  /** [slot] */
  RuneStrengthenSlot = 41,
}
