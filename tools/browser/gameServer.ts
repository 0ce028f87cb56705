import { randomBytes } from "node:crypto";
import { type GameServer, type ServerOptions, startServer } from "#server/main";

/** A server, with the settings by which the page finds it, as `import.meta.env` holds them. */
interface StartedServer {
  server: GameServer;
  settings: Record<string, string>;
}

const newSalt = (): string => randomBytes(16).toString("hex").slice(0, 13);

/**
 * A server for tests and pictures. It keeps nobody, and a page on any port of this machine may connect.
 * The tutorial is off until `control.tutorial` switches it on.
 */
export async function startGameServer(options: Pick<ServerOptions, "checkCredentials"> = {}): Promise<StartedServer> {
  const salt = newSalt();
  const server = await startServer({
    ...options,
    salt,
    port: 0,
    development: true,
    anyLocalPage: true,
    recordRequests: true,
  });
  server.control.tutorial({ on: false });
  return { server, settings: { VITE_CLIENT_API: `http://127.0.0.1:${server.port}/cli_api`, VITE_CLIENT_SALT: salt } };
}

/** The server to play on. It keeps its players in `data`, and the page reaches it through the page's own address. */
export async function startSavingServer(options: Pick<ServerOptions, "data" | "network">): Promise<StartedServer> {
  const salt = newSalt();
  const start = (port?: number) => startServer({ ...options, salt, port, development: true });
  const server = await start().catch((error: NodeJS.ErrnoException) => {
    if (error.code !== "EADDRINUSE") throw error;
    return start(0);
  });
  return { server, settings: { VITE_CLIENT_API: "/cli_api", VITE_CLIENT_SALT: salt } };
}
