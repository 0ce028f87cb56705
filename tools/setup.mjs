// Makes a fresh machine ready. It runs before every command, so it is plain Node.js and quick when nothing is to be done.
import { spawnSync } from "node:child_process";
import { readFileSync } from "node:fs";
import { resolve } from "node:path";
import { fileURLToPath } from "node:url";
import { findChromium } from "./browser/findChromium.mjs";

const ROOT = fileURLToPath(new URL("..", import.meta.url));

checkNodeVersion();
installPackages();
if (process.argv.includes("--browser")) installBrowser();

/** The same versions as `engines` in package.json, which npm only warns about. */
function checkNodeVersion() {
  const version = process.versions.node;
  const [major, minor] = version.split(".").map(Number);
  if ((major === 20 && minor >= 19) || (major === 22 && minor >= 12) || major >= 24) return;
  fail(`This needs Node.js 20.19+, 22.12+ or 24+, and here is ${version}. Version 24 is recommended.`);
}

function installPackages() {
  const wanted = packagesIn("package-lock.json");
  const installed = packagesIn("node_modules/.package-lock.json");
  if (wanted && installed && fits(wanted, installed)) return;
  console.log(installed ? "The packages have changed: installing …" : "Installing the packages …");
  const done = runNpm([installed ? "install" : "ci", "--no-audit", "--no-fund", "--loglevel=error"]);
  if (!done) fail("The packages could not be installed, see above.");
}

function packagesIn(file) {
  try {
    return JSON.parse(readFileSync(resolve(ROOT, file), "utf8")).packages;
  } catch {
    return null;
  }
}

/** Packages for other systems are in the lock file only. */
function fits(wanted, installed) {
  return Object.entries(wanted).every(([path, { version, optional, link }]) => {
    if (path === "" || link) return true;
    return installed[path] ? installed[path].version === version : optional === true;
  });
}

function installBrowser() {
  if (findChromium()) return;
  const set = process.env.CHROMIUM;
  if (set) fail(`CHROMIUM is set to ${set}, and that is no program.`);
  const mayInstall = process.getuid?.() === 0 && spawnSync("apt-get", ["--version"]).status === 0;
  if (mayInstall) {
    console.log("Installing Chromium …");
    // One list out of reach does not matter while another one has the package.
    run("apt-get", ["update", "-qq"]);
    // A fresh machine may still be busy with its own updates.
    const patience = ["-o", "DPkg::Lock::Timeout=300"];
    run("apt-get", ["install", "-y", "-qq", ...patience, "--no-install-recommends", "chromium"]);
  }
  if (!findChromium()) fail("No browser: install Chrome, Edge or Chromium, or set CHROMIUM to its program file.");
}

/** On Windows `npm` is a batch file, which only a shell can start. Its script runs everywhere. */
function runNpm(args) {
  const script = process.env.npm_execpath;
  return script?.endsWith("npm-cli.js") ? run(process.execPath, [script, ...args]) : run("npm", args);
}

function run(program, args) {
  const env = { ...process.env, DEBIAN_FRONTEND: "noninteractive" };
  const { status, error } = spawnSync(program, args, { cwd: ROOT, env, stdio: ["ignore", "ignore", "inherit"] });
  if (error) console.error(`${program} could not be started: ${error.message}`);
  return status === 0;
}

function fail(message) {
  console.error(message);
  process.exit(1);
}
