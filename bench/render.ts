import { TestPage } from "#tools/browser/TestPage";
import type { Measured } from "./browser/page";

/** The length of a frame at 60 frames a second. */
const FRAME_MS = 1000 / 60;

/** What the engine and the renderer cost the processor, measured in Chromium. */
export async function run(): Promise<void> {
  const { page, close } = await TestPage.open("bench/browser/page.ts", [
    "--enable-precise-memory-info",
    "--js-flags=--expose-gc",
  ]);
  try {
    const measured = await page.evaluate(() => (globalThis as unknown as { measure(): Promise<Measured> }).measure());
    const { moving, still, skeletons } = measured;
    const ratio = (ms: number): string => `${((ms / FRAME_MS) * 100).toFixed(1)} % of a frame`;
    console.log(
      `500 moving sprites, engine against bare PixiJS: ${(moving.engineMs / moving.bareMs).toFixed(2)} (aim: 1.15 at most)`,
    );
    console.log(
      `3,000 nodes standing still: ${ratio(still.ms)} (aim: under 2 %), ${still.bytes} bytes a frame (aim: 0)`,
    );
    console.log(`60 skeletons of 20 slots: ${ratio(skeletons.ms)} (aim: under 25 %)`);
  } finally {
    await close();
  }
}
