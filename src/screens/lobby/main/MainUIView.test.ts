import { afterEach, expect, test, vi } from "vitest";
import { FuncOpenId } from "#data";
import { assets, Box, type GameNode, Label, Toggle } from "#engine";
import { type UIKey, ViewKeys } from "#framework";
import { endLobby, type Lobby, resources, startLobby } from "../testLobby";
import "../..";

afterEach(endLobby);

const bar = "BottomNode/ToggleGroup";
const textAt = (root: GameNode, path: string) => root.findByPath(path)!.getComponent(Label)!.text;
const checkedTab = (root: GameNode) =>
  root.findByPath(bar)!.children.find((tab) => tab.getComponent(Toggle)?.checked)!.name;

async function openMain(lobby: Lobby): Promise<GameNode> {
  const opening = lobby.views.openUI(ViewKeys.MainUI);
  await lobby.game.run(0.5);
  return (await opening).node;
}

test("the header follows the player, and the fight tab is his first page", async () => {
  const lobby = await startLobby({ resourceList: resources({ 2: 3280 }) });
  const main = await openMain(lobby);
  const header = () => ["nickName", "lv", "fightPower", "diamonds/res2"].map((path) => textAt(main, `TopNode/${path}`));
  expect(header()).toEqual(["阿烬", "1", "150.00万", "3280"]);
  lobby.player.updateLv(32);
  lobby.player.updateResourceList(resources({ 3: 7 }));
  expect(header()).toEqual(["阿烬", "32", "150.00万", "3280"]);
  expect(main.findByPath("contentRoot/FightUIView")?.shown).toBe(true);
});

test("a fight tab that was opened on its own moves into the main screen and fits it", async () => {
  const { views, game } = await startLobby();
  const opening = [ViewKeys.MainUI, ViewKeys.FightUIView].map((key) => views.openUI(key));
  await game.run(0.5);
  const [main, page] = (await Promise.all(opening)).map(({ node }) => node);
  expect(page!.parent).toBe(main!.findByPath("contentRoot"));
  expect([page!.y, page!.ensureComponent(Box).height]).toEqual([0, page!.parent!.ensureComponent(Box).height]);
});

test("a main screen that takes the place of another at once keeps its page", async () => {
  const lobby = await startLobby();
  await openMain(lobby);
  lobby.views.closeUI(ViewKeys.MainUI);
  const main = await openMain(lobby);
  expect(main.findByPath("contentRoot/FightUIView")?.shown).toBe(true);
});

test("a closed feature or one that is still to come leaves the player where he is", async () => {
  const lobby = await startLobby();
  const main = await openMain(lobby);
  for (const tab of ["btnShop", "btnHero"]) {
    lobby.game.tap(main.findByPath(`${bar}/${tab}`)!);
    await lobby.game.run(0.1);
    expect([checkedTab(main), main.findByPath("contentRoot")!.children.length]).toEqual(["btnFight", 1]);
  }
  expect(lobby.toasts).toEqual(["打败第三关精英后开启", "敬请期待"]);
});

test("of quick taps on several tabs the last one wins, also when it is that of the first", async () => {
  const lobby = await startLobby({ funcOpenList: [FuncOpenId.Gem] });
  const main = await openMain(lobby);
  vi.spyOn(assets.bundle("ui")!, "has").mockReturnValue(true);
  // Screens that take a moment to open, one after the other.
  const open = new Set<UIKey>([ViewKeys.FightUIView]);
  let queue = Promise.resolve();
  const later = (change: () => unknown) => {
    queue = queue.then(() => new Promise((done) => setImmediate(() => done(void change()))));
    return queue;
  };
  vi.spyOn(lobby.views, "closeUI").mockImplementation((key) => later(() => open.delete(key)));
  vi.spyOn(lobby.views, "openUIInParent").mockImplementation((key) => later(() => open.add(key)) as never);
  for (const tabs of [["btnHero", "btnGem"], ["btnHero", "btnGem", "btnHero"], ["btnFight"]]) {
    for (const tab of tabs) {
      lobby.game.tap(main.findByPath(`${bar}/${tab}`)!);
      await Promise.resolve();
    }
    for (let i = 0; i < 60; i++) await new Promise(setImmediate);
    const pages = { btnHero: ViewKeys.RoleUIView, btnGem: ViewKeys.GemUIView, btnFight: ViewKeys.FightUIView };
    expect([...open]).toEqual([pages[tabs.at(-1) as keyof typeof pages]]);
    expect(checkedTab(main)).toBe(tabs.at(-1));
  }
});
