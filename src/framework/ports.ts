import type { TableName, TableRows } from "#data/rows";

/**
 * What is asked of services in layers above, whose classes must not be imported. A registered service plays a role when
 * it has the role's operation: `Context.getService(PlatformSdk)` finds the SDK facade.
 */

/** The SDK facade, in front of the platform that the game runs on. */
export abstract class PlatformSdk {
  static [Symbol.hasInstance](service: object): boolean {
    return "reportCaughtError" in service;
  }

  /** Such as "android" or "web". */
  abstract readonly platform: string;
  abstract isTapTapPlatform(): boolean;
  /** Names the player in the platform's reports. */
  abstract setUserId(userId: string): void;
  abstract reportCaughtError(tag: string, message: string, stack?: string): void;
}

export abstract class Vibrator {
  static [Symbol.hasInstance](service: object): boolean {
    return "vibrateShort" in service;
  }

  abstract vibrateShort(): void;
  abstract vibrateLong(): void;
}

/** Plays stage after stage by itself. */
export abstract class AutoBattle {
  static [Symbol.hasInstance](service: object): boolean {
    return "resetRuntimeState" in service;
  }

  /** The player has switched it on. */
  abstract readonly enabled: boolean;
  abstract setEnabled(enabled: boolean): void;
  /** Gives the new state. */
  abstract toggle(): boolean;
  /** Forgets the battle under way. The switch stays as it is. */
  abstract resetRuntimeState(): void;
}

/** The configuration tables. */
export abstract class TableReader {
  static [Symbol.hasInstance](service: object): boolean {
    return "readOne" in service;
  }

  /** The first row whose field has this value. */
  abstract readOne<T extends TableName>(table: T, field: string, value: string | number): Promise<TableRows[T] | null>;
}

/** Remembers, for this run, when a timed refresh is due next. */
export abstract class RefreshTimes {
  static [Symbol.hasInstance](service: object): boolean {
    return "getNextLocTimeRfRecord" in service;
  }

  abstract getNextLocTimeRfRecord(key: string): number | null | undefined;
  abstract setNextLocTimeRfRecord(key: string, time: number): void;
}
