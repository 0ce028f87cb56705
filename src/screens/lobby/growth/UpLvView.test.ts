/*
 * Tests the upgrade popup from two sides. The lobby tests read its texts and the requests it
 * sends, for a level and for a sacrifice. The online test follows an advert through to the
 * server's answer and the new level in the header.
 */
import { expect, test } from "vitest";
import { ResourceId } from "#data";
import type { GameNode } from "#engine";
import { ViewKeys } from "#framework";
import { nodeAt, rowsAt, startLobby, textAt } from "#test/lobby";
import { startOnline } from "#test/online";
import { UpLvViewType } from "./UpLvModel";

const grants = (popup: GameNode, list: string) => rowsAt(popup, `middle/${list}`).map((row) => textAt(row, "value"));

test("the popup tells what the next step brings and asks for it; without adverts there is no larger one", async () => {
  const lobby = await startLobby({ lv: 32, sacrifice_lv: 1 });
  const popup = await lobby.open(ViewKeys.UpLvView, { viewType: UpLvViewType.UpLv });
  expect(textAt(popup, "lv")).toBe("33级");
  expect(grants(popup, "attr1")).toEqual(["攻击力+20", "生命值+72"]);
  await lobby.tap(popup, "middle/defualtBtn");
  await lobby.tap(popup, "middle/ADBtn");
  // The plain button raises no toast. The advert button stops at the count of adverts left, so it
  // gives the toast and plays nothing.
  expect([lobby.toasts, lobby.adverts.shown]).toEqual([["今日次数已用完"], []]);

  // A bare enum value is as good a param as an object. The popup node from before is read again,
  // now with its sacrifice half showing.
  await lobby.open(ViewKeys.UpLvView, UpLvViewType.SacrificeUp);
  expect([nodeAt(popup, "upLvNode").active, nodeAt(popup, "sacrificeUpNode").active]).toEqual([false, true]);
  expect(grants(popup, "attr2")).toEqual(["攻击力+10", "生命值+32"]);
  await lobby.tap(popup, "middle/defualtBtn");
  // The refused advert has left no request with type 2 here.
  expect(lobby.sent).toEqual([
    { name: "player_lv_up", body: { type: 1 } },
    { name: "player_sacrifice_up", body: { type: 1 } },
  ]);
});

test("an advert buys the larger step from the server, whose answer closes the popup", async () => {
  const online = await startOnline();
  online.control.give({ rewards: [[ResourceId.Experience, 80]] });
  await online.run();
  await online.tap(online.screen(ViewKeys.FightUIView), "BottomNode/upLvBtn");
  await online.tap(online.screen(ViewKeys.UpLvView), "middle/ADBtn");
  expect(online.adverts.shown).toEqual(["up_lv_reward"]);
  // Type 2 is UpgradeStep.Enhanced, sent only after the advert was watched.
  expect(online.control.requests()).toContainEqual(
    expect.objectContaining({ name: "player_lv_up", record: { type: 2 } }),
  );
  expect([textAt(online.screen(ViewKeys.MainUI), "TopNode/lv"), online.isOpen(ViewKeys.UpLvView)]).toEqual([
    "2",
    false,
  ]);
});
