/*
 * Runs a released mini-game package in a browser worker and lets a test act as its player.
 * `launch` bundles the worker script, serves it beside the package, opens a page in a new browser
 * context, and has that page start the worker and hand over its canvas. From then on the page
 * turns pointer events into touch messages, while the probe calls of `Phone` and the calls on
 * `runtimeControl` are evaluated in the worker itself.
 */
import type { Server } from "node:http";
import { join } from "node:path";
import type { Page, Worker } from "playwright-core";
import { filesOf, type Handler, serve } from "#tools/browser/files";
import { Phone, WINDOW } from "./Phone";
import type { Launch } from "./runtime.worker";
import { scriptOf, type TestRelease } from "./TestRelease";

const GLOBAL_NAMES = { wechat: "wx", douyin: "tt" } as const;

interface Options {
  account: string;
  window?: typeof WINDOW;
  insets?: Launch["insets"];
}

/** A mini-game package in a worker without DOM. The page around it only shows the canvas and passes touches on. */
export class StandInRuntime extends Phone {
  /**
   * Set at the end of `launch`, not by the constructor: nothing that goes through `scope` works
   * before that.
   */
  worker!: Worker;

  private constructor(
    page: Page,
    private readonly files: Server,
  ) {
    super(page);
  }

  static async launch(release: TestRelease, platform: keyof typeof GLOBAL_NAMES, options: Options) {
    const { account, window = WINDOW, insets = { top: 0, bottom: 0 } } = options;
    const script = await scriptOf("runtime.worker.ts");
    const { address, server } = await serve(frameWith(script), filesOf(join(release.folder, platform)));
    const context = await release.browser.newContext({ viewport: window });
    const runtime = new StandInRuntime(await context.newPage(), server);
    const { page } = runtime;
    await page.goto(address);
    const launch = { name: GLOBAL_NAMES[platform], account, insets };
    // The wait is set up before the page starts the worker, or its event could pass unheard.
    [runtime.worker] = await Promise.all([page.waitForEvent("worker"), page.evaluate(startWorker, launch)]);
    return runtime;
  }

  protected get scope(): Pick<Page, "evaluate"> {
    return this.worker;
  }

  /** What the game has asked of the runtime so far. */
  readonly calls = (): Promise<string[]> => this.worker.evaluate(() => globalThis.runtimeControl?.calls ?? []);

  async grantLogin(): Promise<void> {
    await this.worker.evaluate(() => {
      runtimeControl.grantsLogin = true;
    });
  }

  emit(event: string, data?: unknown): Promise<void> {
    return this.worker.evaluate(({ event, data }) => runtimeControl.emit(event, data), { event, data });
  }

  override async close(): Promise<void> {
    await super.close();
    this.files.close();
  }
}

function frameWith(script: string): Handler {
  // Without margin the canvas begins at the window's corner, so `clientX` and `clientY` are canvas
  // pixels as well.
  const html = `<!doctype html><link rel="icon" href="data:,"><body style="margin:0"><canvas style="display:block">`;
  return ({ url }, response, next) => {
    if (url === "/") response.writeHead(200, { "Content-Type": "text/html" }).end(html);
    else if (url === "/runtime.js") response.writeHead(200, { "Content-Type": "text/javascript" }).end(script);
    else next();
  };
}

/** Runs in the page. */
function startWorker(launch: Omit<Launch, "canvas">): void {
  const screen = Object.assign(document.querySelector("canvas")!, { width: innerWidth, height: innerHeight });
  // The size has to be set before this: once control is transferred, the element refuses a new
  // width or height.
  const canvas = screen.transferControlToOffscreen();
  const worker = new globalThis.Worker("/runtime.js");
  // An offscreen canvas cannot be copied, so it is also in the transfer list. The worker knows
  // this message by its lack of an `event` key.
  worker.postMessage({ ...launch, canvas }, [canvas]);
  const events = { pointerdown: "touchStart", pointermove: "touchMove", pointerup: "touchEnd" } as const;
  for (const [type, event] of Object.entries(events)) {
    screen.addEventListener(type as keyof typeof events, ({ clientX, clientY }) =>
      worker.postMessage({ event, data: { changedTouches: [{ identifier: 0, clientX, clientY }] } }),
    );
  }
}
