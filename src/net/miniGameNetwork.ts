import type { HttpExchange, NetworkHost, Socket } from "./NetworkHost";

export interface SocketTask {
  onOpen(listener: () => void): void;
  onMessage(listener: (event: { data: unknown }) => void): void;
  onError(listener: (error: unknown) => void): void;
  onClose(listener: () => void): void;
  send(params: { data: ArrayBuffer }): void;
  close(params: object): void;
}

export interface RuntimeRequest {
  url: string;
  method: string;
  header: Record<string, string>;
  data: unknown;
  timeout: number;
  responseType: string;
  /** With "json" the runtime parses the body. */
  dataType: string;
  success(response: { statusCode: number; data: unknown; header?: Record<string, string> }): void;
  fail(error: { errMsg?: string }): void;
  complete(): void;
}

/** What the network uses of the global object of a mini-game runtime. */
export interface RuntimeNetwork {
  connectSocket(params: { url: string; fail(error: unknown): void }): SocketTask;
  request(params: RuntimeRequest): void;
}

type Listener<Event = void> = ((event: Event) => unknown) | null;

enum SocketState {
  Connecting,
  Open,
  Closing,
  Closed,
}

/** Sockets and HTTP through a mini-game runtime's own calls. */
export function miniGameNetwork(runtime: RuntimeNetwork): NetworkHost {
  return {
    openSocket: (url) => new RuntimeSocket(runtime, url),
    createExchange: () => new RuntimeExchange(runtime),
  };
}

class RuntimeSocket implements Socket {
  readyState = SocketState.Connecting;
  /** A runtime always delivers bytes as an `ArrayBuffer`. */
  binaryType = "arraybuffer";
  onopen: Listener = null;
  onmessage: Listener<{ data: unknown }> = null;
  onerror: Listener<unknown> = null;
  onclose: Listener = null;

  private readonly task: SocketTask;

  constructor(runtime: RuntimeNetwork, url: string) {
    // A refusal may come at once, before the caller has set its listeners.
    this.task = runtime.connectSocket({ url, fail: (error) => Promise.resolve().then(() => this.fail(error)) });
    this.task.onOpen(() => this.open());
    this.task.onMessage((event) => this.onmessage?.(event));
    this.task.onError((error) => this.fail(error));
    this.task.onClose(() => this.end());
  }

  send(frame: Uint8Array<ArrayBuffer>): void {
    // A frame may be a view into a larger buffer.
    this.task.send({ data: frame.buffer.slice(frame.byteOffset, frame.byteOffset + frame.byteLength) });
  }

  close(): void {
    if (this.readyState >= SocketState.Closing) return;
    this.readyState = SocketState.Closing;
    this.task.close({});
  }

  private open(): void {
    // A runtime may ignore the closing of a socket that is still connecting.
    if (this.readyState !== SocketState.Connecting) {
      this.task.close({});
      return;
    }
    this.readyState = SocketState.Open;
    this.onopen?.();
  }

  /** The session relies on a close after every error, which a runtime does not promise. */
  private fail(error: unknown): void {
    if (this.readyState === SocketState.Closed) return;
    if (this.readyState === SocketState.Open) this.close();
    this.onerror?.(error);
    this.end();
  }

  private end(): void {
    if (this.readyState === SocketState.Closed) return;
    this.readyState = SocketState.Closed;
    this.onclose?.();
  }
}

class RuntimeExchange implements HttpExchange {
  responseType = "text";
  timeout = 0;
  status = 0;
  response: unknown = null;
  onload: Listener = null;
  onerror: Listener = null;
  ontimeout: Listener = null;
  onloadend: Listener = null;

  private target = { method: "GET", url: "" };
  private readonly header: Record<string, string> = {};
  private responseHeader: Record<string, string> = {};

  constructor(private readonly runtime: RuntimeNetwork) {}

  get responseText(): string {
    return String(this.response ?? "");
  }

  open(method: string, url: string): void {
    this.target = { method, url };
  }

  setRequestHeader(name: string, value: string): void {
    this.header[name] = value;
  }

  getAllResponseHeaders(): string {
    return Object.entries(this.responseHeader)
      .map(([name, value]) => `${name}: ${value}\r\n`)
      .join("");
  }

  send(data?: unknown): void {
    const { header, timeout, responseType } = this;
    this.runtime.request({
      ...this.target,
      header,
      data,
      timeout,
      responseType,
      dataType: "string",
      success: (response) => {
        this.status = response.statusCode;
        this.response = response.data;
        this.responseHeader = response.header ?? {};
        this.onload?.();
      },
      fail: ({ errMsg = "" }) => (/time ?out/i.test(errMsg) ? this.ontimeout : this.onerror)?.(),
      complete: () => this.onloadend?.(),
    });
  }
}
