/** Port of the service above this layer that shows a change of combat power over all screens. */
export abstract class FightBanner {
  /** Equal values show nothing. */
  abstract show(oldFight: number, currFight: number): void;
}
