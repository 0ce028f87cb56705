/*
 * Opens the rune popup in a lobby and reads its node tree. One test feeds it crafted attribute
 * lists and compares the rows of the three sections. The other varies the parameter and compares
 * which buttons are active.
 */
import { expect, test } from "vitest";
import { type GameNode, Label } from "#engine";
import { ViewKeys } from "#framework";
import type { t_rune } from "#protocol";
import { nodeAt, startLobby } from "#test/lobby";
import { createRuneItemData } from "../shared/RuneItemData";
import { attr, attrLines, rune, slots } from "../testRunes";
import type { RuneDesParam } from "./RuneDesModel";

const SECTIONS = ["baseNode/baseAttrNode", "randNode/randAttrNode", "exNode/exAttrNode"].map(
  (path) => `ScrollView/view/content/${path}`,
);
/**
 * Without a table row the rune has no name and is neither fragment nor complete. It counts as worn
 * when a slot lists its id, 1.
 */
const dataOf = (values: t_rune, worn = false) => createRuneItemData(rune(1, values), undefined, slots(worn ? 1 : 0));
const shown = (popup: GameNode, ...names: string[]) => names.filter((name) => nodeAt(popup, name).active);

test("opened twice at once it shows the second rune alone, each special entry at its highest level", async () => {
  const lobby = await startLobby();
  const data = dataOf({
    base_attr_list: [attr(1, 300), attr(999, 5)],
    // Entry 1008 raises attribute 8; there is no entry 9.
    rare_attr_list: [
      { id: 1008, val: 1250 },
      { id: 9, val: 50 },
    ],
    special_attr_list: [
      { id: 36, val: 3, quality: 1 },
      { id: 37, val: 0 },
      { id: 36, val: 2500, quality: 2 },
      { id: 36, val: 2500, quality: 3 },
    ],
    compose_material_list: [{ base_id: 0 }, { base_id: 700001 }],
  });
  // Not awaited, so its refresh overlaps the next one. Its three base rows outnumber the two
  // expected below, so leftovers would show.
  lobby.views.openUI(ViewKeys.RuneDes, { data: dataOf({ base_attr_list: [attr(2, 1), attr(3, 1), attr(5, 1)] }) });
  const popup = await lobby.open(ViewKeys.RuneDes, { data });
  // Attribute 999 has no table row and is named by its id. Entry 37 with the value 0 gives no row.
  expect(SECTIONS.map((path) => attrLines(popup, path))).toEqual([
    ["攻击力+300", "999+5"],
    ["暴击率+12.5%", "暴击伤害+0.5%"],
    ["造成的伤害提高20.99%"],
  ]);
  // The two entries at 2500 tie, and the colour is that of quality 2, the earlier one.
  expect(nodeAt(popup, SECTIONS[2]).children[1].findComponent(Label)!.color).toEqual({ r: 92, g: 214, b: 92, a: 255 });
  // The material with base id 0 is skipped, so 700001 moves up into the first place.
  expect(shown(popup, "cost1", "cost2")).toEqual(["cost1"]);
});

const callback = () => {};

// With both callbacks passed, being worn decides which button shows. In the fourth case slotId 0
// hides the take-off button even though the rune is worn.
test.each<[RuneDesParam, string[]]>([
  [{ data: dataOf({}), onWear: callback, onTakeOff: callback }, ["btnEquip"]],
  [{ data: dataOf({}), source: "compose", onSelect: callback }, ["btnPush"]],
  [{ data: dataOf({}, true), onWear: callback, onTakeOff: callback }, ["btnUnEquip"]],
  [{ data: dataOf({}, true), slotId: 0, onTakeOff: callback }, []],
  [{ data: dataOf({}) }, []],
  [{ onSelect: callback }, []],
])("parameter %# shows the buttons that its callbacks allow", async (param, buttons) => {
  const popup = await (await startLobby()).open(ViewKeys.RuneDes, param);
  expect(shown(popup, "btnEquip", "btnPush", "btnUnEquip")).toEqual(buttons);
});
