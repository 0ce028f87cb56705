import { spawnSync } from "node:child_process";
import { ROOT } from "#tools/assets/paths";

/** Runs once before the browser tests, so that a run of unit tests alone needs no browser. */
export function setup(): void {
  const { status } = spawnSync(process.execPath, ["tools/setup.mjs", "--browser"], { cwd: ROOT, stdio: "inherit" });
  // The set-up has said what is missing. An error thrown here would bury that under "No test files found".
  if (status !== 0) process.exit(1);
}
