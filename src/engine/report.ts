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
