/*
 * Opens the drawing page once in a browser and compares the colours it reports with the expected
 * ones. The lists follow the order in which each picture calls `look`.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { TestPage } from "#tools/browser/TestPage";

/**
 * The background where nothing is drawn.
 */
const INK = "0b0e14";
const RED = "ff0000";
const BLUE = "0000ff";

let opened: TestPage;

beforeAll(async () => {
  opened = await TestPage.open("test/browser/drawing.page.ts");
});
afterAll(() => opened.close());

declare global {
  var page: typeof import("./drawing.page").page;
}

// Half red over the background gives 127.5 + 5.5 = 133, then 7 and 10: "85070a".
test.each([
  ["tint", ["85070a", "85070a", "4c4c4c", INK]],
  ["sliced", [RED, BLUE, RED, RED]],
  ["filled", [RED, INK, RED, INK, RED, INK, INK]],
  ["masked", [BLUE, RED, INK, BLUE, RED]],
  ["changes", [RED, BLUE, RED, INK, INK, RED, INK, BLUE]],
  ["sheets", [1, 15, 16, 39, 1, 38, 38, 2, 1].map((red) => `${red.toString(16).padStart(2, "0")}0000`)],
  ["cameras", [RED, BLUE, INK]],
  ["skeleton", [RED, "ffff00", "ffffff"]],
  ["drawing", [RED, INK, BLUE, BLUE, INK]],
  ["text", [RED, BLUE, INK]],
])("%s", async (name, colors) => {
  // The callback runs in the browser and cannot see this scope, so the name goes along as an
  // argument.
  expect(await opened.page.evaluate((name) => page.draw(name), name)).toEqual(colors);
});

test("only a change that is to be seen is drawn", async () => {
  expect(await opened.page.evaluate(() => page.countPictures())).toEqual([0, 0, 3]);
});

test("the picture comes back after the graphics card was taken away", async () => {
  const [before, after] = await opened.page.evaluate(() => page.loseGraphics());
  // The first point is on the square beside the glyph, the second on the white glyph, so both a
  // sprite and a text must return.
  expect(before).toEqual([RED, "ffffff"]);
  expect(after).toEqual(before);
});
