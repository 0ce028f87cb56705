import type { Page, Request } from "playwright-core";
import type { ViewKeys } from "#framework";
import type { Control } from "#server/control";

type ScreenName = keyof typeof ViewKeys;

const PATIENCE_MS = 60_000;
/** For a screen to come in and for its cells to follow. */
const REST_SEC = 0.8;
/** After a popup has closed, an earlier tap at the same place would be ignored as part of a double tap. */
const CLOSED_SEC = 0.5;
/** Pictures that are loaded by code and answers of the server count as arrived after so long without traffic. */
const QUIET_MS = 300;

/** Walks through the running game and photographs it. Paths are those of `find` in `page.ts`. */
export class Tour {
  /** The PNGs by name, in the order in which they were taken. */
  readonly pictures = new Map<string, Buffer>();
  private readonly loading = new Set<Request>();

  constructor(
    private readonly page: Page,
    readonly control: Control,
  ) {
    page.setDefaultTimeout(PATIENCE_MS);
    page.on("request", (request) => this.loading.add(request));
    page.on("requestfinished", (request) => this.loading.delete(request));
    page.on("requestfailed", (request) => this.loading.delete(request));
  }

  async until(path: string, timeout = PATIENCE_MS): Promise<void> {
    await this.page
      .waitForFunction((path) => globalThis.screenCamera?.isShown(path), path, { timeout })
      .catch(() => {
        throw new Error(`"${path}" was not shown within ${timeout / 1000} s`);
      });
  }

  async untilGone(path: string): Promise<void> {
    await this.page.waitForFunction((path) => !screenCamera.isShown(path), path);
  }

  /** Taps one after the other, each once it is shown. */
  async tap(...paths: string[]): Promise<void> {
    for (const path of paths) {
      await this.tapAtOnce(path);
      await this.rest();
    }
  }

  /** Does not wait for things to come to rest. */
  async tapAtOnce(path: string): Promise<void> {
    await this.until(path);
    await this.page.evaluate((path) => screenCamera.tap(path), path);
  }

  async type(path: string, text: string): Promise<void> {
    await this.page.evaluate(([path, text]) => game.type(path, text), [path, text] as const);
  }

  /** Photographs a screen that this player has no way to, such as that of another platform. */
  async visit(key: ScreenName, param: object = {}): Promise<void> {
    await this.page.evaluate(([key, param]) => screenCamera.open(key, param), [key, param] as const);
    await this.rest();
    await this.take(key);
    await this.close(key);
  }

  async close(key: ScreenName): Promise<void> {
    await this.page.evaluate((key) => screenCamera.close(key), key);
  }

  /** Taps its way to a screen and photographs it. */
  async show(name: string, ...taps: string[]): Promise<void> {
    await this.tap(...taps);
    await this.take(name);
  }

  /** As `show`, and closes all popups afterwards. */
  async popup(name: string, ...taps: string[]): Promise<void> {
    await this.show(name, ...taps);
    await this.closePopups();
  }

  async closePopups(): Promise<void> {
    await this.page.evaluate(() => screenCamera.closePopups());
    await this.wait(CLOSED_SEC);
  }

  async take(name: string): Promise<void> {
    const address = await this.page.evaluate(() => screenCamera.take());
    this.pictures.set(name, Buffer.from(address.slice(address.indexOf(",") + 1), "base64"));
  }

  wait(seconds: number): Promise<void> {
    return this.page.waitForTimeout(seconds * 1000);
  }

  async rest(): Promise<void> {
    do await this.page.waitForTimeout(QUIET_MS);
    while (this.loading.size > 0);
    await this.untilGone("EnterBattle");
    await this.wait(REST_SEC);
  }
}
