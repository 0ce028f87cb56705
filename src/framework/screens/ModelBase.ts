import { logger } from "../logging/logger";
import { toast } from "../toast/toast";

/** Base of a screen's model, which holds the screen's state and sends its requests. */
export class ModelBase {
  /** An empty message shows nothing. */
  showToast(message: string | null | undefined): void {
    try {
      toast(message);
    } catch (error) {
      logger("ModelBase").warn("showToast failed:", error);
    }
  }

  logDebug(tag: string, ...values: unknown[]): void {
    logger(tag).debug(...values);
  }

  logInfo(tag: string, ...values: unknown[]): void {
    logger(tag).info(...values);
  }

  logWarn(tag: string, ...values: unknown[]): void {
    logger(tag).warn(...values);
  }

  logError(tag: string, ...values: unknown[]): void {
    logger(tag).error(...values);
  }
}
