import { watch } from "node:fs";
import { resolve } from "node:path";
import { buildAssets } from "./build";
import { ROOT } from "./paths";

const { errors } = await buildAssets();
if (process.argv.includes("--watch")) watchSources();
else process.exitCode = errors.length > 0 ? 1 : 0;

/** A parent process is told when the assets are first made and whenever they change; this process ends with it. */
function watchSources(): void {
  process.send?.("made");
  process.once("disconnect", () => process.exit());
  let waiting: NodeJS.Timeout | undefined;
  let running = Promise.resolve();
  const rebuild = () => {
    running = running.then(buildQuietly).catch((error) => console.error(error));
  };
  for (const folder of ["assets", "src"]) {
    watch(resolve(ROOT, folder), { recursive: true }, () => {
      clearTimeout(waiting);
      waiting = setTimeout(rebuild, 80);
    });
  }
}

/** Most changes of scripts make no difference to the assets. */
async function buildQuietly(): Promise<void> {
  const lines: string[] = [];
  const { written, errors } = await buildAssets({ log: (line) => lines.push(line) });
  if (written > 0 || errors.length > 0) console.log(lines.join("\n"));
  if (written > 0) process.send?.("changed");
}
