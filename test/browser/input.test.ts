/*
 * Types and clicks as a player would on input.page.ts, then compares the page's own notes with
 * what should have been heard.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { TestPage } from "#tools/browser/TestPage";

declare global {
  var input: typeof import("./input.page").input;
}

let opened: TestPage;

beforeAll(async () => {
  opened = await TestPage.open("test/browser/input.page.ts");
  await opened.page.waitForFunction(() => globalThis.input !== undefined);
});
afterAll(() => opened.close());

test("a player types into an edit box, and the game hears no keys meanwhile", async () => {
  const { page } = opened;
  await page.keyboard.press("g");
  const [x, y] = await page.evaluate(() => input.middle());
  await page.mouse.click(x, y);
  await page.keyboard.insertText("人间余火传说");
  await page.keyboard.press("Enter");
  await page.keyboard.press("Escape");
  // The G comes before the box has the focus. The text has six characters and the box keeps four.
  // Enter ends the editing and is missing from the list, while Escape, pressed afterwards, reaches
  // the game again.
  expect(await page.evaluate(() => input.heard)).toEqual(["KeyG", "name 人间余火", "Escape"]);
  // No HTML input may stay on the page once the editing has ended.
  expect(await page.locator("input").count()).toBe(0);
});

test("promise continuations run between the halves of a frame", async () => {
  expect(await opened.page.evaluate(() => input.frameOrder())).toEqual(["open", "continuation", "update"]);
});
