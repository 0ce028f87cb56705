import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { WebSocketServer } from "ws";
import { type AccessOptions, isOwnClient, isOwnHost } from "./access";
import { Clock } from "./clock";
import { DEFAULT_PORT, LOOPBACK, SAMPLE_SALT } from "./config";
import { Control, command, operate } from "./control";
import { Game } from "./game";
import { ClientInterface, readJson, sendJson } from "./http";
import { Random } from "./random";
import { FolderLock } from "./saves/FolderLock";
import { SaveFolder } from "./saves/SaveFolder";
import { Store } from "./saves/Store";
import { type CredentialCheck, Sessions } from "./session";
import { Switches } from "./switches";

export interface ServerOptions extends AccessOptions {
  /** For HTTP and WebSocket; 0 takes a free one. */
  port?: number;
  /** Signs the requests of the client interface; the page must hold the same text. */
  salt?: string;
  /** The folder that keeps the players; without one they are forgotten at the end. */
  data?: string;
  /** The port of the test switches, 0 for a free one. With it no player is kept. */
  control?: number;
  /** Keeps requests for `control.requests` from the start, and not only from its first call. */
  recordRequests?: boolean;
  /** Gives every player the development console, which can grant anything. */
  development?: boolean;
  /** Stands in for the platforms' account services. Without it only development accounts may log in. */
  checkCredentials?: CredentialCheck;
}

export interface GameServer {
  readonly port: number;
  /** The test switches; here they work without a port of their own. */
  readonly control: Control;
  readonly controlPort?: number;
  /** Notes where the game is played, for whoever starts another server on the same data folder. */
  setPageAddress(address: string): void;
  /** Rejects, after everything has stopped, when a player could not be saved. */
  stop(): Promise<void>;
}

/** The largest real request lists the monsters left in a dungeon, in a few kilobytes. */
const MAX_FRAME_BYTES = 64 * 1024;

/** Starts the game server on the loopback address. Throws a `DataFolderError` when the folder can't be used. */
export async function startServer(options: ServerOptions = {}): Promise<GameServer> {
  // 1. The port, then the players: the folder's lock names the port.
  const http = createServer();
  const port = await listen(http, options.port ?? DEFAULT_PORT);
  const data = options.control === undefined ? options.data : undefined;
  const { store, lock } = await openStore(data, port).catch(async (error) => {
    await close(http);
    throw error;
  });

  // 2. The game.
  const clock = new Clock();
  const random = new Random();
  const switches = new Switches(options.recordRequests ?? options.control !== undefined);
  const game = new Game(store, clock, random);
  const sessions = new Sessions(
    store,
    game,
    clock,
    switches,
    options.development ? (...order) => command(control, ...order) : undefined,
    options.checkCredentials,
  );
  const control = new Control(store, game, clock, random, sessions, switches);

  // 3. The clients.
  const clientInterface = new ClientInterface(options.salt ?? SAMPLE_SALT, () => switches.maintenance);
  http.on("request", (request, response) => {
    if (isOwnHost(request.headers, options)) clientInterface.handle(request, response);
    else response.writeHead(403).end();
  });
  const sockets = new WebSocketServer({ noServer: true, maxPayload: MAX_FRAME_BYTES });
  http.on("upgrade", (request, socket, head) => {
    if (request.url !== "/ws" || !isOwnClient(request.headers, options) || switches.refusesConnection())
      socket.destroy();
    else sockets.handleUpgrade(request, socket, head, (webSocket) => sessions.accept(webSocket));
  });

  // 4. The test switches.
  const switchboard = options.control === undefined ? undefined : createSwitchboard(control);
  const controlPort = switchboard && (await listen(switchboard, options.control ?? 0));

  return {
    port,
    control,
    controlPort,
    setPageAddress: (address) => lock?.setPage(address),
    async stop() {
      for (const connection of sessions.of()) connection.drop();
      game.leaveAll();
      clock.reset();
      try {
        store.close();
      } finally {
        lock?.release();
        await Promise.all([close(http), switchboard && close(switchboard)]);
      }
    },
  };
}

async function openStore(data: string | undefined, port: number): Promise<{ store: Store; lock?: FolderLock }> {
  if (data === undefined) return { store: new Store() };
  const lock = await FolderLock.acquire(data, port);
  try {
    return { store: new Store(new SaveFolder(data)), lock };
  } catch (error) {
    lock.release();
    throw error;
  }
}

const createSwitchboard = (control: Control): Server =>
  createServer(async (request, response) => {
    if (!isOwnClient(request.headers)) return void response.writeHead(403).end();
    sendJson(response, operate(control, await readJson(request).catch(() => undefined)));
  });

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
