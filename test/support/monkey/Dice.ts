import { Random } from "#server/random";

const GRAIN = 1_000_000;

/** The monkey's own random numbers, so that its choices don't depend on how many the game draws. */
export class Dice extends Random {
  constructor(seed: number) {
    super();
    this.seed(seed);
  }

  pick<T>(options: readonly T[]): T {
    return options[this.between(0, options.length - 1)];
  }

  /** True in so many of all cases, from 0 to 1. */
  chance(ratio: number): boolean {
    return this.between(1, GRAIN) <= ratio * GRAIN;
  }
}
