/*
 * Checks the inlay overview, the page of one part and the announcement popup in a lobby where the
 * test sets the player's data and reads the requests sent. Changes from the server are played in
 * as messages, and the open screens must follow them without being opened again.
 */
import { expect, test } from "vitest";
import type { GameNode } from "#engine";
import { RedDot, ViewKeys } from "#framework";
import { numberToLong } from "#protocol";
import { cellsAt, nodeAt, rowsAt, startLobby, textAt } from "#test/lobby";
import { bagOf, green, red, sockets, stacks } from "../testGems";

const socketsOf = (root: GameNode) => rowsAt(root, "posInfo");

test("the overview tells each part's level and effect, or when it opens", async () => {
  const lobby = await startLobby({
    gemInlayList: [
      ...sockets(1, red(3), red(2)),
      { pos_type: 1, index: 3, base_id: red(1), unlock: 0 },
      ...sockets(2, red(4)),
    ],
  });
  const parts = rowsAt(await lobby.open(ViewKeys.GemInlayListView), "ScrollView/view/content");
  const lines = parts.map((part) => textAt(part, nodeAt(part, "lock").active ? "lock/Label" : "attrInfo"));
  // Part 1 counts the gem in its locked third socket too: 3 + 2 + 1 = 6, which reaches the effect
  // at 5. Part 2 has only 4, so no effect follows its level. Part 3 has no open socket and shows
  // its cover.
  expect(lines.slice(0, 3)).toEqual(["宝石等级：Lv6，攻击力+5%", "宝石等级：Lv4", "通关40关后解锁"]);
  // The third socket's gem counts above but isn't shown, because the socket is locked.
  expect(socketsOf(parts[0]).map((socket) => nodeAt(socket, "icon").active)).toEqual([true, true, false, false, false]);
  // Part 6, socket 5: 10 * 5 + 5 = 55 above the first inlay type.
  expect(socketsOf(parts[5])[4].findComponent(RedDot)!.types).toEqual([4265]);

  // Under the cover even an advert socket is closed.
  await lobby.tap(socketsOf(parts[2])[3]);
  await lobby.tap(socketsOf(parts[0])[2]);
  expect(lobby.toasts).toEqual(["通关40关后解锁", "孔位未解锁"]);
  // An advert without its reward is shown but sends no request, so the two adverts below lead to a
  // single request.
  lobby.adverts.rewarded = false;
  await lobby.tap(socketsOf(parts[0])[3]);
  lobby.adverts.rewarded = true;
  // A double tap costs one advert.
  for (let tap = 0; tap < 2; tap++) await lobby.tap(socketsOf(parts[0])[4]);
  expect(lobby.adverts.shown).toEqual(Array(2).fill("gem_inlay_list_unlock_slot"));
  expect(lobby.sent).toEqual([{ name: "ad_unlock_gem_inlay_pos", body: { pos_type: 1, index: 5 } }]);
});

test("a part opens its page only while a piece is worn there", async () => {
  const id = numberToLong(7);
  // The part names piece 7, but no such piece is in the equipment list yet, so it counts as
  // wearing none.
  const lobby = await startLobby({ equip_list: [{ pos: 1, id }], gemInlayList: sockets(1, 0) });
  const [weapon] = rowsAt(await lobby.open(ViewKeys.GemInlayListView), "ScrollView/view/content");
  await lobby.tap(weapon, "equipInfo");
  expect(lobby.isOpen(ViewKeys.GemInlayView)).toBe(false);
  await lobby.receive("equip_update", { add_list: [{ id, base_id: 210001 }] });
  await lobby.tap(weapon, "equipInfo");
  expect(nodeAt(lobby.screen(ViewKeys.GemInlayView), "equipInfo/commonItem").shown).toBe(true);
});

test("a gem from the bag goes into the first open, empty socket; without one its popup stays", async () => {
  const locked = { pos_type: 2, index: 1, base_id: 0, unlock: 0 };
  // The records run backwards and socket 1 is locked. Socket 2 is filled, so the first open, empty
  // one is 3, found by index and not by the order of the list.
  const gemInlayList = [...sockets(2, 0, red(1), 0, 0).slice(1).reverse(), locked];
  const lobby = await startLobby({ gemList: stacks([red(2), 1]), gemInlayList });
  const page = await lobby.open(ViewKeys.GemInlayView, { posType: 2 });
  const inlay = async () => {
    await lobby.tap(cellsAt(page, "bagList")[0]);
    await lobby.tap(lobby.screen(ViewKeys.GemDesView), "equipBtn");
  };
  await inlay();
  // Now only socket 1 is open, and it holds a gem, so the second try sends nothing and leaves the
  // popup open without a toast.
  await lobby.receive("gem_inlay_list_update", { inlay_list: sockets(2, red(1)) });
  await inlay();
  expect(lobby.sent).toEqual([{ name: "inlay_gem", body: { pos_type: 2, index: 3, base_id: red(2) } }]);
  expect([lobby.isOpen(ViewKeys.GemDesView), lobby.toasts]).toEqual([true, []]);
});

test("the one-key buttons refuse when there is nothing to move", async () => {
  // The only gem sits in a locked socket, which doesn't count as one that can be taken off.
  const lobby = await startLobby({ gemInlayList: [{ pos_type: 1, index: 1, base_id: red(1), unlock: 0 }] });
  const page = await lobby.open(ViewKeys.GemInlayView);
  await lobby.tap(page, "oneKeyCompositeBtn");
  await lobby.tap(page, "oneKeyUnEquipBtn");
  expect([lobby.toasts, lobby.sent]).toEqual([["没有可镶嵌的宝石", "当前装备没有可卸下的宝石"], []]);
});

test("effects are announced once when they are reached, never when a part is shown", async () => {
  const other = sockets(2, red(12));
  const lobby = await startLobby({ gemInlayList: [...sockets(1, red(4)), ...other] });
  const page = await lobby.open(ViewKeys.GemInlayView, { pos_type: 1 });
  const announced = async () => {
    if (!lobby.isOpen(ViewKeys.GemAttrActView)) return [];
    const popup = lobby.screen(ViewKeys.GemAttrActView);
    const lines = rowsAt(popup, "content").map((row) => textAt(row));
    await lobby.tap(popup, "compositeBtn");
    return lines;
  };
  // The message carries the whole list, so part 2 has to be repeated to keep its gem.
  const inlay = (...gems: number[]) =>
    lobby.receive("gem_inlay_list_update", { inlay_list: [...sockets(1, ...gems), ...other] });

  // From level 4 to 12 + 1 = 13 passes the thresholds 5 and 12 at once, so both are announced.
  await inlay(red(12), red(1));
  expect(await announced()).toEqual(["Lv5：攻击力+5%", "Lv12：攻击力+10%"]);
  const effects = rowsAt(page, "ScrollView/view/content");
  expect(effects.map((row) => nodeAt(row, "isAct").active)).toEqual([true, true, false, false, false]);
  expect([textAt(page, "currLv"), textAt(effects[0], "value")]).toEqual(["武器宝石总等级：13", "LV5：攻击力+5%"]);
  // 14 reaches nothing new, and the drop to 5 only loses the effect at 12.
  await inlay(red(12), red(2));
  await inlay(red(5));
  expect(await announced()).toEqual([]);

  // As after a lost connection: the whole list at once.
  await lobby.receive("gem_info", { list: stacks([green(2), 2]), inlay_list: [...sockets(1, red(12)), ...other] });
  // The effect at 12 was lost in between, so reaching it again is announced again.
  expect([await announced(), bagOf(page)]).toEqual([["Lv12：攻击力+10%"], ["2级绿宝石 2"]]);
  // Part 2 has held level 12 from the start; changing to it must not look like an advance.
  await lobby.open(ViewKeys.GemInlayView, { pos_type: 2 });
  expect(await announced()).toEqual([]);
});
