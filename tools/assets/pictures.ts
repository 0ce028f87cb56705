import { readFileSync } from "node:fs";
import { basename, resolve } from "node:path";
import type { Slices } from "#engine/assets/pictures";
import { drawAlone, makePages, PAGE_SIZE } from "./atlas";
import type { Cache } from "./cache";
import { limitConcurrency } from "./limitConcurrency";
import type { BundleOutput } from "./output";
import { ROOT } from "./paths";
import type { Products } from "./products";
import { type Drawing, measure } from "./rasterise";
import type { Source } from "./sources";

export interface Picture extends Drawing {
  slices?: Slices;
  /** Stays a file of its own. */
  alone?: boolean;
}

/** Pixels for each design unit: sharp on the densest phones. */
const RESOLUTION = 2;
/** The width of most phones, in pixels, for 720 units: enough for a backdrop, and half the memory. */
const SCENE_RESOLUTION = 1.5;
/** Larger pictures get their own file: in an atlas they would cost memory wherever a neighbour is needed. */
const LARGEST_IN_ATLAS = { side: 512, area: 300 ** 2 };

/** Pictures drawn by hand, by path. Insets stand in a `slices.json` beside them. */
export function readPictures(sources: Source[], products: Products): Map<string, Picture> {
  const slices = new Map<string, Record<string, Slices>>();
  for (const { kind, path, file } of sources) {
    if (kind === "slices") slices.set(path, JSON.parse(readFileSync(resolve(ROOT, file), "utf8")));
  }
  const pictures = new Map<string, Picture>();
  for (const { kind, path, file } of sources) {
    if (kind !== "picture") continue;
    const text = readFileSync(resolve(ROOT, file), "utf8");
    const { size } = measure(text);
    if (!size) throw new Error(`${file} has neither a size nor a viewBox`);
    const name = basename(path);
    const insets = slices.get(path.slice(0, -name.length))?.[name];
    const picture: Picture = { svg: products.put(text, "svg"), width: size[0], height: size[1] };
    pictures.set(path, insets ? { ...picture, slices: insets } : picture);
  }
  return pictures;
}

/** Puts all pictures of a bundle into atlas pages or files of their own. */
export async function packPictures(
  pictures: Map<string, Picture>,
  output: BundleOutput,
  cache: Cache,
  products: Products,
): Promise<void> {
  const shared: Record<string, Picture> = {};
  const alone: [string, Picture][] = [];
  for (const [path, picture] of pictures) {
    const { width, height } = picture;
    const large = Math.max(width, height) > LARGEST_IN_ATLAS.side || width * height > LARGEST_IN_ATLAS.area;
    if (large || picture.alone) alone.push([path, picture]);
    else shared[path] = picture;
  }
  await Promise.all([packShared(shared, output, cache, products), makeAlone(alone, output, cache, products)]);
}

async function packShared(pictures: Record<string, Picture>, output: BundleOutput, cache: Cache, products: Products) {
  const pages = await makePages(output.name, pictures, [RESOLUTION], cache, products);
  pages.forEach(({ image, regions }, at) => {
    const atlas = `atlas/${at}.json`;
    const file = output.place(products, image, `atlas/${at}`);
    output.write(atlas, JSON.stringify({ image: file, regions }));
    for (const path in regions) output.add(path, { kind: "spriteFrame", file, atlas, ...sizeOf(pictures[path]) });
  });
}

const atMost = limitConcurrency(6);

async function makeAlone(pictures: [string, Picture][], output: BundleOutput, cache: Cache, products: Products) {
  const make = async ([path, picture]: [string, Picture]) => {
    const large = Math.max(picture.width, picture.height);
    const resolution = large * RESOLUTION > PAGE_SIZE ? SCENE_RESOLUTION : RESOLUTION;
    const drawn = [picture.svg, picture.width, picture.height, resolution].join(" ");
    const image = await cache.step(`picture ${drawn}`, "", async () => ({
      files: ["tools/assets/atlas.ts", "tools/assets/rasterise.ts"],
      result: await drawAlone(picture, resolution, products),
    }));
    output.add(path, { kind: "spriteFrame", file: output.place(products, image, path), ...sizeOf(picture) });
  };
  await Promise.all(pictures.map((picture) => atMost(() => make(picture))));
}

function sizeOf({ width, height, slices }: Picture) {
  return slices ? { width, height, slices } : { width, height };
}
