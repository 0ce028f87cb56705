import { Context } from "../Context";
import { LoggerService } from "./LoggerService";

export type Logger = Readonly<Record<"debug" | "info" | "warn" | "error", (...values: unknown[]) => void>>;

/**
 * Logs under one tag; silent while no `LoggerService` is registered.
 *
 * ```ts
 * const log = logger("MailView");
 * log.warn("刷新失败:", error);
 * ```
 */
export function logger(tag: string): Logger {
  return {
    debug: (...values) => Context.getService(LoggerService)?.debug(tag, ...values),
    info: (...values) => Context.getService(LoggerService)?.info(tag, ...values),
    warn: (...values) => Context.getService(LoggerService)?.warn(tag, ...values),
    error: (...values) => Context.getService(LoggerService)?.error(tag, ...values),
  };
}
