/*
 * Drives the mini-game network with fake runtime calls and checks that sockets and HTTP exchanges
 * behave as a browser's do. The socket test plays a list of runtime events and records which
 * listeners fire; the HTTP test sends one request through HttpService and the XHR adapter.
 */
import { afterEach, expect, test, vi } from "vitest";
import { HttpService } from "./http/HttpService";
import { miniGameNetwork, type RuntimeNetwork, type RuntimeRequest } from "./miniGameNetwork";
import { setNetworkHost } from "./NetworkHost";

afterEach(() => {
  setNetworkHost();
  vi.restoreAllMocks();
});

type Step = "open" | "error" | "closed" | "close()" | "refused";

// The last column counts calls to the runtime's `close`. An error on an open socket causes one. In
// the last row there are two: the caller's, and another when the socket opens although it is
// already closing. After a refusal the later error is ignored, as the socket has ended.
test.each<[steps: Step[], events: string[], closeCalls: number]>([
  [["open", "closed"], ["open", "close"], 0],
  [["error"], ["error", "close"], 0],
  [["open", "error", "closed"], ["open", "error", "close"], 1],
  [["refused", "error"], ["error", "close"], 0],
  [["close()", "open", "closed"], ["close"], 2],
])("a socket ends with one close, as a browser's does: %j", async (steps, expected, closeCalls) => {
  const act: Partial<Record<Step, (error?: unknown) => void>> = {};
  const close = vi.fn();
  const connectSocket: RuntimeNetwork["connectSocket"] = ({ fail }) => {
    if (steps[0] === "refused") fail({});
    const on = (step: Step) => (listener: (error?: unknown) => void) => Object.assign(act, { [step]: listener });
    return { onOpen: on("open"), onError: on("error"), onClose: on("closed"), onMessage() {}, send() {}, close };
  };
  const socket = miniGameNetwork({ connectSocket, request() {} }).openSocket("wss://game");
  const events: string[] = [];
  for (const name of ["open", "error", "close"] as const) socket[`on${name}`] = () => events.push(name);
  act["close()"] = () => socket.close();

  // The await also lets a refusal through, which the socket puts off by a microtask so that
  // listeners can be set first.
  for (const step of steps) await act[step]?.();
  expect([events, close.mock.calls.length, socket.readyState]).toEqual([expected, closeCalls, 3]);
});

test.each<[(request: RuntimeRequest) => void, object]>([
  [
    ({ success }) => success({ statusCode: 200, data: '{"a":1}', header: { Age: "3" } }),
    { data: { a: 1 }, header: { Age: "3" } },
  ],
  [({ success }) => success({ statusCode: 404, data: "gone" }), { errMsg: "XHR请求失败,状态码: 404, 响应体: gone" }],
  [({ fail }) => fail({ errMsg: "request:fail timeout" }), { errMsg: "XHR请求超时(60000ms)" }],
  [({ fail }) => fail({}), { errMsg: "XHR网络错误(无响应或连接失败)" }],
])("a runtime's answers reach the HTTP client as a browser's would (%#)", async (request, outcome) => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  setNetworkHost(miniGameNetwork({ request, connectSocket: vi.fn() }));
  // The catch turns a rejection into a value, so answers and errors are compared alike.
  expect(await new HttpService().get("https://game").catch((error) => error)).toMatchObject(outcome);
});
