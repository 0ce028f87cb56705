import { vi } from "vitest";
import { clock } from "#engine";
import { setNetworkHost } from "#net";
import { nodeNetwork } from "#net/headless";
import type { GameServer } from "#server/main";

/** Turns of the event loop without traffic after which nothing is under way any more. */
const QUIET_TURNS = 8;

/** Joins a headless game to the real server over real sockets. Both live by the game's clock, so waiting costs no time. */
export class ServerLink {
  /** Set while something other than socket traffic is awaited, such as an HTTP reply. */
  isBusy = false;
  private events = 0;
  private syncedAt = clock.now();

  constructor(private readonly server: GameServer) {
    // The server counts from the device's clock, which has to stand still for that.
    vi.useFakeTimers({ toFake: ["Date"], now: clock.now() });
    server.control.clock({ at: clock.now() });
    setNetworkHost({
      ...nodeNetwork,
      openSocket: (url) => {
        const socket = nodeNetwork.openSocket(url);
        for (const event of ["open", "message", "close"]) socket.on(event, () => this.events++);
        return socket;
      },
    });
  }

  /** After a frame: moves the server's clock as far as the game's has moved, and lets the messages arrive. */
  sync(): Promise<void> {
    this.server.control.clock({ add: clock.now() - this.syncedAt });
    this.syncedAt = clock.now();
    return this.settle();
  }

  /** Until everything has arrived that either side has sent. */
  async settle(): Promise<void> {
    for (let quiet = 0, seen = this.events; quiet < QUIET_TURNS; quiet++) {
      await new Promise((turn) => setImmediate(turn));
      if (seen === this.events && !this.isBusy) continue;
      seen = this.events;
      quiet = 0;
    }
  }

  async close(): Promise<void> {
    setNetworkHost();
    await this.server.stop();
    vi.useRealTimers();
  }
}
