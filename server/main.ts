import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { WebSocketServer } from "ws";
import { Clock } from "./clock";
import { SAMPLE_SALT } from "./config";
import { Control, command, operate } from "./control";
import { Game } from "./game";
import { ClientInterface, readJson, sendJson } from "./http";
import { Random } from "./random";
import { Store } from "./saves/store";
import { Sessions } from "./session";
import { Switches } from "./switches";

export interface ServerOptions {
  /** For HTTP and WebSocket; 0 takes a free one. */
  port?: number;
  /** Signs the requests of the client interface; the page must hold the same text. */
  salt?: string;
  /** The folder that keeps the players; without one they are forgotten at the end. */
  data?: string;
  /** The port of the test switches, 0 for a free one. With it no player is kept. */
  control?: number;
  /** Gives every player the development console, which can grant anything. */
  development?: boolean;
}

export interface GameServer {
  readonly port: number;
  /** The test switches; here they work without a port of their own. */
  readonly control: Control;
  readonly controlPort?: number;
  stop(): Promise<void>;
}

const LOOPBACK = "127.0.0.1";
const LONGEST_MESSAGE = 8 << 20;

/** Starts the game server on this machine; nobody else can reach it. */
export async function startServer(options: ServerOptions = {}): Promise<GameServer> {
  const clock = new Clock();
  const random = new Random();
  const switches = new Switches();
  const store = new Store(options.control === undefined ? options.data : undefined);
  const game = new Game(store, clock, random);
  const sessions = new Sessions(
    store,
    game,
    clock,
    switches,
    options.development ? (...order) => command(control, ...order) : undefined,
  );
  const control = new Control(store, game, clock, random, sessions, switches);

  const clientInterface = new ClientInterface(options.salt ?? SAMPLE_SALT, () => switches.maintenance);
  const http = createServer((request, response) => clientInterface.handle(request, response));
  const sockets = new WebSocketServer({ noServer: true, maxPayload: LONGEST_MESSAGE });
  http.on("upgrade", (request, socket, head) => {
    if (request.url !== "/ws" || switches.refusesConnection()) socket.destroy();
    else sockets.handleUpgrade(request, socket, head, (webSocket) => sessions.accept(webSocket));
  });
  const servers = [http];
  const port = await listen(http, options.port ?? 9001);

  let controlPort: number | undefined;
  if (options.control !== undefined) {
    const switchboard = createServer(async (request, response) => {
      const order = await readJson(request).catch(() => undefined);
      sendJson(response, operate(control, order));
    });
    servers.push(switchboard);
    controlPort = await listen(switchboard, options.control);
  }

  return {
    port,
    control,
    controlPort,
    async stop() {
      for (const connection of sessions.of()) connection.drop();
      game.leaveAll();
      clock.reset();
      store.close();
      await Promise.all(servers.map(close));
    },
  };
}

function listen(server: Server, port: number): Promise<number> {
  return new Promise((resolve, reject) => {
    server.once("error", reject);
    server.listen(port, LOOPBACK, () => resolve((server.address() as AddressInfo).port));
  });
}

function close(server: Server): Promise<void> {
  return new Promise((resolve) => {
    server.close(() => resolve());
    server.closeAllConnections();
  });
}
