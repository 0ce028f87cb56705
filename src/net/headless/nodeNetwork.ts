import { WebSocket } from "ws";
import type { NetworkHost } from "../NetworkHost";
import { FetchExchange } from "./FetchExchange";

/** The real network, for a game without a browser. */
export const nodeNetwork = {
  openSocket(url: string): WebSocket {
    const socket = new WebSocket(url);
    // An error that nobody listens for would end the process; in a browser it is nothing.
    socket.on("error", () => {});
    return socket;
  },
  createExchange: () => new FetchExchange(),
} satisfies NetworkHost;
