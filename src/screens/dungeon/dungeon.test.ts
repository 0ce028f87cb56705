/*
 * Tests the dungeon screens, from reading rewards up to whole battles. The reward cases call the
 * parser directly; the two lobby tests feed in updates and look at texts, toasts and sent
 * messages; the last two work against a server that the test controls. Steps within a test build
 * on each other, so their order matters.
 */
import { expect, test } from "vitest";
import { MonsterIdComponent } from "#battle/world";
import { DungeonType } from "#data";
import { type GameNode, Sprite } from "#engine";
import { ViewKeys } from "#framework";
import { c2s_proto_id } from "#protocol";
import type { Player } from "#server/state";
import { startBattles } from "#test/battles";
import { cellsAt, nodeAt, rowsAt, startLobby, textAt } from "#test/lobby";
import { ACCOUNT, startOnline } from "#test/online";
import { parseDungeonRewards } from "./detail/parseDungeonRewards";

/**
 * One attempt is left, so a single update is enough to use the dungeon up.
 */
const TREASURE = { type: 1, base_id: 5, times: 2, total_times: 3 };
const ABYSS = { type: 2, base_id: 1050, times: 0, total_times: 5 };
const cards = (list: GameNode) => rowsAt(list, "list/view/content");

// The second case expects 2 before 7 because JavaScript lists integer-like keys in ascending
// order. The third keeps an amount of 0, drops the id 0, counts a missing amount as 1 and skips
// entries that are not objects.
test.each([
  [
    [{ 400001: 1 }, { 2: 1000 }],
    [
      [400001, 1],
      [2, 1000],
    ],
  ],
  [
    { 7: 2, 2: 1000 },
    [
      [2, 1000],
      [7, 2],
    ],
  ],
  [
    [[7, 0], [0, 5], [3], null, 4, "5"],
    [
      [7, 0],
      [3, 1],
    ],
  ],
  [
    [{ base_id: 2, num: 9 }, { baseId: 3 }],
    [
      [2, 9],
      [3, 1],
    ],
  ],
])("the reward %j is read", (reward, pairs) => {
  expect(parseDungeonRewards(reward).map(({ id, amount }) => [id, amount])).toEqual(pairs);
});

test("the cards are ordered and padded, and the detail follows the player's progress", async () => {
  // The list is given out of order and holds a type without a name. Types 1 and 2 must come first,
  // then type 3, and one placeholder fills the fourth slot.
  const lobby = await startLobby({ dungeonList: [{ type: 3 }, ABYSS, TREASURE] });
  const list = await lobby.open(ViewKeys.DungeonListView);
  // A placeholder has its `bg` node switched off, so its text is read from `noOpen`.
  const names = cards(list).map((card) => textAt(card, nodeAt(card, "bg").active ? "bg" : "noOpen"));
  expect(names).toEqual(["秘宝之地", "深渊地牢", "未知副本", "敬请期待"]);

  await lobby.tap(cards(list)[0]);
  const detail = lobby.screen(ViewKeys.DungeonDesView);
  const shown = () => [textAt(detail, "dungeonClass"), textAt(detail, "btnFight/times")];
  expect([shown(), rowsAt(detail, "rewardList").length]).toEqual([["第5层", "(1/3)"], 2]);
  // The update raises the level and uses the last attempt. Both buttons must then end in a toast,
  // with nothing sent and no advert shown.
  await lobby.receive("dungeon_update", { update: { ...TREASURE, base_id: 6, times: 3 } });
  await lobby.tap(detail, "btnFight");
  await lobby.tap(detail, "btnAd");
  expect([shown(), lobby.sent, lobby.adverts.shown]).toEqual([["第6层", "(0/3)"], [], []]);
  expect(lobby.toasts).toEqual(["今日次数已用完", "今日次数已用完"]);

  // Type 9 is not in the player's list. A fallback level alone is not enough to show anything, so
  // the title stays empty and the fight button hidden.
  await lobby.open(ViewKeys.DungeonDesView, { dungeonType: 9, fallbackBaseId: 5 });
  expect([textAt(detail, "title"), nodeAt(detail, "btnFight").active]).toEqual(["", false]);
});

test("the abyss opens at the highest layer reached, and keeps the player's pick until that changes", async () => {
  const lobby = await startLobby({ dungeonList: [ABYSS] });
  const abyss = await lobby.open(ViewKeys.Dungeon2ListView);
  const layers = () => cellsAt(abyss, "ScrollView");
  const layer = (number: number) => layers().find((cell) => textAt(cell, "levelName") === `第${number}层`)!;
  const selected = () =>
    layers()
      .filter((cell) => cell.findComponent(Sprite)!.frame?.name === "layer_selected")
      .map((cell) => textAt(cell, "levelName"));
  expect(selected()).toEqual(["第50层"]);

  // Layer 51 lies above the reached 50, so this tap only brings the toast. The next one picks
  // layer 48.
  await lobby.tap(layer(51));
  await lobby.tap(layer(48));
  // The attempts change but the reached layer does not, so the pick of layer 48 must survive the
  // refresh.
  await lobby.receive("dungeon_update", { update: { ...ABYSS, times: 1 } });
  expect([selected(), lobby.toasts, textAt(abyss, "btnFight/times")]).toEqual([
    ["第48层"],
    ["该层尚未解锁"],
    "今日次数：4/5",
  ]);
  await lobby.tap(abyss, "btnFight");
  expect(lobby.sent).toEqual([{ name: "dungeon_enter", body: { type: 2, base_id: 1048 } }]);

  // Now the reached layer rises from 1050 to 1051, which replaces the pick with the new highest
  // layer.
  await lobby.receive("dungeon_update", { update: { ...ABYSS, base_id: 1051 } });
  expect(selected()).toEqual(["第51层"]);
});

test("no second entry is sent while one is unanswered, and a double tap plays one advert", async () => {
  const online = await startOnline();
  const detail = await online.open(ViewKeys.DungeonDesView, { dungeonType: DungeonType.TYPE1 });
  const cmd = c2s_proto_id.c2s_dungeon_enter;
  // Gives the number of entry requests for its own tap, as the expected 1 and then 0 below show.
  const entriesAfterTap = async () => {
    await online.tap(detail, "btnFight");
    await online.run(1);
    return online.control.requests().filter((request) => request.cmd === cmd).length;
  };
  // With no answer the first entry stays pending, so the second tap must send nothing.
  online.control.mute({ cmd });
  expect([await entriesAfterTap(), await entriesAfterTap()]).toEqual([1, 0]);
  // Lets the 10-second entry timeout run out. Otherwise the next tap would still be held back by
  // the unanswered entry.
  await online.run(10, 0.25);
  // An error answer ends the pending entry at once, so this time both taps send a request.
  online.control.error({ cmd, code: 1705, times: 2 });
  expect([await entriesAfterTap(), await entriesAfterTap()]).toEqual([1, 1]);

  await online.tap(detail, "btnAd");
  await online.tap(detail, "btnAd");
  // The double tap shows one advert and raises the total only once, to 4 with none used.
  expect([online.adverts.shown, textAt(detail, "btnFight/times")]).toEqual([["dungeon_ad_total_times"], "(4/4)"]);
});

// Two whole battles are played, hence a limit of 60 seconds instead of vitest's much shorter
// default.
test("a lost run is resumed at its survivors, and its win opens the next level on the screen it came from", async () => {
  const battles = await startBattles();
  const { online } = battles;
  const detail = () => online.screen(ViewKeys.DungeonDesView);
  const enter = async () => {
    await online.tap(detail(), "btnFight");
    await battles.untilEntered();
  };
  await online.tap(cards(await online.open(ViewKeys.DungeonListView))[0]);
  await enter();
  // Makes sure that the first battle is lost, which leaves survivors behind for the second one.
  battles.weaken(battles.hero);
  expect((await battles.fight()).win).toBe(false);
  await battles.leave();
  await online.run();
  const { survivors } = online.control.player({ account: ACCOUNT }) as Player;
  expect(survivors.length).toBeGreaterThan(0);
  // The lost run has used one of three attempts and left the level at 1.
  expect([textAt(detail(), "dungeonClass"), textAt(detail(), "btnFight/times")]).toEqual(["第1层", "(2/3)"]);

  // Strengthens the player on the server so that the second battle is won.
  online.control.set({ values: { lv: 1500 } });
  await enter();
  // Enemies may appear only some time after the battle is entered, and the check below needs the
  // first of them.
  await online.until(() => battles.enemies.length > 0);
  // The first enemy must belong to the wave of the first survivor, which shows that the run was
  // resumed.
  expect(battles.enemies[0].getComponent(MonsterIdComponent)).toMatchObject({
    waveId: survivors[0].wave,
    serverMonsterId: 1,
  });
  const { win, rewards } = await battles.fight();
  expect([win, rewards?.some(({ base_id }) => base_id === 400001)]).toEqual([true, true]);
  await battles.leave();
  await online.run();
  expect([textAt(detail(), "dungeonClass"), online.isOpen(ViewKeys.DungeonListView)]).toEqual(["第2层", true]);
}, 60_000);
