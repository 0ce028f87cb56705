import { cpSync, readFileSync, rmSync, statSync } from "node:fs";
import { join } from "node:path";
import subsetFont from "subset-font";
import { BUNDLES_FOLDER, FIRST_BUNDLES } from "#engine/assets/bundleLayout";
import type { IndexEntry } from "#engine/assets/kinds";
import { filesIn } from "../assets/paths";
import { SHIPPED_BUNDLES } from "../assets/sources";
import { bundleOf, copyBundles, writeInto } from "./folders";
import { buildMiniGameScript, type ScriptOptions } from "./scripts";

const MEGABYTE = 1024 * 1024;
/** What a mini-game platform accepts, in megabytes: the package that starts, and all packages together. */
export const LIMITS = { first: 4, all: 30 };
const SUBPACKAGES = SHIPPED_BUNDLES.filter((name) => !FIRST_BUNDLES.includes(name));

/** Makes the folders "wechat" and "douyin". They differ in their configuration only. */
export async function buildMiniGames(built: string, release: string, options: ScriptOptions): Promise<void> {
  const [wechat, douyin] = [join(release, "wechat"), join(release, "douyin")];
  await buildMiniGameScript(wechat, options);
  copyBundles(built, wechat);
  await convertFonts(join(wechat, BUNDLES_FOLDER, "resources"));
  // A runtime runs this script of each sub-package when it has fetched it.
  for (const name of SUBPACKAGES) writeInto(wechat, `${BUNDLES_FOLDER}/${name}/game.js`, "// Assets only.\n");
  cpSync(wechat, douyin, { recursive: true });

  const subpackages = SUBPACKAGES.map((name) => ({ name, root: `${BUNDLES_FOLDER}/${name}/` }));
  configure(wechat, options.settings.VITE_WECHAT_APP_ID, { subpackages });
  configure(douyin, options.settings.VITE_DOUYIN_APP_ID, { subPackages: subpackages });
}

/** In megabytes, as the files are: a platform does not count them compressed. */
export function sizeOfPackage(folder: string): typeof LIMITS {
  const size = { first: 0, all: 0 };
  for (const path of filesIn(folder)) {
    const megabytes = statSync(join(folder, path)).size / MEGABYTE;
    if (!SUBPACKAGES.includes(bundleOf(path) ?? "")) size.first += megabytes;
    size.all += megabytes;
  }
  return size;
}

function configure(folder: string, appid: string | undefined, game: object): void {
  writeInto(folder, "game.json", JSON.stringify({ deviceOrientation: "portrait", ...game }, null, 2));
  writeInto(folder, "project.config.json", JSON.stringify({ appid: appid ?? "", compileType: "game" }, null, 2));
}

/** The runtimes load TrueType fonts, not the compressed ones of the web. */
async function convertFonts(bundle: string): Promise<void> {
  const index: Record<string, IndexEntry> = JSON.parse(readFileSync(join(bundle, "index.json"), "utf8"));
  for (const entry of Object.values(index).filter(({ file }) => file.endsWith(".woff2"))) {
    const source = join(bundle, entry.file);
    entry.file = entry.file.replace(/woff2$/, "ttf");
    writeInto(
      bundle,
      entry.file,
      await subsetFont(readFileSync(source), null, { targetFormat: "sfnt", keepAllGlyphs: true }),
    );
    rmSync(source);
  }
  writeInto(bundle, "index.json", JSON.stringify(index));
}
