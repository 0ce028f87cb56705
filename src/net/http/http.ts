export enum HttpMethod {
  OPTIONS = "OPTIONS",
  GET = "GET",
  HEAD = "HEAD",
  POST = "POST",
  PUT = "PUT",
  DELETE = "DELETE",
  TRACE = "TRACE",
  CONNECT = "CONNECT",
}

/** How the platform delivers a body. */
export enum HttpResponseType {
  TEXT = "text",
  ARRAY_BUFFER = "arraybuffer",
}

/** What becomes of a delivered body. */
export enum HttpDataType {
  JSON = "json",
  TEXT = "text",
}

export interface HttpRequestConfig {
  url: string;
  /** Default GET. */
  method?: HttpMethod;
  /** A record goes out as JSON, or as a form when the content type says so. */
  data?: unknown;
  /** Laid over the content type "application/json". */
  header?: Record<string, unknown>;
  /** In milliseconds, default 60000. */
  timeout?: number;
  /** Default text. */
  responseType?: HttpResponseType;
  /** Default JSON. */
  dataType?: HttpDataType;
  success?: (response: HttpResponse) => void;
  fail?: (error: HttpError) => void;
  /** After the request has ended, whichever way. */
  complete?: () => void;

  // Options of the WeChat request call, which other platforms ignore.
  useHighPerformanceMode?: boolean;
  enableHttp2?: boolean;
  enableProfile?: boolean;
  enableQuick?: boolean;
  enableCache?: boolean;
  enableHttpDNS?: boolean;
  httpDNSServiceId?: string;
  httpDNSTimeout?: number;
  enableChunked?: boolean;
  forceCellularNetwork?: boolean;
  redirect?: string;
}

/** A request with every default filled in. */
export type FilledRequest = HttpRequestConfig &
  Required<Pick<HttpRequestConfig, "method" | "header" | "timeout" | "responseType" | "dataType">>;

export interface HttpResponse {
  statusCode: number;
  data: unknown;
  header: Record<string, string>;
}

/** The only form in which a request fails. */
export interface HttpError {
  errMsg: string;
  /** The HTTP status, the platform's number, or -1. */
  errCode: number;
  /** What the platform gave, for a closer look. */
  exception: unknown;
}

/** Sends requests by the means of one platform. */
export interface IRequestAdapter {
  /** Calls one of the two, once. */
  request(config: FilledRequest, resolve: (response: HttpResponse) => void, reject: (error: HttpError) => void): void;
}
