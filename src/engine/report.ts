/** Where errors go that the engine catches around hooks, listeners and callbacks. The headless harness replaces `to`. */
export const errorReport = {
  to(error: unknown): void {
    if (typeof globalThis.reportError === "function") globalThis.reportError(error);
    else console.error(error);
  },
};

export function report(error: unknown): void {
  errorReport.to(error);
}

type Callback = (this: unknown, a?: unknown, b?: unknown, c?: unknown) => unknown;

/** Hot. Calls a hook, listener or callback of the game. Its error is reported, and the engine goes on. */
export function attempt(fn: (...a: never[]) => unknown, self?: unknown, a?: unknown, b?: unknown, c?: unknown): void {
  try {
    (fn as Callback).call(self, a, b, c);
  } catch (error) {
    report(error);
  }
}
