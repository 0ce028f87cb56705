import { spawnSync } from "node:child_process";
import { ROOT } from "#tools/assets/paths";

/** Runs once before the browser tests, so that a run of unit tests alone needs no browser. */
export function setup(): void {
  const { status } = spawnSync(process.execPath, ["tools/setup.mjs", "--browser"], { cwd: ROOT, stdio: "inherit" });
  if (status !== 0) throw new Error("The browser tests have no browser, see above.");
}
