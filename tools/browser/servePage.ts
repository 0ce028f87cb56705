import { join } from "node:path";
import { createServer, type ViteDevServer } from "vite";
import { ROOT } from "../assets/paths";
import { filesOf } from "./files";

/** Serves the page of the game in the `develop` environment, with the built assets beside it. */
export async function servePage(): Promise<{ address: string; server: ViteDevServer }> {
  const server = await createServer({
    root: ROOT,
    mode: "develop",
    logLevel: "warn",
    clearScreen: false,
    server: { host: "127.0.0.1", watch: { ignored: ["build", "data", "dist"].map((name) => join(ROOT, name, "**")) } },
    plugins: [
      {
        name: "bundles",
        configureServer: ({ middlewares }) => void middlewares.use("/bundles", filesOf(join(ROOT, "build/bundles"))),
      },
    ],
  });
  await server.listen();
  return { address: server.resolvedUrls!.local[0]!, server };
}
