/*
 * Runs the client API service against an HttpService whose adapter is a fake: it records each
 * filled request and answers from the shared variable `reply`. A test sets `reply` first, then
 * calls the service, then looks at the result or decodes the recorded body. The clock and the
 * container are set up anew before each test, and the container is disposed of afterwards. `reply`
 * is not reset, so a test that sends a request sets its own.
 */
import { createHash } from "node:crypto";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { startHeadless } from "#engine/headless";
import { Context, EnvironmentService, LoggerService, PlatformSdk, RuntimeEnvironment } from "#framework";
import { standIn } from "#test/standIn";
import { ClientApiService, type FilledRequest, HttpService } from "..";

const { Develop, Production } = RuntimeEnvironment;
const SETTINGS = { devUrl: "http://test/cli_api", prodUrl: "https://live/cli_api", salt: "0123456789abc" };
const SERVER = { sn: 1, name: "一服", ws_url: "wss://game/ws", state: 0 };

/**
 * While this is undefined the fake adapter rejects; anything else comes back as the data of a 200
 * answer.
 */
let reply: unknown;
let requests: FilledRequest[];

const base64 = (text: string) => Buffer.from(text, "base64").toString();
/**
 * Undoes `buildBody`: the outer base64 gives 32 hexadecimal digits of MD5 followed by the inner
 * base64, which holds the JSON.
 */
const payloadOf = ({ data }: FilledRequest) => JSON.parse(base64(base64((data as { param: string }).param).slice(32)));

function run(environment: RuntimeEnvironment, isTapTap = false): void {
  Context.getContainer().register(new EnvironmentService({ environment }));
  standIn(PlatformSdk, { platform: "android", isTapTapPlatform: () => isTapTap, reportCaughtError() {} });
}

beforeEach(async () => {
  // The 999 ms show that the timestamp is rounded down: 1_700_000_000_999 / 1000 becomes
  // 1700000000, not 1700000001.
  await startHeadless({ nowMs: 1_700_000_000_999 });
  requests = [];
  const http = new HttpService({
    request(config, resolve, reject) {
      requests.push(config);
      if (reply === undefined) reject({ errMsg: "unreachable", errCode: 500, exception: null });
      else resolve({ statusCode: 200, data: reply, header: {} });
    },
  });
  // `post` takes the service from the container and throws when there is none.
  Context.getContainer().register(http);
});

afterEach(() => {
  Context.getContainer().dispose();
  vi.restoreAllMocks();
});

test("a request is signed with the salt and the device's time", () => {
  const { timestamp, param } = new ClientApiService(SETTINGS).buildBody({ method: "cli.notice_info", server_type: 3 });
  expect(timestamp).toBe(1_700_000_000);
  const signed = base64(param);
  expect(signed.slice(0, 32)).toBe(createHash("md5").update("0123456789abc1700000000").digest("hex"));
  expect(base64(signed.slice(32))).toBe('{"method":"cli.notice_info","server_type":3}');
});

// The first row has the TapTap flag set as well and still expects type 1, because development is
// asked about first. In the last row the empty `prodUrl` survives the constructor, as `??`
// replaces null and undefined only, and `getApiUrl` then falls through to `devUrl`.
test.each([
  ["development", Develop, true, 1, SETTINGS, "http://test/cli_api"],
  ["the TapTap build", Production, true, 2, SETTINGS, "https://live/cli_api"],
  ["production", Production, false, 3, SETTINGS, "https://live/cli_api"],
  [
    "production without an address of its own",
    Production,
    false,
    3,
    { ...SETTINGS, prodUrl: "" },
    "http://test/cli_api",
  ],
])("%s asks for its own servers", async (_name, environment, isTapTap, type, settings, url) => {
  run(environment, isTapTap);
  reply = { ret: 0, data: { server_list: [SERVER] } };
  const api = new ClientApiService(settings);
  expect(await api.requestServerInfo()).toEqual([SERVER]);
  expect(requests[0]).toMatchObject({ url, method: "POST", timeout: 10_000 });
  expect(payloadOf(requests[0])).toEqual({ method: "cli.server_info", server_type: type });
});

test("only servers that can be entered are kept", async () => {
  const second = { ...SERVER, sn: "2", ws_url: "ws://other" };
  // Each of these fails one check of the filter: no entry at all, a falsy `sn` (0 or ""), or an
  // address with nothing in it.
  const broken = [null, { ...SERVER, sn: 0 }, { ...SERVER, sn: "" }, { ...SERVER, ws_url: "" }];
  const misleading = [
    { ...SERVER, ws_url: "https://game" },
    { ...SERVER, ws_url: 5 },
  ];
  reply = { ret: 0, data: { server_list: [...broken, SERVER, ...misleading, second] } };
  const api = new ClientApiService(SETTINGS);
  expect(await api.requestServerInfo()).toEqual([SERVER, second]);
  // A success without data empties the list of the previous call instead of keeping it.
  reply = { ret: 0 };
  expect(await api.requestServerInfo()).toEqual([]);
  expect(await api.requestNoticeInfo()).toBeUndefined();
});

// The first two are not accepted as replies: a string is no object, and the `ret` of "0" is no
// number. The others have a numeric `ret` other than 0; their `msg` is used if it is a non-empty
// string, otherwise the text is built from `ret`.
test.each([
  ["not JSON", "客户端接口响应格式异常"],
  [{ ret: "0" }, "客户端接口响应格式异常"],
  [{ ret: 5, msg: "" }, "客户端接口请求失败: ret=5"],
  [{ ret: 6, msg: { text: "no" } }, "客户端接口请求失败: ret=6"],
  [{ ret: 1, msg: "签名错误" }, "签名错误"],
])("the reply %j is a failure", async (broken, message) => {
  reply = broken;
  await expect(new ClientApiService(SETTINGS).requestNoticeInfo()).rejects.toThrow(message);
});

test("a failed preload is two warnings, and what was known stays", async () => {
  const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
  Context.getContainer().register(new LoggerService());
  run(Production);
  const api = new ClientApiService(SETTINGS);
  // One reply serves both requests of a preload, since each reads its own member of `data`.
  reply = { ret: 0, data: { server_list: [SERVER], notice: { title: "公告", content: "" } } };
  await api.preloadStartupData();
  reply = undefined;
  await api.preloadStartupData();
  expect(api.serverList).toEqual([SERVER]);
  expect(api.notice?.title).toBe("公告");
  const lines = warn.mock.calls.map(([line]) => line as string);
  // The first preload logs its opening line; the second logs its own and one for each failed
  // request: 1 + 1 + 2 = 4.
  expect(lines).toHaveLength(4);
  expect(lines[0]).toContain('"isProduction":true,"serverType":3,"sdkPlatform":"android"');
  expect(lines.join()).not.toContain(SETTINGS.salt);
});
