import type { Page } from "playwright-core";

export const LOGIN = "UI/UIViews/Layer_FULL/LoginView";
const SERVERS = "UI/UIViews/Layer_POPUP/SeletServerView/ScrollView/view/content";
/** What opens or moves in has come to rest. */
const REST_MS = 400;
/** On a busy machine that time may pass within one frame, and a frame moves things on by a quarter of a second at most. */
const REST_FRAMES = 3;

export async function shown(page: Page, path: string): Promise<void> {
  await page.waitForFunction((path) => globalThis.game?.at(path)?.shown, path);
}

async function passFrames(page: Page, frames: number): Promise<void> {
  for (let frame = 0; frame < frames; frame++) await page.evaluate(() => new Promise(requestAnimationFrame));
}

/** Touches the middle of a node, or of one of its children, once it is there and stands still. */
export async function tap(page: Page, path: string, child?: number): Promise<void> {
  await page.waitForFunction(
    ([path, child]) => {
      const node = globalThis.game?.at(path);
      return (child === undefined ? node : node?.children[child])?.shown;
    },
    [path, child] as const,
  );
  await Promise.all([page.waitForTimeout(REST_MS), passFrames(page, REST_FRAMES)]);
  const [x, y] = await page.evaluate(
    ([path, child]) => {
      const node = game.at(path)!;
      const { worldX, worldY } = child === undefined ? node : node.children[child]!;
      return [worldX, 1280 - worldY] as const;
    },
    [path, child] as const,
  );
  await page.mouse.click(x, y);
}

/** As everybody does it: an account, the button, a server. */
export async function logIn(page: Page, account: string): Promise<void> {
  await tap(page, `${LOGIN}/nameEditBox`);
  await page.waitForFunction(() => document.activeElement instanceof HTMLInputElement);
  await page.keyboard.type(account);
  await tap(page, `${LOGIN}/btnLogin`);
  await tap(page, SERVERS, 1);
  await page.waitForFunction((path) => !game.at(path), LOGIN);
}
