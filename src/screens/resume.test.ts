/*
 * Checks that a screen left open while the connection is lost catches up after the resume. Each
 * case acts on an open screen while answers are held back, drops the line so that they never
 * arrive, and waits for the recovery. The texts must then equal those of the same screen opened
 * afresh. Two further tests follow a mail whose claim went unanswered and a screen that never got
 * its first answer.
 */
import { expect, test } from "vitest";
import { ItemId, ResourceId } from "#data";
import type { GameNode } from "#engine";
import { Context, type UIKey, ViewKeys } from "#framework";
import { NetUtil, WebSocketService } from "#net";
import { c2s_proto_id } from "#protocol";
import { FIRST_SEASON_DAYS } from "#server/config";
import { DAY_MS } from "#test/monkey/players";
import { shownBelow } from "#test/monkey/sight";
import { cellsAt, nodeAt, type OnlineGame, rowsAt, startOnline } from "#test/online";
import { FRAGMENT } from "./rune/testRunes";

// The monkey holds every screen to the same rule, wherever its taps happen to lead: `test/support/monkey/checkResume.ts`.

type Step = (online: OnlineGame, screen: GameNode) => Promise<unknown>;

const tap =
  (path: string): Step =>
  (online, screen) =>
    online.tap(screen, path);

/** While the line is down. The first resume's answer is held, and its pushes with it: the screen has to ask again. */
const passDays =
  (days: number): Step =>
  async (online) => {
    online.control.drop({ refuse: 1 });
    await online.run();
    // The clock moves while the line is down, so the open screen can't learn of the new day as it
    // happens.
    online.control.clock({ add: days * DAY_MS });
    await online.run(3);
  };

const watchAdvert: Step = (online) => {
  // Sent directly, not by a tap, as the open task screen is only to show the progress that
  // follows.
  NetUtil.send(c2s_proto_id.c2s_battle_pass_free_lv_up, {});
  return online.run();
};

const decompose: Step = async (online, page) => {
  await online.tap(cellsAt(page, "bagList")[0]);
  await online.tap(page, "foot/btnSure");
};

const forge: Step = async (online, page) => {
  // Puts two runes on the hearth, each time the bag's first cell, by way of the detail popup.
  for (let place = 0; place < 2; place++) {
    await online.tap(cellsAt(page, "bagList")[0]);
    await online.tap(online.screen(ViewKeys.RuneDes), "btnPush");
  }
  await online.tap(page, "hearth/btnCompose");
};

async function startRich(): Promise<OnlineGame> {
  const online = await startOnline();
  // Stage, day and goods together give the steps in the table below something to work with, such
  // as tickets for the roulette and experience for the hero's level.
  online.control.set({ values: { stage: 20 } });
  online.control.clock({ add: DAY_MS });
  online.control.give({
    rewards: [
      [ResourceId.Experience, 5000],
      [ItemId.RouletteTicket, 5],
      [ItemId.RuneEssence, 5000],
      [FRAGMENT, 3],
    ],
  });
  await online.run();
  return online;
}

async function loseAnswers(online: OnlineGame, during: () => Promise<unknown>): Promise<void> {
  // Pushes wait behind an answer that is held.
  online.control.lag({ ms: 60_000 });
  // The heartbeat is there to have an answer to hold, so that pushes already queue up when the
  // step begins.
  NetUtil.send(c2s_proto_id.c2s_heartbeat, {});
  await online.run();
  await during();
  // The drop has to come before the lag is lifted, or the held answers would still get through.
  online.control.drop();
  online.control.lag({ ms: 0 });
  // On a real line the answers after a resume do not all arrive in one frame.
  online.control.delay({ cmd: c2s_proto_id.c2s_rune_info, ms: 200 });
  await online.run();
  // The run before this lets the recovery begin, as the wait would end at once if it had not. The
  // run after it leaves time for the delayed answer.
  await online.until(() => !Context.requireService(WebSocketService).isRecovering);
  await online.run();
}

/** Without the digits of countdowns. */
const textsOf = (screen: GameNode): string[] =>
  shownBelow(screen)
    .flatMap(({ path, text }) => (text ? `${path} ${text.replace(/\d\d(:\d\d)+/, "")}` : []))
    .sort();

// Each row holds the words for the test's title, the screen to open, and the step whose news gets
// lost.
test.each<[string, UIKey, Step]>([
  ["a day signed", ViewKeys.SevenDaySignView, (online, popup) => online.tap(rowsAt(popup, "content")[0], "canSign")],
  ["a new week", ViewKeys.SevenDaySignView, passDays(7)],
  ["a level of the pass", ViewKeys.BattlePassUI, tap("btnAdUpLv")],
  ["a new season", ViewKeys.BattlePassUI, passDays(FIRST_SEASON_DAYS)],
  ["a task's progress", ViewKeys.BattlePassTask, watchAdvert],
  ["a new stage of the arena", ViewKeys.ArenaView, passDays(7)],
  [
    "a challenge",
    ViewKeys.ArenaView,
    (online, arena) => online.tap(cellsAt(arena, "safeArea/ranking/ranklist")[0], "btnFight"),
  ],
  ["new leaderboards", ViewKeys.RankUIView, passDays(7)],
  ["a new mail", ViewKeys.MailListView, async ({ control }) => control.mail({ title: "补偿", content: "抱歉" })],
  ["a turn of the roulette", ViewKeys.LuckyRouletteView, tap("oneDrawBtn")],
  ["a draw of gems", ViewKeys.GemShopView, tap("ScrollView/view/content/3lianNode/freeBtn")],
  ["a level of the hero", ViewKeys.UpLvView, tap("middle/defualtBtn")],
  ["a rune decomposed", ViewKeys.RuneBreak, decompose],
  ["a rune forged", ViewKeys.RuneCompose, forge],
  ["a slot strengthened", ViewKeys.RuneStrengthen, tap("page/below/btnStrengthen")],
])(
  "when the news of %s is lost, the open screen shows after the resume what a reopened one does",
  async (_, key, act) => {
    const online = await startRich();
    const screen = await online.open(key);
    // Texts are compared as sorted lines of path and text. Countdowns such as 12:34:56 are cut
    // out, since they differ from one moment to the next.
    const before = textsOf(screen);
    await loseAnswers(online, () => act(online, screen));
    // Read before the screen closes, because opening it again would load fresh data and hide a
    // missed update.
    const resumed = textsOf(screen);

    online.views.closeUI(key);
    await online.run();
    expect(resumed).toEqual(textsOf(await online.open(key)));
    // Without this, a step that did nothing would pass: the two readings above would be equal for
    // the wrong reason.
    expect(resumed).not.toEqual(before);
  },
);

test("a mail whose claim was not answered is claimed after the resume, and closes when it has run out", async () => {
  const online = await startOnline();
  await online.tap(cellsAt(await online.open(ViewKeys.MailListView), "mailList")[0]);
  const detail = online.screen(ViewKeys.MailDesView);
  await loseAnswers(online, () => online.tap(detail, "btnGet"));
  // The button goes although the claim's own answer was lost, so the state came with the resume.
  expect(nodeAt(detail, "btnGet").active).toBe(false);

  // The line drops twice here, once inside passDays and once after it. The 365 days are meant to
  // outlast the mail.
  await loseAnswers(online, () => passDays(365)(online, detail));
  expect(online.isOpen(ViewKeys.MailDesView)).toBe(false);
});

test("a screen whose first answer was lost is filled after the resume", async () => {
  const online = await startOnline();
  online.control.mute({ cmd: c2s_proto_id.c2s_seven_day_sign_info });
  const popup = await online.open(ViewKeys.SevenDaySignView);
  // The popup is open but has had no answer to its request, and the drop forces a resume.
  online.control.drop();
  await online.run();
  expect(rowsAt(popup, "content")).toHaveLength(7);
});
