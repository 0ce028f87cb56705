/*
 * Plays the arena through its screens: the ranking with its podium and reward list, challenges
 * that fail, and duels fought to the end. Most tests run against the simulated server, whose
 * player values, errors and silence they set. The one with the short ranking feeds its records by
 * hand and fixes the clock instead, because it needs incomplete data and a moment just before the
 * daily settlement.
 */
import { expect, test } from "vitest";
import { HealthComponent } from "#battle/world";
import { type GameNode, Skeleton } from "#engine";
import { ViewKeys } from "#framework";
import { c2s_proto_id, numberToLong } from "#protocol";
import { startBattles } from "#test/battles";
import { cellsAt, nodeAt, rowsAt, startLobby, textAt } from "#test/lobby";
import { type OnlineGame, startOnline } from "#test/online";

const RANKING = "safeArea/ranking";
const [FOOTER, PODIUM] = ["safeArea/BottomNode", "safeArea/hall"];
const rows = (arena: GameNode) => cellsAt(arena, `${RANKING}/ranklist`);
/**
 * Asks for `shown` and not for the row itself, since a row stays visible when its button does not.
 */
const canBeChallenged = (row: GameNode) => nodeAt(row, "btnFight").shown;

async function openArena(online: OnlineGame, place: number, area = 1): Promise<GameNode> {
  // Place and area are set before the arena opens, so its first records already carry them.
  online.control.set({ values: { stage: 20, area, place } });
  await online.run();
  const lobby = online.screen(ViewKeys.FightUIView);
  await online.tap(lobby.findByName("btnArena")!);
  return online.screen(ViewKeys.ArenaView);
}

test("the podium is dressed, the own row has no challenge, and the peak ranking has none at all", async () => {
  const online = await startOnline();
  const arena = await openArena(online, 5);
  const places = ["Node1", "Node2", "Node3"].map((name) => nodeAt(arena, `${PODIUM}/${name}`));
  expect(places.map((place) => Boolean(place.findComponent(Skeleton)?.data))).toEqual([true, true, true]);
  // The list goes on below the podium, from rank 4, so the second row is place 5, the player's
  // own.
  expect(rows(arena).slice(0, 3).map(canBeChallenged)).toEqual([true, false, true]);

  await online.tap(arena, "TopNode/btn_qiehuan");
  expect([textAt(arena, "TopNode/arenaName"), textAt(arena, `${RANKING}/myRank/rank`)]).toEqual(["巅峰圣殿", "5"]);
  // Includes the podium, whose places have challenge buttons too.
  expect([...places, ...rows(arena)].some(canBeChallenged)).toBe(false);

  await online.tap(arena, "TopNode/btnRewardPre");
  const rewards = online.screen(ViewKeys.ArenaRankRewardView);
  expect(
    cellsAt(rewards, "list")
      .map((row) => textAt(row, "rankLabel"))
      .slice(0, 4),
  ).toEqual(["1-1", "2-2", "3-3", "4-10"]);
  expect(rowsAt(cellsAt(rewards, "list")[0], "rewardContent")).toHaveLength(3);
  await online.tap(rewards, "tab/toggle2");
  expect(textAt(rewards, "tip")).toBe("每周三、六22点结算");
  // Opens the reward view again for arena 6, where the tip names a daily settlement instead of the
  // weekly days.
  await online.open(ViewKeys.ArenaRankRewardView, { arena_id: 6 });
  expect([textAt(rewards, "tip"), nodeAt(rewards, "tab/toggle1/mark").shown]).toEqual(["每日22点结算", true]);
  await online.tap(rewards, "btn_guanbi");

  // The advert adds one attempt to both numbers, from 5/5 to 6/6.
  await online.tap(arena, `${FOOTER}/btnAd`);
  expect([textAt(arena, `${FOOTER}/timesLabel`), textAt(arena, `${FOOTER}/tipLabel`)]).toEqual([
    "挑战次数：6/6",
    "今日剩余增加次数：4",
  ]);
  await online.tap(arena, `${FOOTER}/btnMain`);
  expect(online.isOpen(ViewKeys.ArenaView)).toBe(false);
  // The battle screen is back in its usual parent, not just open.
  expect(online.screen(ViewKeys.FightUIView).parent?.name).toBe("contentRoot");
});

test("a challenge that is refused or never answered gives the buttons back", async () => {
  const online = await startOnline();
  const arena = await openArena(online, 50, 6);
  const cmd = c2s_proto_id.c2s_arena_challenge;
  // The server answers the challenge with an error, and the tap ends in a toast.
  online.control.error({ cmd, code: 1705 });
  await online.tap(rows(arena)[0], "btnFight");
  // Taking the toasts out with `splice` leaves the list empty for the checks that follow.
  expect(online.toasts.splice(0)).toContain("挑战失败");

  // From here the challenge gets no answer, so the request stays pending.
  online.control.mute({ cmd });
  await online.tap(rows(arena)[0], "btnFight");
  await online.tap(arena, `${FOOTER}/btnMain`);
  // While it is pending the way out is refused with a toast, and the rows offer no challenge.
  expect([online.toasts.splice(0), rows(arena).some(canBeChallenged)]).toEqual([["挑战请求中"], false]);
  // Long enough for the arena to stop waiting for the answer.
  await online.run(10, 0.25);
  // Area 6 is the highest, so the switch answers with a toast; a pending request would have given
  // another text.
  await online.tap(arena, "TopNode/btn_qiehuan");
  expect([online.toasts, rows(arena).every(canBeChallenged)]).toEqual([["已经是最高战区"], true]);
});

test("a short ranking leaves places empty, a push may bring only the attempts left, and the countdown ends at 22:00", async () => {
  // Two seconds before 22:00 in local time, which is where the first countdown comes from.
  const lobby = await startLobby({}, { nowMs: new Date(2026, 4, 4, 21, 59, 58).getTime() });
  const arena = await lobby.open(ViewKeys.ArenaView);
  expect(textAt(arena, "TopNode/endTime")).toBe("00:00:02");
  await lobby.receive("arena_info", { info: { area_id: 1, times: 1, total_times: 5 } });
  await lobby.receive("arena_rank_info", { list: [{ rank: 1, id: numberToLong(7), name: "<b>甲</b>" }] });
  // Brings no total, so the 5 from the info record has to survive: 0/5.
  await lobby.receive("arena_times_update", { times: 0 });
  // The list names rank 1 alone, so the second podium place is empty.
  expect(["Node1", "Node2"].map((name) => nodeAt(arena, `${PODIUM}/${name}`).active)).toEqual([true, false]);
  expect([textAt(arena, `${FOOTER}/timesLabel`), textAt(arena, `${RANKING}/myRank/rank`)]).toEqual([
    "挑战次数：0/5",
    "未上榜",
  ]);
  // With no attempts left the tap ends in a toast, and the sent list holds nothing beyond the two
  // opening requests.
  await lobby.tap(arena, `${PODIUM}/Node1/btnFight`);
  expect([lobby.toasts, lobby.sent.map(({ name }) => name)]).toEqual([
    ["挑战次数不足"],
    ["arena_info", "arena_rank_info"],
  ]);
  await lobby.run(1);
  // Past 22:00 the countdown aims at the next day; the pattern leaves room for the seconds that
  // went by.
  expect(textAt(arena, "TopNode/endTime")).toMatch(/^23:59:5\d$/);
});

test("a duel that is won takes the opponent's place, a lost one changes nothing, and both lead back to the arena", async () => {
  const battles = await startBattles();
  const { online } = battles;
  await openArena(online, 50);
  // The loss comes first, so the win still starts from place 50.
  for (const [wins, rank] of [
    [false, "50"],
    [true, "4"],
  ] as const) {
    // The arena is looked up anew each round, as a battle lies in between.
    await online.tap(rows(online.screen(ViewKeys.ArenaView))[0], "btnFight");
    await battles.untilEntered();
    await online.until(() => battles.enemies.length > 0);
    // One health point left on one side decides who wins.
    (wins ? battles.enemies[0] : battles.hero).getComponent(HealthComponent)!.current = 1;
    expect((await battles.fight()).win).toBe(wins);
    await battles.leave();
    await online.run();
    // The first row is rank 4, which the winner takes over; after the loss the place is still 50.
    expect(textAt(online.screen(ViewKeys.ArenaView), `${RANKING}/myRank/rank`)).toBe(rank);
  }
  // Both duels cost an attempt, the lost one too: 5 less 2 leaves 3.
  expect(textAt(online.screen(ViewKeys.ArenaView), `${FOOTER}/timesLabel`)).toBe("挑战次数：3/5");
}, 60_000);
