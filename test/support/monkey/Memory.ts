import type { Dice } from "./Dice";
import type { Target } from "./sight";

/** How much of a target's promise passes to the one that leads to it. */
const DISCOUNT = 0.85;
/** The higher, the more the monkey keeps to the most promising target. */
const GREED = 8;
/** Beside the best one's 1: even a target that is known to lead nowhere is tapped now and then. */
const LEAST_WEIGHT = 0.01;
/** Only a first guess; any other way out is found as well. */
const LOOKS_LIKE_EXIT = /guanbi|close|back|exit|btnFight$|Mask$/i;
const GUESSED_DISTANCE = 3;

interface Knowledge {
  tries: number;
  /** What came into reach after it, and how often. */
  readonly leadsTo: Map<Knowledge, number>;
  /** 1 while it is untried; less the more it was tried and the further away anything less tried lies behind it. */
  promise: number;
  /** The estimated taps to the lobby. */
  distance: number;
}

/**
 * What the monkey has learned about where targets lead. Taps chosen evenly would hardly ever get three screens deep,
 * nor back from there.
 */
export class Memory {
  private readonly byPath = new Map<string, Knowledge>();

  constructor(private readonly dice: Dice) {}

  /** The cells of a list count as one target. */
  chooseToExplore(targets: readonly Target[]): Target {
    const options = [...new Set(targets.map((target) => this.of(target)))];
    const best = Math.max(...options.map(({ promise }) => promise));
    const chosen = this.dice.weighted(options.map((one) => [one, (one.promise / best) ** GREED + LEAST_WEIGHT]));
    return this.dice.pick(targets.filter((target) => this.of(target) === chosen));
  }

  explored(target: Target, before: readonly Target[], after: readonly Target[]): void {
    const tried = this.of(target);
    const known = new Set(before.map((one) => this.of(one)));
    // Cells differ, so a list stays interesting for longer than a button.
    tried.tries += 1 / Math.sqrt(before.filter(({ path }) => path === target.path).length);
    for (const next of new Set(after.map((one) => this.of(one)))) {
      if (!known.has(next)) tried.leadsTo.set(next, (tried.leadsTo.get(next) ?? 0) + 1);
    }
    this.reconsider();
  }

  chooseToLeave(targets: readonly Target[]): Target {
    const least = this.leastDistance(targets);
    return this.dice.pick(targets.filter((target) => this.of(target).distance === least));
  }

  /** @param after null in the lobby */
  left(target: Target, after: readonly Target[] | null): void {
    if (after?.length !== 0) this.of(target).distance = after ? 1 + this.leastDistance(after) : 0;
  }

  /** Passes each promise back to the targets that lead there; the newest first, as those lie deepest. */
  private reconsider(): void {
    for (const one of [...this.byPath.values()].reverse()) {
      one.promise = 1 / (1 + one.tries);
      for (const [next, times] of one.leadsTo) {
        one.promise = Math.max(one.promise, DISCOUNT * next.promise * Math.min(1, (2 * times) / one.tries));
      }
    }
  }

  private leastDistance(targets: readonly Target[]): number {
    return Math.min(...targets.map((target) => this.of(target).distance));
  }

  private of({ path }: Target): Knowledge {
    let knowledge = this.byPath.get(path);
    if (!knowledge) {
      const distance = LOOKS_LIKE_EXIT.test(path) ? 0 : GUESSED_DISTANCE;
      knowledge = { tries: 0, leadsTo: new Map(), promise: 1, distance };
      this.byPath.set(path, knowledge);
    }
    return knowledge;
  }
}
