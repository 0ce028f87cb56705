import { rmSync } from "node:fs";
import { join } from "node:path";
import { copyBundles } from "./folders";
import { buildMiniGames } from "./miniGames";
import { buildPageScripts, type ScriptOptions } from "./scripts";
import { publishUpdate, shipManifests } from "./updates";

/**
 * Makes everything that players get, in the folders "page", "wechat", "douyin" and, with the private key, "update".
 * @param built the folder of the asset build
 * @param options with settings that `completeSettings` has seen
 */
export async function buildRelease(built: string, release: string, options: ScriptOptions): Promise<void> {
  const { UPDATE_VERSION, UPDATE_PRIVATE_KEY } = options.settings;
  const page = join(release, "page");
  rmSync(release, { recursive: true, force: true });
  await Promise.all([buildPageScripts(page, options), buildMiniGames(built, release, options)]);
  copyBundles(built, page);
  shipManifests(page, Number(UPDATE_VERSION));
  if (UPDATE_PRIVATE_KEY) publishUpdate(page, Number(UPDATE_VERSION), UPDATE_PRIVATE_KEY, join(release, "update"));
}
