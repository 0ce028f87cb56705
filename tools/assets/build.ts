import { join } from "node:path";
import { Cache } from "./cache";
import { addData } from "./data";
import { makeFonts } from "./fonts";
import { locked } from "./lock";
import { addFromRecipes, picturesFromRecipes } from "./made";
import { BundleOutput } from "./output";
import { ROOT } from "./paths";
import { packPictures, readPictures } from "./pictures";
import { makePrefabs } from "./prefabs";
import { Products } from "./products";
import { runRecipes } from "./recipes";
import { findGaps, type Indexes } from "./references";
import { BUNDLES, findSources, type Source } from "./sources";
import { findNamedPictures, stone } from "./stones";

const CACHE = join(ROOT, "build/cache");

export interface AssetOptions {
  /** Where the bundles go; `build/bundles` of the project without it. */
  folder?: string;
  /** Gets one or two lines about what was done, and one for every error. */
  log?: (line: string) => void;
}

export interface AssetReport {
  /** The folder with all bundles. */
  folder: string;
  /** How many files are new or different. */
  written: number;
  /** What could not be made. Its last good state stays in place. */
  errors: string[];
  /** Pictures that a table names and nothing makes: they are a plain stone. */
  stones: string[];
}

/** Turns `assets/` into bundles, each a folder with an `index.json`. Only what changed is made again. */
export function buildAssets(options: AssetOptions = {}): Promise<AssetReport> {
  return locked(CACHE, () => build(options));
}

async function build(options: AssetOptions): Promise<AssetReport> {
  const { folder = join(ROOT, "build/bundles"), log = console.log } = options;
  const started = performance.now();
  const cache = new Cache(join(CACHE, "assets.json"));
  const products = new Products(join(CACHE, "products"));
  const errors: string[] = [];

  // 1. Everything that makes something.
  const sources = findSources();
  const ofKind = (kind: Source["kind"]) => sources.filter((source) => source.kind === kind);

  // 2. Recipes and prefabs, which run code, and the faces.
  const [recipes, prefabs, fonts] = await Promise.all([
    runRecipes(ofKind("recipe"), cache, products),
    makePrefabs(ofKind("prefab"), cache, join(CACHE, "modules")),
    makeFonts(cache, products),
  ]);
  for (const [{ file }, { error }] of recipes) if (error) errors.push(`${file}: ${error}`);
  for (const [address, error] of Object.entries(prefabs.errors)) errors.push(`${address}: ${error}`);

  // 3. What the tables name and nothing makes.
  const named = await findNamedPictures(cache);
  const stones: string[] = [];
  let written = 0;

  // 4. The bundles.
  const indexes: Indexes = new Map();
  await Promise.all(
    BUNDLES.map(async (bundle) => {
      const output = new BundleOutput(bundle, join(folder, bundle));
      const own = sources.filter((source) => source.bundle === bundle);
      const made = own.flatMap((source) => (recipes.has(source) ? [[source, recipes.get(source)!] as const] : []));
      for (const [address, tree] of Object.entries(prefabs.trees)) {
        const [home, path] = address.split(":");
        if (home === bundle) output.addJson(path, "prefab", tree);
      }
      addData(own, output);
      if (bundle === "resources") {
        for (const [path, font] of fonts) output.add(path, { kind: "font", file: output.place(products, font, path) });
      }
      const pictures = new Map([...readPictures(own, products), ...picturesFromRecipes(made)]);
      for (const address in named) {
        const path = address.slice(bundle.length + 1);
        if (!address.startsWith(`${bundle}:`) || pictures.has(path)) continue;
        pictures.set(path, stone(named[address], products));
        stones.push(address);
      }
      await Promise.all([
        addFromRecipes(made, output, cache, products),
        packPictures(pictures, output, cache, products),
      ]);
      output.finish();
      indexes.set(bundle, output.index);
      written += output.written;
    }),
  );
  for (const [address, tree] of Object.entries(prefabs.trees)) {
    for (const gap of findGaps(address, tree, indexes)) errors.push(`${address}: ${gap}`);
  }
  const kept = cache.save();
  if (kept) products.prune(kept);

  const seconds = ((performance.now() - started) / 1000).toFixed(1);
  log(written > 0 ? `Assets: ${written} files made in ${seconds} s` : `Assets: up to date, ${seconds} s`);
  if (stones.length > 0) log(`  nothing makes ${stones.join(", ")}: a plain stone stands there`);
  for (const error of errors) log(`! ${error}`);
  return { folder, written, errors, stones };
}
