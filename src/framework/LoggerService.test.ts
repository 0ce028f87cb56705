/*
 * Checks what the logger prints and what it hands to a crash reporter. Console output is captured
 * in `lines` and reports in a `FakeSdk`. The environment and the reporter reach the logger through
 * the shared `Context` container, so each test registers what it needs and the teardown empties it
 * again.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Context } from "./Context";
import { EnvironmentService, RuntimeEnvironment } from "./EnvironmentService";
import { ErrorService } from "./ErrorService";
import { LoggerService } from "./LoggerService";

class FakeSdk {
  reports: unknown[][] = [];
  reportCaughtError(...report: unknown[]) {
    this.reports.push(report);
  }
}

const lines: unknown[][] = [];
beforeEach(() => {
  for (const level of ["debug", "info", "warn", "error"] as const) {
    vi.spyOn(console, level).mockImplementation((...items) => void lines.push([level, ...items]));
  }
});
afterEach(() => {
  vi.restoreAllMocks();
  // An environment or reporter left in the shared container would change what the next test logs.
  Context.getContainer().dispose();
  lines.length = 0;
});

test("production drops the two lowest levels, but only once the environment is known", () => {
  // Made before the environment is registered, yet bound by it afterwards, so the level can't be
  // settled at construction.
  const log = new LoggerService();
  log.info("Launcher", "early");
  Context.getContainer().register(new EnvironmentService({ environment: RuntimeEnvironment.Production }));
  log.debug("Launcher", "quiet");
  log.info("Launcher", "quiet");
  log.warn("BattleProtoHandler", "进入场景失败, errorCode:", 5);
  // The option lets info through in production, and without items the line is the bare tag.
  new LoggerService({ verboseInProduction: true }).info("Launcher");
  expect(lines).toEqual([
    ["info", "[Launcher] early"],
    ["warn", "[BattleProtoHandler] 进入场景失败, errorCode: 5"],
    ["info", "[Launcher]"],
  ]);
});

test("errors are reported with the first stack, and no value can make the logger fail", () => {
  const sdk = new FakeSdk();
  const log = new LoggerService();
  const error = new Error("no such row");
  log.error("Table", "before the SDK");
  Context.getContainer().register(sdk);
  log.error("Table", "read:", error);
  // JSON refuses a cycle and a bigint, and `String` fails on an object without a prototype.
  const cyclic: { self?: object } = {};
  cyclic.self = cyclic;
  log.error("Table", cyclic, 12n, Object.assign(Object.create(null), { big: 1n }), undefined, { id: 1 });
  // Skips the line logged before the reporter was registered: it reached the console but not
  // `sdk.reports`.
  expect(lines.slice(1)).toEqual([
    ["error", "[Table] read: no such row", error],
    ["error", '[Table] [object Object] 12 [object Object]  {"id":1}'],
  ]);
  expect(sdk.reports).toEqual([
    ["Table", "read: no such row", error.stack],
    ["Table", '[object Object] 12 [object Object]  {"id":1}', undefined],
  ]);
});

test("a crash reporter that fails is silent", () => {
  const reportCaughtError = vi.fn(() => {
    throw new Error("no bridge");
  });
  Context.getContainer().register({ reportCaughtError });
  new LoggerService().error("Table", "lost");
  new ErrorService().handleException("Table", "lost");
  // One call from each service, so the first throw didn't get out and end the test.
  expect(reportCaughtError).toHaveBeenCalledTimes(2);
});
