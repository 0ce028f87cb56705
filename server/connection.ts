import type { RawData, WebSocket } from "ws";
import type { Clock } from "./clock";
import type { Client } from "./game";
import { frameOf, type Message, type Request, readRequest } from "./messages";

/** One socket: requests come in, messages go out in their order. */
export class Connection implements Client {
  /** Known after the log-in. */
  account?: string;
  /** The role that this socket plays. */
  role?: number;

  private readonly waiting: { readonly frame: Uint8Array; readonly until: number }[] = [];
  private stopWaiting?: () => void;

  constructor(
    private readonly socket: WebSocket,
    private readonly clock: Clock,
    onRequest: (request: Request) => void,
    onClosed: () => void,
  ) {
    socket.on("message", (data, isBinary) => {
      const request = this.read(data, isBinary);
      if (request) onRequest(request);
    });
    socket.on("error", (error) => console.warn("[server] a connection broke:", error.message));
    socket.on("close", () => {
      this.stopWaiting?.();
      onClosed();
    });
  }

  /** @param delay holds these messages, and all that follow, for so many milliseconds */
  send(messages: readonly Message[], delay = 0): void {
    const until = delay > 0 ? this.clock.now() + delay : 0;
    for (const message of messages) this.waiting.push({ frame: frameOf(message), until });
    if (!this.stopWaiting) this.flush();
  }

  close(): void {
    this.socket.close();
  }

  /** Ends the connection without a closing handshake, as a network loss would. */
  drop(): void {
    this.socket.terminate();
  }

  private flush(): void {
    this.stopWaiting = undefined;
    while (this.waiting.length > 0 && this.waiting[0].until <= this.clock.now()) {
      this.socket.send(this.waiting.shift()!.frame);
    }
    if (this.waiting.length > 0) this.stopWaiting = this.clock.at(this.waiting[0].until, () => this.flush());
  }

  private read(data: RawData, isBinary: boolean): Request | undefined {
    try {
      if (!isBinary) throw new Error("it is a text");
      return readRequest(data as Buffer);
    } catch (error) {
      console.warn("[server] a message was dropped:", (error as Error).message);
      return undefined;
    }
  }
}
