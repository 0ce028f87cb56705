/*
 * Sends real requests through HttpService to a small server on the loopback address and checks
 * what arrives and what comes back. The path of a request chooses the server's behaviour, so each
 * test states its case in the URL. The network host has to be set and the server has to listen
 * before the first request, which `beforeAll` sees to. The last test needs neither: it puts a fake
 * WeChat runtime behind the adapter.
 */
import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { HttpDataType, HttpMethod, HttpResponseType, HttpService, setNetworkHost, WxRequestAdapter } from "..";
import { nodeNetwork } from "../headless";

const FORM = { "Content-Type": "application/x-www-form-urlencoded" };

let server: Server;
let address: string;
/**
 * Can be built before the host is set, because the XHR adapter calls `networkHost()` anew for each
 * request.
 */
const http = new HttpService();

/** "/echo" tells what arrived; "/status/404", "/text/…" and "/never" do what they say. */
beforeAll(async () => {
  setNetworkHost(nodeNetwork);
  server = createServer(async (request, answer) => {
    // "/status/404" splits into "", "status" and "404"; the empty first part is skipped.
    const [, kind, value = ""] = request.url!.split("/");
    if (kind === "never") return;
    let body = "";
    for await (const part of request) body += part;
    if (kind === "status") answer.statusCode = Number(value);
    answer.setHeader("X-Kind", kind);
    const { method, headers } = request;
    answer.end(kind === "echo" ? JSON.stringify({ method, type: headers["content-type"], body }) : value);
  });
  // Port 0 lets the system pick a free one, which is read back for `address`.
  await new Promise<void>((listening) => server.listen(0, "127.0.0.1", listening));
  address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});

afterAll(() => {
  // Closing the server alone would wait for requests still open, such as one to "/never".
  server.closeAllConnections();
  server.close();
});

beforeEach(() => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
});

// Only the members named in the last column are compared. A bigint goes out as a string, an
// undefined form field as an empty one, and an object inside a form as percent-encoded JSON. The
// form type is compared as a whole, so with a parameter behind it the record goes out as JSON. In
// the last row the caller's PUT replaces the POST of `post`.
test.each([
  ["a record", { a: 1n, b: [2] }, undefined, { method: "POST", type: "application/json", body: '{"a":"1","b":[2]}' }],
  ["a form", { a: 1, b: undefined, c: { d: 2 } }, { header: FORM }, { body: "a=1&b=&c=%7B%22d%22%3A2%7D" }],
  [
    "a form type with a parameter",
    { a: 1 },
    { header: { "Content-Type": `${FORM["Content-Type"]}; charset=utf-8` } },
    { body: '{"a":1}' },
  ],
  ["a text", "plain", undefined, { body: "plain" }],
  ["bytes", Uint8Array.of(65, 66), undefined, { body: "AB" }],
  ["a method of the caller's own", {}, { method: HttpMethod.PUT, timeout: undefined }, { method: "PUT" }],
])("%s goes out as it should", async (_name, data, config, arrived) => {
  expect((await http.post(`${address}/echo`, data, config)).data).toMatchObject(arrived);
});

// "broken" does not parse and stays text; a 204 has no body, which reads as {}; "12" stays a
// string when text is asked for, but bytes with the default data type are decoded and parsed to
// the number 12.
test("an answer is read as JSON where it is JSON", async () => {
  const { statusCode, data, header } = await http.get(`${address}/text/broken`);
  expect([statusCode, data, header["x-kind"]]).toEqual([200, "broken", "text"]);
  expect((await http.get(`${address}/status/204`)).data).toEqual({});
  expect((await http.get(`${address}/text/12`, { dataType: HttpDataType.TEXT })).data).toBe("12");
  expect((await http.get(`${address}/text/12`, { responseType: HttpResponseType.ARRAY_BUFFER })).data).toBe(12);
});

test("every failure has one form, and the callbacks come in their order", async () => {
  const order: string[] = [];
  const failing = http.get(`${address}/status/404`, {
    success: () => order.push("success"),
    fail: () => order.push("fail"),
    complete: () => order.push("complete"),
  });
  await expect(failing).rejects.toMatchObject({ errCode: 404, errMsg: "XHR请求失败,状态码: 404, 响应体: 404" });
  order.push("settled");
  // `fail` runs before the rejection, while `complete` waits for the end of the exchange, after
  // the awaiting caller has gone on; hence the wait.
  await vi.waitFor(() => expect(order).toEqual(["fail", "settled", "complete"]));

  await expect(http.get(`${address}/never`, { timeout: 30 })).rejects.toMatchObject({
    errCode: -1,
    errMsg: "XHR请求超时(30ms)",
  });
  // A port where nobody listens and a text that is no URL end in the same error.
  for (const unreachable of ["http://127.0.0.1:1/", "no address"]) {
    const errMsg = "XHR网络错误(无响应或连接失败)";
    await expect(http.get(unreachable)).rejects.toMatchObject({ errCode: -1, errMsg });
  }
});

test("the WeChat runtime gets the request as it is, and its word counts", async () => {
  const calls: object[] = [];
  const wx = new HttpService(
    new WxRequestAdapter({
      request(options) {
        calls.push(options);
        if (options.url === "bad") options.fail({ errMsg: "", errno: 600001 });
        else options.success({ statusCode: 500, data: "late", header: {} });
        options.complete();
      },
    }),
  );
  const complete = vi.fn();
  // Status 500 resolves here, whereas the XHR adapter rejects whatever is outside 200 to 299.
  expect(await wx.post("good", { a: 1 }, { enableHttp2: true, complete })).toMatchObject({ statusCode: 500 });
  expect(calls[0]).toMatchObject({ method: "POST", data: { a: 1 }, enableHttp2: true, timeout: 60_000 });
  expect(complete).toHaveBeenCalledOnce();
  // The empty `errMsg` gives way to the default text, and `errno` becomes `errCode`.
  await expect(wx.get("bad")).rejects.toMatchObject({ errMsg: "微信请求失败", errCode: 600001 });
});
