import { Context } from "../Context";
import { LoggerService } from "../LoggerService";
import { ToastService } from "../toast/ToastService";

/** Base of a screen's model, which holds the screen's state and sends its requests. */
export class ModelBase {
  /** An empty message shows nothing. */
  showToast(message: string | null | undefined): void {
    if (!message) return;
    try {
      Context.getService(ToastService)?.showToast({ message });
    } catch (error) {
      Context.getService(LoggerService)?.warn("ModelBase", "showToast failed:", error);
    }
  }

  logDebug(tag: string, ...values: unknown[]): void {
    Context.getService(LoggerService)?.debug(tag, ...values);
  }

  logInfo(tag: string, ...values: unknown[]): void {
    Context.getService(LoggerService)?.info(tag, ...values);
  }

  logWarn(tag: string, ...values: unknown[]): void {
    Context.getService(LoggerService)?.warn(tag, ...values);
  }

  logError(tag: string, ...values: unknown[]): void {
    Context.getService(LoggerService)?.error(tag, ...values);
  }
}
