import { Context } from "../Context";
import { EnvironmentService } from "../EnvironmentService";
import { reportCaughtError } from "./reportCaughtError";

export enum LogLevel {
  DEBUG = 0,
  INFO = 1,
  WARN = 2,
  ERROR = 3,
}

export interface LoggerConfig {
  /** Lines below this level are dropped. Default `DEBUG`. */
  minLevel: LogLevel;
  /** Default true. */
  enableConsole: boolean;
  /** Passes errors on to the crash reporter. Default true. */
  enableRemoteReport: boolean;
  /** Writes `DEBUG` and `INFO` in production too. Default false. */
  verboseInProduction: boolean;
}

const defaults: LoggerConfig = {
  minLevel: LogLevel.DEBUG,
  enableConsole: true,
  enableRemoteReport: true,
  verboseInProduction: false,
};

/** Writes "[tag] message parts" lines and passes errors on to the crash reporter. Never throws. */
export class LoggerService {
  private readonly _config: LoggerConfig;

  constructor(config: Partial<LoggerConfig> = {}) {
    this._config = {
      minLevel: config.minLevel ?? defaults.minLevel,
      enableConsole: config.enableConsole ?? defaults.enableConsole,
      enableRemoteReport: config.enableRemoteReport ?? defaults.enableRemoteReport,
      verboseInProduction: config.verboseInProduction ?? defaults.verboseInProduction,
    };
  }

  debug(tag: string, ...values: unknown[]): void {
    if (this.writes(LogLevel.DEBUG)) console.debug(lineOf(tag, values), ...firstError(values));
  }

  info(tag: string, ...values: unknown[]): void {
    if (this.writes(LogLevel.INFO)) console.info(lineOf(tag, values));
  }

  warn(tag: string, ...values: unknown[]): void {
    if (this.writes(LogLevel.WARN)) console.warn(lineOf(tag, values));
  }

  error(tag: string, ...values: unknown[]): void {
    if (this.writes(LogLevel.ERROR)) console.error(lineOf(tag, values), ...firstError(values));
    if (!this._config.enableRemoteReport) return;
    reportCaughtError(tag, values.map(textOf).join(" "), firstError(values)[0]?.stack);
  }

  private writes(level: LogLevel): boolean {
    if (!this._config.enableConsole || level < this._config.minLevel) return false;
    if (level >= LogLevel.WARN || this._config.verboseInProduction) return true;
    return !Context.getService(EnvironmentService)?.isProduction;
  }
}

function lineOf(tag: string, values: unknown[]): string {
  return [`[${tag}]`, ...values.map(textOf)].join(" ");
}

function firstError(values: unknown[]): Error[] {
  const error = values.find((value) => value instanceof Error);
  return error ? [error] : [];
}

/** One part of a log line: texts as they are, errors by their message, anything else as JSON where it has that. */
export function textOf(value: unknown): string {
  if (typeof value === "string") return value;
  if (value instanceof Error) return value.message;
  try {
    return JSON.stringify(value) ?? "";
  } catch {
    return plainText(value);
  }
}

/** Any value as a text, even a record that has no text of its own. */
export function plainText(value: unknown): string {
  try {
    return String(value);
  } catch {
    return Object.prototype.toString.call(value);
  }
}
