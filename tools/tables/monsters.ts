import type { MonsterRow } from "#data/rows";
import { bandOf, LAST_STAGE, monsterAttack, monsterDefence, monsterExperience, monsterLife, numbers } from "./curve";
import { placeName, placeOf } from "./places";

/** What sets a kind of monster apart from the minion of the same stage. */
export interface MonsterKind {
  type: number;
  life: number;
  attack: number;
  experience: number;
  skills: number[];
  /** Last digit of its row in `base_drop`. */
  drop: number;
  sound1: string;
  sound2: string;
}

export const MINION: MonsterKind = {
  type: 3,
  life: 1,
  attack: 1,
  experience: 1,
  skills: [200101],
  drop: 1,
  sound1: "death2",
  sound2: "fall1",
};

export const ELITE: MonsterKind = {
  type: 2,
  life: 4,
  attack: 1.5,
  experience: 4,
  skills: [200201],
  drop: 2,
  sound1: "death3",
  sound2: "fall1",
};

export const BOSS: MonsterKind = {
  type: 1,
  life: 16,
  attack: 3,
  experience: 12,
  skills: [200101, 200301],
  drop: 3,
  sound1: "death4",
  sound2: "fall2",
};

const CHASED: MonsterKind = {
  type: 2,
  life: 8,
  attack: 1.5,
  experience: 20,
  skills: [200101],
  drop: 4,
  sound1: "death5",
  sound2: "fall1",
};

export const bossId = (stage: number): number => 100000 + stage;
export const minionId = (stage: number): number => 300000 + stage;
export const chaseMonsterId = (stage: number): number => 400000 + stage / 5;

/** The elites of a stage in the order they come: one in the first four stages, then two. */
export const eliteIds = (stage: number): number[] =>
  stage <= 4 ? [200000 + stage] : [200000 + 2 * stage - 5, 200000 + 2 * stage - 4];

/** Adverts watched, and by how much they soften blows. Little, since one curve must suit those who watch none. */
const ADVERT_MERCY: MonsterRow["damage_reduc"] = [
  [5, 300],
  [15, 600],
  [30, 1000],
];

/**
 * The stages that teach that a loss is overcome by growing: factors on their boss, which stops most players, and on the
 * experience for the way to it, so that each lost try pays for a clearly stronger hero. The first stops only a player
 * who has done no more than the tutorial showed, and who has the experience of five stages still to spend.
 */
const GATES: Partial<Record<number, { life: number; attack: number; experience: number }>> = {
  6: { life: 1.8, attack: 3, experience: 1 },
  10: { life: 1.18, attack: 2.3, experience: 3.5 },
  15: { life: 1.25, attack: 2.15, experience: 5 },
  20: { life: 1.2, attack: 1.25, experience: 2.5 },
  30: { life: 1.2, attack: 1, experience: 2 },
};

/** The share of its attack in a monster's first blow, what each blow adds, and the most, in ten-thousandths. */
const RISING_BLOWS: MonsterRow["monster_atk_add"] = [600, 600, 16000];
const STEADY_BLOWS: MonsterRow["monster_atk_add"] = [3000, 50, 16000];

/**
 * Here a player who only follows the tutorial fights twice as long as one who levels and casts. Rising blows would
 * either kill the first or leave the second unhurt.
 */
const STEADY_STAGES = { first: 3, last: 6 };

type Figure = Pick<MonsterRow, "name" | "model_id" | "model_size">;

const monster = (id: number, stage: number, kind: MonsterKind, figure: Figure): MonsterRow => ({
  id,
  name: figure.name,
  type: kind.type,
  model_id: figure.model_id,
  model_size: figure.model_size,
  init_attr: [
    [1, monsterAttack(stage, kind.attack)],
    [2, monsterDefence(stage)],
    [3, monsterLife(stage, kind.life)],
    [14, 300],
    [15, 1150],
    [35, 1],
  ],
  skills: kind.skills,
  monster_atk_add: stage >= STEADY_STAGES.first && stage <= STEADY_STAGES.last ? STEADY_BLOWS : RISING_BLOWS,
  damage_reduc: ADVERT_MERCY,
  sound1: kind.sound1,
  sound2: kind.sound2,
  exp: monsterExperience(stage, kind.experience * (kind.type === BOSS.type ? 1 : (GATES[stage]?.experience ?? 1))),
  drop_id: 10 * bandOf(stage) + kind.drop,
});

/** Ten titles, one for each stage of a place. */
const BOSS_TITLES = ["碎盾", "噬骨", "裂地", "熔心", "锁魂", "吞火", "断罪", "黑曜", "血誓", "终焉"];

/** The bosses of a place grow fiercer up to its last one, and the next place begins with a breather. */
const BOSS_RHYTHM = [0.8, 0.9, 0.95, 1, 1.1, 0.9, 0.95, 1, 1.05, 1.2];

function bossAt(stage: number): MonsterKind {
  const gate = GATES[stage] ?? { life: 1, attack: 1 };
  const rhythm = BOSS_RHYTHM[(stage - 1) % BOSS_RHYTHM.length];
  return { ...BOSS, life: BOSS.life * gate.life, attack: BOSS.attack * gate.attack * rhythm };
}

const boss = (stage: number): MonsterRow =>
  monster(bossId(stage), stage, bossAt(stage), {
    name: `${BOSS_TITLES[(stage - 1) % 10]}·${placeName(stage)}巨像`,
    model_id: `boss00${placeOf(stage)}`,
    model_size: [220, 350],
  });

const elites = (stage: number): MonsterRow[] =>
  eliteIds(stage).map((id) =>
    monster(id, stage, ELITE, {
      name: `${placeName(stage)}魔眼`,
      model_id: `jingying00${placeOf(stage)}`,
      model_size: [110, 165],
    }),
  );

const minion = (stage: number): MonsterRow =>
  monster(
    minionId(stage),
    stage,
    MINION,
    stage % 2 === 1
      ? { name: `${placeName(stage)}小鬼`, model_id: `xiaoguai00${placeOf(stage)}`, model_size: [100, 150] }
      : { name: `${placeName(stage)}盾卫`, model_id: `xiaoguai00${placeOf(stage) + 4}`, model_size: [120, 225] },
  );

const chased = (number: number): MonsterRow =>
  monster(chaseMonsterId(5 * number), 5 * number, CHASED, {
    name: "天使",
    model_id: `tianshi00${((number - 1) % 3) + 1}`,
    model_size: [120, 230],
  });

export const monsters = (): MonsterRow[] => {
  const stages = numbers(1, LAST_STAGE);
  return [
    ...stages.map(boss),
    ...stages.flatMap(elites),
    ...stages.map(minion),
    ...numbers(1, LAST_STAGE / 5).map(chased),
  ];
};
