/*
 * Checks the way from a platform's answer to a log-in request, and the choice of the server that
 * the request goes to. The platform service is real but its methods are mocked, so each test
 * decides what the player's credentials look like and when they come. Services live in the shared
 * container and are made anew for a test, while the static fields of the server model carry over
 * from one test to the next.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Context, EnvironmentService, LoggerService, RuntimeEnvironment } from "#framework";
import { createSdkConfig, SdkService } from "#platform";
import { LoginModel } from "./LoginModel";
import { LoginViewModel } from "./LoginViewModel";
import { SeletServerModel } from "./SeletServerModel";
import type { SdkLogin } from "./sdkLoginPayload";

const lines: string[] = [];
beforeEach(() => {
  lines.length = 0;
  // The mock collects warnings as text, which the test on credentials then searches for secrets.
  vi.spyOn(console, "warn").mockImplementation((...parts) => lines.push(parts.join(" ")));
  Context.getContainer().register(new LoggerService());
});
afterEach(() => {
  Context.getContainer().dispose();
  vi.restoreAllMocks();
});

const token = { kid: "k", mac_key: "m", token_type: "mac", mac_algorithm: "hmac-sha-1" };

// An empty text counts as a value and ends the search for a later one. So `appId: ""` never falls
// through to the platform's name and yields the built-in id, as "android" gives "taptap", while a
// missing `appId` lets "WeChat" through as it was written. For the same reason an empty `code`
// hides the anonymous one, and the result is null.
test.each<[string, SdkLogin, object | null]>([
  ["WeChat", { platform: "WeChat", code: " c " }, { app_id: "WeChat", wx: { code: "c" } }],
  ["WeChat without an app id", { platform: "wechat", appId: "", code: "c" }, { app_id: "wechat", wx: { code: "c" } }],
  ["WeChat without a code", { platform: "wechat" }, null],
  ["Douyin", { raw: { platform: "douyin", code: "c" }, appId: "tt1" }, { app_id: "tt1", douyin: { code: "c" } }],
  ["an anonymous player", { anonymousCode: "a", appId: "" }, { app_id: "douyin", douyin: { code: "a" } }],
  ["an empty code beside an anonymous one", { platform: "douyin", code: "", anonymousCode: "a" }, null],
  ["a native bridge", { platform: "android", appId: "", ...token }, { app_id: "taptap", taptap: token }],
  [
    "TapTap in its own words",
    { appId: "", raw: { accessToken: { kid: "k", macKey: "m", tokenType: "mac", macAlgorithm: "hmac-sha-1" } } },
    { app_id: "taptap", taptap: token },
  ],
  ["half a TapTap token", { ...token, token_type: undefined }, null],
  ["nobody", { platform: "web" }, null],
])("the log-in of %s", (_, result, payload) => {
  expect(LoginModel.buildSdkLoginPayload(result)).toEqual(payload && { channel_id: 0, ...payload });
});

const refused = { success: false };
const accepted = { success: true };
const rejected = { success: false, errMsg: "no network" };
// One row for each way the attempt can end: the SDK refuses, the SDK throws, compliance refuses,
// or the token is incomplete. In the last row `kid` and `mac_key` are there but `token_type` is
// not, so the log must name the missing field without showing the two that came.
test.each([
  ["SDK 登录失败:", "taptap", refused, accepted],
  ["SDK 登录异常:", "no network", rejected, accepted],
  ["TapTap 合规认证未通过:", "", accepted, refused],
  ["SDK 登录结果无法组装登录协议:", "taptap.token_type", accepted, accepted],
])("the log of a log-in that ends with %s holds no credential", async (line, told, login, compliance) => {
  const secret = { kid: "secret-1", mac_key: "secret-2", raw: { token: "secret-3" } };
  const sdk = new SdkService(createSdkConfig());
  const answer = { platform: "taptap", appId: "", ...secret, ...login };
  // The rejection carries the whole answer, secrets included, so the log is tested with the worst
  // that an error can bring.
  vi.spyOn(sdk, "login").mockImplementation(async () => (login === rejected ? Promise.reject(answer) : answer));
  vi.spyOn(sdk, "isTapTapPlatform").mockReturnValue(true);
  vi.spyOn(sdk, "verifyCompliance").mockResolvedValue({ ...secret, ...compliance });
  Context.getContainer().register(sdk);
  Context.getContainer().register(new EnvironmentService({ environment: RuntimeEnvironment.Production }));
  await new LoginViewModel().loginRequest();
  expect(lines.join()).toContain(line);
  expect(lines.join()).toContain(told);
  expect(lines.join()).not.toContain("secret");
});

test("a second tap whose credentials come when the game has begun leaves the connection alone", async () => {
  const sdk = new SdkService(createSdkConfig());
  vi.spyOn(sdk, "login").mockResolvedValue({ success: true, platform: "wechat", code: "c" });
  const connect = vi.spyOn(SeletServerModel, "connectServer").mockReturnValue();
  SeletServerModel.applyRemoteServerList([{ sn: 1, name: "s", ws_url: "wss://s", state: 0 }]);
  Context.getContainer().register(sdk);
  Context.getContainer().register(new EnvironmentService({ environment: RuntimeEnvironment.Production }));
  const login = new LoginViewModel();
  await login.loginRequest();
  const second = login.loginRequest();
  // The second request has run as far as waiting for the SDK. Disposing before the await lets the
  // credentials arrive at a closed view model, which must return before it connects.
  login.dispose();
  await second;
  expect(connect).toHaveBeenCalledOnce();
});

test("the next log-in goes to the chosen server as long as there is one", () => {
  const entry = (sn: number | string, state = 0) => ({ sn, name: `s${sn}`, ws_url: `wss://${sn}`, state });
  const target = () => SeletServerModel.getTargetLoginServer()?.id;
  // Clears what earlier tests left in the static fields; with no server at all, the target counts
  // as under maintenance.
  SeletServerModel["servers"] = [];
  SeletServerModel.currentServerSn = 0;
  expect(SeletServerModel.isServerUnderMaintenance(SeletServerModel.getTargetLoginServer())).toBe(true);

  // "x" is no number and drops out, and "5" becomes 5. As nobody has chosen yet, 5 becomes the
  // target although it is closed, and the log-in gets null rather than moving on to 7.
  SeletServerModel.applyRemoteServerList([entry("x"), entry("5", 1), entry(7)]);
  expect([target(), SeletServerModel.getLoginServer()]).toEqual([5, null]);
  SeletServerModel.currentServerSn = 7;
  // The choice follows the id, not the place in the list: 7 stays the target though 9 now comes
  // first.
  SeletServerModel.applyRemoteServerList([entry(9), entry(7)]);
  expect(target()).toBe(7);
  // No entry is usable, so the former list stays. The next list is usable but lacks 7, and the
  // target falls back to its first server.
  SeletServerModel.applyRemoteServerList([entry("y")]);
  expect(target()).toBe(7);
  SeletServerModel.applyRemoteServerList([entry(9)]);
  expect(target()).toBe(9);
});
