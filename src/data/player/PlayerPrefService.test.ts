/*
 * Drives a real `PlayerPrefService` with server-shaped messages and checks both the record and the
 * events raised. Before each test a listener is put on every game event; it notes the event's name
 * in `events` and then runs `onEvent`, through which a test can look at the record from inside a
 * dispatch. Most tests begin with `login`, which makes an empty record and forgets the events so
 * far. Those that skip it check what happens before the player data has come, or need no record.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Context, EventTrigger, GameEvent } from "#framework";
import { Long, numberToLong } from "#protocol";
import { standIn } from "#test/standIn";
import { FightBanner } from "../ports";
import { shippedTables } from "../tables/shippedTables";
import { PlayerPrefService } from "./PlayerPrefService";

let player: PlayerPrefService;
/**
 * Names of the events raised, in order. Tests assign a new array to start counting afresh, which
 * works because the listeners read the variable each time.
 */
let events: string[];
/** Runs inside every event, to see what listeners see. */
let onEvent: () => void;

beforeEach(() => {
  player = new PlayerPrefService();
  events = [];
  onEvent = () => {};
  // A numeric enum also maps its numbers back to names, so its values hold both; only the numbers
  // are events.
  for (const event of Object.values(GameEvent).filter((value) => typeof value === "number")) {
    const listener = { onDestroy() {} };
    EventTrigger.on(
      event,
      () => {
        // The reverse mapping gives the name, so a failed comparison shows readable events.
        events.push(GameEvent[event]);
        onEvent();
      },
      listener,
    );
  }
});
afterEach(() => {
  // Listeners are global and write to the shared `events`; left in place, those of an earlier test
  // would record each event a second time.
  EventTrigger.offAll();
  Context.getContainer().dispose();
});

/**
 * An empty message is enough for a record with default values. Clearing `events` afterwards drops
 * the `PlayerInfoUpdate` that this raises.
 */
const login = () => {
  player.initPlayerModel({});
  events = [];
};
/**
 * Usable only once a record exists; before that the tests read `player.playerModel` itself.
 */
const model = () => player.playerModel!;
/**
 * The id is a `Long`, as in a decoded message. `base_id` is the same for all items unless given,
 * so only the id tells them apart.
 */
const item = (id: number, num = 1, base_id = 7) => ({ id: numberToLong(id), base_id, num });

test("the first player data fills a record, later ones only its base fields", () => {
  player.initPlayerModel({});
  expect(model()).toMatchObject({ id: "0", nickName: "", lv: 1, fight: 0, sacrifice_lv: 1, itemList: [] });
  expect(model().stage_id).toBeUndefined();

  player.initItemList([item(1)]);
  // 9007199254740993 is 2^53 + 1, the first whole number that a double cannot hold. As a number it
  // would end in 2, so this shows that the id stays text all the way.
  player.initPlayerModel({ id: Long.fromString("9007199254740993"), name: "a", lv: 5, fight: numberToLong(900) });
  expect(model()).toMatchObject({ id: "9007199254740993", nickName: "a", lv: 5, fight: 900 });
  // The item from before the second message is still there, since only base fields are assigned.
  expect(model().itemList).toHaveLength(1);
  expect(events).toEqual(["PlayerInfoUpdate", "ItemListUpdate", "PlayerInfoUpdate"]);
});

test("every full list and value replaces the old one and raises its event once, after the change", () => {
  login();
  const list = [{ base_id: 3 }];
  const ids = [3];
  // Each row holds the event expected, the call, a way to read the result and the value it should
  // have. A row must raise exactly one event, so `initGemList`, which raises two, is checked after
  // the loop.
  const updates: [string, () => void, () => unknown, unknown][] = [
    ["PlayerLvUpdate", () => player.updateLv(9), () => model().lv, 9],
    ["PlayerSacrificeLvUpdate", () => player.updateSacrificeLv(8), () => model().sacrifice_lv, 8],
    ["PlayerStageIdUpdate", () => player.updateStageId(7), () => model().stage_id, 7],
    ["PlayerStageRewardUpdate", () => player.updateStageRewardId(6), () => model().stage_reward_base_id, 6],
    ["PlayerAttrUpdate", () => player.updateAttrList([{ id: 1 }]), () => player.attrList, [{ id: 1 }]],
    ["PlayerFightUpdate", () => player.updateFight(numberToLong(5)), () => model().fight, 5],
    ["PlayerResourceUpdate", () => player.updateResourceList([{ id: 2 }]), () => model().resourceList, [{ id: 2 }]],
    ["PlayerEquipListUpdate", () => player.updatePlayerEquipList([{ pos: 1 }]), () => player.equipList, [{ pos: 1 }]],
    ["EquipListUpdate", () => player.initEquipBagList(list), () => model().equipList, list],
    ["GemInlayListUpdate", () => player.updateGemInlayList({ inlay_list: list }), () => model().gemInlayList, list],
    ["RelicsListUpdate", () => player.initRelicsList(list), () => player.relicsList, list],
    ["RuneInfoUpdate", () => player.initRuneInfo({ list, bond_ids: ids }), () => player.runeList, list],
    ["RuneSlotUpdate", () => player.updateRuneSlots([{ lv: 1 }]), () => player.runeSlotList, [{ lv: 1 }]],
    ["RuneBondUpdate", () => player.updateRuneBondIds([4]), () => player.runeBondIds, [4]],
    ["RuneAttrListUpdate", () => player.updateRuneAttrList([{ id: 1 }]), () => player.runeAttrList, [{ id: 1 }]],
    [
      "PlayerEquipAppearanceListUpdate",
      () => player.updateEquipAppearanceList(list),
      () => model().equipAppearanceList,
      list,
    ],
    [
      "PlayerEquipAppearanceWearUpdate",
      () => player.updateEquipAppearanceWearIds(ids),
      () => model().equipAppearanceWearIds,
      ids,
    ],
    [
      "PlayerEquipAppearanceSuitUpdate",
      () => player.updateEquipAppearanceSuitIds(ids),
      () => model().equipAppearanceSuitIds,
      ids,
    ],
    ["DungeonListUpdate", () => player.updateDungeonList(list), () => player.dungeonList, list],
    ["TalentListUpdate", () => player.updateTalentList({ list }), () => model().talentList, list],
    [
      "TalentSkillListUpdate",
      () => player.updateTalentSkillList({ skill_list: ids }),
      () => model().talentSkillList,
      ids,
    ],
    ["FuncOpenListUpdate", () => player.updateFuncOpenList({ open_list: ids }), () => model().funcOpenList, ids],
    ["PrivilegeUpdate", () => player.initPrivilegeList({ list }), () => player.privilegeList, list],
    ["AdBoxUpdate", () => player.updateAdBox({ ad_times: 1 }), () => player.adBox, { ad_times: 1 }],
  ];
  for (const [event, update, read, expected] of updates) {
    events = [];
    // Runs during the dispatch, so it fails if the event goes out before the record is changed.
    onEvent = () => expect(read(), event).toEqual(expected);
    update();
    // Comparing the whole list catches a missing event, a second one and a foreign one alike.
    expect(events).toEqual([event]);
  }
  events = [];
  // Checked at both events, so both lists must be complete at the first. The inlay list still
  // holds an entry from the loop; a message without `inlay_list` has to clear it.
  onEvent = () => expect([model().gemList, model().gemInlayList]).toEqual([[{ base_id: 5 }], []]);
  player.initGemList({ list: [{ base_id: 5 }] });
  expect(events).toEqual(["GemListUpdate", "GemInlayListUpdate"]);
});

test("items are added unchecked, updated where they are known, and deleted by id", () => {
  login();
  player.initItemList([item(1), item(2)]);
  // The update of 2 reaches the entry already there, giving 9, and the added 2 with 5 is appended
  // beside it. Item 8 is unknown, so its update is dropped.
  player.updateItems({ add_list: [item(2, 5), item(3)], update_list: [item(2, 9), item(8)] });
  expect(model().itemList.map(({ id, num }) => [id?.toNumber(), num])).toEqual([
    [1, 1],
    [2, 9],
    [2, 5],
    [3, 1],
  ]);
  const before = model().itemList;
  // Deleting 2 removes both entries with that id, and 4 goes although the same message added it.
  player.updateItems({ add_list: [item(4)], del_ids: [numberToLong(2), numberToLong(4)] });
  expect(model().itemList.map(({ id }) => id?.toNumber())).toEqual([1, 3]);
  // A reader that kept the old array now holds an outdated one, which is why lists are fetched
  // again after each event.
  expect(model().itemList).not.toBe(before);
  // Even an empty message raises `ItemUpdate`, the third in the list below.
  player.updateItems({});
  expect(events).toEqual(["ItemListUpdate", "ItemUpdate", "ItemUpdate", "ItemUpdate"]);
});

test("equipment and gems follow the same rules by their own keys", () => {
  login();
  player.initEquipBagList([{ id: numberToLong(5) }, { id: numberToLong(6) }]);
  // The piece to delete is named by a plain number while the stored id is a `Long`; both must come
  // to the same key.
  player.updateEquips({ update_list: [{ id: numberToLong(6), lv: 3 }], del_ids: [5] });
  expect(model().equipList).toEqual([{ id: numberToLong(6), lv: 3 }]);
  player.initGemList({ list: [{ base_id: 300001, num: 1 }, { base_id: 300002 }] });
  // Gems carry no id of their own here: update and deletion both find them by `base_id`.
  player.updateGems({ update_list: [{ base_id: 300001, num: 4 }], del_ids: [300002] });
  expect(model().gemList).toEqual([{ base_id: 300001, num: 4 }]);
});

test("relics, runes and appearances are put in place or added", () => {
  login();
  // Relic 1 is added and then overwritten by its update, relic 2 is added though it comes as an
  // update, and the entry without a `base_id` is dropped.
  player.updateRelics({
    add_list: [{ base_id: 1 }, {}],
    update_list: [{ base_id: 1, activate_state: 2 }, { base_id: 2 }],
  });
  expect(player.relicsList).toEqual([{ base_id: 1, activate_state: 2 }, { base_id: 2 }]);
  const rune = (id: number, lv: number) => ({ id: numberToLong(id), lv });
  // Rune 1 ends at level 2 because updates follow additions. Rune 0 is refused, and rune 3 is put
  // in by the update and taken out again by the deletion.
  player.updateRunes({
    add_list: [rune(1, 1), rune(0, 9)],
    update_list: [rune(1, 2), rune(2, 1), rune(3, 1)],
    del_ids: [numberToLong(3)],
  });
  expect(player.runeList).toEqual([rune(1, 2), rune(2, 1)]);
  // The second entry has the same `base_id` and takes the place of the first.
  player.addEquipAppearanceItems([{ base_id: 5 }, { base_id: 5, reward_status: 2 }]);
  expect(model().equipAppearanceList).toEqual([{ base_id: 5, reward_status: 2 }]);
  player.updateEquipAppearanceSuitIds([6]);
  player.addEquipAppearanceSuitIds([5, 5, 6]);
  expect(model().equipAppearanceSuitIds).toEqual([6, 5]);
  events = [];
  // Empty lists must stay silent, so that listeners do not refresh for nothing.
  player.addEquipAppearanceItems([]);
  player.addEquipAppearanceSuitIds([]);
  player.updateWings([]);
  expect(events).toEqual([]);
});

test("dungeons go by type, talents by id, and what is opened and closed at once ends closed", () => {
  login();
  player.updateDungeonList([{ type: 2, base_id: 1001 }]);
  // The type finds the dungeon, so the entry is replaced although its `base_id` goes from 1001 to
  // 1002.
  player.updateDungeon({ update: { type: 2, base_id: 1002, times: 1 } });
  expect(player.dungeonList).toEqual([{ type: 2, base_id: 1002, times: 1 }]);
  player.updateTalent({ base_id: 400001 });
  player.updateTalent({ base_id: 400001, lv: 2 });
  expect(model().talentList).toEqual([{ base_id: 400001, lv: 2 }]);
  player.updateFuncOpenList({ open_list: [3] });
  // 0 is no valid id, the repeated 5 is kept once, and 7 is opened and closed again, so only 5
  // joins the 3 already open.
  player.updateFuncOpen({ update_list: [5, 0, 5, 7], close_list: [7, -1] });
  expect(model().funcOpenList).toEqual([3, 5]);
  events = [];
  // Neither message names what it is about, so nothing is changed and no event is raised.
  player.updateDungeon({});
  player.updateTalent({ lv: 4 });
  expect(events).toEqual([]);
});

test("advert counters are brought into form; the total may change alone", async () => {
  // Without a record the counters are dropped quietly: no error, and no record made for them.
  player.updateSysAdTimesList({ list: [{ base_id: 1, times: 3 }] });
  expect(player.playerModel).toBeUndefined();
  login();
  // The later entry for 1 wins with 2 times, and the one without a `base_id` is left out.
  player.updateSysAdTimesList({
    list: [{ base_id: 1, times: 3 }, { times: 5 }, { base_id: 1, times: 2 }],
    ad_total_times: 7,
  });
  expect([player.sysAdTimesList, player.getSysAdTotalTimes()]).toEqual([[{ base_id: 1, times: 2 }], 7]);
  // `base_id` 0 names no counter, yet the total in the same message still counts.
  player.updateSysAdTimes({ update: { base_id: 0 }, ad_total_times: 9 });
  expect([events, player.getSysAdTotalTimes()]).toEqual([["SysAdTimesUpdate"], 9]);
  // The fields may also stand directly in the message, without `update`. A negative count is read
  // as 0, and a missing total leaves the 9 alone.
  player.updateSysAdTimes({ base_id: 10, times: -4 });
  expect([player.getSysAdRemainTimes(1), player.getSysAdRemainTimes(10), player.getSysAdTotalTimes()]).toEqual([
    2, 0, 9,
  ]);
  // Only the last check needs the tables: the limit of 5 is not in any message above.
  Context.getContainer().register(shippedTables());
  expect(await player.getSysAdTimesState(1)).toEqual({ baseId: 1, remainTimes: 2, limitTimes: 5 });
});

test("gifts that the server has not named are unclaimed, but cannot be shared for", () => {
  login();
  // With no entries from the server both steps read as status 1, not yet done.
  expect(player.sidebar).toEqual({ click_status: 1, reward_status: 1 });
  expect([player.canReceiveSidebarReward(), player.canReceiveShareReward()]).toEqual([false, false]);
  // Entry 1 with status 2 makes the sidebar reward claimable. For sharing it is enough that 3 is
  // named, even without a status.
  player.updateWelfareList({ list: [{ base_id: 1, status: 2 }, { base_id: 3 }, { status: 2 }] });
  expect([player.canReceiveSidebarReward(), player.canReceiveShareReward()]).toEqual([true, true]);
  // Entry 2 with status 2 marks the sidebar reward as received, so it can no longer be claimed.
  player.updateWelfare({ update_list: [{ base_id: 2, status: 2 }] });
  expect([player.canReceiveSidebarReward(), player.isSidebarRewardReceived()]).toEqual([false, true]);
  player.updateWelfare({ update_list: [{ status: 2 }] });
  expect(events).toEqual(["SidebarUpdate", "SidebarUpdate"]);
});

test("adverts are skipped with the privilege, up to its last second, or with a ticket", () => {
  login();
  const seconds = 1_700_000_000;
  // Freezes the clock in the last millisecond of a second, where rounding up instead of down would
  // give a different answer.
  vi.spyOn(Date, "now").mockReturnValue(seconds * 1000 + 999);
  const skips = (end_timestamp?: number) => {
    player.updatePrivilegeList({ update_list: [{ base_id: 1, end_timestamp }] });
    return player.canSkipAd();
  };
  // No end time means no expiry. An end one second ahead still holds, while one equal to the
  // current second has run out.
  expect([skips(undefined), skips(seconds + 1), skips(seconds)]).toEqual([true, true, false]);
  // The privilege has just run out, so only the ticket can allow the skip. Its `num` of 0 shows
  // that the entry's presence is what counts.
  player.initItemList([item(44, 0, 110002)]);
  expect([player.canSkipAd(), player.getSkipTicketCount(), player.getSkipTicketItemId()]).toEqual([true, 0, 44]);
  // Gives `Date.now` back its real behaviour for the tests that follow.
  vi.restoreAllMocks();
});

test("before the player data, looks, runes and wings make a record; everything else is refused", () => {
  // These go through `record`, which throws before anything is written, so the next check finds
  // neither a record nor an event.
  expect(() => player.updateResourceList([])).toThrow();
  expect(() => player.updateItems({ add_list: [item(1)] })).toThrow();
  expect([player.playerModel, events]).toEqual([undefined, []]);
  // Needs no login, because wings create the record. For type 1 the later level 4 wins; the entry
  // without a type and the one with a negative level are dropped.
  player.updateWings([{ type: 1, lv: 3 }, { lv: 1 }, { type: 1, lv: 4 }, { type: 2, lv: -1 }]);
  expect(player.wingList).toEqual([{ type: 1, lv: 4 }]);
  // The player data fills the record that the wings created instead of replacing it.
  player.initPlayerModel({ lv: 2 });
  expect([model().lv, player.wingList]).toEqual([2, [{ type: 1, lv: 4 }]]);
});

test("a change of combat power is shown, the player data's own is not", () => {
  const shown: number[][] = [];
  standIn(FightBanner, { show: (...values: number[]) => shown.push(values) });
  // `initPlayerModel` writes the value without going through `updateFight`, so the banner is not
  // called for the first 100.
  player.initPlayerModel({ fight: numberToLong(100) });
  player.updateFight(numberToLong(150));
  expect(shown).toEqual([[100, 150]]);
});

test("memos are read once, the newest only", () => {
  player.recordWelfareRewardRequest(3);
  player.recordWelfareRewardRequest(4);
  expect([player.consumeWelfareRewardRequest(), player.consumeWelfareRewardRequest()]).toEqual([4, null]);
  // No stage is given, so the won stage is 0. There is no record either, and its undefined stage
  // differs from 0, so the flag is handed out at once and then lowered.
  player.setPendingRatingCheck();
  expect([player.consumeRatingCheck(), player.consumeRatingCheck()]).toEqual([true, false]);
});
