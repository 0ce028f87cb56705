import { MaxRectsPacker } from "maxrects-packer/dist/maxrects-packer.mjs";
import sharp from "sharp";
import type { Cache } from "./cache";
import { hashOf } from "./cache";
import type { Products } from "./products";
import { type Drawing, type Raster, rasterise } from "./rasterise";

/** The largest texture size that every phone supports. */
export const PAGE_SIZE = 2048;
/** The edge pixels are repeated around each picture, so that no neighbour bleeds in when it is scaled down. */
const EDGE = 2;
const GAP = 0;

export type Region = [x: number, y: number, width: number, height: number];

export interface Page {
  /** The product that holds the image. */
  image: string;
  regions: Record<string, Region>;
}

interface Placed {
  name: string;
  /** The product that holds the drawing. */
  svg: string;
  region: Region;
}

interface Layout {
  width: number;
  height: number;
  placed: Placed[];
}

/**
 * Packs drawings into pages.
 * @param resolutions pixels for each design unit; of several, the first with which everything fits into one page
 */
export async function makePages(
  name: string,
  drawings: Record<string, Drawing>,
  resolutions: readonly number[],
  cache: Cache,
  products: Products,
): Promise<Page[]> {
  const layout = await cache.step(`layout ${name}`, hashOf(JSON.stringify([drawings, resolutions])), async () => {
    const tries = resolutions.values();
    let result = pack(drawings, tries.next().value!);
    for (const resolution of tries) if (result.length > 1) result = pack(drawings, resolution);
    return { files: ["tools/assets/atlas.ts"], result };
  });
  return Promise.all(
    layout.map((page, at) =>
      cache.step(`atlas ${name} ${at}`, hashOf(JSON.stringify(page)), async () => {
        const regions = Object.fromEntries(page.placed.map((picture) => [picture.name, picture.region]));
        const image = products.put(await drawPage(page, products), "webp");
        return { files: ["tools/assets/atlas.ts", "tools/assets/rasterise.ts"], result: { image, regions } };
      }),
    ),
  );
}

interface Rect {
  name: string;
  svg: string;
  width: number;
  height: number;
  x: number;
  y: number;
}

/** Pictures of one folder come onto one page where they can, so that a screen keeps few pages in memory. */
function pack(drawings: Record<string, Drawing>, resolution: number): Layout[] {
  const folders = new Map<string, Rect[]>();
  for (const [name, { svg, width, height }] of Object.entries(drawings)) {
    const folder = name.slice(0, name.lastIndexOf("/") + 1);
    const rect = { name, svg, width: sizeOf(width, resolution), height: sizeOf(height, resolution), x: 0, y: 0 };
    folders.set(folder, [...(folders.get(folder) ?? []), rect]);
  }
  const pages: Rect[][] = [];
  for (const folder of [...folders.values()].sort((a, b) => areaOf(b) - areaOf(a))) {
    // The last page has the most room.
    const at = pages.findLastIndex((page) => binsFor([...page, ...folder]).length === 1);
    if (at < 0) pages.push(...binsFor(folder).map(({ rects }) => rects));
    else pages[at]!.push(...folder);
  }
  return pages.map((page) => {
    const [{ width, height, rects }] = binsFor(page);
    const placed = rects.map(({ name, svg, x, y, width, height }): Placed => {
      return { name, svg, region: [x + EDGE, y + EDGE, width - 2 * EDGE, height - 2 * EDGE] };
    });
    return { width, height, placed };
  });
}

const sizeOf = (units: number, resolution: number) => Math.max(1, Math.round(units * resolution)) + 2 * EDGE;

const areaOf = (rects: Rect[]) => rects.reduce((sum, { width, height }) => sum + width * height, 0);

/** The largest first: that wastes the least room. */
function binsFor(rects: Rect[]) {
  const packer = new MaxRectsPacker<Rect>(PAGE_SIZE, PAGE_SIZE, GAP, { smart: true, pot: false, square: false });
  packer.addArray(rects.map((rect) => ({ ...rect })));
  return packer.bins;
}

async function drawPage({ width, height, placed }: Layout, products: Products): Promise<Buffer> {
  const page: Raster = { width, height, pixels: Buffer.alloc(width * height * 4) };
  await Promise.all(
    placed.map(async ({ name, svg, region }) => {
      const [x, y, regionWidth, regionHeight] = region;
      const raster = await rasterise(products.text(svg), regionWidth, regionHeight).catch((error) => {
        throw new Error(`${name}: ${error}`);
      });
      for (let row = -EDGE; row < regionHeight + EDGE; row++) copyRow(raster, row, page, x, y + row);
    }),
  );
  return encode(page);
}

/** Copies a row with its first and last pixel repeated; rows above and below are the outermost ones. */
function copyRow(from: Raster, row: number, to: Raster, x: number, y: number): void {
  const source = Math.min(from.height - 1, Math.max(0, row)) * from.width * 4;
  const target = (y * to.width + x) * 4;
  from.pixels.copy(to.pixels, target, source, source + from.width * 4);
  for (let edge = 1; edge <= EDGE; edge++) {
    from.pixels.copy(to.pixels, target - edge * 4, source, source + 4);
    const last = source + (from.width - 1) * 4;
    from.pixels.copy(to.pixels, target + (from.width - 1 + edge) * 4, last, last + 4);
  }
}

/** Flat colours with sharp edges: lossless WebP keeps them exactly and is far smaller than PNG. */
function encode({ width, height, pixels }: Raster): Promise<Buffer> {
  return sharp(pixels, { raw: { width, height, channels: 4 } })
    .webp({ lossless: true, effort: 3 })
    .toBuffer();
}

/** A picture that stays a file of its own. Large ones are full of soft light, which suits lossy compression. */
export async function drawAlone({ svg, width, height }: Drawing, resolution: number, products: Products) {
  const raster = await rasterise(products.text(svg), Math.round(width * resolution), Math.round(height * resolution));
  const image = sharp(raster.pixels, { raw: { width: raster.width, height: raster.height, channels: 4 } });
  return products.put(await image.webp({ quality: 92, effort: 3 }).toBuffer(), "webp");
}
