/*
 * Checks page making and step caching against real files in one temporary folder, which is removed
 * after the last test. The first test draws two small SVGs through `makePages` and reads the
 * finished image back as raw pixels, so packing, drawing and encoding are all covered. The second
 * counts how often a cached step really runs.
 */
import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import sharp from "sharp";
import { afterAll, expect, test } from "vitest";
import { makePages } from "./atlas";
import { Cache } from "./cache";
import { Products } from "./products";

const folder = mkdtempSync(join(tmpdir(), "assets-"));
afterAll(() => rmSync(folder, { recursive: true }));

test("an atlas page holds every picture in its own colours, with its edges repeated around it", async () => {
  const products = new Products(join(folder, "products"));
  const square = (colour: string, opacity: number) => ({
    svg: products.put(
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1 1"><path fill="${colour}" fill-opacity="${opacity}" d="M0,0H1V1H0Z"/></svg>`,
      "svg",
    ),
    width: 8,
    height: 4,
  });
  const drawings = { solid: square("#204060", 1), glass: square("#FF8000", 0.5) };
  const pages = await makePages("test", drawings, [2], new Cache(join(folder, "cache.json")), products);
  expect(pages).toHaveLength(1);

  const { data, info } = await sharp(products.read(pages[0].image)).raw().toBuffer({ resolveWithObject: true });
  const at = (x: number, y: number) => [...data.subarray((y * info.width + x) * 4, (y * info.width + x) * 4 + 4)];
  const { solid, glass } = pages[0].regions;
  // At 2 pixels for each unit, 8 by 4 units become 16 by 8; the region leaves out the repeated
  // edge.
  expect([solid.slice(2), glass.slice(2)]).toEqual([
    [16, 8],
    [16, 8],
  ]);
  // The first pixel of the region, then the one diagonally before it and the one diagonally past
  // its last: both outer ones lie in the repeated edge.
  for (const [x, y] of [solid, [solid[0] - 1, solid[1] - 1], [solid[0] + 16, solid[1] + 8]]) {
    expect(at(x, y)).toEqual([32, 64, 96, 255]);
  }
  const [red, green, blue, alpha] = at(glass[0] + 3, glass[1] + 3);
  expect([red, blue, alpha]).toEqual([255, 0, 128]);
  // Half opacity gives alpha 128, and rounding at that alpha may shift green by one.
  expect(Math.abs(green - 128)).toBeLessThan(2);
});

test("a step is done again when something that it read has changed, also after a restart", async () => {
  const read = join(folder, "read.txt");
  let runs = 0;
  const run = async () => {
    // A new `Cache` on the same file for each run stands for the restart; only what `save` wrote
    // carries over.
    const cache = new Cache(join(folder, "steps.json"));
    const result = await cache.step("step", "key", async () => ({ files: [read], result: ++runs }));
    cache.save();
    return result;
  };
  writeFileSync(read, "one");
  expect([await run(), await run()]).toEqual([1, 1]);
  writeFileSync(read, "other");
  expect([await run(), await run()]).toEqual([2, 2]);
});
