/*
 * Makes one bundle from its own sources and from results that all bundles share. Data and recipes
 * come first, because recipes can yield pictures too; then pictures are packed, and finally
 * prefabs and fonts are added. Everything gathers in one `BundleOutput`, whose index and count of
 * written files go back to the caller.
 */
import { join } from "node:path";
import type { IndexEntry } from "#engine/assets/kinds";
import type { Cache } from "./cache";
import { addData } from "./data";
import { BundleOutput } from "./output";
import { packPictures, readPictures } from "./pictures";
import { placeholder, type Sizes } from "./placeholders";
import type { MadePrefabs } from "./prefabs";
import type { Products } from "./products";
import { addFromRecipes, picturesFromRecipes } from "./recipeOutputs";
import { runRecipes } from "./recipes";
import type { Source } from "./sources";

/** Inputs shared by all bundles, some of them still pending. */
export interface Shared {
  folder: string;
  cache: Cache;
  products: Products;
  /**
   * Still pending when the bundles start, so each bundle waits only at the step that needs the
   * result.
   */
  prefabs: Promise<MadePrefabs>;
  fonts: Promise<[path: string, product: string][]>;
  /** Pictures that the tables name, by address. */
  named: Promise<Sizes>;
}

export interface MadeBundle {
  index: Record<string, IndexEntry>;
  written: number;
  /**
   * Errors of recipes only; `build` adds those of the prefabs.
   */
  errors: string[];
  placeholders: string[];
}

export async function makeBundle(bundle: string, sources: Source[], shared: Shared): Promise<MadeBundle> {
  const { folder, cache, products } = shared;
  const output = new BundleOutput(bundle, join(folder, bundle));

  // 1. Data and recipes.
  addData(sources, output);
  const made = await runRecipes(sources, cache, products);
  // A failed recipe becomes a line of the report, and the rest of the bundle is still made.
  const errors = made.flatMap(([{ file }, { error }]) => (error ? [`${file}: ${error}`] : []));

  // 2. Pictures, with placeholders for those that nothing makes.
  const pictures = new Map([...readPictures(sources, products), ...picturesFromRecipes(made)]);
  const placeholders: string[] = [];
  for (const [address, size] of Object.entries(await shared.named)) {
    const path = pathIn(bundle, address);
    // Skips addresses of other bundles and pictures that a source or recipe already gives; a
    // placeholder must not replace a real one.
    if (path === null || pictures.has(path)) continue;
    pictures.set(path, placeholder(size, products));
    placeholders.push(address);
  }
  // Packing has to wait for the loop above, since the placeholders are packed like other pictures.
  await Promise.all([addFromRecipes(made, output, cache, products), packPictures(pictures, output, cache, products)]);

  // 3. Prefabs and fonts.
  for (const [address, tree] of Object.entries((await shared.prefabs).trees)) {
    const path = pathIn(bundle, address);
    if (path !== null) output.addJson(path, "prefab", tree);
  }
  if (bundle === "resources") {
    for (const [path, font] of await shared.fonts) {
      output.add(path, { kind: "font", file: output.place(products, font, path) });
    }
  }
  // Comes after every addition has been awaited, and before the index and the count are read.
  output.finish();
  return { index: output.index, written: output.written, errors, placeholders };
}

/**
 * The path within the bundle, or null for another bundle's address: for `battle`,
 * `battle:prefab/unit` gives `prefab/unit`. The colon in the test keeps a bundle from matching one
 * whose name merely starts the same.
 */
const pathIn = (bundle: string, address: string) =>
  address.startsWith(`${bundle}:`) ? address.slice(bundle.length + 1) : null;
