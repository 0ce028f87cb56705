import { spawnSync } from "node:child_process";
import { join } from "node:path";
import type { Page } from "playwright-core";
import { ROOT } from "#tools/assets/paths";
import { TestPage } from "#tools/browser/TestPage";
import type {} from "./browser/battle";

/** Of a frame at 60 pictures a second. */
const FRAME_MS = 1000 / 60;
/** Small, since the processor draws here; the script's work does not depend on it. */
const WINDOW = { viewport: { width: 180, height: 320 } };
const WARM_UP_FRAMES = 600;
const FRAMES = 300;
const WORST_SITES = 5;

interface AllocationSite {
  callFrame: { functionName: string };
  selfSize: number;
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
  measureHeadless();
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
  await page.evaluate((count) => battleBench.runFrames(count), WARM_UP_FRAMES);
  const profiler = await page.context().newCDPSession(page);
  await profiler.send("HeapProfiler.startSampling", {
    samplingInterval: 256,
    includeObjectsCollectedByMinorGC: true,
    includeObjectsCollectedByMajorGC: true,
  });
  await page.evaluate((count) => battleBench.runFramesAtOnce(count), FRAMES);
  const { profile } = await profiler.send("HeapProfiler.stopSampling");

  const bytes = new Map<string, number>();
  const add = ({ callFrame: { functionName }, selfSize, children }: AllocationSite, inFrame: boolean) => {
    if (inFrame) bytes.set(functionName, (bytes.get(functionName) ?? 0) + selfSize / FRAMES);
    for (const child of children) add(child, inFrame || functionName === "runFramesAtOnce");
  };
  add(profile.head, false);
  const sites = [...bytes].filter(([, size]) => size >= 1).sort((a, b) => b[1] - a[1]);
  const total = sites.reduce((sum, [, size]) => sum + size, 0);
  const worst = sites.slice(0, WORST_SITES).map(([name, size]) => `${name} ${size.toFixed(0)}`);
  console.log(`60 running units, no hit or spawn: ${total.toFixed(0)} bytes a frame (aim: 0) ${worst.join(", ")}`);
}

/** The headless game needs the test runner, which loads its screens and holds the server's clock. */
function measureHeadless(): void {
  const vitest = join(ROOT, "node_modules/.bin/vitest");
  const { stdout } = spawnSync(vitest, ["run", "--config", "test/long/vitest.config.ts", "speed"], {
    cwd: ROOT,
    encoding: "utf8",
  });
  console.log(/A stage, headless.*/.exec(stdout)?.[0] ?? stdout);
}
