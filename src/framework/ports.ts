// Ports: what this layer asks of services above it, whose classes it must not import. The service extends its port,
// so `Context.getService(PlatformSdk)` finds the SDK facade, or nothing.

/** The SDK facade, in front of the platform that the game runs on. */
export abstract class PlatformSdk {
  /** Such as "android" or "web". */
  abstract readonly platform: string;
  abstract isTapTapPlatform(): boolean;
  /** Names the player in the platform's reports. */
  abstract setUserId(userId: string): void;
  abstract reportCaughtError(tag: string, message: string, stack?: string): void;
}

export abstract class Vibrator {
  abstract vibrateShort(): void;
  abstract vibrateLong(): void;
}

/** Plays stage after stage by itself. */
export abstract class AutoBattle {
  /** The player has switched it on. */
  abstract readonly enabled: boolean;
  abstract setEnabled(enabled: boolean): void;
  /** Gives the new state. */
  abstract toggle(): boolean;
  /** Forgets the battle under way. The switch stays as it is. */
  abstract resetRuntimeState(): void;
}

/** The one configuration table that this layer reads. */
export abstract class ErrorTextTable {
  abstract readOne(table: "base_server_error_code", field: "id", errorCode: number): Promise<{ ch?: string } | null>;
}

/** Remembers, for this run, when a timed refresh is due next. */
export abstract class RefreshTimes {
  abstract getNextLocTimeRfRecord(key: string): number | null | undefined;
  abstract setNextLocTimeRfRecord(key: string, time: number): void;
}
