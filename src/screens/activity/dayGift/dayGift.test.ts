/*
 * Plays the daily gift through its popup: one claim a day, and a link button that opens nothing
 * but https addresses.
 */
import { expect, test, vi } from "vitest";
import { ItemId } from "#data";
import { ViewKeys } from "#framework";
import { nodeAt, startLobby } from "#test/lobby";
import { startOnline } from "#test/online";

test("the chest pays once a day, also for a double tap", async () => {
  const online = await startOnline();
  const popup = await online.open(ViewKeys.DayGiftView);
  const button = nodeAt(popup, "buttons/btnGet");
  // Not awaited, so the second tap follows at once; the single ticket shows that one claim was
  // paid.
  online.game.tap(button);
  await online.tap(button);
  expect([button.active, online.player.getItemAmount(ItemId.AdSkipTicket)]).toEqual([false, 1]);
  online.control.clock({ add: 86_400_000 });
  await online.run();
  expect(button.active).toBe(true);
});

test.each([
  ["https://example.com/game", ["https://example.com/game"]],
  ["javascript:alert(1)", []],
  ["", []],
])("the link %j opens %j", async (link, opened) => {
  // Has to come before the popup opens, as the view model reads the link once, when it is built.
  vi.stubEnv("VITE_DAY_GIFT_URL", link);
  const lobby = await startLobby();
  const button = nodeAt(await lobby.open(ViewKeys.DayGiftView), "buttons/btnGo");
  if (button.active) await lobby.tap(button);
  expect(lobby.game.urls).toEqual(opened);
  vi.unstubAllEnvs();
});
