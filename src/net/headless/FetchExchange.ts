/*
 * Carries out an HttpExchange with `fetch`. `open` and `setRequestHeader` collect the request,
 * `send` performs it, stores the answer and then calls one outcome listener, followed by
 * `onloadend`.
 */
import type { HttpExchange } from "../NetworkHost";

type Listener = (() => unknown) | null;

/** As much of an XMLHttpRequest as the game uses, for Node.js, which has none. */
export class FetchExchange implements HttpExchange {
  responseType = "";
  timeout = 0;
  status = 0;
  onload: Listener = null;
  onerror: Listener = null;
  ontimeout: Listener = null;
  onloadend: Listener = null;

  private method = "GET";
  private url = "";
  private readonly headers: [string, string][] = [];
  private bytes = new ArrayBuffer(0);
  private answerHeaders = new Headers();

  get response(): unknown {
    return this.responseType === "arraybuffer" ? this.bytes : this.responseText;
  }

  get responseText(): string {
    return new TextDecoder().decode(this.bytes);
  }

  open(method: string, url: string): void {
    this.method = method;
    // There is no page to resolve against, so a relative address throws here.
    this.url = new URL(url).href;
  }

  setRequestHeader(name: string, value: string): void {
    this.headers.push([name, value]);
  }

  getAllResponseHeaders(): string {
    return [...this.answerHeaders].map(([name, value]) => `${name}: ${value}\r\n`).join("");
  }

  async send(body?: XMLHttpRequestBodyInit | null): Promise<void> {
    // The listener is called out here, so that an error it throws isn't taken for a failed request
    // by the `catch` in `exchange`.
    (await this.exchange(body))?.();
    // As between two events of a browser, all continuations run first.
    await new Promise((done) => setImmediate(done));
    this.onloadend?.();
  }

  private async exchange(body?: XMLHttpRequestBodyInit | null): Promise<Listener> {
    const { method, headers } = this;
    // The limit also covers reading the body, and 0 means none.
    const signal = this.timeout > 0 ? AbortSignal.timeout(this.timeout) : null;
    try {
      const answer = await fetch(this.url, { method, headers, body, signal });
      // The status is set only once the whole body is there, so a first request that fails leaves
      // it at 0.
      this.bytes = await answer.arrayBuffer();
      this.answerHeaders = answer.headers;
      this.status = answer.status;
      // An error status such as 404 ends here too, as `fetch` rejects only when no answer comes
      // through.
      return this.onload;
    } catch {
      return signal?.aborted ? this.ontimeout : this.onerror;
    }
  }
}
