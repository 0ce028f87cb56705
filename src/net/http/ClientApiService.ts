import { md5 } from "@noble/hashes/legacy.js";
import { bytesToHex } from "@noble/hashes/utils.js";
import { util } from "protobufjs/minimal.js";
import { clock } from "#engine";
import { Context, EnvironmentService, logger, PlatformSdk } from "#framework";
import { type ClientApiSettings, clientApiSettings } from "./clientApiSettings";
import { HttpService } from "./HttpService";
import { HttpDataType } from "./http";

const log = logger("ClientApiService");
const TIMEOUT_MS = 10_000;

/** A game server to choose from, as the list names it. */
export interface ServerEntry {
  sn: number | string;
  name: string;
  ws_url: string;
  /** 1 while under maintenance. */
  state: number;
}

export interface NoticeInfo {
  title: string;
  content: string;
}

/** The members go out in this order. */
export interface ClientApiPayload {
  method: "cli.server_info" | "cli.notice_info";
  server_type: number;
}

export interface ClientApiRequestBody {
  timestamp: number;
  param: string;
}

export interface ClientApiReply {
  /** 0 for success. */
  ret: number;
  /** What went wrong, if the server says so. */
  msg?: unknown;
  data?: { server_list?: unknown; notice?: NoticeInfo };
}

/** Asks the back end, before anybody has logged in, for the game servers and the announcement. */
export class ClientApiService {
  private readonly settings: ClientApiSettings;
  private _serverList: ServerEntry[] = [];
  private _notice: NoticeInfo | undefined;

  constructor(settings: Partial<ClientApiSettings> = {}) {
    this.settings = {
      devUrl: settings.devUrl ?? clientApiSettings.devUrl,
      prodUrl: settings.prodUrl ?? clientApiSettings.prodUrl,
      salt: settings.salt ?? clientApiSettings.salt,
    };
  }

  get serverList(): readonly ServerEntry[] {
    return this._serverList;
  }

  get notice(): NoticeInfo | undefined {
    return this._notice;
  }

  /** 1 in development, 2 for players of the TapTap build, 3 for all others. */
  getCurrentServerType(): number {
    if (Context.getService(EnvironmentService)?.isDevelop) return 1;
    return Context.getService(PlatformSdk)?.isTapTapPlatform() ? 2 : 3;
  }

  getApiUrl(): string {
    const { devUrl, prodUrl } = this.settings;
    return (Context.getService(EnvironmentService)?.isProduction && prodUrl) || devUrl;
  }

  /** Fetches both. Never fails: what cannot be had stays as it was. */
  async preloadStartupData(): Promise<void> {
    const serverType = this.getCurrentServerType();
    const environment = Context.getService(EnvironmentService);
    // A warning, so that it is there in production too: most failed starts are explained by this line.
    log.warn("预取客户端接口数据", {
      environment: environment?.environment ?? "unknown",
      isProduction: environment?.isProduction ?? false,
      serverType,
      sdkPlatform: Context.getService(PlatformSdk)?.platform ?? "unknown",
      url: this.getApiUrl(),
    });
    await Promise.all([
      this.requestServerInfo(serverType).catch((error) => log.warn("查询服务器信息失败，服务器列表为空", error)),
      this.requestNoticeInfo(serverType).catch((error) => log.warn("查询公告失败", error)),
    ]);
  }

  async requestServerInfo(serverType = this.getCurrentServerType()): Promise<readonly ServerEntry[]> {
    const { data } = await this.post({ method: "cli.server_info", server_type: serverType });
    const list = data?.server_list;
    this._serverList = Array.isArray(list) ? list.filter(canBeEntered) : [];
    return this._serverList;
  }

  async requestNoticeInfo(serverType = this.getCurrentServerType()): Promise<NoticeInfo | undefined> {
    const { data } = await this.post({ method: "cli.notice_info", server_type: serverType });
    this._notice = data?.notice ?? undefined;
    return this._notice;
  }

  async post(payload: ClientApiPayload): Promise<ClientApiReply> {
    const http = Context.getService(HttpService);
    if (!http) throw new Error("HttpService 未注册");
    const url = this.getApiUrl();
    if (!url) throw new Error("客户端接口地址未配置");
    const { data } = await http.post(url, this.buildBody(payload), {
      dataType: HttpDataType.JSON,
      header: { "Content-Type": "application/json" },
      timeout: TIMEOUT_MS,
    });
    if (!isReply(data)) throw new Error("客户端接口响应格式异常");
    const { ret, msg } = data;
    if (ret !== 0) throw new Error(typeof msg === "string" && msg ? msg : `客户端接口请求失败: ret=${ret}`);
    return data;
  }

  /** The signature covers the device's time only; the server looks at nothing else. */
  buildBody(payload: ClientApiPayload): ClientApiRequestBody {
    const timestamp = Math.floor(clock.now() / 1000);
    const signature = this.md5(this.settings.salt + timestamp);
    return { timestamp, param: this.base64(signature + this.base64(JSON.stringify(payload))) };
  }

  // Mini-game platforms have neither `btoa` nor `TextEncoder`.

  base64(text: string): string {
    const bytes = this.utf8Bytes(text);
    return util.base64.encode(bytes, 0, bytes.length);
  }

  utf8Bytes(text: string): Uint8Array {
    const bytes = new Uint8Array(util.utf8.length(text));
    util.utf8.write(text, bytes, 0);
    return bytes;
  }

  /** In lower-case hexadecimal digits. */
  md5(text: string): string {
    return bytesToHex(md5(this.utf8Bytes(text)));
  }
}

const isReply = (data: unknown): data is ClientApiReply =>
  typeof data === "object" && data !== null && typeof (data as { ret?: unknown }).ret === "number";

/** The player's credentials go to this address: anything but a socket's is not one. */
const canBeEntered = (entry: Partial<ServerEntry> | null): entry is ServerEntry =>
  Boolean(entry?.sn) && typeof entry?.ws_url === "string" && /^wss?:\/\/./i.test(entry.ws_url);
