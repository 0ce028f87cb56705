/*
 * Checks which uncaught errors reach the console, how they are tagged, and how a server error code
 * becomes a toast. A stub `window` hands the captured handlers to `page`, so tests can raise
 * errors themselves, while a fake clock decides what the throttling lets through. The container,
 * clock and globals are reset after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { standIn } from "#test/standIn";
import { Context } from "../Context";
import { ErrorTextTable } from "../ports";
import { ToastService } from "../toast/ToastService";
import { ErrorService } from "./ErrorService";

type Listener = (event: { reason: unknown; preventDefault(): void }) => void;
const page = { onerror: null as OnErrorEventHandler, rejected: (() => {}) as Listener };
const logged: string[] = [];
let errors: ErrorService;

beforeEach(() => {
  // Just `Date` is faked; timers keep running normally.
  vi.useFakeTimers({ toFake: ["Date"], now: 100_000 });
  vi.stubGlobal("window", {
    // Catches the assignment to `window.onerror`, so that a test can call the handler.
    set onerror(handler: OnErrorEventHandler) {
      page.onerror = handler;
    },
    addEventListener: (_: string, listener: Listener) => (page.rejected = listener),
    removeEventListener: () => (page.rejected = () => {}),
  });
  vi.spyOn(console, "error").mockImplementation((line) => void logged.push(line));
  vi.spyOn(console, "warn").mockImplementation(() => {});
  logged.length = 0;
  // A new service for each test starts without remembered messages.
  errors = new ErrorService();
  errors.initGlobalCapture();
});
afterEach(() => {
  errors.disposeGlobalCapture();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  vi.useRealTimers();
  Context.getContainer().dispose();
});

function uncaught(message: string, atMs: number) {
  vi.setSystemTime(100_000 + atMs);
  (page.onerror as OnErrorEventHandlerNonNull)(message, "", undefined, undefined, new Error(message));
}

test("a repeated message passes again three seconds after it last passed", () => {
  // Passes at 0 and 3000 ms. The blocked repeats at 1000 and 2000 don't restart the three seconds.
  for (const ms of [0, 1000, 2000, 3000]) uncaught("a", ms);
  expect(logged).toHaveLength(2);
  // The second "b" passes at the same instant as the first, because "c" came between them.
  for (const message of ["b", "c", "b"]) uncaught(message, 3000);
  expect(logged).toHaveLength(5);
});

test("at most five pass in a window, and a clock set back doesn't silence the rest", () => {
  // The messages come at 0, 200 and so on up to 1000 ms; the sixth, at 1000, is still held back,
  // but passes at 1001.
  for (const [i, message] of ["1", "2", "3", "4", "5", "6"].entries()) uncaught(message, i * 200);
  expect(logged).toHaveLength(5);
  uncaught("6", 1001);
  expect(logged).toHaveLength(6);
  // The clock now stands before all earlier entries, and the message must still pass.
  uncaught("7", -50_000);
  expect(logged).toHaveLength(7);
});

test("the tag tells the place; errors of foreign scripts are left out; rejections are marked as handled", () => {
  const onerror = page.onerror as OnErrorEventHandlerNonNull;
  // Has neither source nor error object, and is not logged.
  onerror("Script error.");
  onerror("broken", "main.js", 7);
  // An object without a prototype can't be converted to a string, yet it must be logged without
  // throwing.
  onerror("Uncaught", "", undefined, undefined, Object.create(null));
  const preventDefault = vi.fn();
  page.rejected({ reason: "lost", preventDefault });
  expect(logged).toEqual(["[Uncaught main.js:7:?] broken", "[Uncaught] {}", "[UnhandledRejection] lost"]);
  expect(preventDefault).toHaveBeenCalled();
});

// The table's text is trimmed; a blank text, a missing row and a failed read all give the general
// message.
test.each([
  [async () => ({ ch: " 非法重连，请重新登录 " }), "非法重连，请重新登录"],
  [async () => ({ ch: "  " }), "服务器繁忙，请稍后重试"],
  [async () => null, "服务器繁忙，请稍后重试"],
  [() => Promise.reject(new Error("no table")), "服务器繁忙，请稍后重试"],
])("a server error becomes a toast", async (readOne, message) => {
  // Passes as a `ToastService` without running its constructor.
  const toasts = Object.assign(Object.create(ToastService.prototype), { showToast: vi.fn() });
  standIn(ErrorTextTable, { readOne });
  Context.getContainer().register(toasts);
  // Code 0 means success and shows no toast.
  await errors.handleServerError(11001, 0);
  expect(toasts.showToast).not.toHaveBeenCalled();
  await errors.handleServerError(11001, 1207);
  expect(toasts.showToast).toHaveBeenCalledExactlyOnceWith({ message });
});
