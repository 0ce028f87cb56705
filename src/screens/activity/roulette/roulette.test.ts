/*
 * Checks the wheel from the outside, by the pointer's angle, the lit slot and the popup with the
 * rewards. The first test buys real draws from the simulated server; the second feeds hand-made
 * records, so that it can choose the slots and let records overlap a running spin.
 */
import { expect, test } from "vitest";
import { ItemId } from "#data";
import { ViewKeys } from "#framework";
import { cellsAt, nodeAt, rowsAt, startLobby, textAt } from "#test/lobby";
import { startOnline } from "#test/online";

/**
 * The amount equals the index, so the number in the popup tells which slot was drawn.
 */
const slot = (index: number) => ({ index, reward_list: [{ base_id: 2, num: index }] });
const WHEEL = [1, 2, 3, 4, 5, 6, 7, 8].map(slot);

test("the pointer rests on the prize that was granted, and ten draws need ten tickets", async () => {
  const online = await startOnline();
  // Enough for the five single draws below, but not for one draw of ten.
  online.control.give({ rewards: [[ItemId.RouletteTicket, 5]] });
  const popup = await online.open(ViewKeys.LuckyRouletteView);
  await online.tap(popup, "tenDrawBtn");
  expect(online.toasts).toEqual(["抽奖券不足"]);

  for (let draw = 0; draw < 5; draw++) {
    await online.tap(popup, "oneDrawBtn");
    expect(online.isOpen(ViewKeys.GemShopDrawResultView)).toBe(false);
    // Spin 1.8 s, three fades of 0.16 s and a hold of 0.12 s make 2.4 s, just under this wait.
    await online.run(2.5);
    const [lit, ...others] = rowsAt(popup, "wheel/rewardContent").filter((item) => item.child("seletBg")!.active);
    // The pointer piles up full turns, so only the remainder of 360 counts. The empty list means
    // that no second slot is lit.
    expect([Math.abs((nodeAt(popup, "wheel/point").angle - lit.angle) % 360), others]).toEqual([0, []]);
    const result = online.screen(ViewKeys.GemShopDrawResultView);
    expect(`x ${textAt(cellsAt(result, "bagList")[0], "commonItem/lb")}`).toBe(textAt(lit, "numLb"));
    await online.tap(result, "MediumBtn");
  }
  expect(textAt(popup, "tickets/num")).toBe("x 0");
});

test("a newer draw takes the spin over, an info record does not, and closing ends it", async () => {
  const lobby = await startLobby();
  const popup = await lobby.open(ViewKeys.LuckyRouletteView);
  const pointer = nodeAt(popup, "wheel/point");
  await lobby.receive("lucky_roulette_info", { list: WHEEL, times: 80 });
  pointer.angle = -10;
  await lobby.receive("lucky_roulette_draw", { list: [slot(3), slot(5)] });
  await lobby.run(1.4);
  // With eight slots, slot 3 stands at -90. From -10 the pointer makes five turns, -1800, and 80
  // degrees more, which gives -1890.
  expect([pointer.angle, textAt(popup, "tipLabel")]).toEqual([-1890, "80次内必中豪华大奖"]);
  await lobby.receive("lucky_roulette_info", { list: WHEEL, times: 0 });
  await lobby.run();
  const result = () => lobby.screen(ViewKeys.GemShopDrawResultView);
  const amounts = () => cellsAt(result(), "bagList").map((cell) => textAt(cell, "commonItem/lb"));
  // Sorted, so the order of the cells does not matter.
  expect(amounts().sort()).toEqual(["3", "5"]);
  await lobby.tap(result(), "MediumBtn");

  await lobby.receive("lucky_roulette_draw", { list: [slot(2)] });
  // Stops the first spin together with its end callback, so the popup later holds 7 alone.
  await lobby.receive("lucky_roulette_draw", { list: [slot(7)] });
  await lobby.run(1.7);
  expect(lobby.isOpen(ViewKeys.GemShopDrawResultView)).toBe(false);
  await lobby.run();
  expect(amounts()).toEqual(["7"]);
  await lobby.tap(result(), "MediumBtn");

  await lobby.receive("lucky_roulette_draw", { list: [slot(2)] });
  await lobby.tap(popup, "btn_guanbi");
  // Longer than a whole spin, so a popup from the closed view would have shown by now.
  await lobby.run(3);
  expect(lobby.isOpen(ViewKeys.GemShopDrawResultView)).toBe(false);
});
