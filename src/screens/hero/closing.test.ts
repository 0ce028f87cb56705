/*
 * Opens and at once closes each listed hero screen, then lets the pending work finish. A load that
 * resumes after the close must neither recreate a view nor log an error.
 */
import { expect, test, vi } from "vitest";
import { scenes } from "#engine";
import { EventTrigger, GameEvent, type UIKey, ViewBase, ViewKeys } from "#framework";
import { startLobby } from "#test/lobby";

test.each([
  "RoleUIView",
  "BagView",
  "EquipDesView",
  "RelicsView",
  "SkinView",
  "SkinAttrView",
  "WingView",
  "WingSkinView",
  "TalentView",
  "SkillDesView",
  "TalentEquipView",
] as const)("%s, closed while its tables and pictures load, leaves nothing behind", async (name) => {
  const lobby = await startLobby({ equipList: [{ base_id: 210001 }], talentSkillList: [100801] });
  const errors = vi.spyOn(console, "error");
  const key: UIKey = ViewKeys[name];
  // One parameter object serves all the screens: some need `itemData`, others `skillId`.
  lobby.views.openUI(key, { itemData: { base_id: 210001 }, skillId: 100801 });
  lobby.views.closeUI(key);
  await lobby.run();
  // Listeners that outlived their view would run on these events and could show up as a logged
  // error.
  EventTrigger.dispatch(GameEvent.PlayerEquipAppearanceWearUpdate);
  EventTrigger.dispatch(GameEvent.PlayerResourceUpdate);
  await lobby.run();
  expect(scenes.root!.findComponents(ViewBase)).toEqual([]);
  expect(errors).not.toHaveBeenCalled();
});
