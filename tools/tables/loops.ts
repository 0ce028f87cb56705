import type { AttributePair, NumericLoopRow } from "#data/rows";
import { LAST_HERO_LEVEL, LAST_STAGE, monsterAttack, monsterDefence, monsterLife } from "./curve";
import { BOSS, ELITE, MINION, type MonsterKind } from "./monsters";

/** Stages that are played again and again after the last one. */
const STAGES_PER_ROUND = 30;

/**
 * What a round adds, as a share of the first round. It comes all at once, so it is half of what the levels of one round
 * add to a hero: even one who got here with much patience is not held up for long.
 */
const GROWTH_PER_ROUND = 0.3;

const looped = (kind: MonsterKind): { base: AttributePair[]; grow: AttributePair[] } => {
  const attack = monsterAttack(LAST_STAGE + 1, kind.attack);
  const life = monsterLife(LAST_STAGE + 1, kind.life);
  const moreAttack = Math.round(GROWTH_PER_ROUND * attack);
  const moreLife = Math.round(GROWTH_PER_ROUND * life);
  return {
    base: [
      [35, 1],
      [1, attack - moreAttack],
      [2, monsterDefence(LAST_STAGE + 1)],
      [3, life - moreLife],
      [15, 1150],
      [14, 300],
    ],
    grow: [
      [35, 0],
      [1, moreAttack],
      [2, 0],
      [3, moreLife],
    ],
  };
};

export const numericLoops = (): NumericLoopRow[] => {
  const levels = { loop_start_id: LAST_HERO_LEVEL + 1, loop_id_range: [LAST_HERO_LEVEL - 2, LAST_HERO_LEVEL] };
  const others = looped(MINION);
  const elites = looped(ELITE);
  const bosses = looped(BOSS);
  return [
    {
      id: 1,
      loop_start_id: LAST_STAGE + 1,
      loop_id_range: [LAST_STAGE - STAGES_PER_ROUND + 1, LAST_STAGE],
      monst_base_attr: others.base,
      monst_grow_attr: others.grow,
      e_monst_base_attr: elites.base,
      e_monst_grow_attr: elites.grow,
      b_base_attr: bosses.base,
      b_monst_grow_attr: bosses.grow,
    },
    { id: 2, ...levels },
    { id: 3, ...levels },
  ];
};
