import { PB_MESSAGE, PROTO_ENTRIES } from "#protocol";
import type { HttpExchange, NetworkHost, Socket } from "../NetworkHost";

/** A socket that a test opens, feeds and closes by hand. */
export class RecordingSocket implements Socket {
  readyState = 0;
  binaryType = "blob";
  onopen: ((event: never) => unknown) | null = null;
  onmessage: ((event: never) => unknown) | null = null;
  onerror: ((event: never) => unknown) | null = null;
  onclose: ((event: never) => unknown) | null = null;
  /** The requests that went out, without "c2s_". */
  readonly sent: string[] = [];

  constructor(readonly url: string) {}

  send(frame: Uint8Array<ArrayBuffer>): void {
    const { cmd } = PB_MESSAGE.decode(frame);
    this.sent.push(PROTO_ENTRIES.find(({ id }) => id === cmd)!.name);
  }

  close(): void {
    this.readyState = 3;
  }

  open(): void {
    this.readyState = 1;
    this.onopen?.({} as never);
  }

  /** What arrives: a frame, or whatever else a server may send. */
  receive(data: unknown): void {
    this.onmessage?.({ data } as never);
  }

  /** The other side has gone. */
  drop(): void {
    this.readyState = 3;
    this.onclose?.({} as never);
  }

  refuse(): void {
    this.readyState = 3;
    this.onerror?.(new Error("refused") as never);
    this.onclose?.({} as never);
  }
}

/** A network without anything behind it. */
export class RecordingNetwork implements NetworkHost {
  readonly sockets: RecordingSocket[] = [];

  get last(): RecordingSocket {
    return this.sockets.at(-1)!;
  }

  openSocket(url: string): RecordingSocket {
    const socket = new RecordingSocket(url);
    this.sockets.push(socket);
    return socket;
  }

  createExchange(): HttpExchange {
    throw new Error("There is nobody to ask");
  }
}
