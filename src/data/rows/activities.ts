import type { RewardPair, Span } from "./shared";

/** `base_ad_box_reward` */
export interface AdBoxRewardRow {
  id: number;
  reward: RewardPair[];
}

/** `base_battle_pass`: a level of the season pass. */
export interface BattlePassRow {
  id: number;
  lv: number;
  period: number;
  /** To the next level; 0 on the last. */
  lv_up_exp: number;
  /** Adverts watched in all that open the luxury reward. */
  ad_times_limit: number;
  desc?: string;
  reward: RewardPair[];
  more_reward: RewardPair[];
}

/** `base_battle_pass_task` */
export interface BattlePassTaskRow {
  id: number;
  /** 1 daily, 2 weekly. */
  task_type: number;
  type: number;
  /** The last element is the target. */
  args: number[];
  exp: number;
  desc: string;
}

/** `base_seven_day_sign` */
export interface SevenDaySignRow {
  id: number;
  day: number;
  reward: RewardPair[];
  sign_phase: number;
  ad_reward: RewardPair[];
}

/** `base_sys_ad_times`: a daily advert counter. */
export interface SysAdTimesRow {
  id: number;
  times: number;
  bg?: string;
  reward?: RewardPair[];
}

/** `base_welfare`: a gift. */
export interface WelfareRow {
  id: number;
  reward?: RewardPair[];
}

/** `base_privilege`: a lasting right. */
export interface PrivilegeRow {
  id: number;
  name: string;
}

/** `base_mine_rank_reward`: a rank band of the personal leaderboards. */
export interface MineRankRewardRow {
  id: number;
  /** 1 stage board, 2 power board. */
  type: number;
  rank: Span;
  reward: RewardPair[];
}

/** `base_mail`: a template; "{1}" stands for what is filled in. */
export interface MailRow {
  id: number;
  title: string;
  content: string;
}
