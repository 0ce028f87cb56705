/*
 * Turns a loosely filled request into a complete one and hands it to the adapter of the platform,
 * with the promise's own resolve and reject. `get` and `post` both go through `request`, so
 * defaults are filled in at one place.
 */
import { app } from "#engine";
import {
  type FilledRequest,
  HttpDataType,
  HttpMethod,
  type HttpRequestConfig,
  type HttpResponse,
  HttpResponseType,
  type IRequestAdapter,
} from "./http";
import { WxRequestAdapter } from "./WxRequestAdapter";
import { XhrRequestAdapter } from "./XhrRequestAdapter";

/** HTTP requests on every platform. A request that fails rejects with an `HttpError`. */
export class HttpService {
  constructor(
    private readonly adapter: IRequestAdapter = app.host === "wechat"
      ? new WxRequestAdapter()
      : new XhrRequestAdapter(),
  ) {}

  request(config: HttpRequestConfig): Promise<HttpResponse> {
    return new Promise((resolve, reject) => this.adapter.request(this.buildConfig(config), resolve, reject));
  }

  /** `config` wins over what the call says by itself, here and in `post`. */
  get(url: string, config?: Partial<HttpRequestConfig>): Promise<HttpResponse> {
    return this.request({ url, method: HttpMethod.GET, ...config });
  }

  post(url: string, data?: unknown, config?: Partial<HttpRequestConfig>): Promise<HttpResponse> {
    return this.request({ url, method: HttpMethod.POST, data, ...config });
  }

  /**
   * The defaults follow the spread, so a member given as undefined gets its default too, while a
   * timeout of 0 is kept. Headers are merged by their exact name: a caller's "Content-Type"
   * replaces the JSON one.
   */
  private buildConfig(config: HttpRequestConfig): FilledRequest {
    return {
      ...config,
      method: config.method ?? HttpMethod.GET,
      header: { "Content-Type": "application/json", ...config.header },
      timeout: config.timeout ?? 60_000,
      responseType: config.responseType ?? HttpResponseType.TEXT,
      dataType: config.dataType ?? HttpDataType.JSON,
    };
  }
}
