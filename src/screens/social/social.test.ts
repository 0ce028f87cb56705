/*
 * Runs the mail and leaderboard screens through the lobby harness and checks what the player sees.
 * Tests with startOnline play a whole flow against a running game, while those with startLobby
 * feed in single messages, which allows orders and gaps that are hard to provoke otherwise.
 */
import { expect, test } from "vitest";
import { ResourceId } from "#data";
import type { GameNode } from "#engine";
import { ViewKeys } from "#framework";
import { numberToLong } from "#protocol";
import { cellsAt, nodeAt, rowsAt, startLobby, textAt } from "#test/lobby";
import { startOnline } from "#test/online";

const DAY_MS = 86_400_000;
const mails = (inbox: GameNode) => cellsAt(inbox, "mailList");
const titles = (inbox: GameNode) => mails(inbox).map((row) => textAt(row, "title"));
/**
 * The title repeats the id, so a list of titles shows the order. Without a status the mail counts
 * as unread.
 */
const mail = (id: number, fields: object = {}) => ({
  id: numberToLong(id),
  title: String(id),
  reward: [{ base_id: 2, num: 5 }],
  ...fields,
});

test("mail is read, claimed singly and all at once, and deleted; markup stays text", async () => {
  const online = await startOnline();
  await online.run(1);
  online.control.mail({ title: "<b>", content: "<color=#f00>a&b\r\nc", rewards: [[ResourceId.Diamond, 7]] });
  const inbox = await online.open(ViewKeys.MailListView);
  await online.tap(mails(inbox)[0]);
  const detail = online.screen(ViewKeys.MailDesView);
  // The markup is escaped, and "\r\n" becomes one break, not two.
  expect(textAt(detail, "ScrollView")).toBe("&lt;color=#f00&gt;a&amp;b<br/>c");
  // The tapped mail was the top row. Now that it is read, it drops below the unread one.
  expect(titles(inbox)).toEqual(["欢迎来到余火之地", "<b>"]);

  await online.tap(detail, "btnGet");
  expect([nodeAt(detail, "btnGet").active, nodeAt(rowsAt(detail, "rewardContent")[0], "got").active]).toEqual([
    false,
    true,
  ]);
  await online.tap(online.screen(ViewKeys.GemShopDrawResultView), "MediumBtn");
  await online.tap(detail, "btn_guanbi");
  await online.tap(inbox, "btnOnekey");
  await online.tap(online.screen(ViewKeys.GemShopDrawResultView), "MediumBtn");
  // Both mails have been claimed by now, and claimed ones are deleted like read ones, so the inbox
  // ends up empty.
  await online.tap(inbox, "btnDelete");
  expect([titles(inbox), nodeAt(inbox, "emptyTip").active]).toEqual([[], true]);
  // Paying the attached 7 a second time would push the total past 507.
  expect(online.player.getResourceAmount(ResourceId.Diamond)).toBe(507);
});

test("the inbox is ordered and merged, and a late claim reply leaves another mail alone", async () => {
  const lobby = await startLobby();
  const inbox = await lobby.open(ViewKeys.MailListView);
  // Built from local parts because the row shows local time, so the test holds in any time zone.
  // Month 2 is March, and the division turns milliseconds into seconds.
  const create_timestamp = new Date(2024, 2, 5, 8, 4, 9).getTime() / 1000;
  await lobby.receive("player_mail_info", {
    mail_list: [mail(10), mail(1, { status: 2, create_timestamp }), mail(9), mail(2)],
  });
  // Mail 2 is deleted and updated in one message and has to survive with its new, empty title.
  await lobby.receive("player_mail_update", { del_list: [numberToLong(2)], update_list: [mail(2, { title: "" })] });
  // The unread mails have no date, so their ids decide as text: "9", "2", "10". Mail 1 is read and
  // comes last in spite of its date.
  expect(titles(inbox)).toEqual(["9", "无标题邮件", "10", "1"]);
  expect(mails(inbox).map((row) => textAt(row, "startTime"))).toEqual(["", "", "", "2024-3-5 08:04:09"]);

  const detail = await lobby.open(ViewKeys.MailDesView, { mail: mail(9) });
  await lobby.tap(detail, "btnGet");
  // Mail 10 takes the screen while the claim for mail 9 is still unanswered.
  await lobby.open(ViewKeys.MailDesView, { mail: mail(10) });
  await lobby.receive("player_mail_reward", {});
  // The reply belongs to mail 9, so mail 10 can still be claimed.
  expect(nodeAt(detail, "btnGet").active).toBe(true);
  await lobby.tap(detail, "btnGet");
  await lobby.receive("player_mail_reward", {});
  expect(nodeAt(detail, "btnGet").active).toBe(false);

  await lobby.receive("player_mail_update", { del_list: [numberToLong(10)] });
  expect(lobby.isOpen(ViewKeys.MailDesView)).toBe(false);
});

test("the leaderboard shows the board of the last reply, and only that board's chest", async () => {
  const lobby = await startLobby();
  const popup = await lobby.open(ViewKeys.RankUIView);
  const list = [{ player_id: numberToLong(7), rank: 1, name: "甲", lv: 9, fight: numberToLong(12_345_678) }];
  await lobby.receive("mine_rank_info", { rank: { type: 2, status: 2, list } });
  // Concerns the other board, so the status of 2 and the open chest must remain.
  await lobby.receive("mine_rank_status_update", { type: 1, status: 3 });
  // The first entry names the shown board but has no fields, which keeps its rows. The second
  // would empty the list if its type were ignored.
  await lobby.receive("mine_rank_update", { update: [{ type: 2 }, { type: 1, list: [] }] });
  const [row] = cellsAt(popup, "scrollView");
  expect([textAt(popup, "titleNode/title4"), textAt(row, "value3"), textAt(row, "value4")]).toEqual([
    "战力",
    "9",
    "1234.57万",
  ]);
  // Player 7 is somebody else, so the own line reports no place even though the board has a row.
  expect([textAt(popup, "own/myRank"), nodeAt(popup, "own/chest/canGet").active]).toEqual(["未上榜", true]);
});

test("the chest of a leaderboard opens after midnight and pays once", async () => {
  const online = await startOnline();
  online.control.set({ values: { stage: 20 } });
  const popup = await online.open(ViewKeys.RankUIView);
  await online.tap(popup, "tab/toggle2");
  const isOpen = () => nodeAt(popup, "own/chest/canGet").active;
  expect([isOpen(), textAt(popup, "own/myValue3")]).toEqual([false, "1"]);
  // A full day ahead crosses midnight whatever the time at the start.
  online.control.clock({ add: DAY_MS });
  await online.until(isOpen);
  await online.tap(popup, "own/chest");
  // The claim closes the chest again and opens the screen with the reward.
  expect([isOpen(), online.isOpen(ViewKeys.GemShopDrawResultView)]).toEqual([false, true]);
});
