/**
 * What this layer asks of services in the layers above it, whose classes it must not import. A registered service
 * plays a role when it has the role's operation: `Context.getService(CrashReporter)` finds the SDK facade.
 */

export abstract class CrashReporter {
  static [Symbol.hasInstance](service: object): boolean {
    return "reportCaughtError" in service;
  }

  abstract reportCaughtError(tag: string, message: string, stack?: string): void;
}

export abstract class Vibrator {
  static [Symbol.hasInstance](service: object): boolean {
    return "vibrateShort" in service;
  }

  abstract vibrateShort(): void;
  abstract vibrateLong(): void;
}

/** The configuration tables. */
export abstract class TableReader {
  static [Symbol.hasInstance](service: object): boolean {
    return "readOne" in service;
  }

  /** The first row whose field has this value. */
  abstract readOne<Row>(table: string, field: string, value: string | number): Promise<Row | null>;
}
