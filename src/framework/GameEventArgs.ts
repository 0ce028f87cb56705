import type { GameEvent } from "./GameEvent";

/**
 * A server message, or stored player state taken from one. Their types stand in layers above this one, so raiser
 * and listener name them.
 */
// biome-ignore lint/suspicious/noExplicitAny: see above
export type MessageRecord = any;

/** Reply to a request whose result is announced whether it succeeded or not; `errorCode` 0 is success. */
export interface RequestResult {
  data: MessageRecord;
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
  [GameEvent.EnterScene]: [message: MessageRecord];
  [GameEvent.EnterSceneFailed]: [failure: { errorCode: number }];
  [GameEvent.BattleEnd]: [result: { win: boolean }];
  [GameEvent.StageExtraMonsterReady]: [offer: { monsterId: number }];

  [GameEvent.PlayerInfoUpdate]: [message: MessageRecord];

  [GameEvent.ItemUpdate]: [message: MessageRecord];
  [GameEvent.EquipUpdate]: [message: MessageRecord];
  [GameEvent.WearOrTakeOffEquipResult]: [result: RequestResult];
  [GameEvent.OneKeyDecomposeEquipResult]: [result: RequestResult];

  /** Whole seconds until the next automatic stage, 0 when none is pending. */
  [GameEvent.AutoBattleCountdownUpdate]: [seconds: number];

  [GameEvent.GemUpdate]: [message: MessageRecord];
  [GameEvent.RelicsUpdate]: [message: MessageRecord];
  [GameEvent.RelicsActivateResult]: [message: MessageRecord];

  [GameEvent.RuneInfoUpdate]: [message: MessageRecord];
  [GameEvent.RuneUpdate]: [message: MessageRecord];
  /** The stored slots, bond ids and attributes. */
  [GameEvent.RuneSlotUpdate]: [slots: MessageRecord[]];
  [GameEvent.RuneBondUpdate]: [bondIds: number[]];
  [GameEvent.RuneAttrListUpdate]: [attributes: MessageRecord[]];
  [GameEvent.RuneWearOrTakeOffResult]: [result: RequestResult];
  [GameEvent.RuneComposeResult]: [result: RequestResult];
  [GameEvent.RuneDecomposeResult]: [result: RequestResult];
  [GameEvent.RuneSlotStrengthenResult]: [result: RequestResult];

  [GameEvent.DungeonListUpdate]: [dungeons: MessageRecord[]];
  [GameEvent.DungeonUpdate]: [message: MessageRecord];
  [GameEvent.DungeonEnterRequest]: [dungeon: { type: number; base_id: number }];
  [GameEvent.DungeonEnter]: [message: MessageRecord];
  [GameEvent.DungeonPassSuccess]: [message: MessageRecord];
  [GameEvent.DungeonPassFail]: [message: MessageRecord];

  [GameEvent.ReconnectStateChange]: [
    state: { statusText: string; attempt: number; isRecovering: boolean; canRetry: boolean },
  ];

  [GameEvent.TalentListUpdate]: [message: MessageRecord];
  [GameEvent.TalentUpdate]: [message: MessageRecord];
  [GameEvent.TalentSkillListUpdate]: [message: MessageRecord];
  [GameEvent.FuncOpenListUpdate]: [message: MessageRecord];
  /** The whole stored list, or the one counter that changed: read the player state instead. */
  [GameEvent.SysAdTimesUpdate]: [counters: MessageRecord];
  /** Nothing when the platform has checked its entry: read the player state instead. */
  [GameEvent.SidebarUpdate]: [sidebar?: { click_status: number; reward_status: number }];

  [GameEvent.GemShopInfoUpdate]: [message: MessageRecord];
  [GameEvent.SevenDaySignInfoUpdate]: [message: MessageRecord];
  [GameEvent.SevenDaySignUpdate]: [update: MessageRecord];
  [GameEvent.BattlePassInfoUpdate]: [message: MessageRecord];
  [GameEvent.BattlePassRewardUpdate]: [update: MessageRecord];
  /** {} after a free level, {`expDelta`} after a task's reward, {`lv`} after a change of level. */
  [GameEvent.BattlePassLvUpdate]: [change: { expDelta?: number; lv?: number }];
  [GameEvent.BattlePassTaskUpdate]: [tasks: MessageRecord[]];

  [GameEvent.AdBoxUpdate]: [adBox: MessageRecord];
  [GameEvent.GuideTrigger]: [trigger: { group: number }];

  [GameEvent.MineRankInfoUpdate]: [message: MessageRecord];
  [GameEvent.MineRankUpdate]: [message: MessageRecord];
  [GameEvent.MineRankStatusUpdate]: [message: MessageRecord];

  [GameEvent.MailInfoUpdate]: [message: MessageRecord];
  [GameEvent.MailUpdate]: [message: MessageRecord];
  [GameEvent.MailRewardResult]: [message: MessageRecord];

  [GameEvent.PrivilegeUpdate]: [privileges: MessageRecord[]];
  [GameEvent.UseItemResult]: [result: { ret: number }, errorCode: number];

  [GameEvent.HotUpdateNewVersionFound]: [version: { bundleName: string; totalBytes: number; totalFiles: number }];
  [GameEvent.HotUpdateAlreadyUpToDate]: [version: { bundleName: string }];
  [GameEvent.HotUpdateProgress]: [progress: HotUpdateProgress];
  [GameEvent.HotUpdateBundleComplete]: [version: { bundleName: string }];
  [GameEvent.HotUpdateFailed]: [failure: { bundleName: string; state: number }];

  [GameEvent.LanguageChanged]: [language: string];

  [GameEvent.LuckyRouletteInfoUpdate]: [message: MessageRecord];
  [GameEvent.LuckyRouletteDrawUpdate]: [message: MessageRecord];

  [GameEvent.WingListUpdate]: [wings: MessageRecord[]];
  [GameEvent.WingUpdate]: [wings: MessageRecord[]];

  [GameEvent.ArenaInfoUpdate]: [message: MessageRecord];
  [GameEvent.ArenaRankInfoUpdate]: [message: MessageRecord];
  [GameEvent.ArenaPeakRankInfoUpdate]: [message: MessageRecord];
  [GameEvent.ArenaRankUpdate]: [message: MessageRecord];
  [GameEvent.ArenaTimesUpdate]: [message: MessageRecord];
  [GameEvent.ArenaChallengeRequest]: [request: { areaId: number; targetId: MessageRecord }];
  [GameEvent.ArenaChallengePendingChange]: [change: { pending: boolean }];
  [GameEvent.ArenaChallenge]: [message: MessageRecord];
  [GameEvent.ArenaChallengeFailed]: [failure: { errorCode: number }];
  [GameEvent.ArenaChallengeResult]: [message: MessageRecord];
  [GameEvent.ArenaWatchAdTimes]: [message: MessageRecord];

  /** Every received message that can be decoded. */
  OnProtoMessage: [messageId: number, message: MessageRecord, errorCode: number];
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
