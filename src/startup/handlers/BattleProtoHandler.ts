/*
 * Takes the server's answers about stages, kills, dungeons and the arena to the parts of the game
 * that wait for them. Stage progress and dungeon lists go to the player object, kill rewards to
 * the drop spawner and the reward collector, and the rest goes out as events. Routes made with
 * succeeded name methods without an error code. The four made with replied also run for failed
 * answers, because something is waiting there and must be released whatever the outcome.
 */
import { BattleRewardCollector } from "#battle/driver";
import { DropItemSpawner } from "#battle/stage";
import { EventTrigger, GameEvent } from "#framework";
import {
  s2c_proto_id as s2c,
  type s2c_arena_challenge,
  type s2c_arena_challenge_result,
  type s2c_arena_info,
  type s2c_arena_peak_rank_info,
  type s2c_arena_rank_info,
  type s2c_arena_rank_update,
  type s2c_arena_times_update,
  type s2c_arena_watch_ad_times,
  type s2c_dungeon_enter,
  type s2c_dungeon_info,
  type s2c_dungeon_pass_fail,
  type s2c_dungeon_pass_success,
  type s2c_dungeon_update,
  type s2c_enter_scene,
  type s2c_kill_monster,
  type s2c_main_stage_info,
  type s2c_main_stage_reward,
  type s2c_pass_stage_id,
} from "#protocol";
import { ProtoHandlerBase, replied, succeeded } from "./ProtoHandlerBase";

/** The result of a duel that was not won. */
const LOST = 2;

/** Stages, kills, dungeons and the arena. */
export class BattleProtoHandler extends ProtoHandlerBase {
  protected readonly tag = "BattleProtoHandler";
  /**
   * The optional third argument is the text for the log when that reply fails. Routes made with
   * replied have none, as their methods write their own warning.
   */
  protected readonly routes = new Map([
    replied(s2c.s2c_enter_scene, this.onEnterSceneResp),
    replied(s2c.s2c_kill_monster, this.onKillMonsterResp),
    succeeded(s2c.s2c_main_stage_info, this.onMainStageInfoResp, "主线关卡数据返回失败, errorCode:"),
    succeeded(s2c.s2c_pass_stage_id, this.onPassStageIdResp, "通关副本返回失败, errorCode:"),
    succeeded(s2c.s2c_main_stage_reward, this.onMainStageRewardResp, "领取主线奖励返回失败, errorCode:"),
    succeeded(s2c.s2c_dungeon_info, this.onDungeonInfo, "获取副本玩法数据失败, errorCode:"),
    succeeded(s2c.s2c_dungeon_enter, this.onDungeonEnter, "进入副本失败, errorCode:"),
    succeeded(s2c.s2c_dungeon_pass_success, this.onDungeonPassSuccess, "成功通关副本返回失败, errorCode:"),
    succeeded(s2c.s2c_dungeon_pass_fail, this.onDungeonPassFail, "失败通关副本返回失败, errorCode:"),
    succeeded(s2c.s2c_dungeon_update, this.onDungeonUpdate),
    succeeded(s2c.s2c_arena_info, this.onArenaInfo, "Arena info failed, errorCode:"),
    succeeded(s2c.s2c_arena_rank_info, this.onArenaRankInfo, "Arena rank info failed, errorCode:"),
    replied(s2c.s2c_arena_challenge, this.onArenaChallenge),
    replied(s2c.s2c_arena_challenge_result, this.onArenaChallengeResult),
    succeeded(s2c.s2c_arena_watch_ad_times, this.onArenaWatchAdTimes, "Arena watch ad times failed, errorCode:"),
    succeeded(s2c.s2c_arena_rank_update, this.onArenaRankUpdate),
    succeeded(s2c.s2c_arena_times_update, this.onArenaTimesUpdate),
    succeeded(s2c.s2c_arena_peak_rank_info, this.onArenaPeakRankInfo, "Arena peak rank info failed, errorCode:"),
    succeeded(s2c.s2c_dungeon_ad_total_times, this.onDungeonAdTotalTimes),
  ]);

  onEnterSceneResp(body: s2c_enter_scene, errorCode: number): void {
    if (errorCode > 0) {
      this.warn("进入场景失败, errorCode:", errorCode);
      // Failure has its own event, so a listener to EnterScene can count on a body from a
      // successful reply. The return keeps the two events exclusive.
      EventTrigger.dispatch(GameEvent.EnterSceneFailed, { errorCode });
      return;
    }
    this.info("进入场景成功, main_stage_id:", body.main_stage_id, "obj_count:", body.obj_list?.length ?? 0);
    EventTrigger.dispatch(GameEvent.EnterScene, body);
  }

  /** Every answer belongs to the oldest kill that still waits for one, so a failed one takes its place too. */
  onKillMonsterResp({ list = [] }: s2c_kill_monster, errorCode: number): void {
    if (errorCode > 0) {
      this.warn("杀怪失败, errorCode:", errorCode);
      // Null marks a failed answer, which is different from the empty list of a kill that
      // succeeded but dropped nothing. Leaving out this call would shift every later answer to the
      // wrong kill.
      DropItemSpawner.consumeKillResponse(null);
      return;
    }
    this.info("杀怪返回成功, rewardCount:", list.length);
    // The answer is taken off the queue before anything is collected. The result tells whether it
    // still belongs to the running battle; a late answer from an earlier one uses up its place but
    // adds nothing to the collected rewards.
    const isOfThisBattle = DropItemSpawner.consumeKillResponse(list);
    if (isOfThisBattle) BattleRewardCollector.push(list);
  }

  onPassStageIdResp({ stage_id }: s2c_pass_stage_id): void {
    this.info("通关副本成功, 新关卡:", stage_id);
    // A missing id counts as stage 1. An id of 0 would be passed on as it is, since ?? replaces
    // only null and undefined.
    this.player?.updateStageId(stage_id ?? 1);
  }

  onMainStageInfoResp({ stage_id, reward_base_id }: s2c_main_stage_info): void {
    this.info("主线关卡数据, stage_id:", stage_id);
    this.player?.updateStageId(stage_id ?? 1);
    // A missing reward id becomes 0 here and in onMainStageRewardResp, so the player object gets a
    // number from both.
    this.player?.updateStageRewardId(reward_base_id ?? 0);
  }

  onMainStageRewardResp({ reward_base_id, list }: s2c_main_stage_reward): void {
    this.info("主线关卡奖励数据, reward_base_id:", reward_base_id);
    // The progress is stored before the popup opens, so it is up to date even when the list is
    // empty and no popup appears.
    this.player?.updateStageRewardId(reward_base_id ?? 0);
    this.openRewardsIfAny(list);
  }

  onDungeonInfo({ info }: s2c_dungeon_info): void {
    // Null and undefined both become an empty list, so a reply without info still reaches the
    // player object.
    this.player?.updateDungeonList(info ?? []);
  }

  onDungeonEnter(body: s2c_dungeon_enter): void {
    EventTrigger.dispatch(GameEvent.DungeonEnter, body);
  }

  onDungeonPassSuccess(body: s2c_dungeon_pass_success): void {
    EventTrigger.dispatch(GameEvent.DungeonPassSuccess, body);
  }

  onDungeonPassFail(body: s2c_dungeon_pass_fail): void {
    EventTrigger.dispatch(GameEvent.DungeonPassFail, body);
  }

  onDungeonUpdate(body: s2c_dungeon_update): void {
    // Hands over the whole body, unlike onDungeonInfo, which passes just the list.
    this.player?.updateDungeon(body);
  }

  /** The new number of attempts comes as a push; only a refusal has something to say, and its text is shown anyway. */
  onDungeonAdTotalTimes(): void {}

  onArenaInfo(body: s2c_arena_info): void {
    EventTrigger.dispatch(GameEvent.ArenaInfoUpdate, body);
  }

  onArenaRankInfo(body: s2c_arena_rank_info): void {
    EventTrigger.dispatch(GameEvent.ArenaRankInfoUpdate, body);
  }

  onArenaPeakRankInfo(body: s2c_arena_peak_rank_info): void {
    EventTrigger.dispatch(GameEvent.ArenaPeakRankInfoUpdate, body);
  }

  onArenaChallenge(body: s2c_arena_challenge, errorCode: number): void {
    if (errorCode > 0) {
      this.warn("Arena challenge failed, errorCode:", errorCode);
      // Whoever asked for the duel is told of the refusal by a separate event and can stop
      // waiting; the error text itself comes from ProtoHandlerMgr.dispatch after this method
      // returns.
      EventTrigger.dispatch(GameEvent.ArenaChallengeFailed, { errorCode });
      return;
    }
    EventTrigger.dispatch(GameEvent.ArenaChallenge, body);
  }

  /** The result screen is the only way out of a duel: one that the server refuses to settle ends as lost, without rewards. */
  onArenaChallengeResult(body: s2c_arena_challenge_result, errorCode: number): void {
    if (errorCode > 0) this.warn("Arena challenge result failed, errorCode:", errorCode);
    // With error code 0 the body goes out unchanged. With error code 7 the body is ignored and
    // listeners get { result: 2 }, which has no reward fields, so they must accept a result
    // without them.
    EventTrigger.dispatch(GameEvent.ArenaChallengeResult, errorCode > 0 ? { result: LOST } : body);
  }

  onArenaWatchAdTimes(body: s2c_arena_watch_ad_times): void {
    EventTrigger.dispatch(GameEvent.ArenaWatchAdTimes, body);
  }

  onArenaRankUpdate(body: s2c_arena_rank_update): void {
    EventTrigger.dispatch(GameEvent.ArenaRankUpdate, body);
  }

  onArenaTimesUpdate(body: s2c_arena_times_update): void {
    EventTrigger.dispatch(GameEvent.ArenaTimesUpdate, body);
  }
}
