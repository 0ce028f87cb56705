import { spawn } from "node:child_process";
import { join } from "node:path";
import { buildAssets } from "./assets/build";
import { ROOT } from "./assets/paths";

interface Outcome {
  good: boolean;
  output: string;
}

/** Runs a program of the installed packages. */
function run(program: string, args: string[], shown: boolean): Promise<Outcome> {
  const child = spawn(join(ROOT, "node_modules/.bin", program), args, {
    cwd: ROOT,
    stdio: ["ignore", shown ? "inherit" : "pipe", shown ? "inherit" : "pipe"],
  });
  const parts: Buffer[] = [];
  child.stdout?.on("data", (part) => parts.push(part));
  child.stderr?.on("data", (part) => parts.push(part));
  return new Promise((done, failed) => {
    child.on("error", failed);
    child.on("close", (code) => done({ good: code === 0, output: Buffer.concat(parts).toString() }));
  });
}

function tell(what: string, { good, output }: Outcome): boolean {
  console.log(good ? `${what}: good` : `${what}:\n${output}`);
  return good;
}

// 1. Types and lint, while the assets are made.
console.log("Checking types and lint, making the assets …");
const [types, lint, assets] = await Promise.all([
  run("tsc", ["--noEmit"], false),
  run("biome", ["check", "--error-on-warnings", "."], false),
  buildAssets(),
]);
const checked = [
  tell("Types", types),
  tell("Lint", lint),
  tell("Assets", { good: assets.errors.length === 0, output: assets.errors.join("\n") }),
];

// 2. Unit tests, then those in the browser.
const tests = await run("vitest", ["run", "--reporter=default", "--reporter=./tools/countReporter.ts"], true);
process.exitCode = tests.good && checked.every(Boolean) ? 0 : 1;
