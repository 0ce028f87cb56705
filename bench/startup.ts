/*
 * Opens the built game five times and prints the run with the middle time. In each run a script
 * inside the page records the longest task and keeps tapping the account box, and `open` waits
 * until that script has noted a time. The two sides share nothing but the global `opened`.
 */
import { BuiltGame } from "#tools/browser/BuiltGame";

declare global {
  var opened: { at: number; longest: number };
}

const RUNS = 5;
const AIM_S = 1.5;

/** From a blank page to a log-in screen that takes a tap, on a browser that has seen nothing before. */
export async function run(): Promise<void> {
  const built = await BuiltGame.open();
  try {
    const runs = [];
    for (let i = 0; i < RUNS; i++) runs.push(await open(built));
    runs.sort((a, b) => a.seconds - b.seconds);
    // One whole run is taken, so its longest task and megabytes belong to the printed time and are
    // not medians of their own.
    const { seconds, longest, megabytes } = runs[RUNS >> 1]!;
    console.log(
      `From a blank page to the log-in: ${seconds.toFixed(2)} s (aim: under ${AIM_S} s; ${RUNS} runs, the middle one), ` +
        `longest task ${longest.toFixed(0)} ms, ${megabytes.toFixed(1)} MB loaded`,
    );
  } finally {
    await built.close();
  }
}

async function open(built: BuiltGame): Promise<{ seconds: number; longest: number; megabytes: number }> {
  const page = await built.device();
  // This must come before `goto`, because an init script runs only in documents that load after it
  // is added.
  await page.addInitScript(watch);
  await page.goto(built.address);
  await page.waitForFunction(() => globalThis.opened.at > 0, undefined, { polling: 50 });
  const { at, longest, bytes } = await page.evaluate(() => ({
    ...globalThis.opened,
    bytes: performance.getEntries().reduce((sum, entry) => {
      // Entries without a body size, such as paint marks, count as 0.
      return sum + ((entry as PerformanceResourceTiming).encodedBodySize ?? 0);
    }, 0),
  }));
  await page.context().close();
  return { seconds: at / 1000, longest, megabytes: bytes / 2 ** 20 };
}

/** Runs in the page, and taps the account box until its field opens. */
function watch(): void {
  globalThis.opened = { at: 0, longest: 0 };
  new PerformanceObserver((list) => {
    for (const { duration } of list.getEntries()) opened.longest = Math.max(opened.longest, duration);
  }).observe({ type: "longtask", buffered: true });
  setInterval(() => {
    const account = "UI/UIViews/Layer_FULL/LoginView/nameEditBox";
    // Once `at` is set, later ticks stop here, so the first success stays.
    if (opened.at > 0 || !globalThis.game?.at(account)?.shown) return;
    game.tap(account);
    if (document.querySelector(".entry")) opened.at = performance.now();
  }, 5);
}
