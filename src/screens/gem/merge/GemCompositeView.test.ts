/*
 * Drives the merge page through a started lobby: taps go in, and the tests read back cell
 * descriptions, toasts and the messages sent. Every test opens the page through openMerge, whose
 * helpers close over that lobby and page. Positions in the bag shift as gems move into the slots,
 * so the order of the taps matters.
 */
import { expect, test } from "vitest";
import type { IPlayerPrefModel } from "#data";
import { ViewKeys } from "#framework";
import { cellsAt, nodeAt, rowsAt, startLobby, textAt } from "#test/lobby";
import { bagOf, describeCell, green, red, sockets, stacks } from "../testGems";

async function openMerge(data: Partial<IPlayerPrefModel>) {
  const lobby = await startLobby(data);
  const page = await lobby.open(ViewKeys.GemCompositeView);
  // Inactive cells are filtered out, so an empty slot is missing from the result and the array's
  // length is the number of filled slots.
  const slots = () =>
    ["pos1", "pos2", "pos3"]
      .map((slot) => nodeAt(page, `altar/${slot}/__selectedGemItem`))
      .filter(({ active }) => active)
      .map(describeCell);
  const inspect = async (cell: number) => {
    await lobby.tap(cellsAt(page, "bagList")[cell]);
    return lobby.screen(ViewKeys.GemDesView);
  };
  // A gem gets into a slot only by way of its detail popup: one tap opens it, the next presses its
  // compose button.
  const put = async (cell: number) => lobby.tap(await inspect(cell), "composeBtn");
  return { lobby, page, slots, inspect, put };
}

test("gems go from the bag into the slots and back, and only three equal ones are sent", async () => {
  const { lobby, page, slots, put } = await openMerge({
    gemList: stacks([red(3), 5], [green(3), 1], [red(5), 1]),
    gemInlayList: sockets(1, red(1), red(3)),
  });
  expect(bagOf(page)).toEqual(["3级红宝石 worn", "1级红宝石 worn", "5级红宝石 1", "3级绿宝石 1", "3级红宝石 5"]);
  // Cell 3 first holds the single green gem. Once that is in a slot it leaves the bag, and the red
  // stack of 5 moves to cell 3. Two more taps fill the slots and the fourth only toasts, which
  // leaves 5 - 2 = 3 red gems.
  for (const cell of [3, 3, 3, 3]) await put(cell);
  expect([slots(), bagOf(page).slice(3)]).toEqual([["3级绿宝石 1", "3级红宝石 1", "3级红宝石 1"], ["3级红宝石 3"]]);
  await lobby.tap(page, "compositeBtn");
  expect([lobby.toasts, lobby.sent]).toEqual([["合成槽已满", "不可以合成，请确保所有宝石等级和类型相同"], []]);

  // Emptying the first slot moves both red gems up and returns the green one to cell 3, so the red
  // stack is at cell 4 for the next put.
  await lobby.tap(page, "altar/pos1");
  expect([slots().length, bagOf(page)[3], nodeAt(page, "oneKeyPustBtn").active]).toEqual([2, "3级绿宝石 1", true]);
  await put(4);
  await lobby.tap(page, "compositeBtn");
  expect([lobby.sent, slots().length]).toEqual([[{ name: "compose_gem", body: { base_id: red(3) } }], 3]);
  // The slots were still full after the request; it is this update that empties them.
  await lobby.receive("gem_update", { update_list: stacks([red(3), 2]) });
  expect([slots(), bagOf(page).at(-1)]).toEqual([[], "3级红宝石 2"]);
});

test("one-key put counts free gems only, one-key merge inlaid ones too", async () => {
  // Two free gems and an inlaid one make three of a kind, enough for the one-key merge but not for
  // the one-key put.
  const { lobby, page, slots } = await openMerge({ gemList: stacks([red(1), 2]), gemInlayList: sockets(1, red(1)) });
  await lobby.tap(page, "oneKeyPustBtn");
  await lobby.tap(page, "btnOneKeyComposite");
  expect([lobby.toasts, lobby.sent]).toEqual([
    ["没有满足合成条件的宝石"],
    [{ name: "one_click_compose_gem", body: {} }],
  ]);
  await lobby.receive("gem_update", { add_list: stacks([green(1), 4]) });
  await lobby.tap(page, "oneKeyPustBtn");
  expect(slots()).toEqual(Array(3).fill("1级绿宝石 1"));
});

test("an inlaid gem can only be taken off, and a double tap asks once", async () => {
  // The first socket is empty and the second holds the gem, hence index 2 in the expected message.
  const { lobby, inspect } = await openMerge({ gemInlayList: sockets(2, 0, red(3)) });
  const popup = await inspect(0);
  const [attribute] = rowsAt(popup, "attrList");
  expect([textAt(popup, "nameLabel"), textAt(attribute, "attrValue")]).toEqual(["3级红宝石", "+3.6%"]);
  expect(["composeBtn", "equipBtn", "unEquipBtn"].map((name) => nodeAt(popup, name).active)).toEqual([
    false,
    false,
    true,
  ]);
  // This tap is followed by only a short run, so the second one lands on the button soon after the
  // first.
  lobby.game.tap(nodeAt(popup, "unEquipBtn"));
  await lobby.run(0.05);
  await lobby.tap(popup, "unEquipBtn");
  expect(lobby.sent).toEqual([{ name: "take_off_gem", body: { pos_type: 2, index: 2 } }]);
});
