// `npm test`. With `--build` it also makes the release; every other argument goes to the test runner.
import { spawn } from "node:child_process";
import { once } from "node:events";
import { buildAssets } from "./assets/build";
import { ROOT } from "./assets/paths";
import type { Count } from "./countReporter";
import { packageScript } from "./packageScript";

interface Check {
  name: string;
  good: boolean;
  output: string;
}

const args = process.argv.slice(2);

// 1. Types and lint, while the assets are made.
console.log("Checking types and lint, making the assets …");
const checks = await Promise.all([
  checkWith("Types", [packageScript("typescript", "tsc"), "--noEmit"]),
  checkWith("Lint", [packageScript("@biomejs/biome", "biome"), "check", "--error-on-warnings", "."]),
  checkAssets(),
]);
if (args.includes("--build")) checks.push(await checkWith("Build", ["--import", "tsx", "tools/build.ts"]));
checks.forEach(tell);

// 2. Unit tests, then those in the browser.
const count = await runTests(args.filter((arg) => arg !== "--build"));

// 3. The end shows what failed before the tests once more, and each such check counts as a failure.
const failedChecks = checks.filter(({ good }) => !good);
failedChecks.forEach(tell);
const failed = count.failed + failedChecks.length;
console.log(`${count.passed} passed, ${failed} failed`);
process.exitCode = failed > 0 ? 1 : 0;

function tell({ name, good, output }: Check): void {
  console.log(good ? `${name}: good` : `${name}: FAILED\n${output.trimEnd()}\n`);
}

/** Runs Node.js with the given arguments and keeps what it prints. */
async function checkWith(name: string, nodeArgs: string[]): Promise<Check> {
  const child = spawn(process.execPath, nodeArgs, { cwd: ROOT, stdio: ["ignore", "pipe", "pipe"] });
  const parts: Buffer[] = [];
  for (const stream of [child.stdout, child.stderr]) stream.on("data", (part) => parts.push(part));
  const [code] = await once(child, "close");
  return { name, good: code === 0, output: Buffer.concat(parts).toString() };
}

async function checkAssets(): Promise<Check> {
  const { errors } = await buildAssets().catch((error) => ({ errors: [String(error)] }));
  return { name: "Assets", good: errors.length === 0, output: errors.join("\n") };
}

async function runTests(runnerArgs: string[]): Promise<Count> {
  const reporters = ["--reporter=default", "--reporter=./tools/countReporter.ts"];
  const runner = spawn(process.execPath, [packageScript("vitest"), "run", ...reporters, ...runnerArgs], {
    cwd: ROOT,
    stdio: ["ignore", "inherit", "inherit", "ipc"],
  });
  let count: Count = { passed: 0, failed: 0 };
  runner.on("message", (message: Count) => {
    count = message;
  });
  const [code] = await once(runner, "close");
  // The runner also fails without a failed test: when it finds none, or cannot start.
  return code === 0 ? count : { ...count, failed: Math.max(count.failed, 1) };
}
