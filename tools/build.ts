import { cpSync, readdirSync, readFileSync } from "node:fs";
import { join, relative } from "node:path";
import { gzipSync } from "node:zlib";
import { build } from "vite";
import { buildAssets } from "./assets/build";
import { ROOT } from "./assets/paths";
import { SHIPPED_BUNDLES } from "./assets/sources";

const MEGABYTE = 1024 * 1024;
/** What a mini-game platform accepts: the package that starts, and all packages together. */
const LIMITS = { first: 4, all: 30 };
const DIST = join(ROOT, "dist");

console.log("Making the assets …");
const { folder, errors } = await buildAssets();
if (errors.length > 0) process.exit(1);

console.log("Making the page …");
await build({ root: ROOT, mode: "production", logLevel: "warn" });
for (const bundle of SHIPPED_BUNDLES) {
  cpSync(join(folder, bundle), join(DIST, "bundles", bundle), { recursive: true });
}

let first = 0;
let all = 0;
for (const entry of readdirSync(DIST, { recursive: true, withFileTypes: true })) {
  if (!entry.isFile()) continue;
  const file = join(entry.parentPath, entry.name);
  const packed = gzipSync(readFileSync(file)).length / MEGABYTE;
  const [top, bundle] = relative(DIST, file).split("/");
  if (top !== "bundles" || bundle === "resources") first += packed;
  all += packed;
}
console.log(
  `dist/ is ready. Packed: script and resources ${first.toFixed(2)} of ${LIMITS.first} MB, everything ${all.toFixed(2)} of ${LIMITS.all} MB`,
);
if (first > LIMITS.first || all > LIMITS.all) {
  console.error("That is more than a mini-game may have.");
  process.exitCode = 1;
}
