/*
 * Plays a whole online game to check what hasty taps do around the log-in. Both tests begin at the
 * list of servers, reached by forcing a return to the log-in screen and typing an account there.
 * They then look at what is open or connected once the lobby has come.
 */
import { expect, test } from "vitest";
import { EditBox, type GameNode } from "#engine";
import { Context, ViewKeys } from "#framework";
import { Relogin, WebSocketService } from "#net";
import { ACCOUNT, type OnlineGame, rowsAt, startOnline } from "#test/online";

/** At the list of servers, whose first row it gives. */
async function startAtServerList(): Promise<{ online: OnlineGame; row: GameNode }> {
  const online = await startOnline();
  Context.requireService(Relogin).relogin("test");
  await online.until(() => online.isOpen(ViewKeys.LoginView));
  await online.run(2);
  const login = online.screen(ViewKeys.LoginView);
  online.game.type(login.findComponent(EditBox)!, ACCOUNT);
  await online.tap(login, "btnLogin");
  return { online, row: rowsAt(online.screen(ViewKeys.SeletServerView), "ScrollView/view/content")[0] };
}

test("the second tap of a double tap on a server does not replace the session that the first one began", async () => {
  const { online, row } = await startAtServerList();
  online.game.tap(row);
  await online.until(() => online.isOpen(ViewKeys.MainUI));
  const socket = Context.requireService(WebSocketService).authWsnet;
  await online.tap(row);
  expect(Context.requireService(WebSocketService).authWsnet === socket).toBe(true);
});

test("a list of servers that was opened again during a slow log-in does not stay over the lobby", async () => {
  const { online, row } = await startAtServerList();
  // The delay of 1000 ms keeps the first log-in under way while the second tap on the button asks
  // for the list again.
  online.control.lag({ ms: 1000 });
  await online.tap(row);
  await online.tap(online.screen(ViewKeys.LoginView), "btnLogin");
  // Shows that the list is there before the lobby comes; otherwise its absence at the end would
  // prove nothing.
  expect(online.isOpen(ViewKeys.SeletServerView)).toBe(true);
  await online.until(() => online.isOpen(ViewKeys.MainUI));
  expect(online.isOpen(ViewKeys.SeletServerView)).toBe(false);
});
