/** The service that plays stage after stage by itself: `Context.getService(AutoBattle)` finds it. */
export abstract class AutoBattle {
  static [Symbol.hasInstance](service: object): boolean {
    return "resetRuntimeState" in service;
  }

  abstract readonly enabled: boolean;
  abstract setEnabled(enabled: boolean): void;
  /** Gives the new state. */
  abstract toggle(): boolean;
}
