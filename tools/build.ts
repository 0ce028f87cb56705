/*
 * Builds a release into `dist` from top to bottom: settings, assets, page and packages, then a
 * report of the sizes. Settings are read first, so a wrong one ends the run before the slow work
 * begins.
 */
import { join } from "node:path";
import { loadEnv } from "vite";
import { buildAssets } from "./assets/build";
import { ROOT } from "./assets/paths";
import { buildRelease } from "./release/buildRelease";
import { LIMITS, sizeOfPackage } from "./release/miniGames";
import { completeSettings, describeMissing, SettingError, type Settings } from "./release/settings";

const DIST = join(ROOT, "dist");

const settings = readSettings();

console.log("Making the assets …");
const { folder, errors } = await buildAssets();
if (errors.length > 0) process.exit(1);

console.log("Making the page and the packages …");
await buildRelease(folder, DIST, { settings });

const { first, all } = sizeOfPackage(join(DIST, "wechat"));
console.log(`dist/page: for browsers and the native shell, version ${settings.UPDATE_VERSION}`);
console.log(
  `dist/wechat, dist/douyin: first package ${first.toFixed(2)} of ${LIMITS.first} MB, everything ${all.toFixed(2)} of ${LIMITS.all} MB`,
);
if (settings.UPDATE_PRIVATE_KEY) {
  console.log(`dist/update: for the update server, signed for the public key ${settings.VITE_UPDATE_KEY}`);
}
const missing = describeMissing(settings);
if (missing) console.warn(missing);
// Either limit alone is enough to fail. Setting `exitCode` marks the run as failed but leaves the
// packages in place to be looked at.
if (first > LIMITS.first || all > LIMITS.all) {
  console.error("That is more than a mini-game may have.");
  process.exitCode = 1;
}

function readSettings(): Settings {
  try {
    return completeSettings(loadEnv("production", ROOT, ["VITE_", "UPDATE_"]));
  } catch (error) {
    // Only a wrong setting is reduced to its message; any other error goes on with its stack.
    if (!(error instanceof SettingError)) throw error;
    console.error(error.message);
    process.exit(1);
  }
}
