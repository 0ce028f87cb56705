/*
 * Works out the attributes a monster starts with and cleans the damage reduction column of its
 * row. Three sources are tried in order and the first list that isn't empty wins whole; they are
 * not merged with each other. Results are new objects, so later changes to them leave the config
 * rows as they were.
 */
import { type BattleAttribute, MonsterType } from "#battle/world";
import type { AttributePair, MonsterRow, NumericLoopStage } from "#data";
import { longToNumber, type t_dungeon_monster } from "#protocol";

/** A survivor keeps its own attributes; beyond the stage table they come from the loop; else from the monster's row. */
export function resolveMonsterInitAttr(
  row: MonsterRow,
  numericLoop: NumericLoopStage | null,
  serverMonster?: t_dungeon_monster,
): BattleAttribute[] {
  const kept = serverMonster?.attr_list ?? [];
  if (kept.length > 0) return kept.map(({ id = 0, val }) => ({ id, val: longToNumber(val) }));
  const looped = numericLoop ? loopAttributes(row.type, numericLoop) : [];
  // A loop stage whose columns hold no usable pair falls through to the row as well.
  return looped.length > 0 ? looped : attributesOf(row.init_attr);
}

function loopAttributes(type: number, { config, loopRound }: NumericLoopStage): BattleAttribute[] {
  const [base, growth] =
    type === MonsterType.Boss
      ? [config.b_base_attr, config.b_monst_grow_attr]
      : type === MonsterType.Elite
        ? [config.e_monst_base_attr, config.e_monst_grow_attr]
        : [config.monst_base_attr, config.monst_grow_attr];
  const attributes = attributesOf(base);
  for (const { id, val } of attributesOf(growth)) {
    // Growth is added to the matching base entry: base 100, growth 10 and round 3 give 130. An id
    // found only in the growth column starts from 0, so it would get 30.
    const grown = attributes.findLast((attribute) => attribute.id === id);
    if (grown) grown.val += val * loopRound;
    else attributes.push({ id, val: val * loopRound });
  }
  return attributes;
}

function attributesOf(pairs: readonly AttributePair[] = []): BattleAttribute[] {
  return pairs.filter(([id]) => id > 0).map(([id, val]) => ({ id, val: longToNumber(val) }));
}

/** The usable rows of a `damage_reduc` column, as whole numbers. */
export function normalizeDamageReduc(raw: unknown): [adCountThreshold: number, reductionPer10000: number][] {
  // Fractions are cut towards zero and text that is no number becomes 0: "12.7" gives 12, "abc"
  // gives 0.
  const whole = (value: unknown) => Math.trunc(Number(value)) || 0;
  return (Array.isArray(raw) ? raw : [])
    .filter((pair) => Array.isArray(pair) && pair.length >= 2)
    .map(([threshold, reduction]): [number, number] => [whole(threshold), whole(reduction)])
    .filter(([threshold]) => threshold >= 0);
}
