/*
 * Tests the bag, the details of a piece and the hero's tabs through what a player sees and taps.
 * Most tests open a lobby with given player data and check the texts, toasts and requests; two
 * play in an online game, where wearing and decomposing really change the player. Cells are read
 * as short strings of level and arrow, and since piece uses its id as the level, each string tells
 * which piece is drawn.
 */
import { expect, test, vi } from "vitest";
import { FuncOpenId, type IPlayerPrefModel } from "#data";
import { type GameNode, Label, Skeleton } from "#engine";
import { ViewKeys } from "#framework";
import { TapTapShareService } from "#platform";
import { numberToLong, type t_equip } from "#protocol";
import { cellsAt, nodeAt, rowsAt, startLobby, textAt } from "#test/lobby";
import { startOnline } from "#test/online";

const [SWORD, HELMET, RING] = [210001, 220001, 240001];

/** Its id is also its level, by which a test knows its cell. */
const piece = (id: number, base_id: number, fight: number, more: t_equip = {}): t_equip => ({
  id: numberToLong(id),
  base_id,
  fight,
  lv: id,
  quality: 1,
  ...more,
});

/**
 * Each pair is a position and the id of the piece worn there.
 */
const wearing = (...slots: [pos: number, id: number][]) => slots.map(([pos, id]) => ({ pos, id: numberToLong(id) }));

/** Such as "Lv.3+" for a stronger piece; "" for an empty cell. */
function describeCell(cell: GameNode): string {
  if (!nodeAt(cell, "icon").active) return "";
  const arrow = nodeAt(cell, "up").active ? "+" : nodeAt(cell, "down").active ? "-" : "";
  return textAt(cell, "icon/commonItem/lb") + arrow;
}

const cellsOf = (bag: GameNode) => cellsAt(bag, "mid/bagList");
/**
 * Leaves out the empty cells that fill up the grid, and keeps the order of the rest.
 */
const listed = (bag: GameNode) => cellsOf(bag).map(describeCell).filter(Boolean);

async function openBag(data: Partial<IPlayerPrefModel> = {}) {
  const lobby = await startLobby(data);
  return { lobby, bag: await lobby.open(ViewKeys.BagView) };
}

test("spare pieces are compared with the worn one, and the stronger ones come first", async () => {
  const { bag } = await openBag({
    equipList: [
      piece(1, SWORD, 50),
      piece(2, SWORD, 40),
      piece(3, SWORD, 50),
      piece(4, RING, 1),
      piece(5, SWORD, 60),
      piece(6, HELMET, 0),
    ],
    // The helmet is missing from the bag.
    equip_list: wearing([1, 1], [2, 99]),
    attr_list: [{ id: 1, val: numberToLong(2_500_000) }],
  });
  // Piece 1 is worn and so not listed. Against its 50, piece 5 with 60 is stronger, piece 3 is
  // equal and piece 2 with 40 is weaker. The ring and the helmet have no rival, because id 99 is
  // not in equipList: a power of 1 then counts as stronger, and 0 gets no arrow.
  expect(listed(bag)).toEqual(["Lv.5+", "Lv.4+", "Lv.3", "Lv.2-", "Lv.6"]);
  expect(["pos1", "pos2"].map((slot) => describeCell(nodeAt(bag, `stage/${slot}`)))).toEqual(["Lv.1", ""]);
  // Six pieces less the worn one make 5. The attack of 2,500,000 is shown in units of ten
  // thousand, and the health, which attr_list lacks, as 0.
  expect(["mid/heading/bagNum", "btnAttr/attack/attr1", "btnAttr/life/attr3"].map((path) => textAt(bag, path))).toEqual(
    ["5", "250.00万", "0"],
  );
});

test("an empty bag fills its visible rows with cells that do nothing, and has nothing to decompose", async () => {
  const { lobby, bag } = await openBag();
  expect(cellsOf(bag)).toHaveLength(6 * 6);
  await lobby.tap(cellsOf(bag)[0]);
  await lobby.tap(bag, "stage/pos1");
  await lobby.tap(bag, "mid/btnBreak");
  await lobby.tap(bag, "btnSkin");
  expect([lobby.isOpen(ViewKeys.EquipDesView), lobby.isOpen(ViewKeys.SkinView), lobby.sent]).toEqual([
    false,
    false,
    [],
  ]);
  // The first toast answers btnBreak, which sends no request while the list is empty; the second
  // answers btnSkin.
  expect(lobby.toasts).toEqual(["没有装备可分解", "功能未开启"]);
});

test("only the native app offers to share", async () => {
  const { lobby, bag } = await openBag();
  expect(nodeAt(bag, "stage/btnTapTapShare").active).toBe(false);
  // Mocked on the prototype, so a service that already exists answers true as well.
  vi.spyOn(TapTapShareService.prototype, "isTapTapPlatform").mockReturnValue(true);
  await lobby.receive("welfare_info", { list: [] });
  await lobby.tap(bag, "stage/btnTapTapShare");
  expect(lobby.views.getUI(ViewKeys.ShareTipView)?.param).toMatchObject({ welfareId: 3 });
});

// Each case gives the tapped piece, the button text of each page and the action sent. Null stands
// for a page without a button, and a missing key for a page that is not there. Pieces 1 and 2 are
// both swords, so only the second case shows two pages.
test.each([
  ["the worn piece is taken off", 1, { page1: "卸下" }, 2],
  ["a rival replaces it", 2, { page1: null, page2: "替换" }, 1],
  ["a piece for an empty position is put on", 3, { page2: "装备" }, 1],
])("details: %s", async (_case, id, buttons, action_type) => {
  const equipList = [piece(1, SWORD, 50), piece(2, SWORD, 60), piece(3, RING, 5)];
  const lobby = await startLobby({ equipList, equip_list: wearing([1, 1]) });
  // The ids count from 1 in the order of the list, hence the index id - 1.
  const itemData = { base_id: equipList[id - 1].base_id!, id: numberToLong(id) };
  const pages = rowsAt(await lobby.open(ViewKeys.EquipDesView, { itemData }), "Node");
  const buttonOf = (page: GameNode) => (nodeAt(page, "buttom/btn").active ? textAt(page, "buttom/btn") : null);
  expect(Object.fromEntries(pages.map((page) => [page.name, buttonOf(page)]))).toEqual(buttons);

  // The last page has the button in all three cases: page1 when it is alone, otherwise page2.
  await lobby.tap(pages.at(-1)!, "buttom/btn");
  expect(lobby.sent).toEqual([{ name: "wear_or_take_off_equip", body: { id: itemData.id, action_type } }]);
  expect(lobby.isOpen(ViewKeys.EquipDesView)).toBe(false);
});

test("details shown anew keep nothing of the piece before", async () => {
  const affix = (quality: number) => ({ id: 8, val: 1250, quality });
  const base_attr_list = [1, 999].map((id) => ({ id, val: numberToLong(596) }));
  const lobby = await startLobby({
    equipList: [
      piece(1, SWORD, 50, { base_attr_list, rand_attr_list: [affix(3), affix(3)] }),
      piece(2, RING, 5, { rand_attr_list: [affix(0)] }),
    ],
  });
  const open = (id: number, base_id: number) =>
    lobby.open(ViewKeys.EquipDesView, { itemData: { base_id, id: numberToLong(id) } });
  // The same node is read after each later opening, so anything left over from the sword would
  // show up.
  const page = nodeAt(await open(1, SWORD), "Node/page2");
  const lines = (path: string) =>
    rowsAt(page, path).map((row) => `${textAt(row, "attrName")} ${textAt(row, "attrValue")}`);
  const affixColor = () => rowsAt(page, "middle/ScrollView/view/content")[0].findComponent(Label)!.color;
  // An attribute without a name of its own is labelled with its id.
  expect(lines("middle/attrContent")).toEqual(["攻击力 +596", "属性999 +596"]);
  expect(affixColor()).toMatchObject({ r: 90, g: 160, b: 255 });

  await open(2, RING);
  // The ring has no base attributes and one affix, so the sword's two lines and its second affix
  // must be gone. The value 1250 reads as 12.5%.
  expect([lines("middle/attrContent"), lines("middle/ScrollView/view/content")]).toEqual([[], ["暴击率 +12.5%"]]);
  expect(affixColor()).not.toMatchObject({ r: 90 });

  // A piece that is gone can't be worn.
  await open(3, RING);
  // Id 3 is not in equipList, so the tap must send nothing.
  await lobby.tap(page, "buttom/btn");
  expect([textAt(page, "top/score/power"), lobby.sent]).toEqual(["0", []]);
});

test("a stronger piece is put on and changes the hero; decomposing spares the next stronger one", async () => {
  const online = await startOnline();
  const helmet = (lv: number) => [HELMET, 1, 1, lv] as const;
  online.control.give({ rewards: [helmet(20), helmet(10)] });
  await online.openTab("btnHero");
  const bag = online.screen(ViewKeys.BagView);
  const power = () => Number(textAt(bag, "stage/power/fightPower"));
  // Watched before the tap, to catch the change of clothes that wearing brings.
  const dress = vi.spyOn(nodeAt(bag, "stage/role").ensureComponent(Skeleton), "setAttachment");
  const before = power();

  await online.tap(cellsOf(bag)[0]);
  await online.tap(online.screen(ViewKeys.EquipDesView), "Node/page2/buttom/btn");
  // The stronger helmet was in the first cell and is now worn; the one of level 10 is weaker than
  // it and gets the down arrow.
  expect([describeCell(nodeAt(bag, "stage/pos2")), listed(bag)]).toEqual(["Lv.20", ["Lv.10-"]]);
  expect(power()).toBeGreaterThan(before);
  expect(dress).toHaveBeenCalledWith("maozi", "4-maozi");

  online.control.give({ rewards: [helmet(30)] });
  await online.run();
  await online.tap(bag, "mid/btnBreak");
  await online.tap(online.screen(ViewKeys.GemShopDrawResultView), "MediumBtn");
  // Level 10 is decomposed and level 30 spared. The reward popup answers the tap, so there is no
  // toast.
  expect([listed(bag), online.toasts]).toEqual([["Lv.30+"], []]);
  await online.tap(bag, "mid/btnBreak");
  // The list is not empty this time, but its only piece is spared again, so no popup opens and the
  // toast answers.
  expect([listed(bag), online.toasts]).toEqual([["Lv.30+"], ["没有装备可分解"]]);
});

test("the hero's tabs open with their features, and leave no page behind", async () => {
  const online = await startOnline();
  await online.openTab("btnHero");
  const role = online.screen(ViewKeys.RoleUIView);
  const pages = () => rowsAt(role, "contentRoot").map(({ name }) => name);
  await online.tap(role, "ToggleContainer/toggleItem");
  // The tab is still locked, so the tap brings a toast and the bag stays.
  expect([pages(), online.toasts]).toEqual([["BagView"], ["打败第六关精英后开启"]]);

  online.control.set({ values: { features: [FuncOpenId.Relics] } });
  await online.run();
  // The taps follow each other without running the game in between, so pages may still be loading
  // when the next tap comes. Only the page of the last tap may remain.
  for (const tab of ["toggleItem", "toggleEquip", "toggleItem"])
    online.game.tap(nodeAt(role, `ToggleContainer/${tab}`));
  await online.run();
  expect(pages()).toEqual(["RelicsView"]);

  // The hero screen is left right after this tap, and the bag it asked for must not appear
  // afterwards.
  online.game.tap(nodeAt(role, "ToggleContainer/toggleEquip"));
  await online.openTab("btnFight");
  expect([ViewKeys.BagView, ViewKeys.RelicsView].map((key) => online.isOpen(key))).toEqual([false, false]);
});
