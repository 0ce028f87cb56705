/*
 * Drives the whole season pass through its screens, with messages fed in and taps on nodes, and
 * reads the results from labels and sent requests. The first three tests use a lobby whose server
 * messages are written by hand. The last runs against the online setup, where adverts, rewards,
 * toasts and the clock take part, and follows one player into the next season.
 */
import { expect, test } from "vitest";
import { ResourceId } from "#data";
import { ViewKeys } from "#framework";
import { cellsAt, nodeAt, startLobby, textAt } from "#test/lobby";
import { startOnline } from "#test/online";

/**
 * Thirty consecutive reward rows, as the server would list them: 1 begins one season, 31 the one
 * after it.
 */
const season = (first: number) => Array.from({ length: 30 }, (_, at) => ({ base_id: first + at }));

// With 100 needed for each level, 40 + 250 = 290 lifts level 3 by two and leaves 90. From level
// 29, 500 pays for one level only, as 30 is the last. With a single row listed there is no next
// level, so 130 stays above the 100 needed. Negative and NaN gains fail the `> 0` check and change
// nothing.
test.each([
  ["rolls over levels", { lv: 3, exp: 40, reward_list: season(1) }, [250], "Lv.5", "90/100"],
  [
    "of two claims in one frame counts once each",
    { lv: 3, exp: 40, reward_list: season(31) },
    [100, 100],
    "Lv.5",
    "40/100",
  ],
  ["stops at the last level", { lv: 29, exp: 0, reward_list: season(1) }, [500], "Lv.30", "已满级"],
  ["stays where the list ends", { lv: 1, exp: 30, reward_list: [{ base_id: 1 }] }, [100], "Lv.1", "130/100"],
  ["is never taken away", { lv: 2, exp: 30, reward_list: season(1) }, [-50, Number.NaN], "Lv.2", "30/100"],
])("a task's experience %s", async (_what, info, gains, level, progress) => {
  const lobby = await startLobby();
  const pass = await lobby.open(ViewKeys.BattlePassUI);
  // All messages are sent off without waiting in between, so the gains arrive while the info
  // record may still be waiting for its table. They must be added after it, each one once.
  await Promise.all([
    lobby.receive("battle_pass_info", info),
    ...gains.map((exp) => lobby.receive("battle_pass_task_reward", { exp })),
  ]);
  expect([textAt(pass, "lvLabel"), textAt(pass, "progressLabel")]).toEqual([level, progress]);
});

test("the rewards open at the first claim, keep their place afterwards, and the luxury track waits for adverts", async () => {
  const lobby = await startLobby();
  const pass = await lobby.open(ViewKeys.BattlePassUI);
  // Both tracks of levels 1 to 5 are claimed, so level 6 is the first with something left,
  // although the player is on 7. The list is sent in reverse to show that the page sorts it.
  const claimedUpTo5 = season(1).map((row) => (row.base_id <= 5 ? { ...row, base_status: 2, more_status: 2 } : row));
  await lobby.receive("battle_pass_info", { lv: 7, reward_list: claimedUpTo5.reverse() });
  const cells = () => cellsAt(pass, "contentRoot/BattlePassReward/scrollView");
  const levels = () => cells().map((cell) => textAt(cell, "lvAndBar/lv"));
  const sixth = () => cells()[levels().indexOf("6")];
  const before = levels();
  // Level 1 has no cell, which shows that the list did not open at its top.
  expect(before).not.toContain("1");
  expect(textAt(sixth(), "payNode/lockTip")).toBe("累计观看10个广告解锁");

  lobby.sent.length = 0;
  // This tap comes while the luxury track is locked and must send nothing; the same tap after the
  // tenth advert sends the claim.
  await lobby.tap(sixth(), "payNode");
  await lobby.tap(sixth(), "freeNode/btnGet");
  await lobby.receive("sys_ad_times_update", { update: { base_id: 1, times: 4 }, ad_total_times: 10 });
  await lobby.tap(sixth(), "payNode");
  expect(lobby.sent).toEqual([
    { name: "battle_pass_base_reward", body: { base_id: 6 } },
    { name: "battle_pass_more_reward", body: { base_id: 6 } },
  ]);
  expect([levels(), nodeAt(sixth(), "payNode/lockTip").active]).toEqual([before, false]);
});

test("tasks stand by state, and the two task tabs share one page and one request", async () => {
  const lobby = await startLobby();
  const pass = await lobby.open(ViewKeys.BattlePassUI);
  await lobby.tap(pass, "tab/toggleDay");
  const states = { 10003: 3, 10001: 1, 10005: 2, 10002: 2, 20001: 1 };
  // `Object.entries` gives integer-like keys in ascending order, so the tasks arrive by id, not in
  // the order written above.
  const task_list = Object.entries(states).map(([id, status]) => ({ base_id: Number(id), status, progress: 5 }));
  await lobby.receive("battle_pass_info", { task_list });
  const page = nodeAt(pass, "contentRoot/BattlePassTask");
  const rows = () =>
    cellsAt(page, "scrollView").map((row) => `${textAt(row, "taskDes")} ${textAt(row, "progressLabel")}`);
  expect(rows()).toEqual(["挑战5次关卡 5/5", "抽取3次宝石 5/3", "挑战3次副本 5/3", "观看3次广告 5/3"]);

  // Emptied so that the check below sees only what switching the tab sends, which must be nothing.
  lobby.sent.length = 0;
  await lobby.tap(pass, "tab/toggleWeek");
  expect([textAt(page, "title"), rows(), lobby.sent]).toEqual(["每周任务", ["观看12次广告 5/12"], []]);
});

test("adverts raise the pass and complete a task, a level pays, and the second season begins in the open screen", async () => {
  const online = await startOnline();
  const pass = await online.open(ViewKeys.BattlePassUI);
  const header = () => ["lvLabel", "progressLabel", "timeLabel"].map((name) => textAt(pass, name));
  // Five taps use up the five free levels, from 1 to 6. The sixth is refused with a toast and
  // shows no advert.
  for (let tap = 0; tap < 6; tap++) await online.tap(pass, "btnAdUpLv");
  expect([header(), online.adverts.shown.length, online.toasts]).toEqual([
    ["Lv.6", "0/100", "0/5"],
    5,
    ["今日免费次数已用完"],
  ]);

  await online.tap(cellsAt(pass, "contentRoot/BattlePassReward/scrollView")[0], "payNode");
  await online.tap(online.screen(ViewKeys.GemShopDrawResultView), "MediumBtn");
  expect(online.player.getResourceAmount(ResourceId.Diamond)).toBe(600);
  await online.tap(pass, "tab/toggleDay");
  await online.tap(cellsAt(pass, "contentRoot/BattlePassTask/scrollView")[0], "btnGet");
  expect(header()).toEqual(["Lv.6", "20/100", "0/5"]);

  // Thirty days in milliseconds, enough to reach the next season. The open screen must then start
  // over by itself, with level, experience and free levels reset.
  online.control.clock({ add: 30 * 86_400_000 });
  await online.run();
  expect(header()).toEqual(["Lv.1", "0/100", "5/5"]);
});
