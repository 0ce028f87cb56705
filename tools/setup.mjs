// Makes a fresh machine ready. It runs before every command, so it is plain Node.js and quick when nothing is to be done.
import { spawnSync } from "node:child_process";
import { readFileSync } from "node:fs";
import { resolve } from "node:path";
import { fileURLToPath } from "node:url";
import { findChromium } from "./browser/findChromium.mjs";

const ROOT = fileURLToPath(new URL("..", import.meta.url));

if (Number.parseInt(process.versions.node, 10) < 20) fail(`This needs Node.js 20; here is ${process.versions.node}.`);
installPackages();
if (process.argv.includes("--browser")) installBrowser();

function installPackages() {
  const wanted = packagesIn("package-lock.json");
  const installed = packagesIn("node_modules/.package-lock.json");
  if (wanted && installed && fits(wanted, installed)) return;
  console.log(installed ? "The packages have changed: installing …" : "Installing the packages …");
  const done = run("npm", [installed ? "install" : "ci", "--no-audit", "--no-fund", "--loglevel=error"]);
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
  if (!findChromium()) fail("Chromium is missing: install the package chromium, or set CHROMIUM to its program file.");
}

function run(program, args) {
  const env = { ...process.env, DEBIAN_FRONTEND: "noninteractive" };
  return spawnSync(program, args, { cwd: ROOT, env, stdio: ["ignore", "ignore", "inherit"] }).status === 0;
}

function fail(message) {
  console.error(message);
  process.exit(1);
}
