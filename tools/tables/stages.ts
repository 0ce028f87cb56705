/*
 * Computes the rows for stages, their enemy waves, two kinds of dungeon and the drops from a
 * stage, level, layer or band number. Only stages get wave rows; a dungeon row borrows a stage's
 * wave ids through wavesOf, so changing that stage's waves changes the dungeon too. planOf sets
 * the shape of each fight, and both the ids in wavesOf and the rows in stageWaves follow from it,
 * which keeps references and rows in step.
 */
import type { DropRow, DungeonRow, RewardPair, StageRow, WaveRow } from "#data/rows";
import { BAND_STARTS, LAST_STAGE, numbers } from "./curve";
import { bossId, chaseMonsterId, eliteIds, minionId } from "./monsters";
import { MODE_MAPS, mapOf } from "./places";

const FROM_RIGHT = 0;
const FROM_LEFT = 1;

interface WavePlan {
  waves: number;
  monsters: number;
  /** How many of the last waves have an elite. */
  elites: number;
  bossMinions: number;
}

/**
 * The first bound that holds wins, so the bounds must stay in ascending order.
 */
const planOf = (stage: number): WavePlan => {
  if (stage <= 2) return { waves: 2, monsters: 3, elites: 1, bossMinions: 0 };
  if (stage <= 4) return { waves: 3, monsters: 4, elites: 1, bossMinions: 2 };
  if (stage <= 10) return { waves: 4, monsters: 4, elites: 2, bossMinions: 2 };
  if (stage <= 30) return { waves: 4, monsters: 5, elites: 2, bossMinions: 2 };
  return { waves: 4, monsters: 6, elites: 2, bossMinions: 2 };
};

const waveId = (stage: number, wave: number): number => 10 * stage + wave;
/**
 * The boss takes the last digit 5, just after the four normal waves a plan has at most: stage 12
 * uses 121 to 124 and 125. A fifth normal wave would collide with it.
 */
const bossWaveId = (stage: number): number => waveId(stage, 5);

const wavesOf = (stage: number) => ({
  waves_ids: numbers(1, planOf(stage).waves).map((wave) => waveId(stage, wave)),
  boss_waves: [bossWaveId(stage)],
});

/** Minions come from both sides, their leader from the right. */
const wave = (id: number, icon: string, minion: number, minions: number, leader?: number): WaveRow => {
  // An odd minion goes to the right: 5 minions split into 3 right and 2 left. Groups with a count
  // of zero are dropped, so a boss without minions stands alone.
  const left = Math.floor(minions / 2);
  const groups = [
    { monster: minion, count: minions - left, route: FROM_RIGHT },
    { monster: minion, count: left, route: FROM_LEFT },
    { monster: leader ?? 0, count: leader ? 1 : 0, route: FROM_RIGHT },
  ].filter((group) => group.count > 0);
  // The three lists are parallel: the same index in each describes one group.
  return {
    id,
    monster_id: groups.map((group) => group.monster),
    count: groups.map((group) => group.count),
    route: groups.map((group) => group.route),
    icon,
  };
};

const stageWaves = (stage: number): WaveRow[] => {
  const plan = planOf(stage);
  const elites = eliteIds(stage);
  const normal = numbers(1, plan.waves).map((number) => {
    // Aligns the elites with the last waves. With 4 waves and 2 elites, waves 1 to 4 give the
    // indexes -2, -1, 0 and 1; the negative ones find nothing and yield plain minion waves.
    const elite = elites[number - 1 - (plan.waves - plan.elites)];
    if (!elite) return wave(waveId(stage, number), "minion", minionId(stage), plan.monsters);
    return wave(waveId(stage, number), "elite", minionId(stage), plan.monsters - 1, elite);
  });
  return [...normal, wave(bossWaveId(stage), "boss", minionId(stage), plan.bossMinions, bossId(stage))];
};

export const waves = (): WaveRow[] => numbers(1, LAST_STAGE).flatMap(stageWaves);

/** Each of these stages pays a talent point, so that the first half hour brings a skill every few minutes. */
const APPRENTICESHIP = { first: 2, last: 20 };

const passReward = (stage: number): RewardPair[] => {
  const reward: RewardPair[] = [[2, 100]];
  // One condition covers both cases, so stage 20, which meets both, still gets a single point.
  if (stage % 5 === 0 || (stage >= APPRENTICESHIP.first && stage <= APPRENTICESHIP.last)) reward.push([5, 1]);
  if (stage % 30 === 0) reward.push([110003, 1]);
  return reward;
};

export const stages = (): StageRow[] =>
  numbers(1, LAST_STAGE).map((stage) => ({
    id: stage,
    map_res: mapOf(stage),
    ...wavesOf(stage),
    pass_reward: passReward(stage),
    ...(stage % 5 === 0 && { chase_monster_id: chaseMonsterId(stage) }),
  }));

/** The dungeon opens before the sixth stage's boss, and the tutorial leads into its first level even after a loss there. */
const treasureStage = (level: number): number => (level === 1 ? 5 : 10 * level - 4);

/**
 * Level 2, for example, borrows stage 16: waves 161 to 164 and boss wave 165. The borrowed stage
 * must not exceed LAST_STAGE, or its waves have no rows.
 */
const treasureLevel = (level: number): DungeonRow => ({
  id: level,
  type: 1,
  name: `第${level}层`,
  map_res: MODE_MAPS.treasury,
  ...wavesOf(treasureStage(level)),
  tab_bg: "card_treasure",
  des_bg: "des_treasure",
  reward: [{ [400000 + level]: 1 }, { 2: 1000 }],
});

const HIGHEST_RUNE_QUALITY = 7;
const QUALITY_WORDS = ["灰色", "绿色", "蓝色", "紫色", "黄色", "红色", "彩色"];
const QUALITY_COLORS = ["#D6DDE3", "#B4F08A", "#A8DCFF", "#E3BFFF", "#FFF0A8", "#FFB0A0", "#FFFFFF"];

const abyssLayer = (layer: number): DungeonRow => {
  const stage = 5 * layer;
  // Quality rises on every fifteenth layer: layer 14 gives 1, layer 15 gives 2, and layers 90 to
  // 100 give 7, the last entry of the word and colour lists. From layer 105 on, both lists would
  // be too short.
  const quality = 1 + Math.floor(layer / 15);
  const word = `<color=${QUALITY_COLORS[quality - 1]}>${QUALITY_WORDS[quality - 1]}</color>`;
  return {
    id: 1000 + layer,
    type: 2,
    layer,
    name: `第${layer}层`,
    map_res: MODE_MAPS.abyss,
    ...wavesOf(stage),
    tab_bg: "card_abyss",
    level_tip: `难度相当于第${stage}关，掉落${word}符文碎片`,
    ...(layer % 15 === 0 && { drop_tip: "tip_rune" }),
    rune_lv: [quality, quality + 2],
    rune_weight:
      quality < HIGHEST_RUNE_QUALITY
        ? [
            [quality, 80],
            [quality + 1, 20],
          ]
        : [[quality, 100]],
  };
};

/**
 * Both kinds share one table, so the treasure ids 1 to 54 must stay clear of the abyss ids, which
 * start at 1001.
 */
export const dungeons = (): DungeonRow[] => [...numbers(1, 54).map(treasureLevel), ...numbers(1, 100).map(abyssLayer)];

/** The prompt promises a golden piece for the chase monster. */
const GOLDEN = 5;

export const drops = (): DropRow[] =>
  BAND_STARTS.flatMap((_, index): DropRow[] => {
    const band = index + 1;
    const quality_weight: DropRow["quality_weight"] = [
      [band, 70],
      [band + 1, 25],
      [band + 2, 5],
    ];
    // The first three rows share one weight list, while the fourth has a single certain quality:
    // the band's best, but at least GOLDEN. Band 1 gives 5 and band 4 gives 6.
    return [
      { id: 10 * band + 1, equip_chance: 500, quality_weight },
      { id: 10 * band + 2, equip_chance: 5000, quality_weight },
      { id: 10 * band + 3, reward: [[2, 10, 30, 5000]], equip_chance: 10000, quality_weight },
      {
        id: 10 * band + 4,
        reward: [[2, 50, 100, 10000]],
        equip_chance: 10000,
        quality_weight: [[Math.max(GOLDEN, band + 2), 100]],
      },
    ];
  });
