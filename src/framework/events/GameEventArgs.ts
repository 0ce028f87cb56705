import type * as pb from "#protocol";
import type { GameEvent } from "./GameEvent";

/** Reply to a request whose result is announced whether it succeeded or not; `errorCode` 0 is success. */
export interface RequestResult<Reply> {
  data: Reply;
  errorCode: number;
}

/**
 * What listeners get with each event; events not named here bring nothing.
 *
 * Player-state events are raised after the state has been stored, so a listener may read the state instead.
 */
export interface GameEventArgs {
  /** "local" and the skill that the player casts. */
  [GameEvent.OnPlayerOp]: [source: "local", operation: { type: "active_skill"; skillId: number }];
  [GameEvent.SwitchMap]: [stageId: number];
  [GameEvent.EnterScene]: [message: pb.s2c_enter_scene];
  [GameEvent.EnterSceneFailed]: [failure: { errorCode: number }];
  [GameEvent.BattleEnd]: [result: { win: boolean }];
  [GameEvent.StageExtraMonsterReady]: [offer: { monsterId: number }];

  [GameEvent.PlayerInfoUpdate]: [message: pb.s2c_player_info];

  [GameEvent.ItemUpdate]: [message: pb.s2c_item_update];
  [GameEvent.EquipUpdate]: [message: pb.s2c_equip_update];
  [GameEvent.WearOrTakeOffEquipResult]: [result: RequestResult<pb.s2c_wear_or_take_off_equip>];
  [GameEvent.OneKeyDecomposeEquipResult]: [result: RequestResult<pb.s2c_one_click_decompose_equip>];

  /** Whole seconds until the next automatic stage, 0 when none is pending. */
  [GameEvent.AutoBattleCountdownUpdate]: [seconds: number];

  [GameEvent.GemUpdate]: [message: pb.s2c_gem_update];
  [GameEvent.RelicsUpdate]: [message: pb.s2c_relics_update];
  [GameEvent.RelicsActivateResult]: [message: pb.s2c_activate_relics];

  [GameEvent.RuneInfoUpdate]: [message: pb.s2c_rune_info];
  [GameEvent.RuneUpdate]: [message: pb.s2c_rune_update];
  /** The stored slots, bond ids and attributes. */
  [GameEvent.RuneSlotUpdate]: [slots: pb.t_rune_slot[]];
  [GameEvent.RuneBondUpdate]: [bondIds: number[]];
  [GameEvent.RuneAttrListUpdate]: [attributes: pb.t_attr[]];
  [GameEvent.RuneWearOrTakeOffResult]: [result: RequestResult<pb.s2c_rune_wear_or_take_off>];
  [GameEvent.RuneComposeResult]: [result: RequestResult<pb.s2c_rune_compose>];
  [GameEvent.RuneDecomposeResult]: [result: RequestResult<pb.s2c_rune_decompose>];
  [GameEvent.RuneSlotStrengthenResult]: [result: RequestResult<pb.s2c_rune_slot_strengthen>];

  [GameEvent.DungeonListUpdate]: [dungeons: pb.t_dungeon[]];
  [GameEvent.DungeonUpdate]: [message: pb.s2c_dungeon_update];
  [GameEvent.DungeonEnterRequest]: [dungeon: { type: number; base_id: number }];
  [GameEvent.DungeonEnter]: [message: pb.s2c_dungeon_enter];
  [GameEvent.DungeonPassSuccess]: [message: pb.s2c_dungeon_pass_success];
  [GameEvent.DungeonPassFail]: [message: pb.s2c_dungeon_pass_fail];

  [GameEvent.ReconnectStateChange]: [
    state: { statusText: string; attempt: number; isRecovering: boolean; canRetry: boolean },
  ];

  [GameEvent.TalentListUpdate]: [message: pb.s2c_talent_info];
  [GameEvent.TalentUpdate]: [message: pb.s2c_talent_update];
  [GameEvent.TalentSkillListUpdate]: [message: pb.s2c_talent_skill_info];
  [GameEvent.FuncOpenListUpdate]: [message: pb.s2c_func_open_info | pb.s2c_func_open_update];
  /** The whole stored list, or the one counter that changed: read the player state instead. */
  [GameEvent.SysAdTimesUpdate]: [counters: pb.t_sys_ad_times[] | pb.t_sys_ad_times];
  /** Nothing when the platform has checked its entry: read the player state instead. */
  [GameEvent.SidebarUpdate]: [sidebar?: { click_status: number; reward_status: number }];

  [GameEvent.GemShopInfoUpdate]: [message: pb.s2c_gem_shop_info];
  [GameEvent.SevenDaySignInfoUpdate]: [message: pb.s2c_seven_day_sign_info];
  [GameEvent.SevenDaySignUpdate]: [update: pb.t_seven_day_sign];
  [GameEvent.BattlePassInfoUpdate]: [message: pb.s2c_battle_pass_info];
  [GameEvent.BattlePassRewardUpdate]: [update: pb.t_battle_pass_reward];
  /** {} after a free level, {`expDelta`} after a task's reward, {`lv`} after a change of level. */
  [GameEvent.BattlePassLvUpdate]: [change: { expDelta?: number; lv?: number }];
  [GameEvent.BattlePassTaskUpdate]: [tasks: pb.t_battle_pass_task[]];

  [GameEvent.AdBoxUpdate]: [adBox: pb.t_ad_box | null];
  [GameEvent.GuideTrigger]: [trigger: { group: number }];

  [GameEvent.MineRankInfoUpdate]: [message: pb.s2c_mine_rank_info];
  [GameEvent.MineRankUpdate]: [message: pb.s2c_mine_rank_update];
  [GameEvent.MineRankStatusUpdate]: [message: pb.s2c_mine_rank_status_update];

  [GameEvent.MailInfoUpdate]: [message: pb.s2c_player_mail_info];
  [GameEvent.MailUpdate]: [message: pb.s2c_player_mail_update];
  [GameEvent.MailRewardResult]: [message: pb.s2c_player_mail_reward];

  [GameEvent.PrivilegeUpdate]: [privileges: pb.t_privilege[]];
  [GameEvent.UseItemResult]: [result: { ret: number }, errorCode: number];

  [GameEvent.HotUpdateNewVersionFound]: [version: { bundleName: string; totalBytes: number; totalFiles: number }];
  [GameEvent.HotUpdateAlreadyUpToDate]: [version: { bundleName: string }];
  [GameEvent.HotUpdateProgress]: [progress: HotUpdateProgress];
  [GameEvent.HotUpdateBundleComplete]: [version: { bundleName: string }];
  [GameEvent.HotUpdateFailed]: [failure: { bundleName: string; state: number }];

  [GameEvent.LanguageChanged]: [language: string];

  [GameEvent.LuckyRouletteInfoUpdate]: [message: pb.s2c_lucky_roulette_info];
  [GameEvent.LuckyRouletteDrawUpdate]: [message: pb.s2c_lucky_roulette_draw];

  [GameEvent.WingListUpdate]: [wings: pb.t_wing[]];
  [GameEvent.WingUpdate]: [wings: pb.t_wing[]];

  [GameEvent.ArenaInfoUpdate]: [message: pb.s2c_arena_info];
  [GameEvent.ArenaRankInfoUpdate]: [message: pb.s2c_arena_rank_info];
  [GameEvent.ArenaPeakRankInfoUpdate]: [message: pb.s2c_arena_peak_rank_info];
  [GameEvent.ArenaRankUpdate]: [message: pb.s2c_arena_rank_update];
  [GameEvent.ArenaTimesUpdate]: [message: pb.s2c_arena_times_update];
  [GameEvent.ArenaChallengeRequest]: [request: { areaId: number; targetId: pb.Long }];
  [GameEvent.ArenaChallengePendingChange]: [change: { pending: boolean }];
  [GameEvent.ArenaChallenge]: [message: pb.s2c_arena_challenge];
  [GameEvent.ArenaChallengeFailed]: [failure: { errorCode: number }];
  [GameEvent.ArenaChallengeResult]: [message: pb.s2c_arena_challenge_result];
  [GameEvent.ArenaWatchAdTimes]: [message: pb.s2c_arena_watch_ad_times];

  /** Every received message that can be decoded. */
  OnProtoMessage: [messageId: number, message: object, errorCode: number];
  /** The ids that a badge now lights for. */
  RedDotRefresh: [types: readonly number[]];
  /** The camera was moved to the fixed centre line. */
  VIEWPORT_CHANGED: [];
}

export interface HotUpdateProgress {
  bundleName: string;
  state: number;
  totalBytes: number;
  downloadedBytes: number;
  totalFiles: number;
  sucFiles: number;
  failedFiles: number;
  downloadSpeed: number;
  remainTime: number;
  extractTotalBytes: number;
  extractDoneBytes: number;
}
