import { spawn } from "node:child_process";
import { join } from "node:path";
import { buildAssets } from "./assets/build";
import { ROOT } from "./assets/paths";
import { startGameServer } from "./browser/gameServer";
import { servePage } from "./browser/servePage";

// 1. The assets, made again at every change from here on.
console.log("Making the assets …");
await buildAssets();
const watcher = spawn(process.execPath, ["--import", "tsx", "tools/assets/main.ts", "--watch"], {
  cwd: ROOT,
  stdio: ["ignore", "inherit", "inherit"],
});

// 2. The game server, which keeps its players in data/.
const { server, settings } = await startGameServer(join(ROOT, "data"));
Object.assign(process.env, settings);

// 3. The page.
const { address } = await servePage();
console.log(`\nThe game: ${address}\n`);

for (const signal of ["SIGINT", "SIGTERM"] as const) {
  process.on(signal, async () => {
    watcher.kill();
    await server.stop();
    process.exit();
  });
}
