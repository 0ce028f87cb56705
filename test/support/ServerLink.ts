import { vi } from "vitest";
import { WebSocket } from "ws";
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
  /** Whatever either side has done to a socket since the wire was last still. */
  private readonly actions = (["send", "close", "terminate"] as const).map((name) =>
    vi.spyOn(WebSocket.prototype, name),
  );
  private eventsWhenStill = -1;
  private syncedAt = clock.now();

  constructor(private readonly server: GameServer) {
    // The server counts from the device's clock, which has to stand still for that.
    vi.useFakeTimers({ toFake: ["Date"], now: clock.now() });
    server.control.clock({ at: clock.now() });
    setNetworkHost({
      ...nodeNetwork,
      openSocket: (url) => {
        this.events++;
        const socket = nodeNetwork.openSocket(url);
        for (const event of ["open", "message", "close"]) socket.on(event, () => this.events++);
        return socket;
      },
    });
  }

  /** After a frame: moves the server's clock as far as the game's has moved, and lets the messages arrive. */
  async sync(): Promise<void> {
    this.server.control.clock({ add: clock.now() - this.syncedAt });
    this.syncedAt = clock.now();
    // Most frames are without traffic, and waiting for none would cost more than the frame itself.
    const hasActed = this.actions.some(({ mock }) => mock.calls.length > 0);
    if (hasActed || this.isBusy || this.events !== this.eventsWhenStill) await this.settle();
  }

  /** Until everything has arrived that either side has sent. */
  async settle(): Promise<void> {
    for (let quiet = 0, seen = this.events; quiet < QUIET_TURNS; quiet++) {
      await new Promise((turn) => setImmediate(turn));
      if (seen === this.events && !this.isBusy) continue;
      seen = this.events;
      quiet = 0;
    }
    this.eventsWhenStill = this.events;
    for (const action of this.actions) action.mockClear();
  }

  async close(): Promise<void> {
    setNetworkHost();
    await this.server.stop();
    for (const action of this.actions) action.mockRestore();
    vi.useRealTimers();
  }
}
