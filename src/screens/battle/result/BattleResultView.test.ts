/*
 * Checks the result screen from what it shows to how it is left. The first tests open it in a
 * lobby with handmade parameters and compare texts, figures and the reward order. The later ones
 * follow the exit: the transition, the screens that are opened again, the automatic loop, the
 * stage the lobby then knows, and a reload that cuts in halfway.
 */
import { expect, test, vi } from "vitest";
import type { BattleResultParam } from "#battle/driver";
import { dungeonReturnViews } from "#battle/driver/BattleContext";
import { DungeonType } from "#data";
import { Context, EventTrigger, GameEvent, UIKey, ViewKeys } from "#framework";
import { Relogin } from "#net";
import { startBattles } from "#test/battles";
import { cellsAt, nodeAt, startLobby, textAt } from "#test/lobby";
import { openScreens } from "#test/monkey/sight";
import { startOnline } from "#test/online";
import { standIn } from "#test/standIn";
import { AutoBattleService } from "../auto/AutoBattleService";
import { sortRewardsForBattleResult } from "./sortRewardsForBattleResult";

// An empty parameter counts as a loss in stage 1. With hideClass the label is switched off, for
// which the third column holds false.
test.each<[BattleResultParam, string, string | false, number]>([
  [{ win: true, currClass: 700 }, "战斗胜利", "第700关", -279],
  [{}, "胜利在望", "第1关", -462],
  [{ win: true, currClass: 987, battleConfigTable: "base_dungeon" }, "战斗胜利", "副本987", -279],
  [{ win: false, hideClass: true }, "胜利在望", false, -462],
])("%j is shown", async (param, verdict, name, buttonY) => {
  const lobby = await startLobby();
  const popup = await lobby.open(ViewKeys.BattleResultView, param);
  expect(textAt(popup, "resultLabel")).toBe(verdict);
  expect(nodeAt(popup, "classLabel").active && textAt(popup, "classLabel")).toBe(name);
  expect(nodeAt(popup, "btnSure").y).toBe(buttonY);
  const shown = ["img_juese1", "img_juese2", "img_bianqiangdi"].map((path) => nodeAt(popup, path).active);
  expect(shown).toEqual(param.win ? [true, false, false] : [false, true, true]);
});

test("rewards are listed by kind, runes and equipment the best first, and malformed ones not at all", async () => {
  const lobby = await startLobby();
  // The expected order. Quality goes before position and position before lv: 230001 leads the
  // equipment by quality 3, while 220001 with lv 99 stays behind 210001 with lv 5.
  const sorted = [
    { base_id: 3, num: 7 },
    { base_id: 2, num: 8, quality: 9 },
    { base_id: 300001, num: 9 },
    { base_id: 110003, num: 10 },
    { base_id: 700001, num: 1, quality: 2, lv: 1 },
    { base_id: 700001, num: 1, quality: 1, lv: 3 },
    { base_id: 700001, num: 1, quality: 1, lv: 2 },
    { base_id: 230001, num: 1, quality: 3, lv: 4 },
    { base_id: 210001, num: 1, quality: 1, lv: 6 },
    { base_id: 210001, num: 1, quality: 1, lv: 5 },
    { base_id: 220001, num: 1, quality: 1, lv: 99 },
    { base_id: 299999, num: 1, quality: 1, lv: 100 },
  ];
  // Scrambled, except that 0 still precedes 1 and 2 precedes 3: resources and other goods keep the
  // order in which they are given.
  const given = [11, 10, 9, 2, 6, 0, 8, 5, 3, 7, 1, 4].map((at) => sorted[at]);
  expect(await sortRewardsForBattleResult(given)).toEqual(sorted);

  // The three in the middle have a zero number, no base_id and a number that is NaN, so setResult
  // drops them and two cells remain.
  const rewards = [sorted[8], { base_id: 2, num: 0 }, { num: 5 }, { base_id: 2, num: Number.NaN }, sorted[0]];
  const popup = await lobby.open(ViewKeys.BattleResultView, { rewards });
  expect(cellsAt(popup, "scrollView").map((cell) => textAt(cell, "commonItem/lb"))).toEqual(["7", "Lv.6"]);
});

// The last key decides: the loop goes on once if it is the main screen, also when the list is
// empty and the default steps in. In the third row the main screen is opened too, but not last.
test.each([
  ["the main screen", [], 1],
  ["the main screen, past one that fails", [new UIKey("ui", "Nowhere"), ViewKeys.MainUI], 1],
  ["another screen", [ViewKeys.MainUI, ViewKeys.GemShopDrawResultView], 0],
])("a double tap leaves the battle once, behind the transition, for %s", async (_name, keys, loopCalls) => {
  const lobby = await startLobby();
  const onReturnedToMain = vi.fn();
  standIn(AutoBattleService, { onReturnedToMain });
  const covered: boolean[] = [];
  // Adds one entry for each LeaveScene, so a single true proves both that the battle was left once
  // and that the transition was already open.
  EventTrigger.on(GameEvent.LeaveScene, () => covered.push(lobby.isOpen(ViewKeys.EnterBattleView)), { onDestroy() {} });

  const popup = await lobby.open(ViewKeys.BattleResultView, { returnViews: keys.map((key) => ({ key })) });
  lobby.game.tap(nodeAt(popup, "btnSure"));
  lobby.game.tap(nodeAt(popup, "btnSure"));
  // The transition stays for at least 1200 ms counted from when it has opened, so it is still
  // there now and gone after the next 0.3.
  await lobby.run(1.2);
  expect(covered).toEqual([true]);
  expect([ViewKeys.EnterBattleView, keys.at(-1) ?? ViewKeys.MainUI].map((key) => lobby.isOpen(key))).toEqual([
    true,
    true,
  ]);
  await lobby.run(0.3);
  expect(lobby.isOpen(ViewKeys.EnterBattleView)).toBe(false);
  expect(onReturnedToMain).toHaveBeenCalledTimes(loopCalls);
});

test("a player who leaves the chase monster finds the next stage in the lobby", async () => {
  const battles = await startBattles();
  const { online } = battles;
  online.control.set({ values: { stage: 5, lv: 400 } });
  await battles.enterStage();
  await online.until(() => online.isOpen(ViewKeys.StageExtraMonsterView), 120);
  await online.run();
  await online.tap(online.screen(ViewKeys.StageExtraMonsterView), "btnExit");
  // The label names the stage that was won, not the one that comes next.
  expect(textAt(online.screen(ViewKeys.BattleResultView), "classLabel")).toBe("第5关");
  await battles.leave();
  // On leaving, the model still holding the won stage 5 makes catchUpOnStage ask the server again,
  // and the answer brings 6.
  expect(online.player.playerModel?.stage_id).toBe(6);
}, 30_000);

test("a reload on the way out of a battle ends that way: none of its screens opens afterwards", async () => {
  const online = await startOnline();
  const warnings = vi.spyOn(console, "warn");
  // Each round reloads one frame later, from 0 to 4 frames after the tap, to hit different steps
  // of the exit.
  for (let frames = 0; frames < 5; frames++) {
    await online.views.closeAllExcept([]);
    const returnViews = dungeonReturnViews(DungeonType.TYPE1, 1);
    online.game.tap(nodeAt(await online.open(ViewKeys.BattleResultView, { returnViews }), "btnSure"));
    await online.run(frames / 60);
    Context.requireService(Relogin).relogin("reload");
    await online.until(() => online.isOpen(ViewKeys.LoginView));
    // Longer than the minimum time of the transition, so that a late step of the exit would show
    // itself.
    await online.run(2);
    // The spy is not reset between rounds, so a warning from an earlier round would fail this too.
    expect([openScreens(), warnings.mock.calls], `after ${frames} frames`).toEqual([["LoginView"], []]);
    // The next round opens its result screen as a logged-in player again.
    await online.logIn();
  }
});
