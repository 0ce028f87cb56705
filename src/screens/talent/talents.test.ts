/*
 * Drives the talent screens through taps, incoming messages and adverts, and checks what they draw
 * and send. The described groups start a lobby with given player data, feed it server messages by
 * hand and read the requests it has sent, which stay unanswered there. The last two tests run an
 * online session, where a request changes the player's state and the screens follow. Screens are
 * read by node path, and talents are named by node number, which idOf turns into a talent id.
 */
import { describe, expect, test, vi } from "vitest";
import { FuncOpenId, type IPlayerPrefModel, ResourceId, SysAdTimesId } from "#data";
import { type GameNode, Sprite } from "#engine";
import { ViewKeys } from "#framework";
import { NetUtil } from "#net";
import { SdkRewardAdGuard } from "#platform";
import { c2s_proto_id } from "#protocol";
import { startBattles } from "#test/battles";
import { cellsAt, nodeAt, resources, startLobby, textAt } from "#test/lobby";
import { startOnline } from "#test/online";

const TREE = "ScrollView/view/content";

/** Talents are named by the number of their node. */
const idOf = (node: number) => 400000 + node - 1;

/**
 * Starts a lobby in which the given nodes are active at level 1. Fields in `more` come last and
 * replace the ones set here.
 */
const having = (nodes: number[], points = 0, more: Partial<IPlayerPrefModel> = {}) =>
  startLobby({
    talentList: nodes.map((node) => ({ base_id: idOf(node), lv: 1 })),
    resourceList: resources({ [ResourceId.TalentPoint]: points }),
    ...more,
  });

/**
 * Gives the numbers of those among nodes 1 to 30 whose part at this path is shown.
 */
const showing = (page: GameNode, path: string) =>
  Array.from({ length: 30 }, (_, at) => at + 1).filter((node) => nodeAt(page, `${TREE}/item${node}/${path}`).shown);

/** In the first active slot of a screen. */
const iconOf = (screen: GameNode) =>
  screen.findByName("activeSkill1")!.findByName("icon")!.ensureComponent(Sprite).frame?.name;

/** The next advert plays until the result is called. */
function holdAdvert(): () => void {
  // The promise runs its executor at once, so the function returned is already the resolver, not
  // this empty one.
  let end = () => {};
  vi.spyOn(SdkRewardAdGuard, "show").mockReturnValue(
    new Promise((resolve) => {
      end = () => resolve(true);
    }),
  );
  return end;
}

describe("the tree", () => {
  test("shows what is active, what is next and what the points are enough for", async () => {
    const lobby = await having([1, 5, 6], 1);
    const page = await lobby.open(ViewKeys.TalentView);
    expect(showing(page, "medal/skill/unlock")).toEqual([1, 5, 6]);
    // Open are the inactive nodes with an active prerequisite. Of these, 7 asks for an advert
    // instead of points.
    expect(showing(page, "btnAdd/addOpen")).toEqual([2, 7, 8]);
    expect(showing(page, "medal/skill/lock/advertMark")).toEqual([7]);
    // Node 1 has no prerequisite and so no lit branch. Node 8 is reached here through its second
    // one.
    expect([showing(page, "branch1/lit"), showing(page, "branch2/open")]).toEqual([[5, 6], [8]]);
    expect(showing(page, "redPoint")).toEqual([2]);

    // One point pays for node 2 but not for node 8, which costs two.
    await lobby.receive("resource_update", { list: resources({ [ResourceId.TalentPoint]: 2 }) });
    expect([showing(page, "redPoint"), textAt(page, "header/points")]).toEqual([[2, 8], "2"]);
  });

  test("opens at the highest active talent, whole though a talent changes meanwhile, and then stays put", async () => {
    const lobby = await having([1, 17]);
    // The screen is there, its tables are not yet.
    lobby.views.openUI(ViewKeys.TalentView).then(() => lobby.player.updateTalent({ base_id: idOf(2), lv: 1 }));
    await lobby.run();
    const page = lobby.screen(ViewKeys.TalentView);
    // Arrives once the page has opened: it must change the name of node 28 but not scroll away
    // from node 17.
    await lobby.receive("talent_update", { base_id: idOf(28), lv: 3 });
    expect(nodeAt(page, `${TREE}/item17`).worldY).toBeCloseTo(nodeAt(page, "ScrollView").worldY);
    // Three levels of 3% each make 9%, while node 29 is still at level 0.
    expect([28, 29].map((node) => textAt(page, `${TREE}/item${node}/talentName`))).toEqual(["力量+9%", "坚韧+0%"]);
  });

  // Each row gives the node, then the toasts, adverts and requests that two taps lead to.
  test.each([
    ["with enough points", 5, [], [], ["talent_add_point"]],
    ["one point short", 8, ["天赋点不足", "天赋点不足"], [], []],
    ["by advert", 4, [], ["talent_activate"], ["ad_talent_add_point"]],
    ["by advert, without its prerequisite", 7, ["请先解锁前置天赋", "请先解锁前置天赋"], [], []],
    ["that is active", 3, [], [], []],
  ])("a double tap on a talent %s", async (_case, node, toasts, adverts, requests) => {
    const lobby = await having([1, 2, 3], 1);
    const page = await lobby.open(ViewKeys.TalentView);
    // A refused tap raises its toast each time, while the second tap on an accepted talent adds
    // neither a request nor an advert.
    for (let tap = 0; tap < 2; tap++) await lobby.tap(page, `${TREE}/item${node}/btnAdd`);
    expect([lobby.toasts, lobby.adverts.shown]).toEqual([toasts, adverts]);
    expect(lobby.sent).toEqual(requests.map((name) => ({ name, body: { base_id: idOf(node) } })));
  });

  test("a reset takes an advert that is left and is watched to its end", async () => {
    // Node 27 is talent 400026, the one that makes the reset button appear.
    const lobby = await having([27]);
    const page = await lobby.open(ViewKeys.TalentView);
    const reset = () => lobby.tap(page, "header/resetNode/btnReset");
    await reset();
    // The first tap found no advert left. One now arrives, and the unrewarded watch does not use
    // it up for the third tap.
    await lobby.receive("sys_ad_times_update", { update: { base_id: SysAdTimesId.TalentAdReset, times: 1 } });
    lobby.adverts.rewarded = false;
    await reset();
    expect([lobby.toasts, lobby.sent]).toEqual([["今日次数已用完", "请完整观看广告"], []]);
    lobby.adverts.rewarded = true;
    await reset();
    expect(lobby.sent).toEqual([{ name: "talent_reset", body: {} }]);
  });
});

describe("the details", () => {
  // The third row names its talent and so shows that one's cost. Talent 1 grants 100801 and is
  // active, so the fourth has no button. The last stops at the zero and never tries the id.
  test.each([
    [{ skill_id: 100201 }, "惊雷斩", "天赋点*1"],
    [100301, "破势", "天赋点*1"],
    [{ id: 100101, talentId: idOf(3) }, "普通攻击", "天赋点*2"],
    [{ skillId: 100801 }, "旋风斩", null],
    [{ skillId: 0, id: 100201 }, "", null],
  ])("of %j", async (param, name, button) => {
    const lobby = await having([1]);
    const popup = await lobby.open(ViewKeys.SkillDesView, param as object);
    const label = nodeAt(popup, "btnActive/btnLabel");
    expect([textAt(popup, "skillName"), label.shown ? textAt(label) : null]).toEqual([name, button]);
  });

  test("an advert earns its talent even when the popup has closed meanwhile", async () => {
    // Active node 3 opens the advert talent 4, which grants skill 100203.
    const lobby = await having([3]);
    const endAdvert = holdAdvert();
    const popup = await lobby.open(ViewKeys.SkillDesView, { skillId: 100203 });
    await lobby.tap(popup, "btnActive");
    // The popup is gone before the reward arrives, so the request must not depend on the view.
    await lobby.tap(popup, "btn_guanbi");
    endAdvert();
    await lobby.run();
    expect(lobby.sent).toEqual([{ name: "ad_talent_add_point", body: { base_id: idOf(4) } }]);
  });
});

describe("the loadout", () => {
  // A filler gives an empty string, and a carried skill ends in a star.
  const describeCell = (cell: GameNode) =>
    nodeAt(cell, "unLock").active
      ? ""
      : textAt(cell, "skill/skillName") +
        textAt(cell, "skill/skillLv") +
        (nodeAt(cell, "skill/isEquip").active ? "*" : "");

  test("lists the best level of each skill, and loads and unloads by group", async () => {
    // The carried 100201 puts the star on 100202, the best level of its group.
    const lobby = await having([1, 2, 3, 5, 11], 0, { talentSkillList: [100801, 100201] });
    const popup = await lobby.open(ViewKeys.TalentEquipView);
    const cells = () => cellsAt(popup, "scrollView");
    expect(cells().map(describeCell)).toEqual(["惊雷斩Lv.2*", "影分身Lv.1", "旋风斩Lv.1*", "", "", ""]);
    // The carried skill is unloaded, the second one finds the slots full, and the filler does
    // nothing. No server answers, so the loadout stays as it was through all the taps.
    for (const index of [0, 1, 3]) await lobby.tap(cells()[index]);
    // The first active slot holds 100801, the first in the server's order. The passive slot is
    // empty and sends nothing.
    for (const slot of ["activeSkill1", "passiveSkill1"]) await lobby.tap(popup, `slots/${slot}`);
    await lobby.tap(popup, "tab/toggle2");
    await lobby.tap(cells()[0]);
    expect(lobby.toasts).toEqual(["主动技能槽已满"]);
    expect(lobby.sent.map(({ body }) => body)).toEqual([
      { skill_id: 100202, type: 2 },
      { skill_id: 100801, type: 2 },
      { skill_id: 100301, type: 1 },
    ]);
  });

  test("a long press describes the skill and changes nothing", async () => {
    const lobby = await having([1]);
    const [{ worldX, worldY }] = cellsAt(await lobby.open(ViewKeys.TalentEquipView), "scrollView");
    lobby.game.press(worldX, worldY);
    // Held long enough to count as a long press, so the release must not count as a tap too.
    await lobby.run(0.7);
    lobby.game.release();
    await lobby.run();
    expect([textAt(lobby.screen(ViewKeys.SkillDesView), "skillName"), lobby.sent]).toEqual(["旋风斩", []]);
  });
});

test("an unlocked talent's skill is carried, and stands on the skill bar of the next fight", async () => {
  const battles = await startBattles({ seed: 1 });
  const { online } = battles;
  online.control.set({ values: { features: [FuncOpenId.Talent] } });
  await online.run();
  await online.openTab("btnTalent");
  const page = online.screen(ViewKeys.TalentView);
  await online.tap(page, `${TREE}/item1`);
  await online.tap(online.screen(ViewKeys.SkillDesView), "btnActive");
  // The popup has closed by itself once the talent is active.
  expect([online.isOpen(ViewKeys.SkillDesView), online.toasts]).toEqual([false, ["旋风斩天赋解锁成功"]]);
  expect(iconOf(page)).toBe("skill_1008");

  await online.openTab("btnFight");
  await battles.enterStage();
  await online.run();
  expect(iconOf(online.screen(ViewKeys.PlayCtrlView))).toBe("skill_1008");
});

test("a reset gives the points back, also when the connection is lost during its advert", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const online = await startOnline();
  online.control.set({ values: { features: [FuncOpenId.Talent] } });
  online.control.give({ rewards: [[ResourceId.TalentPoint, 40]] });
  // The last of these, node 27, unlocks the reset.
  const trunk = [1, 2, 3, 8, 9, 10, 14, 15, 17, 18, 19, 23, 24, 26, 27];
  for (const node of trunk) NetUtil.send(c2s_proto_id.c2s_talent_add_point, { base_id: idOf(node) });
  await online.run();
  await online.openTab("btnTalent");
  const page = online.screen(ViewKeys.TalentView);
  const state = () => [textAt(page, "header/points"), textAt(page, `${TREE}/item28/talentName`)];
  for (let tap = 0; tap < 2; tap++) await online.tap(page, `${TREE}/item28/btnAdd`);
  // 40 points less 30 for the trunk and 2 for two levels leave 8. The levels add 3% each.
  expect(state()).toEqual(["8", "力量+6%"]);

  const endAdvert = holdAdvert();
  await online.tap(page, "header/resetNode/btnReset");
  // The connection drops while the advert still plays, so the reset it earns has to outlast the
  // loss.
  online.control.drop({ refuse: 1 });
  await online.run();
  endAdvert();
  await online.until(() => state()[1] === "力量+0%");
  // Only the two points of node 28 come back, 8 + 2 = 10, and the trunk keeps its 30.
  expect(state()).toEqual(["10", "力量+0%"]);
});
