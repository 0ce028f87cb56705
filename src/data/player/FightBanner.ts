/**
 * Shows a change of combat power above all screens. The service that does it stands in a layer above this one, so it
 * is found by its operation.
 */
export abstract class FightBanner {
  static [Symbol.hasInstance](service: object): boolean {
    return "show" in service;
  }

  /** Equal values show nothing. */
  abstract show(oldFight: number, currFight: number): void;
}
