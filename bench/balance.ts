import { spawnSync } from "node:child_process";
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { pathToFileURL } from "node:url";
import { build, type Plugin } from "esbuild";
import { buildAssets } from "#tools/assets/build";
import { ROOT } from "#tools/assets/paths";
import { allScreens } from "#tools/browser/TestPage";

/** Where `balance/vitest.config.ts` looks for it. */
const BUNDLE = join(ROOT, "build/balance/goals.test.mjs");

/** The sources find their files from their own place, and the assets are built already. */
const asInPlace = (assetFolder: string): Plugin => ({
  name: "as-in-place",
  setup(build) {
    build.onResolve({ filter: /^[^.#/]/ }, ({ kind }) => (kind === "entry-point" ? null : { external: true }));
    build.onLoad({ filter: /tools[\\/]assets[\\/]build\.ts$/ }, () => ({
      contents: `export const buildAssets = async () => ({ folder: ${JSON.stringify(assetFolder)} });`,
    }));
    build.onLoad({ filter: /\.ts$/ }, ({ path }) => ({
      loader: "ts",
      contents: readFileSync(path, "utf8").replaceAll("import.meta.url", JSON.stringify(pathToFileURL(path).href)),
    }));
  },
});

/**
 * A headless player goes through the first stages, with adverts and without, and the run fails where the balance misses
 * a goal. The headless game needs the test runner, under which it runs several times quicker as one bundle.
 */
export async function run(): Promise<void> {
  const { folder } = await buildAssets({ log: () => {} });
  await build({
    entryPoints: [join(ROOT, "bench/balance/goals.ts")],
    outfile: BUNDLE,
    bundle: true,
    platform: "node",
    format: "esm",
    target: "node20",
    keepNames: true,
    sourcemap: "inline",
    define: { "import.meta.env": JSON.stringify({ MODE: "develop" }) },
    plugins: [allScreens, asInPlace(folder)],
  });
  const vitest = join(ROOT, "node_modules/.bin/vitest");
  const { status } = spawnSync(vitest, ["run", "--config", "bench/balance/vitest.config.ts"], {
    cwd: ROOT,
    stdio: "inherit",
  });
  if (status !== 0) process.exitCode = 1;
}
