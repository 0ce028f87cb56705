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
const FRAME_MS = 1000 / 60;

type Stepped = typeof globalThis & { stepFrames(count: number): Promise<void> };

/** Runs in the page. From here on frames and the clock move only by `stepFrames`, whatever the pace of the machine. */
async function stopFrames(frameMs: number): Promise<void> {
  const requestFrame = requestAnimationFrame.bind(globalThis);
  const waiting: FrameRequestCallback[] = [];
  globalThis.requestAnimationFrame = (callback) => waiting.push(callback);
  // The frame that was already asked for.
  let time = await new Promise(requestFrame);
  Date.now = () => performance.timeOrigin + time;
  (globalThis as Stepped).stepFrames = async (count) => {
    for (let frame = 0; frame < count; frame++) {
      time += frameMs;
      for (const callback of waiting.splice(0)) {
        callback(time);
        await new Promise((done) => setTimeout(done));
      }
    }
  };
}

/** Stops the game for good. */
export async function takeStrip(page: Page, { frames, seconds, band }: Strip): Promise<Buffer> {
  const window = page.viewportSize()!;
  const clip = { x: 0, y: band?.top ?? 0, width: window.width, height: band?.height ?? window.height };
  const shots: Buffer[] = [];
  await page.evaluate(stopFrames, FRAME_MS);
  for (let frame = 0; frame < frames; frame++) {
    shots.push(await page.screenshot({ clip }));
    const count = Math.max(1, Math.round((seconds * 1000) / FRAME_MS));
    await page.evaluate((count) => (globalThis as Stepped).stepFrames(count), count);
  }
  if (shots.length === 1) return shots[0]!;
  return sharp(shots, { join: { across: Math.min(COLUMNS, frames), shim: GAP } })
    .png()
    .toBuffer();
}
