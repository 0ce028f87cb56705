/*
 * Makes the table rows for advert rewards, the battle pass, sign-in, welfare, privileges and
 * mails. Regular tables are computed from a level or a day, and irregular ones are written out.
 * Rewards are pairs of an id and an amount. Several row ids are calculated from a period or phase
 * and a position, so changing a length also moves the ids after it.
 */
import type {
  AdBoxRewardRow,
  BattlePassRow,
  BattlePassTaskRow,
  MailRow,
  PrivilegeRow,
  RewardPair,
  SevenDaySignRow,
  SysAdTimesRow,
  WelfareRow,
} from "#data/rows";
import { numbers } from "./curve";
import { gemId } from "./gems";

export const adBoxRewards = (): AdBoxRewardRow[] =>
  numbers(1, 24).map((id) => {
    // Two neighbouring ids share a level. Id 7 has level 4, and its third reward is 100000 + 15 ×
    // 1 + 4 = 100019.
    const level = Math.ceil(id / 2);
    return {
      id,
      reward: [
        [2, 399],
        [5, 1],
        [100000 + 15 * (id % 6) + level, 1],
        ...numbers(1, 5).map((kind): RewardPair => [gemId(kind, level), 1]),
      ],
    };
  });

/**
 * Also the distance between the ids of the two periods. Thirty levels need six tiers in
 * `PASS_ADVERTS`; with more levels the lookup there would give undefined.
 */
const PASS_LEVELS = 30;
/** Adverts that open the luxury track, by tiers of five levels. */
const PASS_ADVERTS = [
  [5, 10, 20, 30, 45, 60],
  [0, 10, 20, 30, 45, 60],
];

/**
 * Periods and levels count from 1, so level 7 of period 2 has id 37. The description is added only
 * where a tier begins and needs adverts: level 1 has it in period 1 but not in period 2, where the
 * number is 0.
 */
const passLevel = (period: number, lv: number): BattlePassRow => {
  const adverts = PASS_ADVERTS[period - 1][Math.floor((lv - 1) / 5)];
  const diamonds = 300 + 10 * (lv - 1);
  // Every fifth level adds a gem. Level 5 asks for `gemId(1, 2)`; at level 30 the remainder is 0,
  // which `|| 6` turns into 6, giving `gemId(6, 4)`.
  const gem: RewardPair[] = lv % 5 === 0 ? [[gemId((lv / 5) % 6 || 6, 1 + Math.ceil(lv / 10)), 1]] : [];
  return {
    id: PASS_LEVELS * (period - 1) + lv,
    lv,
    period,
    lv_up_exp: lv < PASS_LEVELS ? 100 : 0,
    ad_times_limit: adverts,
    ...(lv % 5 === 1 && adverts > 0 && { desc: `累计观看${adverts}个广告解锁` }),
    reward: [[2, diamonds], ...gem],
    more_reward: [[2, 2 * diamonds], ...gem.map(([id, amount]): RewardPair => [id, 2 * amount])],
  };
};

export const battlePassLevels = (): BattlePassRow[] =>
  [1, 2].flatMap((period) => numbers(1, PASS_LEVELS).map((lv) => passLevel(period, lv)));

const DAILY = 1;

const passTask = (id: number, type: number, target: number, what: string): BattlePassTaskRow => {
  // The leading digit of the five-digit id decides the kind and with it the experience: 10003
  // gives 1 and earns 20, 20001 gives 2 and earns 100.
  const task_type = Math.floor(id / 10000);
  return { id, task_type, type, args: [type, target], exp: task_type === DAILY ? 20 : 100, desc: what };
};

/**
 * The target stands both as a number and inside the text, so the two have to be changed together.
 */
export const battlePassTasks = (): BattlePassTaskRow[] => [
  passTask(10001, 1, 3, "挑战3次副本"),
  passTask(10002, 2, 5, "挑战5次关卡"),
  passTask(10003, 3, 3, "观看3次广告"),
  passTask(10004, 4, 1, "完成1次签到"),
  passTask(10005, 5, 3, "抽取3次宝石"),
  passTask(10006, 7, 5, "角色升级5次"),
  passTask(10007, 8, 3, "角色献祭3次"),
  passTask(10008, 9, 100, "击杀100个怪物"),
  passTask(20001, 3, 12, "观看12次广告"),
  passTask(20002, 1, 15, "挑战15次副本"),
  passTask(20003, 2, 30, "挑战30次关卡"),
  passTask(20004, 5, 30, "抽取30次宝石"),
  passTask(20005, 7, 50, "角色升级50次"),
  passTask(20006, 8, 20, "角色献祭20次"),
  passTask(20007, 9, 1000, "击杀1000个怪物"),
];

/**
 * The position is the day, and there must be seven entries, because the ids below count in sevens.
 */
const SIGN_DAYS: { reward: RewardPair[]; ad_reward: RewardPair[] }[] = [
  { reward: [[2, 600]], ad_reward: [[2, 1800]] },
  {
    reward: [
      [5, 1],
      [300128, 1],
    ],
    ad_reward: [
      [5, 3],
      [300128, 3],
    ],
  },
  {
    reward: [
      [2, 1200],
      [5, 2],
    ],
    ad_reward: [
      [2, 3600],
      [5, 6],
    ],
  },
  {
    reward: [
      [100006, 1],
      [300037, 1],
    ],
    ad_reward: [
      [100021, 1],
      [100036, 1],
      [300037, 3],
    ],
  },
  {
    reward: [
      [2, 1200],
      [5, 3],
    ],
    ad_reward: [
      [2, 3600],
      [5, 9],
    ],
  },
  {
    reward: [
      [100036, 1],
      [300069, 1],
    ],
    ad_reward: [
      [100051, 1],
      [100066, 1],
      [300069, 3],
    ],
  },
  {
    reward: [
      [300041, 1],
      [300161, 1],
      [100050, 1],
      [100005, 1],
    ],
    ad_reward: [
      [300041, 3],
      [300161, 3],
      [100080, 1],
      [100020, 1],
      [100035, 1],
      [100050, 1],
      [100065, 1],
    ],
  },
];

/**
 * Both phases hold the same reward arrays, not copies, so changing one row's reward in place would
 * change the other's too. Day 7 of phase 2 gets id 7 + 6 + 1 = 14.
 */
export const sevenDaySigns = (): SevenDaySignRow[] =>
  [1, 2].flatMap((sign_phase) =>
    SIGN_DAYS.map(({ reward, ad_reward }, index) => ({
      id: 7 * (sign_phase - 1) + index + 1,
      day: index + 1,
      reward,
      sign_phase,
      ad_reward,
    })),
  );

export const sysAdTimes = (): SysAdTimesRow[] => [
  { id: 1, times: 5 },
  { id: 2, times: 15 },
  { id: 3, times: 10 },
  { id: 4, times: 10, bg: "img_zuanshibeijing", reward: [[2, 888]] },
  { id: 5, times: 10, bg: "img_tianfudianbeijing", reward: [[5, 1]] },
  { id: 6, times: 9999 },
  { id: 7, times: 30 },
  { id: 8, times: 30 },
  { id: 9, times: 3 },
  { id: 10, times: 9999 },
  { id: 11, times: 10, bg: "img_choujiangbeijing", reward: [[110003, 1]] },
  { id: 12, times: 5 },
  { id: 13, times: 9999 },
  { id: 14, times: 5 },
];

/**
 * The first row has no reward at all, so readers must cope with the field being absent.
 */
export const welfares = (): WelfareRow[] => [
  { id: 1 },
  {
    id: 2,
    reward: [
      [2, 500],
      [110002, 1],
    ],
  },
  {
    id: 3,
    reward: [
      [2, 100],
      [300093, 1],
    ],
  },
  {
    id: 4,
    reward: [
      [2, 100],
      [300123, 1],
    ],
  },
  {
    id: 5,
    reward: [
      [2, 100],
      [110002, 1],
    ],
  },
  {
    id: 6,
    reward: [
      [2, 2400],
      [110007, 1],
      [110008, 1],
      [110004, 1000],
    ],
  },
];

export const privileges = (): PrivilegeRow[] => [{ id: 1, name: "免广告" }];

/**
 * `{1}` is the place for one inserted value: the reader's name in the first mail, a rank in the
 * others.
 */
export const mails = (): MailRow[] => [
  { id: 1, title: "欢迎来到余火之地", content: "{1}，黑夜漫长，愿余火照亮你的路。请收下这份薄礼，踏上征途吧！" },
  { id: 2, title: "巅峰殿堂每日奖励", content: "你今日在巅峰殿堂位列第{1}名，请领取奖励。" },
  { id: 3, title: "巅峰殿堂阶段奖励", content: "本阶段巅峰殿堂结算，你位列第{1}名，请领取奖励。" },
  { id: 4, title: "冲刺榜奖励", content: "你在七日冲刺榜中位列第{1}名，请领取奖励。" },
];
