/*
 * Turns server messages about the activities into an event, a reward popup or a change to the
 * player object. The routes map ties a message to its method, and the methods keep no state
 * between messages. The routes are all made with succeeded, so no method here takes an error code.
 * Three different messages end in the same BattlePassLvUpdate event with different payloads, so a
 * listener has to cope with each shape.
 */
import { EventTrigger, GameEvent } from "#framework";
import {
  s2c_proto_id as s2c,
  type s2c_ad_box_info,
  type s2c_ad_box_reward,
  type s2c_battle_pass_base_reward,
  type s2c_battle_pass_info,
  type s2c_battle_pass_lv_update,
  type s2c_battle_pass_reward_update,
  type s2c_battle_pass_task_reward,
  type s2c_battle_pass_task_update,
  type s2c_lucky_roulette_draw,
  type s2c_lucky_roulette_info,
  type s2c_seven_day_sign,
  type s2c_seven_day_sign_info,
  type s2c_seven_day_sign_update,
} from "#protocol";
import { ProtoHandlerBase, succeeded } from "./ProtoHandlerBase";

/** The seven-day sign-in, the season pass, the advert box and the roulette. A failed reply does nothing here. */
export class ActivityProtoHandler extends ProtoHandlerBase {
  protected readonly tag = "ActivityProtoHandler";
  /**
   * The methods sit on the prototype, so they already exist when this field is initialised. A
   * handler rewritten as an arrow-function field below this one would still be undefined here.
   */
  protected readonly routes = new Map([
    succeeded(s2c.s2c_seven_day_sign_info, this.onSevenDaySignInfo),
    succeeded(s2c.s2c_seven_day_sign, this.onSevenDaySign),
    succeeded(s2c.s2c_seven_day_ad_sign, this.onSevenDayAdSign),
    succeeded(s2c.s2c_seven_day_sign_update, this.onSevenDaySignUpdate),
    succeeded(s2c.s2c_battle_pass_info, this.onBattlePassInfo),
    succeeded(s2c.s2c_battle_pass_free_lv_up, this.onBattlePassFreeLvUp),
    succeeded(s2c.s2c_battle_pass_base_reward, this.onBattlePassBaseReward),
    succeeded(s2c.s2c_battle_pass_more_reward, this.onBattlePassMoreReward),
    succeeded(s2c.s2c_battle_pass_reward_update, this.onBattlePassRewardUpdate),
    succeeded(s2c.s2c_battle_pass_task_update, this.onBattlePassTaskUpdate),
    succeeded(s2c.s2c_battle_pass_task_reward, this.onBattlePassTaskReward),
    succeeded(s2c.s2c_battle_pass_lv_update, this.onBattlePassLvUpdate),
    succeeded(s2c.s2c_ad_box_info, this.onAdBoxInfo),
    succeeded(s2c.s2c_ad_box_reward, this.onAdBoxReward),
    succeeded(s2c.s2c_ad_box_update, this.onAdBoxUpdate),
    succeeded(s2c.s2c_lucky_roulette_info, this.onLuckyRouletteInfo),
    succeeded(s2c.s2c_lucky_roulette_draw, this.onLuckyRouletteDraw),
  ]);

  onSevenDaySignInfo(body: s2c_seven_day_sign_info): void {
    EventTrigger.dispatch(GameEvent.SevenDaySignInfoUpdate, body);
  }

  onSevenDaySign({ reward_list }: s2c_seven_day_sign): void {
    this.openRewardsIfAny(reward_list);
  }

  /**
   * Has the same body type as the plain sign-in, although it answers a different message.
   */
  onSevenDayAdSign({ reward_list }: s2c_seven_day_sign): void {
    this.openRewardsIfAny(reward_list);
  }

  onSevenDaySignUpdate({ update }: s2c_seven_day_sign_update): void {
    // A push without its update object is dropped, so listeners can read the payload without a
    // check.
    if (update) EventTrigger.dispatch(GameEvent.SevenDaySignUpdate, update);
  }

  onBattlePassInfo(body: s2c_battle_pass_info): void {
    EventTrigger.dispatch(GameEvent.BattlePassInfoUpdate, body);
  }

  onBattlePassFreeLvUp(): void {
    // The reply is not read, so the payload names neither level nor experience; listeners learn
    // only that something changed.
    EventTrigger.dispatch(GameEvent.BattlePassLvUpdate, {});
  }

  onBattlePassBaseReward({ reward_list }: s2c_battle_pass_base_reward): void {
    this.openRewardsIfAny(reward_list);
  }

  onBattlePassMoreReward({ reward_list }: s2c_battle_pass_base_reward): void {
    this.openRewardsIfAny(reward_list);
  }

  onBattlePassRewardUpdate({ update }: s2c_battle_pass_reward_update): void {
    if (update) EventTrigger.dispatch(GameEvent.BattlePassRewardUpdate, update);
  }

  onBattlePassTaskUpdate({ update }: s2c_battle_pass_task_update): void {
    // An empty list counts as no change and raises no event.
    if (update?.length) EventTrigger.dispatch(GameEvent.BattlePassTaskUpdate, update);
  }

  onBattlePassTaskReward({ exp }: s2c_battle_pass_task_reward): void {
    // Here the payload is a gain, not a level: a reply with exp 50 gives { expDelta: 50 }, while
    // onBattlePassLvUpdate sends the level itself as lv.
    EventTrigger.dispatch(GameEvent.BattlePassLvUpdate, { expDelta: exp });
  }

  onBattlePassLvUpdate({ lv }: s2c_battle_pass_lv_update): void {
    EventTrigger.dispatch(GameEvent.BattlePassLvUpdate, { lv });
  }

  onAdBoxInfo({ ad_box }: s2c_ad_box_info): void {
    this.player?.updateAdBox(ad_box);
  }

  onAdBoxReward({ reward_list }: s2c_ad_box_reward): void {
    this.openRewardsIfAny(reward_list);
  }

  onAdBoxUpdate({ ad_box }: s2c_ad_box_info): void {
    // Goes through the same call as onAdBoxInfo, so the first load and later pushes are treated
    // alike. Without a player object the data is dropped.
    this.player?.updateAdBox(ad_box);
  }

  onLuckyRouletteInfo(body: s2c_lucky_roulette_info): void {
    EventTrigger.dispatch(GameEvent.LuckyRouletteInfoUpdate, body);
  }

  onLuckyRouletteDraw(body: s2c_lucky_roulette_draw): void {
    EventTrigger.dispatch(GameEvent.LuckyRouletteDrawUpdate, body);
  }
}
