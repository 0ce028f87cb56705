/*
 * Runs the recipes among the sources and returns each with its result, in the order of the
 * sources. A recipe whose result the cache still holds is not run. The others are bundled
 * together, each behind a small entry program, and then run through a shared limiter. What a run
 * posts back has its large parts swapped for products, and goes into the cache along with the
 * files it depends on.
 */
import { join } from "node:path";
import type { ClipFile } from "#engine/animation/Clip";
import type { Slices } from "#engine/assets/pictures";
import type { Cache } from "./cache";
import { limitConcurrency } from "./limitConcurrency";
import { type BundledModule, bundleModules, runModule } from "./modules";
import type { Products } from "./products";
import type { Drawing } from "./rasterise";
import type { RecipePost, RecipeResult } from "./recipe/post";
import type { Source } from "./sources";

/** The output of one recipe. Large results are products: files stored under the hash of their content. */
export interface FromRecipe {
  pictures: Record<string, Drawing & { slices?: Slices; alone?: boolean }>;
  sounds: Record<string, { product: string; loop?: [number, number] }>;
  clips: Record<string, ClipFile>;
  shaders: string[];
  skeletons: Record<string, { json: string; pictures: Record<string, Drawing> }>;
  fonts: Record<string, { lineHeight: number; glyphs: Record<string, Drawing & { advance: number }> }>;
  error?: string;
}

/**
 * Stands in when a recipe fails without an earlier result. Its empty records let callers loop over
 * a failed recipe like any other.
 */
const NOTHING: FromRecipe = { pictures: {}, sounds: {}, clips: {}, shaders: [], skeletons: {}, fonts: {} };

const atMost = limitConcurrency(6);

/** Runs the recipes that changed, each in a thread of its own. A broken one keeps what it made last. */
export async function runRecipes(
  sources: Source[],
  cache: Cache,
  products: Products,
): Promise<[source: Source, result: FromRecipe][]> {
  const recipes = sources.filter(({ kind }) => kind === "recipe");
  const kept = new Map(recipes.map(({ file }) => [file, cache.kept<FromRecipe>(file, "")]));
  // A kept result with an `error` counts as kept too, so a broken recipe is not run again as long
  // as the cache returns its result.
  const changed = recipes.filter(({ file }) => !kept.get(file));
  const programs = new Map(changed.map(({ file }) => [file, program(file)]));
  const modules = await bundleModules(programs, join(products.folder, "../modules"));
  const run = async (source: Source): Promise<[Source, FromRecipe]> => {
    const { file } = source;
    // The `!` relies on `bundleModules` giving an entry for each program under the same key. A
    // recipe that does not compile has one too, without `file` but with `error`.
    return [source, kept.get(file) ?? (await atMost(() => runRecipe(file, modules.get(file)!, cache, products)))];
  };
  return Promise.all(recipes.map(run));
}

async function runRecipe(file: string, module: BundledModule, cache: Cache, products: Products): Promise<FromRecipe> {
  // Starts with the recipe and what its bundle includes, so these are recorded even when the
  // recipe fails. What it read while running is known only after it has posted.
  const files = new Set([file, ...module.inputs]);
  let result: FromRecipe;
  try {
    if (!module.file) throw new Error(module.error);
    const post = await runModule<RecipePost>(module.file);
    for (const read of post.reads) files.add(read);
    result = keepLarge(post.result, products);
  } catch (error) {
    const message = error instanceof Error ? error.message : String(error);
    // The spread copies the last result, and the new message then replaces any older `error` in
    // it.
    result = { ...(cache.last<FromRecipe>(file) ?? NOTHING), error: message };
  }
  return cache.keep(file, "", { files, result });
}

/**
 * The order of the imports matters: `reads` replaces the file functions when it is evaluated, so
 * it must come before the recipe, whose top-level code may already read files.
 */
const program = (file: string) => `
  import "./tools/assets/recipe/reads";
  import recipe from "./${file}";
  import { postRecipe } from "./tools/assets/recipe/post";
  void postRecipe(recipe);`;

function keepLarge(result: RecipeResult, products: Products): FromRecipe {
  // Swaps only `svg` and copies the other fields, so the same function serves pictures with
  // `slices`, parts of skeletons and glyphs with their `advance`.
  const drawn = <Picture extends { svg: string }>(pictures: Record<string, Picture>) =>
    mapValues(pictures, (picture) => ({ ...picture, svg: products.put(picture.svg, "svg") }));
  return {
    pictures: drawn(result.pictures),
    sounds: mapValues(result.sounds, ({ bytes, ...rest }) => ({ product: products.put(bytes, "mp3"), ...rest })),
    clips: result.clips,
    shaders: result.shaders,
    skeletons: mapValues(result.skeletons, ({ json, pictures }) => ({
      json: products.put(JSON.stringify(json), "json"),
      pictures: drawn(pictures),
    })),
    fonts: mapValues(result.fonts, ({ lineHeight, glyphs }) => ({ lineHeight, glyphs: drawn(glyphs) })),
  };
}

function mapValues<From, To>(record: Record<string, From>, change: (value: From) => To): Record<string, To> {
  return Object.fromEntries(Object.entries(record).map(([key, value]) => [key, change(value)]));
}
