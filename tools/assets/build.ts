import { join } from "node:path";
import { makeBundle } from "./bundle";
import { Cache } from "./cache";
import { makeFonts } from "./fonts";
import { locked } from "./lock";
import { ROOT } from "./paths";
import { findNamedPictures } from "./placeholders";
import { makePrefabs } from "./prefabs";
import { Products } from "./products";
import { findGaps, type Indexes } from "./references";
import { BUNDLES, findSources } from "./sources";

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
  /** Pictures that a table names and nothing makes: a placeholder stands for each. */
  placeholders: string[];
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

  // 1. Start the generators and the slowest steps.
  const sources = findSources();
  const prefabSources = sources.filter(({ kind }) => kind === "prefab");
  const prefabs = makePrefabs(prefabSources, cache, join(CACHE, "modules"));
  const shared = {
    folder,
    cache,
    products,
    prefabs,
    fonts: makeFonts(cache, products),
    named: findNamedPictures(cache),
  };

  // 2. The bundles, side by side.
  const own = (bundle: string) => sources.filter((source) => source.bundle === bundle);
  const bundles = await Promise.all(BUNDLES.map((bundle) => makeBundle(bundle, own(bundle), shared)));
  const kept = cache.save();
  if (kept) products.prune(kept);

  // 3. Report errors and missing assets.
  const { trees, errors: broken } = await prefabs;
  const indexes: Indexes = new Map(BUNDLES.map((bundle, at) => [bundle, bundles[at].index]));
  const errors = [
    ...bundles.flatMap((bundle) => bundle.errors),
    ...Object.entries(broken).map(([address, error]) => `${address}: ${error}`),
    ...Object.entries(trees).flatMap(([address, tree]) =>
      findGaps(address, tree, indexes).map((gap) => `${address}: ${gap}`),
    ),
  ];
  const placeholders = bundles.flatMap((bundle) => bundle.placeholders);
  const written = bundles.reduce((sum, bundle) => sum + bundle.written, 0);

  const seconds = ((performance.now() - started) / 1000).toFixed(1);
  log(written > 0 ? `Assets: ${written} files made in ${seconds} s` : `Assets: up to date, ${seconds} s`);
  if (placeholders.length > 0) log(`  nothing makes ${placeholders.join(", ")}: a placeholder stands there`);
  for (const error of errors) log(`! ${error}`);
  return { folder, written, errors, placeholders };
}
