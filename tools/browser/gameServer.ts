import { randomBytes } from "node:crypto";
import { join } from "node:path";
import { type GameServer, type ServerOptions, startServer } from "#server/main";

/**
 * Starts the local game server.
 * @param data where the players are kept; without it they are forgotten
 * @returns with the settings by which the page finds it, as `import.meta.env` holds them
 */
export async function startGameServer(
  data?: string,
): Promise<{ server: GameServer; settings: Record<string, string> }> {
  const salt = randomBytes(16).toString("hex").slice(0, 13);
  const options = { salt, development: true };
  const server = await (data === undefined
    ? startServer({ ...options, port: 0 })
    : startOnUsualPort({ ...options, data }));
  const settings = { VITE_CLIENT_API: `http://127.0.0.1:${server.port}/cli_api`, VITE_CLIENT_SALT: salt };
  return { server, settings };
}

/** Another game may be running on this machine. Two servers must not write the same players, so this one keeps its own. */
async function startOnUsualPort(options: ServerOptions & { data: string }): Promise<GameServer> {
  try {
    return await startServer(options);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== "EADDRINUSE") throw error;
    return startServer({ ...options, port: 0, data: join(options.data, "second") });
  }
}
