/*
 * Follows one account through its first log-in, a reload and a change of device, by the requests
 * the server receives and the dialogs that the devices show. Each device is a page of its own on
 * the same built game.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { BuiltGame } from "#tools/browser/BuiltGame";
import { logIn, tap } from "./player";

const TIP = "UI/UIViews/Layer_POPUP/CommonTip";

let built: BuiltGame;
beforeAll(async () => {
  built = await BuiltGame.open();
});
afterAll(() => built?.close());

/** All requests of an account, as soon as the last one that follows a log-in has come. */
async function requestsOf(account: string): Promise<string[]> {
  const names: string[] = [];
  // push returns the new length, so the poll sees 0 while nothing has come and the whole list
  // afterwards.
  await expect
    .poll(() => names.push(...built.server.control.requests({ account }).map(({ name }) => name)) && names, {
      timeout: 10_000,
    })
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
  // The earlier log-in did send create_player, so this relies on the server handing out only the
  // requests since the last reading.
  expect(await requestsOf("ember")).not.toContain("create_player");

  const other = await built.device();
  await other.goto(built.address);
  await logIn(other, "ember");
  // The log-in on the other device pushed this one out. Logging in here again does the same to the
  // other, whose dialog is awaited last.
  await tap(page, `${TIP}/sureBtn`);
  await logIn(page, "ember");
  await tap(other, `${TIP}/sureBtn`);
});
