/** The keys of the text tables, by the part of the interface that shows them. */
export const LocalizationKeys = {
  CommonConfirm: "common_confirm",
  CommonCancel: "common_cancel",
  CommonClose: "common_close",
  CommonLoading: "common_loading",
  CommonLoadFail: "common_load_fail",
  CommonNetworkError: "common_network_error",
  CommonRetry: "common_retry",

  LoginTitle: "login_title",
  LoginEnterGame: "login_enter_game",
  LoginCreateRole: "login_create_role",

  AdDailyRemainTimes: "ad_daily_remain_times",
  AdJumpTip: "ad_jump_tip",

  EquipWeapon: "equip_weapon",
  EquipHelmet: "equip_helmet",
  EquipClothes: "equip_clothes",
  EquipRing: "equip_ring",
  EquipPants: "equip_pants",
  EquipShoes: "equip_shoes",
  EquipUnknownPos: "equip_unknown_pos",

  BattleVictory: "battle_victory",
  BattleDefeat: "battle_defeat",

  DungeonMysticLand: "dungeon_mystic_land",
} as const;
