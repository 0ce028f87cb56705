/*
 * Drives `NativeAdapter` through a stubbed `nativeReflection` on a fake iOS host. `callStatic`
 * plays the application: what it returns is an answer given at once, while `callBack` delivers one
 * through the global callback under the id taken from the recorded call. Together the tests cover
 * the matching of answers to calls, the reading of odd answers and the ways a call fails.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { NativeReflection } from "../nativeReflection";
import { callBack, leavePlatform, setHost } from "./fakePlatforms";
import { NativeAdapter } from "./NativeAdapter";

const callStatic = vi.fn<NativeReflection["callStatic"]>();
/**
 * The callback id is the last argument of a bridge call.
 */
const idOf = (call: number) => callStatic.mock.calls[call]!.at(-1)!;

beforeEach(() => {
  setHost("ios");
  vi.stubGlobal("nativeReflection", { callStatic });
  // An empty result means no answer yet, so a call stays open until the test calls back.
  callStatic.mockReset().mockReturnValue("");
});
afterEach(() => {
  leavePlatform();
  vi.restoreAllMocks();
});

test("answers find their calls in any order, and only the first one counts", async () => {
  const adapter = new NativeAdapter({});
  const calls = [adapter.share({ title: "a" }), adapter.share({ title: "b" })];
  // Only `title` is in the JSON, because `JSON.stringify` leaves out fields that are undefined.
  expect(callStatic.mock.calls[0]).toEqual(["SdkBridge", "call:params:callbackId:", "share", '{"title":"a"}', idOf(0)]);
  callBack(idOf(1), '{"order":2}');
  // The call was settled by the line before, so this refusal finds nothing to reject.
  callBack(idOf(1), '{"success":false}');
  callBack(idOf(0), "");
  expect((await Promise.all(calls)).map(({ raw }) => raw)).toEqual([{}, { order: 2 }]);
});

test("an answer through the callback while the call still runs beats the call's result", async () => {
  callStatic.mockImplementation((...args) => {
    // The id is already registered while the bridge method runs. This answer settles the call, and
    // the JSON returned afterwards is dropped.
    callBack(args.at(-1)!, '{"data":5}');
    return '{"text":"late"}';
  });
  expect(await new NativeAdapter({}).readClipboardText()).toMatchObject({ text: "5", platform: "ios" });
});

test.each([
  ["null", { success: true, platform: "ios", raw: null }],
  ['{"platform":"taptap","app_id":"","macKey":"k"}', { success: true, platform: "taptap", appId: "", mac_key: "k" }],
])("the log-in answer %s is taken as it is", async (json, expected) => {
  // The second row shows that an empty `app_id` is kept as "" and that `macKey` fills `mac_key`.
  callStatic.mockReturnValue(json);
  expect(await new NativeAdapter({}).login()).toMatchObject(expected);
});

test("only a plain yes passes the compliance check and grants a reward", async () => {
  const adapter = new NativeAdapter({});
  const check = () => adapter.verifyCompliance({ userIdentifier: "a", openId: "", unionId: "" });
  callStatic.mockReturnValue("{}");
  expect([(await check()).success, (await adapter.showRewardAd({})).rewarded]).toEqual([false, false]);
  // 1 is not `true`, so it grants nothing. The code comes from `data`, and the message from the
  // top level since `data` has none.
  callStatic.mockReturnValue('{"success":true,"rewarded":1,"message":"top","data":{"code":500}}');
  expect(await check()).toMatchObject({ success: true, code: 500, message: "top" });
  expect((await adapter.showRewardAd({})).rewarded).toBe(false);
});

test("no bridge, a broken bridge and a garbled answer fail the call at hand", async () => {
  const adapter = new NativeAdapter({});
  callStatic.mockReturnValue("<html>");
  await expect(adapter.init()).rejects.toThrow(SyntaxError);
  callStatic.mockImplementation(() => {
    throw new Error("no such class");
  });
  await expect(adapter.init()).rejects.toThrow("no such class");
  // `setUserId` gives no promise, so the bridge's error is thrown straight at the caller.
  expect(() => adapter.setUserId("7")).toThrow("no such class");
  vi.stubGlobal("nativeReflection", undefined);
  await expect(adapter.review()).rejects.toThrow("Native reflection is unavailable");
  expect(NativeAdapter.isAvailable()).toBe(false);
});

test("errors of the application itself reach the console", () => {
  const error = vi.spyOn(console, "error").mockImplementation(() => {});
  // Creating an adapter puts the global callback in place, which is all that the error reports
  // need.
  new NativeAdapter({});
  callBack("__native_error__1", "");
  callBack("__native_error__2", '{"tag":"Ads","message":"lost","stack":"at a"}');
  callBack("__native_error__3", "{");
  expect(error.mock.calls).toEqual([
    ["[Native:unknown] native error", ""],
    ["[Native:Ads] lost", "\nat a"],
    ["[NativeAdapter] failed to parse native error:", "{"],
  ]);
});
