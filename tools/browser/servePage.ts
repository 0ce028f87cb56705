import { join } from "node:path";
import { createLogger, createServer, type Logger, normalizePath, type ViteDevServer } from "vite";
import { DATA, ROOT } from "../assets/paths";
import { filesOf } from "./files";

/** The glob for everything in a folder, also one with a name such as "game (1)". */
const allFilesIn = (folder: string): string => `${normalizePath(folder).replace(/[()[\]{}*?!+@|]/g, "\\$&")}/**`;

/** The saves, and the files that Vite denies by default: the setting replaces its list. */
export const privateFiles = (data: string): string[] => [
  allFilesIn(data),
  ".env",
  ".env.*",
  "*.{crt,pem,key,p12,pfx,cer,der}",
  ".npmrc",
  "**/.git/**",
];

/** What the system says when the other end of a socket has gone, as it does at every reload of the page. */
const SOCKET_CLOSED = new Set(["ECONNRESET", "ECONNABORTED", "EPIPE"]);

/** Prints warnings and errors, but not the proxy's complaints about a closed socket. */
function pageLogger(): Logger {
  const logger = createLogger("warn", { allowClearScreen: false });
  const { error } = logger;
  logger.error = (text, options) => {
    const code = (options?.error as NodeJS.ErrnoException | undefined)?.code ?? "";
    if (!(text.includes("ws proxy") && SOCKET_CLOSED.has(code))) error(text, options);
  };
  return logger;
}

interface ServedPage {
  address: string;
  /** Where other devices reach it; none unless `network` is set. */
  networkAddresses: string[];
  server: ViteDevServer;
}

/** Serves the page of the game in the `develop` environment, with the built assets and the game server behind it. */
export async function servePage(gamePort: number, { network = false } = {}): Promise<ServedPage> {
  // `Host` and `Origin` are passed on unchanged: the game server checks them.
  const game = { target: `http://127.0.0.1:${gamePort}`, changeOrigin: false };
  const server = await createServer({
    root: ROOT,
    mode: "develop",
    customLogger: pageLogger(),
    clearScreen: false,
    server: {
      host: network ? "0.0.0.0" : "127.0.0.1",
      cors: false,
      fs: { deny: privateFiles(DATA) },
      proxy: { "^/cli_api$": game, "^/ws$": { ...game, ws: true } },
      watch: { ignored: ["build", "data", "dist"].map((name) => allFilesIn(join(ROOT, name))) },
    },
    plugins: [
      {
        name: "bundles",
        configureServer: ({ middlewares }) => void middlewares.use("/bundles", filesOf(join(ROOT, "build/bundles"))),
      },
    ],
  });
  await server.listen();
  const { local, network: networkAddresses } = server.resolvedUrls!;
  return { address: local[0]!, networkAddresses, server };
}
