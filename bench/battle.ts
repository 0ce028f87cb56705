import type { Page } from "playwright-core";
import { TestPage } from "#tools/browser/TestPage";
import type {} from "./browser/battle";
import { runHeadless } from "./headless/runHeadless";

/** The length of a frame at 60 frames a second. */
const FRAME_MS = 1000 / 60;
/** Small, since the processor draws here; the script's work does not depend on it. */
const WINDOW = { viewport: { width: 180, height: 320 } };
const WARM_UP_FRAMES = 600;
/** A minute of play. Until then the compiler still installs code for what runs once a frame, which would be counted. */
const ALLOCATION_WARM_UP_FRAMES = 3600;
const FRAMES = 300;
/** What Chromium allocates for a fraction that passes between two functions, unless it has inlined the call. */
const BOXED_NUMBER_BYTES = 12;
const WORST_SITES = 5;

interface AllocationSite {
  id: number;
  callFrame: { functionName: string };
  children: AllocationSite[];
}

/** The real battle with all its systems: in Chromium with drawing, and headless against the server. */
export async function run(): Promise<void> {
  const { page, close } = await TestPage.open("bench/browser/battle.ts", [], { window: WINDOW });
  try {
    const few = await measureFight(page, 60);
    const many = await measureFight(page, 240);
    console.log(
      `60 fighting units, drawing included: ${((few / FRAME_MS) * 100).toFixed(1)} % of a frame (aim: under 10 %)`,
    );
    console.log(`240 units against 60: ${(many / few).toFixed(2)} (aim: 4.5 at most)`);
    await measureAllocation(page);
  } finally {
    await close();
  }
  await runHeadless("bench/headless/stage.ts");
}

/** Milliseconds a frame, in processor time of the page's thread, which other work on the machine does not lengthen. */
async function measureFight(page: Page, units: number): Promise<number> {
  await page.evaluate((units) => battleBench.startFight(units), units);
  await page.evaluate((count) => battleBench.runFrames(count), WARM_UP_FRAMES);
  const session = await page.context().newCDPSession(page);
  await session.send("Performance.enable", { timeDomain: "threadTicks" });
  const threadSec = async () =>
    (await session.send("Performance.getMetrics")).metrics.find(({ name }) => name === "ThreadTime")!.value;
  const before = await threadSec();
  await page.evaluate((count) => battleBench.runFrames(count), FRAMES);
  return (((await threadSec()) - before) * 1000) / FRAMES;
}

async function measureAllocation(page: Page): Promise<void> {
  await page.evaluate(() => battleBench.startQuiet(60));
  await page.evaluate((count) => battleBench.runFrames(count), ALLOCATION_WARM_UP_FRAMES);
  const profiler = await page.context().newCDPSession(page);
  await profiler.send("HeapProfiler.startSampling", {
    // Far below the smallest object, so that a sample is an allocation and has its size.
    samplingInterval: 1,
    includeObjectsCollectedByMinorGC: true,
    includeObjectsCollectedByMajorGC: true,
  });
  await page.evaluate((count) => battleBench.runFramesAtOnce(count), FRAMES);
  const { profile } = await profiler.send("HeapProfiler.stopSampling");

  const functionsInFrame = new Map<number, string>();
  const collect = ({ id, callFrame: { functionName }, children }: AllocationSite, inFrame: boolean) => {
    if (inFrame) functionsInFrame.set(id, functionName);
    for (const child of children) collect(child, inFrame || functionName === "runFramesAtOnce");
  };
  collect(profile.head, false);

  const bytes = new Map<string, number>();
  let boxed = 0;
  for (const { nodeId, size } of profile.samples) {
    const name = functionsInFrame.get(nodeId);
    if (name === undefined) continue;
    bytes.set(name, (bytes.get(name) ?? 0) + size / FRAMES);
    if (size === BOXED_NUMBER_BYTES) boxed += size / FRAMES;
  }
  const sites = [...bytes].sort((a, b) => b[1] - a[1]);
  const total = sites.reduce((sum, [, size]) => sum + size, 0);
  const worst = sites.slice(0, WORST_SITES).map(([name, size]) => `${name} ${size.toFixed(0)}`);
  console.log(
    `60 running units, no hit or spawn: ${total.toFixed(0)} bytes a frame (aim: 0), ` +
      `${boxed.toFixed(0)} of them boxed numbers; ${worst.join(", ")}`,
  );
}
