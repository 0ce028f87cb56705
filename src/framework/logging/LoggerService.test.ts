/*
 * Runs the logger and the crash reporting with a mocked console and a fake SDK. The console spies
 * append level and arguments to one shared list, so comparing that list also checks the order and
 * number of calls. Services are registered in the global `Context`, whose container is disposed
 * after each test so that no registration reaches the next one.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { standIn } from "#test/standIn";
import { Context } from "../Context";
import { EnvironmentService, RuntimeEnvironment } from "../EnvironmentService";
import { PlatformSdk } from "../ports";
import { ErrorService } from "./ErrorService";
import { LoggerService } from "./LoggerService";

const lines: unknown[][] = [];
beforeEach(() => {
  for (const level of ["debug", "info", "warn", "error"] as const) {
    vi.spyOn(console, level).mockImplementation((...items) => void lines.push([level, ...items]));
  }
});
afterEach(() => {
  vi.restoreAllMocks();
  Context.getContainer().dispose();
  lines.length = 0;
});

test("production drops the two lowest levels, but only once the environment is known", () => {
  const log = new LoggerService();
  // No environment is registered yet, so `isProduction` reads as undefined and the line is
  // written.
  log.info("Launcher", "early");
  Context.getContainer().register(new EnvironmentService({ environment: RuntimeEnvironment.Production }));
  log.debug("Launcher", "quiet");
  log.info("Launcher", "quiet");
  log.warn("BattleProtoHandler", "进入场景失败, errorCode:", 5);
  new LoggerService({ verboseInProduction: true }).info("Launcher");
  expect(lines).toEqual([
    ["info", "[Launcher] early"],
    ["warn", "[BattleProtoHandler] 进入场景失败, errorCode: 5"],
    ["info", "[Launcher]"],
  ]);
});

test("errors are reported with the first stack, and no value can make the logger fail", () => {
  const reports: unknown[][] = [];
  const log = new LoggerService();
  const error = new Error("no such row");
  log.error("Table", "before the SDK");
  standIn(PlatformSdk, { reportCaughtError: (...report: unknown[]) => reports.push(report) });
  log.error("Table", "read:", error);
  const cyclic: { self?: object } = {};
  cyclic.self = cyclic;
  // The cycle and the bigints make `JSON.stringify` throw, so `String` takes over. It throws in
  // turn for the record without a prototype, which leaves `Object.prototype.toString`. Undefined
  // becomes an empty text, hence the two spaces before the JSON.
  log.error("Table", cyclic, 12n, Object.assign(Object.create(null), { big: 1n }), undefined, { id: 1 });
  // The skipped first line was written before the SDK was registered, so it has no counterpart in
  // `reports`.
  expect(lines.slice(1)).toEqual([
    ["error", "[Table] read: no such row", error],
    ["error", '[Table] [object Object] 12 [object Object]  {"id":1}'],
  ]);
  expect(reports).toEqual([
    ["Table", "read: no such row", error.stack],
    ["Table", '[object Object] 12 [object Object]  {"id":1}', undefined],
  ]);
});

test("a crash reporter that fails is silent", () => {
  const reportCaughtError = vi.fn(() => {
    throw new Error("no bridge");
  });
  standIn(PlatformSdk, { reportCaughtError });
  new LoggerService().error("Table", "lost");
  new ErrorService().handleException("Table", "lost");
  expect(reportCaughtError).toHaveBeenCalledTimes(2);
});
