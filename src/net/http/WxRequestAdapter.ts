import type { FilledRequest, HttpError, HttpResponse, IRequestAdapter } from "./http";

interface WxOutcome {
  success(result: HttpResponse): void;
  fail(error: { errMsg?: string; errno?: number }): void;
  complete(): void;
}

/** What this needs of the WeChat runtime. */
export interface WxNetwork {
  request(options: Omit<FilledRequest, keyof WxOutcome> & WxOutcome): void;
}

/** HTTP on the WeChat mini-game platform, which writes the body and reads JSON by itself. */
export class WxRequestAdapter implements IRequestAdapter {
  constructor(private readonly wx = (globalThis as unknown as { wx: WxNetwork }).wx) {}

  request(config: FilledRequest, resolve: (response: HttpResponse) => void, reject: (error: HttpError) => void): void {
    this.wx.request({
      ...config,
      // Any status counts as an answer here.
      success({ statusCode, data, header }) {
        const response: HttpResponse = { statusCode, data, header };
        config.success?.(response);
        resolve(response);
      },
      fail(exception) {
        const error: HttpError = {
          errMsg: exception.errMsg || "微信请求失败",
          errCode: exception.errno ?? -1,
          exception,
        };
        console.warn("[WxRequestAdapter] [WX HTTP Error]", error);
        config.fail?.(error);
        reject(error);
      },
      complete: () => config.complete?.(),
    });
  }
}
