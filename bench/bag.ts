import type { Page } from "playwright-core";
import type { QoScrollView } from "#framework";
import { BuiltGame } from "#tools/browser/BuiltGame";
import { logIn, shown } from "../test/browser/player";

declare global {
  /** What the page's frame callbacks have cost since it was last reset, in milliseconds. */
  var frameCost: number;
}

/** Times are microseconds; `tdur` counts only while the thread runs. */
interface TraceEvent {
  name: string;
  tid: number;
  ts: number;
  dur: number;
  tdur: number;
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

const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1];

/** What a full bag costs the processor when it opens and while it scrolls, measured in Chromium. */
export async function run(): Promise<void> {
  const built = await BuiltGame.open();
  try {
    const [small, full] = [await enter(built, 20), await enter(built, 500)];
    // In turn, so that a busy machine slows both alike.
    const ratios: number[] = [];
    for (let round = 0; round < OPENINGS; round++) ratios.push((await open(full)) / (await open(small)));
    console.log(`Opening a bag of 500 pieces against one of 20: ${median(ratios).toFixed(2)} (aim: 1.5 at most)`);

    await small.close();
    const frames = await scroll(full);
    const [usual, worst] = [median(frames), Math.max(...frames)].map((ms) => ((ms / FRAME_MS) * 100).toFixed(0));
    console.log(
      `Flinging through it: ${usual} % of a frame, the worst of ${frames.length} ${worst} % (aim: under 100 %)`,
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

/** The processor time of each frame. The wall clock would also count the waits for a busy machine and its software GPU. */
async function scroll(page: Page): Promise<number[]> {
  const browser = page.context().browser()!;
  await browser.startTracing(page, { categories: ["devtools.timeline", "disabled-by-default-devtools.timeline"] });
  await page.evaluate(
    async ([path, frames, step]) => {
      const list = game.at(path)!._components.find((component) => "refreshItem" in component) as QoScrollView;
      for (let frame = 0; frame < frames; frame++) {
        await new Promise(requestAnimationFrame);
        list.jump(0, list.offsetY + step);
        list.refreshItem();
      }
    },
    [LIST, SCROLL_FRAMES, SCROLL_STEP] as const,
  );
  const events: TraceEvent[] = JSON.parse(String(await browser.stopTracing())).traceEvents;
  const callbacks = events.filter(({ name }) => name === "FireAnimationFrame");
  const isFrame = ({ name, tid, ts, dur }: TraceEvent) =>
    name === "RunTask" &&
    callbacks.some((callback) => callback.tid === tid && callback.ts >= ts && callback.ts < ts + dur);
  return events.filter(isFrame).map(({ tdur }) => tdur / 1000);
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
