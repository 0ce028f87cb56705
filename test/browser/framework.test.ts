/*
 * Works a real mouse on the page that frameworkPage.ts sets up, and reads the outcome back through
 * that page's global `framework`. Both tests share one page opened before them and run in order,
 * so whatever the first leaves on the screen is still there for the second.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { TestPage } from "#tools/browser/TestPage";
import type { framework as Framework } from "./frameworkPage";

declare const framework: typeof Framework;

let opened: TestPage;
beforeAll(async () => {
  opened = await TestPage.open("test/browser/frameworkPage.ts");
  await opened.page.setViewportSize({ width: 720, height: 1280 });
});
afterAll(() => opened?.close());

test("a dialog is dimmed behind, ignores taps beside it and answers with its button", async () => {
  const { page } = opened;
  await page.evaluate(() => framework.ask());
  await page.waitForTimeout(100);
  await page.mouse.click(60, 200);
  // Had the click beside the dialog closed it, this would be null and the next line would throw.
  const button = await page.evaluate(() => framework.placeOf("sureBtn"));
  await page.mouse.click(button!.x, button!.y);
  await page.waitForFunction(async () => (await framework.placeOf("sureBtn")) === null);
  expect(await page.evaluate(() => framework.answers)).toEqual(["sure"]);
});

test("500 pieces of equipment scroll under a finger with only as many cells as are seen", async () => {
  const { page } = opened;
  await page.evaluate(() => framework.showPieces(500));
  await page.waitForTimeout(500);
  await page.evaluate(() => framework.watchFrames());
  for (let swipe = 0; swipe < 3; swipe++) {
    await page.mouse.move(360, 1000);
    await page.mouse.down();
    // Three swipes of 700 pixels make 2100 in all; the list has to follow for more than 1500 of
    // them.
    await page.mouse.move(360, 300, { steps: 25 });
    await page.mouse.up();
  }
  const { offset, cells, frames } = await page.evaluate(() => ({
    offset: framework.list!.offsetY,
    cells: framework.list!.content.children.length,
    frames: framework.frames,
  }));
  expect(offset).toBeGreaterThan(1500);
  // Five in a row, and nine rows that are seen at once at most.
  expect(cells).toBeLessThanOrEqual(5 * 9);
  // The median leaves a few slow frames out of account, where an average would not.
  const middle = frames.sort((a, b) => a - b)[Math.floor(frames.length / 2)]!;
  // Half of a frame at 60 per second, about 8.3 ms.
  expect(middle).toBeLessThan(1000 / 60 / 2);
});
