/** The kinds of adverts whose daily number the server counts: rows of `base_sys_ad_times`. */
export enum SysAdTimesId {
  BattlePassFreeLvUp = 1,
  AdBox = 2,
  GemShopAdTenDraw = 3,
  AdResourceDiamond = 4,
  AdResourceTalentPoint = 5,
  TalentAdReset = 6,
  PlayerLvUpMoreAttr = 7,
  PlayerSacrificeMoreAttr = 8,
  Dungeon1ADAddTime = 9,
  AdItem110003 = 11,
  ArenaAdAddTime = 12,
  Dungeon2ADAddTime = 14,
}
