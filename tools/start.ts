import { spawn } from "node:child_process";
import { randomBytes } from "node:crypto";
import { existsSync } from "node:fs";
import { join } from "node:path";
import { buildAssets } from "./assets/build";
import { ROOT } from "./assets/paths";
import { servePage } from "./browser/servePage";

// 1. The assets, made again at every change from here on.
console.log("Making the assets …");
await buildAssets();
const watcher = spawn(process.execPath, ["--import", "tsx", "tools/assets/main.ts", "--watch"], {
  cwd: ROOT,
  stdio: ["ignore", "inherit", "inherit"],
});
process.on("exit", () => watcher.kill());

// 2. The game server. Page and server share its address and the text that signs requests.
const server = join(ROOT, "server/main.ts");
if (existsSync(server)) {
  const salt = randomBytes(16).toString("hex").slice(0, 13);
  const { startServer } = await import(server);
  const { port } = await startServer({ salt, data: join(ROOT, "data") });
  process.env["VITE_CLIENT_API"] = `http://127.0.0.1:${port}/cli_api`;
  process.env["VITE_CLIENT_SALT"] = salt;
}

// 3. The page.
const { address } = await servePage();
console.log(`\nThe game: ${address}\n`);

for (const signal of ["SIGINT", "SIGTERM"] as const) process.on(signal, () => process.exit());
