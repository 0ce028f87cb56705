/*
 * Turns what recipes made into entries of a bundle's output. Each result comes with its source,
 * whose folder turns the names a recipe uses into paths. Pictures are only handed back as pairs of
 * path and picture, for the caller to place, while sounds, clips, shaders, skeletons and fonts are
 * added to the output here. Skeletons and fonts first need their pictures laid out on a page, so
 * that work runs side by side and is awaited at the end.
 */
import { posix } from "node:path";
import { makePages, type Region } from "./atlas";
import type { Cache } from "./cache";
import type { BundleOutput } from "./output";
import type { Picture } from "./pictures";
import type { Products } from "./products";
import type { FromRecipe } from "./recipes";
import type { Source } from "./sources";

export type Made = readonly [source: Source, result: FromRecipe];

const NUMBER_RESOLUTION = 2;
/** A figure has one page. On screen it is never drawn larger than 0.86 of its units, in a fight at half of them. */
const FIGURE_RESOLUTIONS = [1.75, 1.5, 1.25, 1, 0.75];

/** A recipe names what it makes relative to its own folder. */
const placeOf = ({ path }: Source, name: string) => posix.join(posix.dirname(path), name);

/**
 * Flattens all results into one list. A recipe with the path `icon/gem` that names a picture `red`
 * yields `icon/red`, because only the folder of its path counts.
 */
export function picturesFromRecipes(made: Made[]): [string, Picture][] {
  return made.flatMap(([source, { pictures }]) =>
    Object.entries(pictures).map(([name, picture]): [string, Picture] => [placeOf(source, name), picture]),
  );
}

/** Sounds, clips, skeletons and number fonts of the recipes. */
export async function addFromRecipes(made: Made[], output: BundleOutput, cache: Cache, products: Products) {
  const drawn: Promise<void>[] = [];
  for (const [source, { sounds, clips, shaders, skeletons, fonts }] of made) {
    for (const [name, { product, ...more }] of Object.entries(sounds)) {
      const path = placeOf(source, name);
      // `more` is whatever stands beside the product, such as `loop`, and goes into the entry as
      // it is.
      output.add(path, { kind: "audio", file: output.place(products, product, path), ...more });
    }
    for (const [name, clip] of Object.entries(clips)) output.addJson(placeOf(source, name), "clip", clip);
    for (const name of shaders) output.addJson(placeOf(source, name), "shader", {});
    for (const [name, skeleton] of Object.entries(skeletons)) {
      drawn.push(addSkeleton(placeOf(source, name), skeleton, output, cache, products));
    }
    for (const [name, font] of Object.entries(fonts)) {
      drawn.push(addFont(placeOf(source, name), font, output, cache, products));
    }
  }
  // Without this wait the function would return before the skeletons and fonts are in the output,
  // and a failure among them would not reach the caller.
  await Promise.all(drawn);
}

type Skeleton = FromRecipe["skeletons"][string];
type Font = FromRecipe["fonts"][string];

/**
 * For the path `hero/body` this writes `hero/body.atlas.json` and `hero/body.json`, then adds one
 * entry that names both. The skeleton's JSON is a product, so its content is read back by its
 * name.
 */
async function addSkeleton(path: string, skeleton: Skeleton, output: BundleOutput, cache: Cache, products: Products) {
  const name = `${output.name} ${path}`;
  const [{ image, regions }] = await makePages(name, skeleton.pictures, FIGURE_RESOLUTIONS, cache, products);
  const atlas = `${path}.atlas.json`;
  output.write(atlas, JSON.stringify({ image: output.place(products, image, path), regions }));
  output.write(`${path}.json`, products.read(skeleton.json));
  output.add(path, { kind: "skeleton", file: `${path}.json`, atlas });
}

async function addFont(
  path: string,
  { lineHeight, glyphs }: Font,
  output: BundleOutput,
  cache: Cache,
  products: Products,
) {
  const name = `${output.name} ${path}`;
  const [{ image, regions }] = await makePages(name, glyphs, [NUMBER_RESOLUTION], cache, products);
  // The advance becomes the last number after those of the region. It is looked up by the same
  // key, so the keys of `regions` must all exist in `glyphs`.
  const places = Object.entries(regions).map(([grapheme, region]): [string, [...Region, number]] => [
    grapheme,
    [...region, glyphs[grapheme].advance],
  ]);
  output.addJson(path, "font", {
    image: output.place(products, image, path),
    resolution: NUMBER_RESOLUTION,
    lineHeight,
    glyphs: Object.fromEntries(places),
  });
}
