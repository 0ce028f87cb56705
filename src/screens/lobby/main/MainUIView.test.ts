/*
 * Tests the main screen as the host of its tabs and as a header bound to the player. The cases
 * cover header updates, how the fight page gets into contentRoot, and the two reasons a tap on a
 * tab can fail: no player yet, or a closed feature.
 */
import { expect, test } from "vitest";
import { PlayerPrefService } from "#data";
import { Box, type GameNode, Toggle } from "#engine";
import { Context, ViewKeys } from "#framework";
import { type Lobby, resources, startLobby, textAt } from "#test/lobby";

const bar = "BottomNode/ToggleGroup";
/**
 * Fails if no tab is checked, as the bar is expected to have one at all times.
 */
const checkedTab = (root: GameNode) =>
  root.findByPath(bar)!.children.find((tab) => tab.getComponent(Toggle)?.checked)!.name;

const openMain = (lobby: Lobby) => lobby.open(ViewKeys.MainUI);

test("the header follows the player, and the fight tab is his first page", async () => {
  const lobby = await startLobby({ resourceList: resources({ 2: 3280 }) });
  const main = await openMain(lobby);
  const header = () => ["nickName", "lv", "fightPower", "diamonds/res2"].map((path) => textAt(main, `TopNode/${path}`));
  // 万 is ten thousand, so 150.00万 stands for 1,500,000. The 3280 diamonds are below that unit and
  // stay plain.
  expect(header()).toEqual(["阿烬", "1", "150.00万", "3280"]);
  lobby.player.updateLv(32);
  lobby.player.updateResourceList(resources({ 3: 7 }));
  // The new resource list has only id 3 and no diamonds, so the header keeps 3280.
  expect(header()).toEqual(["阿烬", "32", "150.00万", "3280"]);
  expect(main.findByPath("contentRoot/FightUIView")?.shown).toBe(true);
});

test("a fight tab that was opened on its own moves into the main screen and fits it", async () => {
  const { views, game } = await startLobby();
  // Both openings start before any frame runs, so the fight page is asked for on its own while the
  // main screen is still opening.
  const opening = [ViewKeys.MainUI, ViewKeys.FightUIView].map((key) => views.openUI(key));
  await game.run(0.5);
  const [main, page] = (await Promise.all(opening)).map(({ node }) => node);
  expect(page!.parent).toBe(main!.findByPath("contentRoot"));
  expect([page!.y, page!.ensureComponent(Box).height]).toEqual([0, page!.parent!.ensureComponent(Box).height]);
});

test("a main screen that takes the place of another at once keeps its page", async () => {
  const lobby = await startLobby();
  await openMain(lobby);
  // No time runs between closing and opening again.
  lobby.views.closeUI(ViewKeys.MainUI);
  const main = await openMain(lobby);
  expect(main.findByPath("contentRoot/FightUIView")?.shown).toBe(true);
});

test("nothing can be tapped until the player's data has come", async () => {
  const lobby = await startLobby();
  // This service has no player model yet, so isAwaitingPlayer stays true and the cover takes the
  // tap below.
  Context.getContainer().register(new PlayerPrefService());
  const main = await openMain(lobby);
  await lobby.tap(main, `${bar}/btnHero`);
  expect(checkedTab(main)).toBe("btnFight");
  await lobby.receive("player_info", { name: "阿烬", base_hero_id: 1001 });
  await lobby.tap(main, `${bar}/btnHero`);
  expect(checkedTab(main)).toBe("btnHero");
});

test("the tab of a closed feature says why, and leaves the page open", async () => {
  const lobby = await startLobby();
  const main = await openMain(lobby);
  await lobby.tap(main, `${bar}/btnShop`);
  // The one child is the fight page: the refused tab added none.
  expect([checkedTab(main), main.findByPath("contentRoot")!.children.length]).toEqual(["btnFight", 1]);
  expect(lobby.toasts).toEqual(["打败第三关精英后开启"]);
});
