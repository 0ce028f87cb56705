import { RATIO_SCALE } from "#data";

/** Rates are in ten-thousandths. */
const SCALE = RATIO_SCALE;
const MIN_DEFENSE = 1;

/** The rate that applies up to and including a second of the duel. */
export type DecayStep = readonly [endSecond: number, rate: number];

export interface DecayTick {
  challengerDefense: number;
  defenderDefense: number;
  /** One side has reached the floor, which ends the decay for both. */
  stopped: boolean;
}

/** The valid steps of a `def_down` column, sorted; of two with the same end the later one holds. */
export function normalizeArenaDefenseDecaySchedule(raw: readonly unknown[] | null | undefined): DecayStep[] {
  const rates = new Map<number, number>();
  for (const step of raw ?? []) {
    if (!Array.isArray(step) || step.length < 2) continue;
    const [endSecond, rate] = step.map(Number);
    if (Number.isInteger(endSecond) && endSecond > 0 && Number.isFinite(rate) && rate >= 0) rates.set(endSecond, rate);
  }
  return [...rates].sort((a, b) => a[0] - b[0]);
}

/** Null before the first whole second and after the schedule's end. */
export function getArenaDefenseDecayRate(schedule: readonly DecayStep[], elapsedSecond: number): number | null {
  const second = Math.trunc(elapsedSecond);
  if (!Number.isFinite(second) || second <= 0) return null;
  return schedule.find(([endSecond]) => endSecond >= second)?.[1] ?? null;
}

/** Both sides lose the same amount: a share of the defence that the challenger began with. */
export function applyArenaDefenseDecayTick(
  challengerDefense: number,
  defenderDefense: number,
  basis: number,
  rate: number,
): DecayTick {
  const amount = (Math.max(0, finite(basis)) * Math.max(0, finite(rate))) / SCALE;
  const challenger = Math.max(MIN_DEFENSE, finite(challengerDefense) - amount);
  const defender = Math.max(MIN_DEFENSE, finite(defenderDefense) - amount);
  return {
    challengerDefense: challenger,
    defenderDefense: defender,
    stopped: Math.min(challenger, defender) <= MIN_DEFENSE,
  };
}

const finite = (value: number): number => (Number.isFinite(value) ? value : 0);
