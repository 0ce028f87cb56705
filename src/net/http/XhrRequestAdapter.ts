/*
 * Carries out a filled request on an XMLHttpRequest-like exchange that the current network host
 * creates. The body is formatted on the way out, and the events of the exchange are turned into a
 * response or an error on the way back. Status, network, timeout and setup failures all pass
 * through one local function, so they look alike to the caller.
 */
import { type HttpExchange, networkHost } from "../NetworkHost";
import {
  type FilledRequest,
  HttpDataType,
  type HttpError,
  type HttpResponse,
  HttpResponseType,
  type IRequestAdapter,
} from "./http";

const TAG = "[XhrRequestAdapter] [XHR HTTP Error]";
const UNREACHABLE = "XHR网络错误(无响应或连接失败)";

/** HTTP wherever there is an XMLHttpRequest. */
export class XhrRequestAdapter implements IRequestAdapter {
  request(config: FilledRequest, resolve: (response: HttpResponse) => void, reject: (error: HttpError) => void): void {
    const xhr = networkHost().createExchange();
    // Logs, then calls the caller's callback, then rejects. Without a thrown error to pass on, the
    // exchange itself is the `exception`.
    const fail = (errMsg: string, errCode = -1, exception: unknown = xhr) => {
      const error: HttpError = { errMsg, errCode, exception };
      console.warn(TAG, error);
      config.fail?.(error);
      reject(error);
    };

    xhr.onload = () => {
      if (xhr.status < 200 || xhr.status > 299) {
        // An XMLHttpRequest throws when `responseText` is read while its type is not text.
        const text = config.responseType === HttpResponseType.TEXT ? xhr.responseText : "";
        fail(`XHR请求失败,状态码: ${xhr.status}, 响应体: ${text}`, xhr.status);
        return;
      }
      const response: HttpResponse = {
        statusCode: xhr.status,
        data: processResponseData(xhr, config),
        header: parseXhrHeaders(xhr.getAllResponseHeaders()),
      };
      config.success?.(response);
      resolve(response);
    };
    xhr.onerror = () => fail(UNREACHABLE);
    xhr.ontimeout = () => fail(`XHR请求超时(${config.timeout}ms)`);
    xhr.onloadend = () => config.complete?.();

    try {
      // `open` has to come first: a browser refuses `setRequestHeader` before it.
      xhr.open(config.method, config.url);
      xhr.responseType = config.responseType;
      xhr.timeout = config.timeout;
      for (const [name, value] of Object.entries(config.header)) xhr.setRequestHeader(name, String(value));
      xhr.send(formatSendData(config.data, String(config.header["Content-Type"])));
    } catch (error) {
      // An address or a header that the platform refuses: nothing has been sent, and no event will come.
      fail(UNREACHABLE, -1, error);
      // `onloadend` will not fire in this case, so `complete` is called by hand.
      config.complete?.();
    }
  }
}

/** When a header comes twice, the last one counts. */
function parseXhrHeaders(block: string): Record<string, string> {
  const header: Record<string, string> = {};
  for (const line of block.split("\n")) {
    const colon = line.indexOf(":");
    if (colon >= 0) header[line.slice(0, colon).trim()] = line.slice(colon + 1).trim();
  }
  return header;
}

/** What should be JSON and is not is handed on as it came. */
function processResponseData(xhr: HttpExchange, { responseType, dataType }: FilledRequest): unknown {
  if (responseType === HttpResponseType.ARRAY_BUFFER) {
    const bytes = xhr.response as ArrayBuffer;
    return dataType === HttpDataType.JSON ? jsonOr(new TextDecoder().decode(bytes), bytes) : bytes;
  }
  const text = xhr.responseText;
  if (dataType !== HttpDataType.JSON) return text;
  // An empty body, as with a 204, becomes {} because `JSON.parse("")` would throw.
  return text === "" ? {} : jsonOr(text, text);
}

function jsonOr(text: string, fallback: unknown): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return fallback;
  }
}

/**
 * The order matters: raw bodies are objects too and must be passed on before the form and JSON
 * branches. Text goes out unchanged, and null or undefined means no body.
 */
function formatSendData(data: unknown, contentType: string): XMLHttpRequestBodyInit | undefined {
  if (data === undefined || data === null) return undefined;
  if (typeof data !== "object") return data as string;
  if (isRawBody(data)) return data;
  if (contentType.toLowerCase() === "application/x-www-form-urlencoded") return formText(data);
  try {
    return jsonText(data);
  } catch {
    console.error(TAG, "请求数据无法转换为 JSON 字符串");
    return undefined;
  }
}

/**
 * `typeof` guards the names that a platform may not define; using such a name directly would
 * throw.
 */
const isRawBody = (data: object): data is FormData | Blob | ArrayBuffer | ArrayBufferView<ArrayBuffer> =>
  data instanceof ArrayBuffer ||
  ArrayBuffer.isView(data) ||
  (typeof Blob !== "undefined" && data instanceof Blob) ||
  (typeof FormData !== "undefined" && data instanceof FormData);

/**
 * `JSON.stringify` throws on a bigint, so 1n is written as the string "1".
 */
const jsonText = (data: unknown): string =>
  JSON.stringify(data, (_name, value) => (typeof value === "bigint" ? value.toString() : value));

/**
 * For example { a: 1, b: undefined, c: { d: 2 } } becomes "a=1&b=&c=%7B%22d%22%3A2%7D".
 */
function formText(data: object): string {
  return Object.entries(data)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(fieldText(value))}`)
    .join("&");
}

function fieldText(value: unknown): string {
  if (value === undefined || value === null) return "";
  if (typeof value !== "object") return String(value);
  try {
    return jsonText(value);
  } catch {
    return "";
  }
}
