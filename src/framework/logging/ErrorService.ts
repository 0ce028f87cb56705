import { clock } from "#engine";
import { Context } from "../Context";
import { ErrorTextTable } from "../ports";
import { toast } from "../toast/toast";
import { plainText, textOf } from "./LoggerService";
import { reportCaughtError } from "./reportCaughtError";

/** A message equal to the last one passed is dropped within this time. */
const DEDUP_WINDOW_MS = 3000;
const COUNTING_WINDOW_MS = 1000;
const MAX_CAPTURES_PER_SECOND = 5;
const DEFAULT_SERVER_ERROR_MSG = "服务器繁忙，请稍后重试";

/** Turns the server's error codes into toasts, and reports what nothing else has caught. */
export class ErrorService {
  private _onerrorHandler: OnErrorEventHandlerNonNull | null = null;
  private _onUnhandledHandler: ((event: PromiseRejectionEvent) => void) | null = null;
  private _captureCount = 0;
  private _captureWindowStart = 0;
  private _lastCapturedMessage = "";
  private _lastCapturedTime = 0;

  /** Listens for uncaught errors and rejections, where there is a window. */
  initGlobalCapture(): void {
    if (typeof window === "undefined") return;
    if (!this._onerrorHandler) {
      this._onerrorHandler = (...failure) => this.captureUncaught(...failure);
      window.onerror = this._onerrorHandler;
    }
    if (!this._onUnhandledHandler) {
      this._onUnhandledHandler = (event) => {
        const { reason } = event;
        this.capture("UnhandledRejection", reason instanceof Error ? reason : new Error(this.stringifyError(reason)));
        event.preventDefault?.();
      };
      window.addEventListener("unhandledrejection", this._onUnhandledHandler);
    }
  }

  disposeGlobalCapture(): void {
    if (typeof window === "undefined") return;
    if (this._onerrorHandler) window.onerror = null;
    if (this._onUnhandledHandler) window.removeEventListener("unhandledrejection", this._onUnhandledHandler);
    this._onerrorHandler = null;
    this._onUnhandledHandler = null;
  }

  /** Shows the text of a server error, after the message's own handler has run. */
  async handleServerError(protoId: number, errorCode: number): Promise<void> {
    if (errorCode <= 0) return;
    console.warn(`[ErrorService] 服务端错误 protoId=${protoId} errorCode=${errorCode}`);
    const tables = Context.getService(ErrorTextTable);
    if (!tables) return;
    try {
      const row = await tables.readOne("base_server_error_code", "id", errorCode);
      this.showToast(row?.ch?.trim() || DEFAULT_SERVER_ERROR_MSG);
    } catch {
      this.showToast(DEFAULT_SERVER_ERROR_MSG);
    }
  }

  handleException(tag: string, error: unknown): void {
    const message = this.stringifyError(error);
    if (error instanceof Error) console.error(`[${tag}] ${message}`, error);
    else console.error(`[${tag}] ${message}`);
    reportCaughtError(tag, message, error instanceof Error ? error.stack : undefined);
  }

  handleExceptionWithToast(tag: string, error: unknown, toastText?: string): void {
    this.handleException(tag, error);
    const text = toastText ?? this.stringifyError(error);
    if (text) this.showToast(text);
  }

  stringifyError(error: unknown): string {
    return error ? textOf(error) : "";
  }

  private captureUncaught(...[message, source, line, column, error]: Parameters<OnErrorEventHandlerNonNull>): void {
    // The only message that browsers give for an error in a cross-origin script.
    if (message === "Script error." && !error) return;
    const place = source ? ` ${source}:${line ?? "?"}:${column ?? "?"}` : "";
    this.capture(`Uncaught${place}`, error ?? new Error(typeof message === "string" ? message : "unknown"));
  }

  private capture(tag: string, error: Error): void {
    const message = error.message || plainText(error);
    const now = clock.now();
    // Restart the window after the clock was set back, or nothing would pass until it has caught up.
    const sinceLast = now - this._lastCapturedTime;
    if (message === this._lastCapturedMessage && sinceLast >= 0 && sinceLast < DEDUP_WINDOW_MS) return;
    const sinceStart = now - this._captureWindowStart;
    if (sinceStart < 0 || sinceStart > COUNTING_WINDOW_MS) {
      this._captureWindowStart = now;
      this._captureCount = 0;
    }
    if (this._captureCount >= MAX_CAPTURES_PER_SECOND) return;
    this._captureCount++;
    this._lastCapturedMessage = message;
    this._lastCapturedTime = now;
    this.handleException(tag, error);
  }

  private showToast(message: string): void {
    toast(message);
  }
}
