/*
 * Opens the popup in both modes and sends it updates of the hero and of the runes; in each mode
 * one of the two must leave the list alone.
 */
import { expect, test } from "vitest";
import { ViewKeys } from "#framework";
import { startLobby } from "#test/lobby";
import { attr, attrLines } from "../testRunes";

test("it follows the runes and lists what they give, or follows the hero and lists all", async () => {
  const lobby = await startLobby();
  // Attribute 1 comes twice and the later 7 counts; 1250 is shown as 12.5%; 36 must not appear.
  const attrList = [attr(8, 1250), attr(1, 5), attr(36, 9), attr(1, 7)];
  const popup = await lobby.open(ViewKeys.RuneAttr, { attrList });
  const lines = () => attrLines(popup, "ScrollView/view/content");
  await lobby.receive("player_attr_update", { attr_list: [attr(1, 800)] });
  expect(lines()).toEqual(["攻击力+7", "暴击率+12.5%"]);
  await lobby.receive("rune_attr_list_update", { attr_list: [attr(1, 9)] });
  expect(lines()).toEqual(["攻击力+9"]);

  await lobby.open(ViewKeys.RuneAttr, { showAll: true });
  await lobby.receive("player_attr_update", { attr_list: [attr(1, 1_500_000)] });
  await lobby.receive("rune_attr_list_update", { attr_list: [attr(1, 3)] });
  // The hero's 1,500,000 stands as 150.00万 although the runes' 3 came later, and an attribute at
  // 0% is listed too.
  expect(lines()).toEqual(expect.arrayContaining(["攻击力+150.00万", "暴击率+0%"]));
});
