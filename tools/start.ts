import { spawn } from "node:child_process";
import { join } from "node:path";
import { ROOT } from "./assets/paths";
import { startGameServer } from "./browser/gameServer";
import { servePage } from "./browser/servePage";

// 1. The assets, made again at every change from here on.
console.log("Making the assets …");
const assets = spawn(process.execPath, ["--import", "tsx", "tools/assets/main.ts", "--watch"], {
  cwd: ROOT,
  stdio: ["ignore", "inherit", "inherit", "ipc"],
});
await new Promise((made, failed) => {
  assets.once("message", made);
  assets.once("exit", () => failed(new Error("The assets could not be made")));
});

// 2. The game server, which keeps its players in data/.
const { server, settings } = await startGameServer(join(ROOT, "data"));
Object.assign(process.env, settings);

// 3. The page.
const { address } = await servePage();
console.log(`\nThe game: ${address}\n`);

// 4. The end. Who ends npm without Ctrl-C ends only the shell between it and this process.
const { ppid } = process;
for (const signal of ["SIGINT", "SIGTERM"] as const) process.on(signal, stop);
if (process.env.npm_lifecycle_event) setInterval(() => process.ppid !== ppid && stop(), 1000);

async function stop(): Promise<void> {
  await server.stop();
  process.exit();
}
