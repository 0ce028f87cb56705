import type { Page } from "playwright-core";
import sharp from "sharp";
import { expect } from "vitest";

/** For whatever is waited for: drawing on a busy machine's processor is slow. */
export const PATIENCE = { timeout: 120_000, interval: 100 };

/** The window of both stand-ins: small, because the processor draws it. */
export const WINDOW = { width: 360, height: 640 };

/** What a player sees and does, on any platform. Paths are those of `probe.ts`. */
export abstract class Phone {
  /** Uncaught errors and error lines of the game. */
  readonly errors: string[] = [];

  protected constructor(readonly page: Page) {
    page.setDefaultTimeout(PATIENCE.timeout);
    page.on("pageerror", (error) => this.errors.push(error.stack ?? error.message));
    page.on("console", (line) => line.type() === "error" && this.errors.push(line.text()));
  }

  /** Where the game's script runs. */
  protected abstract get scope(): Pick<Page, "evaluate">;

  async shows(path: string): Promise<void> {
    const isShown = () => this.scope.evaluate((path) => globalThis.sceneProbe?.shows(path), path);
    await expect.poll(isShown, { ...PATIENCE, message: `${path} is not shown` }).toBe(true);
  }

  texts(path: string): Promise<string[]> {
    return this.scope.evaluate((path) => globalThis.sceneProbe?.texts(path) ?? [], path);
  }

  async tap(path: string): Promise<void> {
    const isInReach = () => this.scope.evaluate((path) => globalThis.sceneProbe?.isInReach(path), path);
    await expect.poll(isInReach, { ...PATIENCE, message: `${path} cannot be touched` }).toBe(true);
    const { x, y } = await this.scope.evaluate((path) => sceneProbe!.placeOf(path), path);
    const { width, height } = this.page.viewportSize()!;
    await this.page.mouse.click(x * width, y * height);
  }

  /** The screen, once the node has come to rest. */
  async picture(path: string): Promise<Buffer> {
    await this.shows(path);
    await this.scope.evaluate((path) => sceneProbe!.placeOf(path), path);
    return this.page.screenshot();
  }

  close(): Promise<void> {
    return this.page.context().close();
  }
}

/** The pixels of a picture at the size of the window, three bytes each. */
export function pixelsOf(picture: Uint8Array): Promise<Buffer> {
  return sharp(picture).resize(WINDOW).removeAlpha().raw().toBuffer();
}

/** The ratio of the pixels that pass a test. */
export async function ratioOf(picture: Uint8Array, passes: (r: number, g: number, b: number) => boolean) {
  const pixels = await pixelsOf(picture);
  let count = 0;
  for (let at = 0; at < pixels.length; at += 3) if (passes(pixels[at]!, pixels[at + 1]!, pixels[at + 2]!)) count++;
  return count / (pixels.length / 3);
}

/** The mean difference of two pictures, from 0 to 255. */
export async function differenceOf(one: Uint8Array, other: Uint8Array): Promise<number> {
  const [a, b] = await Promise.all([pixelsOf(one), pixelsOf(other)]);
  return a.reduce((sum, value, at) => sum + Math.abs(value - b[at]!), 0) / a.length;
}
