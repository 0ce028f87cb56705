import { spawnSync } from "node:child_process";
import { readFileSync } from "node:fs";
import { basename, join } from "node:path";
import { pathToFileURL } from "node:url";
import { build, type Plugin } from "esbuild";
import { buildAssets } from "#tools/assets/build";
import { ROOT } from "#tools/assets/paths";
import { allScreens } from "#tools/browser/TestPage";
import { packageScript } from "#tools/packageScript";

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
 * Runs the tests of a module, given by its path below the project. The headless game needs the test runner, which turns
 * every use of an import into a call and so halves the game's speed. Hence it gets one bundle, as players do.
 */
export async function runHeadless(module: string): Promise<void> {
  const { folder } = await buildAssets({ log: () => {} });
  const outfile = join(ROOT, "build/bench", `${basename(module, ".ts")}.test.mjs`);
  await build({
    entryPoints: [join(ROOT, module)],
    outfile,
    bundle: true,
    platform: "node",
    format: "esm",
    target: "node20",
    sourcemap: "inline",
    define: { "import.meta.env": JSON.stringify({ MODE: "develop" }) },
    plugins: [allScreens, asInPlace(folder)],
  });
  const args = [packageScript("vitest"), "run", "--config", "bench/headless/vitest.config.ts", outfile];
  const { status } = spawnSync(process.execPath, args, { cwd: ROOT, stdio: "inherit" });
  if (status !== 0) process.exitCode = 1;
}
