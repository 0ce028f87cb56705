/*
 * Drives the rune bag through a simulated lobby: the tests tap nodes, feed in server messages, and
 * check the marks on the slots, the toasts and the requests sent. They cover the order and filters
 * of the list, the choice of the active slot, the two steps of wearing, and recovery from a failed
 * table read.
 */
import { expect, test, vi } from "vitest";
import { TableReaderService } from "#data";
import type { GameNode } from "#engine";
import { ViewKeys } from "#framework";
import { numberToLong } from "#protocol";
import { cellsAt, nodeAt, rowsAt, startLobby, textAt } from "#test/lobby";
import { COMPLETE, rune, slots } from "../testRunes";

const ring = (bag: GameNode) => rowsAt(bag, "board/slotNode");
/**
 * Gives positions counted from 1, so that they can be compared with slot ids.
 */
const marked = (bag: GameNode, mark: string) =>
  ring(bag).flatMap((slot, at) => (nodeAt(slot, mark).active ? at + 1 : []));
const levels = (bag: GameNode) => cellsAt(bag, "bagList").map((cell) => textAt(cell, "icon/commonItem/lb"));
const request = (slot_id: number, id: number, action_type: number) => ({
  name: "rune_wear_or_take_off",
  body: { slot_id, rune_id: numberToLong(id), action_type },
});

test("the list holds the unworn runes, complete and better ones first, and the filters narrow it", async () => {
  const runeList = [rune(1, { lv: 1 }), rune(2, { lv: 2 }), rune(3, { lv: 3, base_id: COMPLETE }), rune(4, { lv: 4 })];
  const lobby = await startLobby({ runeList: [...runeList, rune(5, { lv: 0, quality: 2 })], runeSlotList: slots(4) });
  const bag = await lobby.open(ViewKeys.RuneBag);
  // Rune 4 sits in slot 1 and is therefore missing. Rune 3 leads as the complete one, and rune 5
  // follows at level 0 because quality outranks level.
  expect(levels(bag)).toEqual(["Lv.3", "Lv.0", "Lv.2", "Lv.1"]);
  await lobby.tap(bag, "toolbar/tab/toggle2");
  expect(levels(bag)).toEqual(["Lv.0", "Lv.2", "Lv.1"]);
  await lobby.tap(bag, "toolbar/tab/toggle3");
  expect(levels(bag)).toEqual(["Lv.3"]);
});

test("the active slot is the first free one, and stays on a filled one only while all are filled", async () => {
  // Rune 9 is not in the list: its slot counts as filled, but shows the hint.
  const lobby = await startLobby({ runeList: [rune(1), rune(2)], runeSlotList: slots(9, 0, 0, null) });
  const bag = await lobby.open(ViewKeys.RuneBag);
  // Slot 1 holds rune 9 and so is not free, which makes slot 2 the active one.
  expect([marked(bag, "selected"), marked(bag, "add"), marked(bag, "lock")]).toEqual([[2], [1, 2, 3], [4]]);
  // The steps build on each other. Slot 2 gets filled, so 3 takes over; then nothing is free and 3
  // stays although filled; then 1 becomes free and takes over.
  for (const [runeIds, active] of [
    [[9, 1, 0], 3],
    [[9, 1, 2], 3],
    [[0, 1, 2], 1],
  ] as const) {
    await lobby.receive("rune_slot_update", { slot_list: slots(...runeIds) });
    expect(marked(bag, "selected")).toEqual([active]);
  }
});

test("a chosen rune waits through refreshes and locked slots, then goes into the tapped slot, also a filled one", async () => {
  const lobby = await startLobby({ runeList: [rune(1), rune(2)], runeSlotList: slots(2, 0, null) });
  const bag = await lobby.open(ViewKeys.RuneBag);
  await lobby.tap(cellsAt(bag, "bagList")[0]);
  await lobby.tap(lobby.screen(ViewKeys.RuneDes), "btnEquip");
  await lobby.receive("rune_bond_update", {});
  await lobby.tap(ring(bag)[2]);
  // The third slot is locked: its unlock text appears, nothing is sent, and both open slots keep
  // the mark of a waiting rune.
  expect([lobby.toasts, marked(bag, "selet"), lobby.sent]).toEqual([["通过第60关"], [1, 2], []]);
  await lobby.tap(ring(bag)[0]);
  // The splice empties the record, so the last check sees only what the take-off sends.
  expect([lobby.sent.splice(0), marked(bag, "selet")]).toEqual([[request(1, 1, 1)], []]);

  await lobby.tap(ring(bag)[0]);
  const takeOff = nodeAt(lobby.screen(ViewKeys.RuneDes), "btnUnEquip");
  // Two taps in quick succession must lead to a single take-off request.
  lobby.game.tap(takeOff);
  await lobby.run(0.05);
  await lobby.tap(takeOff);
  // Still rune 2: no slot update has come from the server, so the wear request has not changed the
  // slot.
  expect(lobby.sent).toEqual([request(1, 2, 2)]);
});

test("a table that failed to load is read again at the next refresh", async () => {
  const lobby = await startLobby({ runeList: [rune(1)], runeSlotList: slots(0) });
  // Only the first read fails. The refresh waits for its tables together, so this one failure
  // leaves the slot list empty.
  vi.spyOn(TableReaderService.prototype, "readById").mockRejectedValueOnce(new Error("offline"));
  const bag = await lobby.open(ViewKeys.RuneBag);
  expect(ring(bag)).toHaveLength(0);
  await lobby.receive("rune_bond_update", {});
  expect(ring(bag)).toHaveLength(1);
});
