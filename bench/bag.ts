import type { Page } from "playwright-core";
import type { QoScrollView } from "#framework";
import { BuiltGame } from "#tools/browser/BuiltGame";
import { logIn, shown } from "../test/browser/player";

declare global {
  /** What the page's frame callbacks have cost since it was last reset, in milliseconds. */
  var frameCost: number;
}

const MAIN = "UI/UIViews/Layer_FULL/MainUI";
const TABS = `${MAIN}/BottomNode/ToggleGroup`;
const LIST = `${MAIN}/contentRoot/RoleUI/contentRoot/BagView/mid/bagList`;

const FRAME_MS = 1000 / 60;
const OPENINGS = 15;
const SCROLL_FRAMES = 200;
/** A hard fling. */
const SCROLL_STEP = 45;
const FIRST_BOX = 100_001;

const quantile = (values: number[], ratio: number) =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length * ratio)];

/** What a full bag costs the processor when it opens and while it scrolls, measured in Chromium. */
export async function run(): Promise<void> {
  const built = await BuiltGame.open();
  try {
    const [small, full] = [await enter(built, 20), await enter(built, 500)];
    // In turn, so that a busy machine slows both alike.
    const ratios: number[] = [];
    for (let round = 0; round < OPENINGS; round++) ratios.push((await open(full)) / (await open(small)));
    console.log(
      `Opening a bag of 500 pieces against one of 20: ${quantile(ratios, 0.5).toFixed(2)} (aim: 1.5 at most)`,
    );

    await small.close();
    const frames = await scroll(full);
    const share = (ratio: number) => `${((quantile(frames, ratio) / FRAME_MS) * 100).toFixed(0)} %`;
    console.log(
      `Flinging through it: ${share(0.5)} of a frame, 99 frames in 100 under ${share(0.99)} (aim: under 100 %)`,
    );
  } finally {
    await built.close();
  }
}

/** A player in the lobby with so many pieces, all of different levels. */
async function enter(built: BuiltGame, pieces: number): Promise<Page> {
  const account = `bag${pieces}`;
  const page = await built.device();
  await page.addInitScript(timeFrames);
  await page.goto(built.address);
  await logIn(page, account);
  await shown(page, `${MAIN}/contentRoot/FightUIView`);
  const rewards = Array.from({ length: pieces }, (_, n) => [FIRST_BOX + (n % 6) * 15 + (n % 7), 1, 1, n + 1] as const);
  built.server.control.give({ account, rewards });
  return page;
}

/** From the tap on the hero's tab to the first picture of the bag, without the time between frames. */
async function open(page: Page): Promise<number> {
  await page.evaluate((tab) => game.tap(tab), `${TABS}/btnFight`);
  await shown(page, `${MAIN}/contentRoot/FightUIView`);
  return page.evaluate(
    async ([tab, icon]) => {
      await new Promise((frame) => requestAnimationFrame(() => setTimeout(frame)));
      const start = performance.now();
      game.tap(tab);
      // All that is loaded already is drawn by promise continuations.
      for (let turn = 0; turn < 10_000 && !game.at(icon)?.shown; turn++) await null;
      frameCost = performance.now() - start;
      do await new Promise((frame) => requestAnimationFrame(() => setTimeout(frame)));
      while (!game.at(icon)?.shown);
      return frameCost;
    },
    [`${TABS}/btnHero`, `${LIST}/view/content/bagItem/icon`],
  );
}

function scroll(page: Page): Promise<number[]> {
  return page.evaluate(
    async ([path, frames, step]) => {
      const list = game.at(path)!._components.find((component) => "refreshItem" in component) as QoScrollView;
      const costs: number[] = [];
      while (costs.length < frames) {
        const start = performance.now();
        list.jump(0, list.offsetY + step);
        list.refreshItem();
        for (let turn = 0; turn < 100; turn++) await null;
        frameCost = performance.now() - start;
        await new Promise((frame) => requestAnimationFrame(() => setTimeout(frame)));
        costs.push(frameCost);
      }
      return costs;
    },
    [LIST, SCROLL_FRAMES, SCROLL_STEP] as const,
  );
}

/** Runs in the page. */
function timeFrames(): void {
  const request = requestAnimationFrame;
  globalThis.frameCost = 0;
  globalThis.requestAnimationFrame = (callback) =>
    request((time) => {
      const start = performance.now();
      callback(time);
      frameCost += performance.now() - start;
    });
}
