/** The features that open with progress: rows of `base_func_open`. */
export enum FuncOpenId {
  /** Always open. */
  Default = 0,
  Talent = 1,
  Gem = 2,
  Shop = 3,
  Relics = 4,
  Dungeon = 5,
  SevenDaySign = 6,
  AdBox = 7,
  BattlePass = 8,
  PersonalRank = 9,
  Skin = 10,
  LuckyRoulette = 11,
  DayGift = 12,
  Mail = 13,
  Wing = 14,
  Arena = 15,
  Rune = 16,
  FirstAd = 17,
}

/** How the entry of a closed feature looks. */
export enum FuncOpenStatus {
  Hide = 0,
  Grey = 1,
  /** As if it were open. */
  None = 2,
}
