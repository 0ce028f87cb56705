/*
 * Plays advert buttons in a test game whose server can be told to delay, refuse, stay silent or
 * drop the connection. The tests check that a reward or ticket still under way costs the player
 * nothing more, and that the way is free again afterwards. `unlock` acts as the button: it asks
 * `watchAdvert` and sends the request on true.
 */
import { expect, test } from "vitest";
import { ItemId } from "#data";
import { ViewKeys } from "#framework";
import { NetUtil } from "#net";
import { c2s_proto_id } from "#protocol";
import { type OnlineGame, rowsAt, startOnline } from "#test/online";
import { watchAdvert } from "./watchAdvert";

const cmd = c2s_proto_id.c2s_ad_unlock_gem_inlay_pos;

/** What an advert button does; true when the reward was asked for. */
async function unlock(index: number): Promise<boolean> {
  // The same fields identify the reward for the guard and form the request, so index 4 and index 5
  // count as different rewards.
  const socket = { pos_type: 1, index };
  const isEarned = await watchAdvert("socket", cmd, socket);
  if (isEarned) NetUtil.send(cmd, socket);
  return isEarned;
}

async function start(): Promise<OnlineGame> {
  const online = await startOnline();
  online.control.set({ values: { stage: 10 } });
  await online.run();
  return online;
}

// Each row gives the event that frees the reward, the seconds until then and the way to bring it
// about.
test.each<[string, number, (online: OnlineGame) => void]>([
  ["its answer", 3, ({ control }) => control.delay({ cmd, ms: 3000 })],
  [
    "its refusal",
    3,
    ({ control }) => {
      // The delay holds the refusal back too, so it arrives after 3 seconds and not at once.
      control.delay({ cmd, ms: 3000 });
      control.error({ cmd, code: 1705 });
    },
  ],
  ["its time-out", 10, ({ control }) => control.mute({ cmd })],
])("a reward takes no second advert until %s, while another reward does", async (_, heldSec, trouble) => {
  const online = await start();
  trouble(online);
  await unlock(4);
  // Stops half a second short of the release: 2.5 of 3 seconds, or 9.5 of 10. The later run of one
  // second passes it.
  await online.run(heldSec - 0.5, 0.25);
  // Array elements are evaluated in order, so the second `unlock(4)` has finished before the
  // adverts and toasts are read.
  expect([await unlock(4), online.adverts.shown.length, online.toasts]).toEqual([false, 1, ["请求过于频繁"]]);
  expect(await unlock(5)).toBe(true);
  await online.run(1);
  expect(await unlock(4)).toBe(true);
});

test("a socket whose answer is late takes no second advert on a screen that is opened anew", async () => {
  const online = await start();
  // Six seconds outlast both visits, so the second tap meets a request that is still open.
  online.control.delay({ cmd, ms: 6000 });
  for (let visit = 0; visit < 2; visit++) {
    const [weapon] = rowsAt(await online.open(ViewKeys.GemInlayListView), "ScrollView/view/content");
    await online.tap(rowsAt(weapon, "posInfo")[3]);
    void online.views.closeUI(ViewKeys.GemInlayListView);
    await online.run(1);
  }
  expect([online.adverts.shown.length, online.toasts]).toEqual([1, ["请求过于频繁"]]);
});

test.each<[string, (online: OnlineGame) => unknown]>([
  ["is late", (online) => online.run(2)],
  ["dies with the socket", ({ control }) => control.drop()],
])("a ticket whose answer %s is the only one taken, and still pays", async (_, trouble) => {
  const online = await start();
  online.control.give({ rewards: [[ItemId.AdSkipTicket, 3]] });
  online.control.delay({ cmd: c2s_proto_id.c2s_use_item, ms: 7000 });
  await online.run();
  // Not awaited, because it stays pending until the tip view is answered by the tap below.
  const first = unlock(4);
  await online.run();
  await online.tap(online.screen(ViewKeys.AdJumpTipView).findByName("useBtn")!);
  await online.run(5, 0.25);
  expect([await first, await unlock(4)]).toEqual([false, false]);
  // Five seconds have been run since the tap, so two more bring the late answer to its 7 seconds.
  await trouble(online);
  await online.run(5, 0.25);
  // One ticket of three is gone and no advert was shown: the late ticket pays for this call.
  expect([await unlock(4), online.player.getSkipTicketCount(), online.adverts.shown]).toEqual([true, 2, []]);

  // That ticket is now used up, so another reward has to ask the player again.
  void unlock(5);
  await online.run();
  expect(online.isOpen(ViewKeys.AdJumpTipView)).toBe(true);
});
