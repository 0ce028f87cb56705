/*
 * Builds the arena's area rows, its settlement rewards and the rewards of the personal boards. An
 * area's id is its place in AREAS counted from 1, and bandsOf turns that id into rank spans. The
 * index of a span then picks the amounts in bandReward, so spans and amount lists must keep the
 * same order.
 */
import type { ArenaAreaRow, ArenaSettleRow, MineRankRewardRow, RewardPair, Span } from "#data/rows";
import { numbers } from "./curve";
import { MODE_MAPS } from "./places";

const AREAS = ["余火前庭", "灰石回廊", "断剑广场", "圣像长阶", "月裂大厅", "巅峰圣殿"];
const LAST_AREA = AREAS.length;
const RISING_RANKS = 10;
const FIRST_FALLING_RANK = 41;
const FEATHER = 110004;

/**
 * Repeats in words the limits that arenaAreas writes as numbers; the first area has no fall and
 * the last no rise.
 */
const areaTip = (id: number): string => {
  const rises = id < LAST_AREA ? `前${RISING_RANKS}名晋级` : "荣耀之巅";
  return id > 1 ? `${rises}，第${FIRST_FALLING_RANK}名起降级` : rises;
};

export const arenaAreas = (): ArenaAreaRow[] =>
  AREAS.map((name, index) => {
    const id = index + 1;
    const rises = id < LAST_AREA;
    const falls = id > 1;
    return {
      id,
      name,
      tip: areaTip(id),
      map_res: MODE_MAPS.arena,
      time_limit: 60,
      def_down: [
        [10, 300],
        [20, 300],
        [30, 300],
        [40, 80],
        [50, 20],
      ],
      advance_id: rises ? id + 1 : 0,
      advance_rank: rises ? RISING_RANKS : 0,
      eliminate_id: falls ? id - 1 : 0,
      eliminate_rank: falls ? FIRST_FALLING_RANK : 0,
      num: 50,
      robot_num: 49,
      success_reward: [[FEATHER, 20 * id]],
      fail_reward: [[FEATHER, 5 * id]],
    };
  });

const UPPER_BANDS: Span[] = [
  [1, 1],
  [2, 2],
  [3, 3],
  [4, 10],
  [11, 25],
  [26, 50],
];

/**
 * The last area splits its tail in two and so has eight bands, which is why BAND_DIAMONDS needs an
 * eighth entry.
 */
const bandsOf = (area: number): Span[] =>
  area < LAST_AREA ? [...UPPER_BANDS, [51, 999]] : [...UPPER_BANDS, [51, 100], [101, 99999]];

/** Diamonds by band in the first area; each area above adds half of that. */
const BAND_DIAMONDS = [500, 400, 300, 200, 120, 80, 50, 50];
const BAND_STONES = [4, 3, 2, 1];
const DAILY = 1;
const TWICE_A_WEEK = 2;

/**
 * Area 3, twice a week, first band: 2 * 500 * 4 / 2 = 2000 diamonds and 8 of each stone. From the
 * fifth band on BAND_STONES has no entry, so the stones are left out.
 */
const bandReward = (area: number, type: number, band: number): RewardPair[] => {
  const times = type === TWICE_A_WEEK ? 2 : 1;
  const reward: RewardPair[] = [[2, (times * BAND_DIAMONDS[band] * (1 + area)) / 2]];
  const stones = BAND_STONES[band];
  if (stones) reward.push([110005, times * stones], [110006, times * stones]);
  return reward;
};

/**
 * Ids are given after flattening, so a new band shifts the ids of all later rows.
 */
export const arenaSettles = (): ArenaSettleRow[] =>
  [DAILY, TWICE_A_WEEK]
    .flatMap((settle_type) =>
      numbers(1, LAST_AREA).flatMap((area_id) =>
        bandsOf(area_id).map((rank, band) => ({
          area_id,
          settle_type,
          rank,
          reward: bandReward(area_id, settle_type, band),
        })),
      ),
    )
    .map((row, index) => ({ id: index + 1, ...row }));

/** Both personal boards have the bands of the first arena area. */
export const mineRankRewards = (): MineRankRewardRow[] =>
  [1, 2]
    .flatMap((type) => bandsOf(1).map((rank, band) => ({ type, rank, reward: bandReward(1, DAILY, band) })))
    .map((row, index) => ({ id: index + 1, ...row }));
