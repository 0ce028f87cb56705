/** What the session uses of a WebSocket. */
export interface Socket {
  /** 0 connecting, 1 open, 2 closing, 3 closed. */
  readonly readyState: number;
  binaryType: string;
  onopen: ((event: never) => unknown) | null;
  onmessage: ((event: never) => unknown) | null;
  onerror: ((event: never) => unknown) | null;
  onclose: ((event: never) => unknown) | null;
  send(frame: Uint8Array<ArrayBuffer>): void;
  close(): void;
}

/** What the HTTP client uses of an XMLHttpRequest. */
export interface HttpExchange {
  responseType: string;
  timeout: number;
  readonly status: number;
  readonly response: unknown;
  /** Throws when the body was asked for as bytes. */
  readonly responseText: string;
  onload: ((event: never) => unknown) | null;
  onerror: ((event: never) => unknown) | null;
  ontimeout: ((event: never) => unknown) | null;
  onloadend: ((event: never) => unknown) | null;
  open(method: string, url: string): void;
  setRequestHeader(name: string, value: string): void;
  getAllResponseHeaders(): string;
  send(body?: XMLHttpRequestBodyInit | null): void;
}

/** The way out of the device. The browser's is built in; tests bring their own from `headless/`. */
export interface NetworkHost {
  openSocket(url: string): Socket;
  createExchange(): HttpExchange;
}

const browserNetwork: NetworkHost = {
  openSocket: (url) => new WebSocket(url),
  createExchange: () => new XMLHttpRequest(),
};

let network = browserNetwork;

export const networkHost = (): NetworkHost => network;

/** Without an argument the browser's own network is back. */
export function setNetworkHost(next: NetworkHost = browserNetwork): void {
  network = next;
}
