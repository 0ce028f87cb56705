/*
 * Plays the skin screen through a simulated lobby and checks both what is displayed and what is
 * sent. `openSkins` starts the lobby, opens the popup and returns a `select` helper. The tests
 * then alternate between taps and messages from the server, because a saved or unlocked look
 * counts only once the server has confirmed it.
 */
import { expect, test, vi } from "vitest";
import { Button, type GameNode, Skeleton } from "#engine";
import { ViewKeys } from "#framework";
import { cellsAt, nodeAt, rowsAt, startLobby, textAt } from "#test/lobby";

const [OLD_SWORD, SWORD, HELMET, WINGS] = [501001, 501003, 502001, 507001];
const SUIT_PIECES = [501005, 502005, 503005, 505005, 506005];

const unlocked = (...ids: number[]) => ids.map((base_id) => ({ base_id, reward_status: 2 }));
const canSave = (popup: GameNode) => nodeAt(popup, "btnSave").ensureComponent(Button).interactable;
/**
 * Index of the selected cell, or -1 when none is marked.
 */
const marked = (popup: GameNode) => cellsAt(popup, "skinList").findIndex((cell) => nodeAt(cell, "selet").active);

async function openSkins(...data: Parameters<typeof startLobby>) {
  const lobby = await startLobby(...data);
  const popup = await lobby.open(ViewKeys.SkinView);
  // `splice(0)` also empties the log, so later checks on `sent` see just the requests made after
  // opening.
  expect(lobby.sent.splice(0).map(({ name }) => name)).toEqual(["equip_appearance_info", "equip_appearance_suit_info"]);
  return { lobby, popup, select: (index: number, list = "skinList") => lobby.tap(cellsAt(popup, list)[index]) };
}

test("any look is tried on, an unlocked one that is not worn can be saved, and the other positions stay", async () => {
  const { lobby, popup, select } = await openSkins({
    equipAppearanceList: unlocked(OLD_SWORD, SWORD),
    equipAppearanceWearIds: [OLD_SWORD, 599999, HELMET, WINGS],
  });
  const dress = vi.spyOn(popup.findComponent(Skeleton)!, "setAttachment");
  // The latest attachment put on the weapon slot since the spy was set, or undefined if there was
  // none.
  const weapon = () => dress.mock.calls.findLast(([slot]) => slot === "r-hand-1")?.[1];
  const state = () => [marked(popup), textAt(popup, "unlockTip"), canSave(popup), weapon()];

  // Cell 14 is a filler, so tapping it selects nothing and leaves the hero alone.
  await select(14);
  expect(state()).toEqual([-1, "", false, undefined]);
  // The worn sword can be selected, but there is nothing to save.
  await select(0);
  expect(state()).toEqual([0, "", false, "1-r-hand-1"]);
  // A locked look is still tried on; it shows how to unlock it and cannot be saved.
  await select(2);
  expect(state()).toEqual([2, "首次获得守望弯刃", false, "4-r-hand-1"]);
  await select(1);
  expect(state()).toEqual([1, "", true, "3-r-hand-1"]);

  await lobby.tap(popup, "btnSave");
  // The new sword replaces the old one, the id 599999 is dropped, and helmet and wings stay. The
  // new id goes to the end.
  expect(lobby.sent).toEqual([{ name: "equip_appearance_wear", body: { base_id: [HELMET, WINGS, SWORD] } }]);
  await lobby.receive("equip_appearance_wear_list_update", { wear_list: [HELMET, WINGS, SWORD] });
  expect([...state(), textAt(popup, "nameLabel")]).toEqual([-1, "", false, "3-r-hand-1", "守望阔剑"]);
  expect(nodeAt(cellsAt(popup, "skinList")[1], "icon/commonItem/isEquip").active).toBe(true);
});

test("a suit is unlocked by the server's word, replaces five positions, and adds to the totals", async () => {
  const { lobby, popup, select } = await openSkins({
    equipAppearanceList: unlocked(...SUIT_PIECES),
    equipAppearanceWearIds: [SWORD, WINGS],
  });
  // `toggle6` is the sixth toggle, index 5, which is the suit tab.
  await lobby.tap(popup, "tapNode/toggle6");
  await select(0, "suitList");
  // All five pieces are unlocked, yet the suit cannot be saved until the server lists it.
  expect([textAt(popup, "attrLabel"), canSave(popup)]).toEqual([
    "攻击力百分比: 5%  防御力百分比: 5%  生命百分比: 5%",
    false,
  ]);
  await lobby.tap(popup, "btnAttr");
  const totals = lobby.screen(ViewKeys.SkinAttrView);
  expect(nodeAt(totals, "noAttr").active).toBe(true);

  await lobby.receive("equip_appearance_suit_update", { add_list: [600001, 600003, 600099] });
  await lobby.open(ViewKeys.SkinAttrView);
  // The first suit gives 5%, as seen above, so the other 15% comes from the rest of the update.
  expect(rowsAt(totals, "ScrollView/view/content").map((row) => textAt(row))).toEqual([
    "攻击力百分比 +20%",
    "防御力百分比 +20%",
    "生命百分比 +20%",
  ]);
  await lobby.tap(totals, "btn_guanbi");
  await lobby.tap(popup, "btnSave");
  // The suit takes the sword's position and four others; the wings lie outside it and are kept.
  expect(lobby.sent).toEqual([{ name: "equip_appearance_wear", body: { base_id: [WINGS, ...SUIT_PIECES] } }]);
});

test("selecting a look claims its reward; clearing asks first, and only when something is worn", async () => {
  // Status 1 is a reward ready to claim, unlike the 2 set by `unlocked`.
  const { lobby, popup, select } = await openSkins({ equipAppearanceList: [{ base_id: SWORD, reward_status: 1 }] });
  await select(1);
  await lobby.tap(popup, "btnClear");
  expect(lobby.toasts).toEqual(["当前没有穿戴幻化"]);

  await lobby.receive("equip_appearance_wear_list_update", { wear_list: [SWORD] });
  // The first answer cancels and the second confirms, so a single clean request is expected from
  // two rounds.
  for (const answer of ["canelBtn", "sureBtn"]) {
    await lobby.tap(popup, "btnClear");
    await lobby.tap(lobby.screen(ViewKeys.CommonTipView), answer);
  }
  expect(lobby.sent.map(({ name }) => name)).toEqual(["equip_appearance_reward", "equip_appearance_clean"]);
});
