import { spawn } from "node:child_process";
import { DataFolderError } from "#server/saves/DataFolderError";
import { DATA, ROOT } from "./assets/paths";
import { startSavingServer } from "./browser/gameServer";
import { servePage } from "./browser/servePage";

const network = process.argv.includes("--host");

// 1. The game server. It comes first, because it finds out whether this game is running already.
const { server, settings } = await startSavingServer({ data: DATA, network }).catch(fail);
Object.assign(process.env, settings);

// 2. The assets, made again at every change from here on.
console.log("Making the assets …");
const assets = spawn(process.execPath, ["--import", "tsx", "tools/assets/main.ts", "--watch"], {
  cwd: ROOT,
  stdio: ["ignore", "inherit", "inherit", "ipc"],
});
await new Promise((made, failed) => {
  assets.once("message", made);
  assets.once("exit", () => failed(new Error("The assets could not be made")));
});

// 3. The page, which reloads when an asset has changed.
const { address, networkAddresses, server: page } = await servePage(server.port, { network });
assets.on("message", () => page.ws.send({ type: "full-reload" }));
server.setPageAddress(address);
console.log(`\nThe game: ${address}`);
if (network) {
  console.log(`On this network: ${networkAddresses.join("  ") || "no address, this machine is not connected"}`);
  console.log("Everybody on that network can log in to every account, use the console and read the sources.");
}
console.log();

// 4. The end. Ending npm without Ctrl-C ends only the shell between it and this process.
const { ppid } = process;
let isStopping = false;
for (const signal of ["SIGINT", "SIGTERM", "SIGHUP"] as const) process.on(signal, stop);
if (process.env.npm_lifecycle_event) setInterval(() => process.ppid !== ppid && stop(), 1000);

function stop(): void {
  if (isStopping) return;
  isStopping = true;
  server.stop().then(() => process.exit(), fail);
}

function fail(error: unknown): never {
  console.error(error instanceof DataFolderError ? error.message : error);
  process.exit(1);
}
