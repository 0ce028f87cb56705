import { afterEach, expect, test } from "vitest";
import { type GameNode, Label } from "#engine";
import { ViewKeys } from "#framework";
import { c2s_proto_id } from "#protocol";
import { endLobby, startLobby } from "../testLobby";
import { UpLvViewType } from "./UpLvModel";
import "../..";

afterEach(endLobby);

const rows = (popup: GameNode, list: string) =>
  popup
    .findByPath(`middle/${list}`)!
    .children.filter(({ active }) => active)
    .map((row) => row.findByPath("value")!.getComponent(Label)!.text);

test("the popup tells what the next step brings and asks for it; without adverts there is no larger one", async () => {
  const { game, views, sent, toasts } = await startLobby({ lv: 32, sacrifice_lv: 1 });
  const open = async (viewType: UpLvViewType) => {
    const opening = views.openUI(ViewKeys.UpLvView, { viewType });
    await game.run(0.5);
    return (await opening).node;
  };
  let popup = await open(UpLvViewType.UpLv);
  expect(popup.findByPath("lv")!.getComponent(Label)!.text).toBe("33级");
  expect(rows(popup, "attr1")).toEqual(["攻击力+5", "生命值+18"]);
  game.tap(popup.findByPath("middle/defualtBtn")!);
  game.tap(popup.findByPath("middle/ADBtn")!);
  expect(toasts).toEqual(["今日次数已用完"]);

  popup = await open(UpLvViewType.SacrificeUp);
  expect([popup.findByPath("upLvNode")!.active, popup.findByPath("sacrificeUpNode")!.active]).toEqual([false, true]);
  expect(rows(popup, "attr2")).toEqual(["攻击力+2", "生命值+8"]);
  game.tap(popup.findByPath("middle/defualtBtn")!);
  expect(sent).toEqual([c2s_proto_id.c2s_player_lv_up, c2s_proto_id.c2s_player_sacrifice_up]);
});
