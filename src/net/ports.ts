/**
 * What this layer asks of services in the layers above it. A registered service plays a role when it has the role's
 * operation: `Context.getService(Relogin)` finds the one that restarts the game.
 */

export abstract class Relogin {
  static [Symbol.hasInstance](service: object): boolean {
    return "relogin" in service;
  }

  abstract relogin(reason: string): void;
}
