/*
 * Checks the strengthening page as a player sees it in a lobby, and then how
 * resolveStrengthenState reads prices, without a page. Both tests give the player 10 of one item,
 * so that a cost can be met or missed.
 */
import { expect, test } from "vitest";
import { ItemId } from "#data";
import { ViewKeys } from "#framework";
import { startLobby, textAt } from "#test/lobby";
import { resolveStrengthenState } from "./strengthenState";

const itemList = [{ base_id: ItemId.RuneEssence, num: 10 }];

test.each([
  [1, "1%->2%", "100%", "<color=#FF4040>10</color><color=#FFFFFF>/16</color>", "材料不足"],
  [0, "0%", "已满级", "已满级", "已满级"],
  [100, "100%", "已满级", "已满级", "已满级"],
  [140, "100%", "已满级", "已满级", "已满级"],
])(
  "the lowest open slot is picked; at level %i it shows %s and sends nothing",
  async (lv, boost, rate, cost, toast) => {
    // Slot 2 is listed first and open; slot 1 has no unlock and counts as locked, so the pick
    // falls on 2.
    const lobby = await startLobby({ itemList, runeSlotList: [{ slot_id: 2, unlock: 1, lv }, { slot_id: 1 }] });
    const page = await lobby.open(ViewKeys.RuneStrengthen);
    const texts = ["page/board/lv", "page/below/upTip", "page/below/rate", "page/below/costNode/costValue"].map(
      (path) => textAt(page, path),
    );
    expect(texts).toEqual([`Lv.${lv}`, `孔位基础属性增幅：${boost}`, `成功率：${rate}`, cost]);
    await lobby.tap(page, "page/below/btnStrengthen");
    expect([lobby.toasts, lobby.sent]).toEqual([[toast], []]);
  },
);

test("a price is a pair, a list of pairs, or the mark of the highest level", async () => {
  await startLobby({ itemList });
  const costs = (deduct_reward: unknown) => {
    const state = resolveStrengthenState([{ lv: 1, rate: 5, cli_prob: 0, deduct_reward }], 1);
    return state.isMaxLevel ? "max" : state.costRows.map(({ have, cost }) => `${have}/${cost}`).join();
  };
  // In the list of pairs, id 0 and count 0 are dropped, which leaves 10/4 and 0/2. "none" is
  // neither -1 nor an array and gives no rows, while Number turns [-1] into -1.
  const prices = [
    [110009, 4],
    [
      [110009, 4],
      [0, 1],
      [7, 0],
      [7, 2],
    ],
    "none",
    -1,
    "-1",
    [-1],
  ];
  expect(prices.map(costs)).toEqual(["10/4", "10/4,0/2", "", "max", "max", "max"]);
});
