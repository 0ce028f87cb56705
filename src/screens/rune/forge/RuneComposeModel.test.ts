/*
 * Takes the forge model through picking, merging, sending and the loss of a fragment, against a
 * lobby that records toasts and requests.
 */
import { expect, test } from "vitest";
import { numberToLong } from "#protocol";
import { startLobby } from "#test/lobby";
import { COMPLETE, rune, slots } from "../testRunes";
import { RuneComposeModel } from "./RuneComposeModel";

test("two unworn fragments fit in; their rare entries merge; a pick that is gone leaves its place", async () => {
  const rare = (val: number, quality: number) => ({ rare_attr_list: [{ id: 1008, val, quality }] });
  // Rune 4 is worn and rune 5 is complete, so neither is offered.
  const runeList = [rune(1), rune(2, rare(100, 2)), rune(3, rare(50, 3)), rune(4), rune(5, { base_id: COMPLETE })];
  const lobby = await startLobby({ runeList, runeSlotList: slots(4) });
  const model = new RuneComposeModel();
  await Promise.all([model.refreshRuneList(), lobby.run()]);
  const [third, second, first] = model.fragmentList;
  expect(model.fragmentList.map(({ id }) => id)).toEqual([3, 2, 1]);

  model.selectRune(second);
  model.composeSelectedRunes();
  // The second is already picked, the third fills the last place, and the first finds the forge
  // full.
  expect([second, third, first].map((data) => model.selectRune(data))).toEqual([false, true, false]);
  expect(lobby.toasts).toEqual(["请选择两个符文碎片", "合成槽已满"]);
  // 100 + 50 = 150 reads as 1.5%; the mean quality of 2 and 3 is 2.5, rounded down to 2.
  expect(model.rareAttrRows).toEqual([
    { attrId: 8, name: "暴击率", valueText: "+1.5%", color: { r: 92, g: 214, b: 92, a: 255 } },
  ]);
  model.composeSelectedRunes();
  expect(lobby.sent).toEqual([
    { name: "rune_compose", body: { rune_id_1: numberToLong(2), rune_id_2: numberToLong(3) } },
  ]);

  await lobby.receive("rune_update", { del_ids: [numberToLong(2)] });
  await model.refreshRuneList();
  expect(model.selectedRunes).toEqual([third]);
});
