/*
 * Drives the wing screen through taps and checks its texts, toasts and requests. The first two
 * tests start a lobby with given data and look at what would be sent; the last one plays against
 * the online setup, where raises take effect, and follows a wing into its second stage and on to
 * the screen of looks.
 */
import { expect, test, vi } from "vitest";
import { ItemId } from "#data";
import { Button, Label, Skeleton } from "#engine";
import { ViewKeys } from "#framework";
import { cellsAt, nodeAt, rowsAt, startLobby, textAt } from "#test/lobby";
import { startOnline } from "#test/online";

// Each case gives the owned wings, then the texts for now, next and the button, then the toasts
// after one tap. The highest level has its own toast, since it has no price that could be unmet.
test.each([
  ["not owned", [], ["1阶0级", "1阶1级", "升级"], ["材料不足"]],
  ["before a new stage", [{ type: 1, lv: 10 }], ["1阶10级", "2阶11级", "进阶"], ["材料不足"]],
  ["at its highest level", [{ type: 1, lv: 70 }], ["7阶70级", "已满级", "已满级"], ["已满级"]],
])("a wing %s says so, and is not raised without materials", async (_case, wingList, texts, toasts) => {
  const lobby = await startLobby({ wingList });
  const popup = await lobby.open(ViewKeys.WingView);
  expect(["current/currLv", "next/nextLv", "btnUp"].map((path) => textAt(popup, path))).toEqual(texts);
  await lobby.tap(popup, "btnUp");
  expect([lobby.toasts, lobby.sent]).toEqual([toasts, []]);
});

test("the wing that was shown at the tap is raised, though the tab changes at once", async () => {
  const lobby = await startLobby({
    itemList: [{ base_id: ItemId.WingFeather, num: 37 }],
    wingList: [{ type: 2, lv: 7 }],
  });
  const popup = await lobby.open(ViewKeys.WingView);
  // Not awaited, so the tab changes while the raise is still waiting for its page data. The
  // request must still name type 1.
  lobby.game.tap(nodeAt(popup, "btnUp"));
  await lobby.tap(popup, "tab/toggle2");
  expect(lobby.sent).toEqual([{ name: "wing_lv_up", body: { type: 1 } }]);
  // The page itself has moved to the second wing, where 37 of 100 is too little and the held
  // amount is red.
  expect(textAt(popup, "costRichTxt")).toContain("<color=#FF4040>37</color><color=#FFFFFF>/100</color>");
  expect(rowsAt(popup, "next/nextAttrInfoContent").map((row) => textAt(row, "attrValue"))).toEqual(["+8%", "+8%"]);
});

test("a wing is raised into its next stage, whose look is then worn", async () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const online = await startOnline();
  online.control.give({
    rewards: [
      [ItemId.WingFeather, 880],
      [ItemId.DevilStone, 2],
    ],
  });
  const popup = await online.open(ViewKeys.WingView);
  const dress = vi.spyOn(popup.findComponent(Skeleton)!, "setAttachment");
  const label = nodeAt(popup, "btnUp").findComponent(Label)!;
  // A copy, so that a later change to the label's own colour object cannot alter the expected
  // value.
  const plainColor = { ...label.color };
  await online.tap(popup, "tab/toggle2");
  // Ten raises lead to level 10, where the button takes the advance colour; the eleventh enters
  // stage 2 and must bring the plain colour back.
  for (let step = 0; step < 11; step++) await online.tap(popup, "btnUp");
  expect([textAt(popup, "current/currLv"), label.color]).toEqual(["2阶11级", plainColor]);
  expect(dress).toHaveBeenCalledWith("l-wing", "wing-b-01");

  await online.tap(popup, "frame/btnSkin");
  const looks = online.screen(ViewKeys.WingSkinView);
  // At stage 2 the first two looks are unlocked and the other five still show their lock.
  expect(cellsAt(looks, "skinList").map((cell) => nodeAt(cell, "lock").active)).toEqual([
    false,
    false,
    true,
    true,
    true,
    true,
    true,
  ]);
  await online.tap(cellsAt(looks, "skinList")[1]);
  await online.tap(looks, "btnSave");
  expect([online.player.playerModel!.equipAppearanceWearIds, online.toasts]).toEqual([[508002], ["穿戴成功"]]);
  // The selected look is now the worn one, so there is nothing left to save.
  expect(nodeAt(looks, "btnSave").ensureComponent(Button).interactable).toBe(false);
});
