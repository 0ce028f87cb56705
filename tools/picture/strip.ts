import type { Page } from "playwright-core";
import sharp from "sharp";

/** A sheet of successive frames of the running game. */
export interface Strip {
  frames: number;
  /** Game time between two frames. */
  seconds: number;
  /** The rows of the window that are kept; default all. */
  band?: { top: number; height: number };
}

const COLUMNS = 4;
const GAP = 4;
/** The clock can only be stopped at a moment that is still to come. */
const STOP_IN_MS = 1000;

/** Call before the page opens. Its time runs as usual until `stopClock`. */
export function installClock(page: Page): Promise<void> {
  return page.clock.install();
}

/** From here on only `page.clock.runFor` lets time pass, so that the pace of the machine plays no part. */
export async function stopClock(page: Page): Promise<void> {
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + STOP_IN_MS);
}

/** The clock must have been stopped. */
export async function takeStrip(page: Page, { frames, seconds, band }: Strip): Promise<Buffer> {
  const window = page.viewportSize()!;
  const clip = { x: 0, y: band?.top ?? 0, width: window.width, height: band?.height ?? window.height };
  const shots: Buffer[] = [];
  for (let frame = 0; frame < frames; frame++) {
    shots.push(await page.screenshot({ clip }));
    await page.clock.runFor(Math.round(seconds * 1000));
  }
  if (shots.length === 1) return shots[0]!;
  return sharp(shots, { join: { across: COLUMNS, shim: GAP } })
    .png()
    .toBuffer();
}
