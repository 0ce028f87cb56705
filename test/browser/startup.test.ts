import type { Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { GameConsole } from "../../src/console";
import { BuiltGame } from "../../tools/browser/BuiltGame";

declare global {
  var game: GameConsole;
}

const LOGIN = "UI/UIViews/Layer_FULL/LoginView";
const SERVERS = "UI/UIViews/Layer_POPUP/SeletServerView/ScrollView/view/content";
const TIP = "UI/UIViews/Layer_POPUP/CommonTip";

let built: BuiltGame;
beforeAll(async () => {
  built = await BuiltGame.open();
});
afterAll(() => built?.close());

/** The middle of a node on the page, once it is shown and stands still. */
async function placeOf(page: Page, path: string): Promise<[x: number, y: number]> {
  await page.waitForFunction((path) => globalThis.game?.at(path)?.shown, path);
  await page.waitForTimeout(350);
  return page.evaluate((path) => {
    const node = game.at(path)!;
    return [node.worldX, 1280 - node.worldY];
  }, path);
}

async function tap(page: Page, path: string): Promise<void> {
  await page.mouse.click(...(await placeOf(page, path)));
}

/** As a player does it: an account, the button, a server. */
async function logIn(page: Page, account: string): Promise<void> {
  await tap(page, `${LOGIN}/nameEditBox`);
  await page.keyboard.type(account);
  await tap(page, `${LOGIN}/btnLogin`);
  await page.waitForFunction((path) => game.at(path)?.children[1]?.shown, SERVERS);
  await page.waitForTimeout(350);
  const [x, y] = await page.evaluate((path) => {
    const row = game.at(path)!.children[1]!;
    return [row.worldX, 1280 - row.worldY];
  }, SERVERS);
  await page.mouse.click(x!, y!);
  await page.waitForFunction((path) => !game.at(path), LOGIN);
}

/** All requests of an account, as soon as the last one that follows a log-in has come. */
async function requestsOf(account: string): Promise<string[]> {
  const names: string[] = [];
  await expect
    .poll(() => names.push(...built.server.control.requests({ account }).map(({ name }) => name)) && names)
    .toContain("rune_info");
  return names;
}

test("a player comes into the game, again after a reload, and back after somebody else took his place", async () => {
  const page = await built.device();
  await page.goto(built.address);
  await logIn(page, "ember");
  const first = ["user_login", "player_list", "create_player", "start_game", "player_info", "heartbeat"];
  expect((await requestsOf("ember")).slice(0, first.length)).toEqual(first);

  await page.reload();
  await logIn(page, "ember");
  expect(await requestsOf("ember")).not.toContain("create_player");

  const other = await built.device();
  await other.goto(built.address);
  await logIn(other, "ember");
  await tap(page, `${TIP}/sureBtn`);
  await logIn(page, "ember");
  await tap(other, `${TIP}/sureBtn`);
});
