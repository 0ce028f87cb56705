/*
 * Checks what changes by itself as a player moves on: features that open, daily renewal, the ad
 * box and red points. Time is moved by copying a transaction with another `now`; the copy is
 * shallow, so it works on the same player and the same list of messages. Stages are set directly,
 * and unlocks are then checked by hand.
 */
import { expect, test } from "vitest";
import { nextMoment, passTime, redPointsOf } from ".";
import { adBox } from "./activities/adBox";
import { dungeons } from "./battle/dungeons";
import { setStage, stages } from "./battle/stages";
import { MORNING, testTransaction } from "./testTransaction";
import { checkUnlocks } from "./unlocks";

const SECOND = 1000;
const DAY = 86_400 * SECOND;

test("features open by monsters, stages and days, and close again", () => {
  const tx = testTransaction();
  expect(tx.player.features).toEqual([]);
  setStage(tx.player, 5);
  checkUnlocks(tx);
  // Feature 17 is open at stage 5 and gone at stage 16. Features 16 and 18 depend on the day
  // instead, and are open one day later without any stage.
  expect(tx.player.features).toEqual([1, 2, 3, 6, 7, 8, 10, 13, 17]);
  setStage(tx.player, 16);
  checkUnlocks(tx);
  expect(tx.player.features).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15]);
  expect(testTransaction({}, MORNING + DAY).player.features).toEqual([16, 18]);
});

test("stage rewards are claimed one after another, up to the last stage passed", () => {
  const tx = testTransaction();
  setStage(tx.player, 633);
  // At stage 633 the last stage passed is 632, so exactly three rewards wait: 630, 631 and 632.
  // The fourth claim is refused.
  tx.player.claimedStage = 629;
  const claim = () => stages.requests!.main_stage_reward!(tx, {});
  expect(claim()).toEqual({
    reward_base_id: 630,
    list: [
      [2, 100],
      [5, 1],
      [110003, 1],
    ].map(([base_id, num]) => ({ base_id, num })),
  });
  expect(claim()).toEqual({ reward_base_id: 631, list: [{ base_id: 2, num: 100 }] });
  expect(claim().reward_base_id).toBe(632);
  expect(claim).toThrow("1705");
});

test("a new day renews what is daily, once for all that were missed", () => {
  const tx = testTransaction({
    adverts: { 2: 0, 7: 3 },
    advertTotal: 42,
    gifts: [3, 5],
    dungeonTries: { 1: 3 },
    dungeonExtras: { 1: 1 },
  });
  const { player } = tx;
  // Still the day of the transaction, so nothing is renewed or told, and the next moment is the
  // coming midnight.
  passTime(tx);
  expect(tx.told).toEqual([]);
  expect(nextMoment(player)).toBe(new Date(2026, 4, 5).getTime());

  const later = { ...tx, now: MORNING + 3 * DAY };
  passTime(later);
  // The second call finds the day already stored and must not renew or tell anything again.
  passTime(later);
  expect(tx.told.map(({ name }) => name)).toEqual(["sys_ad_times_info", "gem_shop_info"]);
  // The adverts left are filled up again, while the total of adverts watched stays.
  expect([player.adverts[2], player.adverts[7], player.advertTotal]).toEqual([15, 30, 42]);
  // Gift 5 can be taken again after the change of day; gift 3 is not a daily one and stays taken.
  expect(player.gifts).toEqual([3]);
  expect(dungeons.requests!.dungeon_info!(later, {}).info).toEqual([
    { type: 1, base_id: 1, times: 0, total_times: 3 },
    { type: 2, base_id: 1001, times: 0, total_times: 5 },
  ]);
});

test("an ad box waits for five minutes, and the next one comes two minutes after it", () => {
  const tx = testTransaction();
  setStage(tx.player, 60);
  checkUnlocks(tx);
  const start = MORNING / SECOND;
  const boxAt = (second: number) => {
    // Every call moves the clock first, so the calls must come in order of time.
    const then = { ...tx, now: MORNING + second * SECOND };
    passTime(then);
    return adBox.requests!.ad_box_info!(then, {}).ad_box;
  };
  expect(boxAt(0)).toEqual({ end_timestamp: start + 300, reward_base_id: 3, ad_times: 0 });
  // The box is kept for 90 seconds beyond the end that the client is shown: 300 + 90 = 390.
  expect(adBox.nextMoment!(tx.player)).toBe(MORNING + 390 * SECOND);
  expect(boxAt(389)).toMatchObject({ end_timestamp: start + 300 });
  expect(boxAt(390)).toBeUndefined();
  expect(boxAt(419)).toBeUndefined();
  // The wait of 120 seconds runs from the shown end, not from the removal: 300 + 120 = 420, and
  // the new box ends at 420 + 300 = 720.
  expect(boxAt(420)).toEqual({ end_timestamp: start + 720, reward_base_id: 3, ad_times: 0 });

  const then = { ...tx, now: MORNING + 430 * SECOND };
  const take = () => adBox.requests!.ad_box_reward!(then, {});
  expect(take().reward_list).toHaveLength(8);
  expect(take).toThrow("1705");
  expect(boxAt(549)).toBeUndefined();
  // After a box is taken the wait runs from that moment: 430 + 120 = 550, with the end at 850. The
  // box taken now counts in `ad_times`.
  expect(boxAt(550)).toEqual({ end_timestamp: start + 850, reward_base_id: 3, ad_times: 1 });

  // Without adverts of this kind no box comes, and no moment is announced for one.
  tx.player.adverts = { ...tx.player.adverts, 2: 0 };
  expect(boxAt(10_000)).toBeUndefined();
  expect(adBox.nextMoment!(tx.player)).toBeUndefined();
});

test("a player saved on a later day than the clock shows waits for nothing", () => {
  const tx = testTransaction({ features: [7] });
  const { player } = tx;
  passTime({ ...tx, now: MORNING + 30 * DAY });
  player.adverts = { ...player.adverts, 7: 0 };
  // The clock goes back by 30 days. The day differs from the stored one, so the adverts are
  // renewed, and the box gets an end that fits the earlier clock.
  passTime(tx);
  expect(player.adverts[7]).toBe(30);
  expect(player.adBox.until).toBe(MORNING / SECOND + 300);
  expect(nextMoment(player)).toBeLessThan(MORNING + DAY);
});

test("red points light what can be done, and only in open features", () => {
  const lit = (values: Parameters<typeof testTransaction>[0]) => {
    const { player, now } = testTransaction(values);
    // Each point becomes a string such as "12,1,1", its id followed by what it belongs to. The
    // order is that of the list of features.
    return redPointsOf(player, now).map((point) => point.join());
  };
  const belongings = {
    resources: { 3: 80, 4: 20, 5: 1 },
    gems: { 300001: 3 },
    items: [{ id: 1, base_id: 110004, num: 30 }],
    relics: [{ base_id: 400001, status: 1 }] as const,
  };
  expect(lit({})).toEqual([]);
  // The same belongings light only two points as long as few features are open.
  expect(lit(belongings)).toEqual(["4", "5"]);

  const tx = testTransaction();
  // Used only to get the `beaten` record that goes with stage 16.
  setStage(tx.player, 16);
  // Stage 15 is passed but claimed only up to 14, so a stage reward waits as well.
  expect(lit({ ...belongings, stage: 16, beaten: tx.player.beaten, claimedStage: 14 })).toEqual([
    "4",
    "5",
    "7",
    "8",
    "12,1,1",
    "12,1,2",
    "12,1,3",
    "11,1",
    "10",
    "6",
    "17",
    "35,1",
    "35,2",
    "34",
    "16",
    "27",
    "2,1",
    "1",
    "36",
    "13",
    "14",
    "15",
    "18",
    "21",
    "20",
    "31,5",
  ]);
  // At stage 15 the last stage passed is 14, which is claimed, and gift 5 is taken, so open
  // features alone light nothing.
  expect(lit({ stage: 15, claimedStage: 14, gifts: [5] })).toEqual([]);
});
