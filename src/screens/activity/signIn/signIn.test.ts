/*
 * Follows the sign-in week through its popup: the normal claim, the advert claim and the change to
 * the next week. Two smaller tests cover records that overlap and the limits of the countdown
 * text.
 */
import { expect, test } from "vitest";
import { ResourceId } from "#data";
import type { GameNode } from "#engine";
import { DateUtil, ViewKeys } from "#framework";
import { rowsAt, startLobby, textAt } from "#test/lobby";
import { startOnline } from "#test/online";
import { SevenDaySignModel } from "./SevenDaySignModel";

/**
 * Gives each day the names of its visible state nodes, joined by commas when there are several.
 */
const statesOf = (popup: GameNode) =>
  rowsAt(popup, "content").map((day) =>
    ["canSign", "getThree", "signed", "locked"].filter((name) => day.child(name)!.active).join(),
  );

test("days are signed once, tripled by advert, and replaced by those of the next week", async () => {
  const online = await startOnline();
  // One day in, so the first two days can be claimed and the third is still locked.
  online.control.clock({ add: 86_400_000 });
  const popup = await online.open(ViewKeys.SevenDaySignView);
  const [first] = rowsAt(popup, "content");
  const confirm = () => online.tap(online.screen(ViewKeys.GemShopDrawResultView), "MediumBtn");
  expect(statesOf(popup).slice(0, 3)).toEqual(["canSign", "canSign", "locked"]);

  online.control.requests();
  // Not awaited, so the second tap falls into the cooldown and a single request goes out.
  online.game.tap(first.child("canSign")!);
  await online.tap(first, "canSign");
  expect(online.control.requests().filter(({ name }) => name === "seven_day_sign")).toHaveLength(1);
  await confirm();
  // An advert without its reward must leave the claim open.
  online.adverts.rewarded = false;
  await online.tap(first, "getThree");
  expect(statesOf(popup)[0]).toBe("getThree");
  online.adverts.rewarded = true;
  await online.tap(first, "getThree");
  await confirm();
  expect([statesOf(popup)[0], online.player.getResourceAmount(ResourceId.Diamond)]).toEqual(["signed", 2400]);

  // With the day added at the start this makes seven, so a new week begins.
  online.control.clock({ add: 6 * 86_400_000 });
  await online.run();
  expect(statesOf(popup)).toEqual(["canSign", ...Array(6).fill("locked")]);
  // Also shows that the cell from before the change is used again.
  expect(textAt(first, "day")).toBe("第1天");
});

test("an update that comes while the info record still reads its table is kept", async () => {
  const lobby = await startLobby();
  const popup = await lobby.open(ViewKeys.SevenDaySignView);
  // Neither message waits for the other. Day 1 must end with the update's status, and the days
  // must come out in the order of their ids although day 2 is sent first.
  await Promise.all([
    lobby.receive("seven_day_sign_info", {
      list: [
        { base_id: 2, status: 1 },
        { base_id: 1, status: 2 },
      ],
    }),
    lobby.receive("seven_day_sign_update", { update: { base_id: 1, status: 3, ad_status: 2 } }),
  ]);
  expect(statesOf(popup)).toEqual(["getThree", "locked"]);
});

test.each([
  [86_400_000, "结束倒计时：1天00:00:00"],
  [86_399_000, "23:59:59"],
  [1, "00:00:01"],
  [0, "活动已结束"],
])("with %i ms left the countdown reads %s", async (leftMs, text) => {
  // The model asks for the table service when it is built, so the lobby has to be started first.
  await startLobby();
  const model = new SevenDaySignModel();
  await model.applyInfo({ end_timestamp: DateUtil.now() + leftMs });
  expect(model.leftTimeText).toBe(text);
});
