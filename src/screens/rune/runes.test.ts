/*
 * Plays the rune screens from end to end against a running game: forging, wearing, decomposing,
 * strengthening and the effect in battle. Each test starts a game of its own, is given runes and
 * then taps through the pages like a player. What the screens show is compared with the player's
 * state on the server side. Double taps and a dropped connection check that a request takes effect
 * once.
 */
import { expect, test, vi } from "vitest";
import { RuneSpecialEffectComponent } from "#battle/combat";
import { HealthComponent } from "#battle/world";
import { ItemId } from "#data";
import type { GameNode } from "#engine";
import { ViewKeys } from "#framework";
import { c2s_proto_id, longToNumber } from "#protocol";
import { Battles } from "#test/battles";
import { cellsAt, nodeAt, type OnlineGame, rowsAt, startOnline, textAt } from "#test/online";
import { RuneComposeView } from "./forge/RuneComposeView";
import { attrLines } from "./testRunes";

/**
 * The base id of a fragment; the rune forged from two of them has this id plus 100.
 */
const RED_WOLF = 700028;

async function openRunes(rewards: [id: number, amount: number, quality?: number, lv?: number][]) {
  const online = await startOnline();
  online.control.seed({ value: 3 });
  online.control.set({ values: { stage: 61 } });
  online.control.give({ rewards });
  await online.run();
  // Closes the screens that are open after the start, before the rune screen comes up.
  for (const key of [ViewKeys.GuideView, ViewKeys.MainUI]) online.views.closeUI(key);
  const host = await online.open(ViewKeys.RuneUI);
  const openPage = async (toggle: string) => {
    await online.tap(host, `ToggleContainer/${toggle}`);
    // The page opened last is the last child of the content root.
    return rowsAt(host, "contentRoot").at(-1)!;
  };
  return { online, openPage };
}

/**
 * A tap on a cell opens the detail popup, and the named button there acts on that rune.
 */
async function chooseFirst(online: OnlineGame, page: GameNode, button: string): Promise<void> {
  await online.tap(cellsAt(page, "bagList")[0]);
  await online.tap(online.screen(ViewKeys.RuneDes), button);
}

/**
 * The first tap is not awaited, so the second lands before the first has been answered.
 */
async function doubleTap(online: OnlineGame, button: GameNode): Promise<void> {
  online.game.tap(button);
  await online.tap(button);
}

test("two fragments become the rune of the preview, once; worn, it gives its totals and lights a bond", async () => {
  const { online, openPage } = await openRunes([[RED_WOLF, 2, 4, 12]]);
  const forge = await openPage("toggleCompose");
  await chooseFirst(online, forge, "btnPush");
  await chooseFirst(online, forge, "btnPush");
  // Read before forging, because a successful forge clears the picks and with them the preview.
  const preview = ["baseAttrNode", "randAttrNode"].map((name) => attrLines(forge, `preview/${name}/attrNode`));
  expect(preview[1].length).toBeGreaterThanOrEqual(3);
  await doubleTap(online, nodeAt(forge, "hearth/btnCompose"));
  // Both taps send the same two ids, as the picks stay until the result arrives. The first uses
  // the fragments up, so the second is refused.
  expect([online.player.runeList.length, online.toasts]).toEqual([1, ["符文不存在"]]);
  expect(attrLines(forge, "preview/baseAttrNode/attrNode")).toEqual([]);
  await online.tap(online.screen(ViewKeys.GemShopDrawResultView), "MediumBtn");

  const bag = await openPage("toggleRune");
  await online.tap(cellsAt(bag, "bagList")[0]);
  const detail = online.screen(ViewKeys.RuneDes);
  const section = (path: string) => attrLines(detail, `ScrollView/view/content/${path}`);
  expect([section("baseNode/baseAttrNode"), section("randNode/randAttrNode")]).toEqual(preview);
  // The special entry is new to the player: the preview has no section for it.
  expect(section("exNode/exAttrNode")).toHaveLength(1);
  await online.tap(detail, "btnEquip");
  await online.tap(rowsAt(bag, "board/slotNode")[1]);
  // The only rune is worn now and no longer listed in the bag.
  expect(cellsAt(bag, "bagList")).toEqual([]);
  // 240 raised by 1% is 242.4, shown as 242.
  expect(textAt(bag, "board/attack/attr1")).toBe(String(Math.round(240 * 1.01)));

  await online.tap(bag, "board/btnXueMai");
  const bonds = online.screen(ViewKeys.RuneEffect);
  expect(["Node1/lv", "Node2/lv"].map((path) => textAt(bonds, path))).toEqual(["12", "0"]);
  // The rune's level 12 reaches the first step, at 10, but not the second.
  expect(rowsAt(bonds, "Node1/Node").map((row) => nodeAt(row, "lit").active)).toEqual([true, false, false, false]);
  expect(textAt(rowsAt(bonds, "Node1/Node")[0])).toBe("10级：造成的伤害提高2.11%");
  expect(longToNumber(online.player.attrList.find(({ id }) => id === 36)?.val)).toBeGreaterThanOrEqual(12);
});

test("runes decompose for what the preview shows, once, and the essence strengthens a slot", async () => {
  const { online, openPage } = await openRunes([[RED_WOLF, 3, 4, 1]]);
  const bag = online.screen(ViewKeys.RuneBag);
  await online.tap(bag, "toolbar/btnBreak");
  // Tapping the tab that is already open closes the decomposition page, which leaves the bag as
  // the last page.
  expect(await openPage("toggleRune")).toBe(bag);
  await online.tap(bag, "toolbar/btnBreak");
  const page = online.screen(ViewKeys.RuneBreak);
  await online.tap(page, "toggleNode/toggle4");
  // Three runes at 64 each.
  expect(textAt(page, "foot/rewardValue")).toBe("192");
  await doubleTap(online, nodeAt(page, "foot/btnSure"));
  // A second payout would show 384. The reward falls to 0 because nothing is left to decompose.
  expect([textAt(page, "head/have/haveValue"), textAt(page, "foot/rewardValue")]).toEqual(["192", "0"]);
  await online.tap(online.screen(ViewKeys.GemShopDrawResultView), "MediumBtn");

  const ring = await openPage("toggleStrengthen");
  // Changing the tab closes the decomposition page along with the bag.
  expect([ViewKeys.RuneBag, ViewKeys.RuneBreak].some((key) => online.isOpen(key))).toBe(false);
  await online.tap(rowsAt(ring, "page/board/slotNode")[2]);
  await online.tap(ring, "page/below/btnStrengthen");
  // The tapped slot alone has risen to level 2; its neighbours keep their levels.
  expect(online.player.runeSlotList.slice(0, 4).map(({ lv }) => lv)).toEqual([1, 1, 2, 0]);
  expect([textAt(ring, "page/board/lv"), textAt(ring, "page/below/upTip")]).toEqual([
    "Lv.2",
    "孔位基础属性增幅：2%->3%",
  ]);

  // From level 11 on an attempt can fail.
  online.control.give({ rewards: [[ItemId.RuneEssence, 100_000]] });
  await online.run();
  let level = "";
  // Stops at the first failure, or after 30 attempts if none occurs.
  for (let attempt = 0; attempt < 30 && !online.toasts.includes("强化失败"); attempt++) {
    // Read before each attempt, so after the failure it holds the level that the attempt started
    // from.
    level = textAt(ring, "page/board/lv");
    await online.tap(ring, "page/below/btnStrengthen");
  }
  // A failed attempt costs no level.
  expect([online.toasts.at(-1), textAt(ring, "page/board/lv")]).toEqual(["强化失败", level]);
});

test("a refusal keeps the picks; a forge asked for without a connection happens once, also after leaving the page", async () => {
  const { online, openPage } = await openRunes([[RED_WOLF, 2]]);
  const forge = await openPage("toggleCompose");
  await chooseFirst(online, forge, "btnPush");
  await chooseFirst(online, forge, "btnPush");
  // Makes the next forge request fail, and just that one.
  online.control.error({ cmd: c2s_proto_id.c2s_rune_compose, code: 2206, times: 1 });
  await online.tap(forge, "hearth/btnCompose");
  // The second place still shows its icon, so the refusal has not cleared the picks.
  expect([online.toasts, nodeAt(forge, "hearth/cost2/icon").active]).toEqual([["符文合成材料不匹配"], true]);

  for (const level of ["warn", "error"] as const) vi.spyOn(console, level).mockImplementation(() => {});
  online.control.drop({ refuse: 1 });
  await online.run();
  const view = forge.getComponent(RuneComposeView)!;
  // Called directly, with no await before the screen closes, so the page is gone before an answer
  // can arrive.
  view.onClickCompose();
  online.views.closeUI(ViewKeys.RuneUI);
  await online.until(() => online.isOpen(ViewKeys.GemShopDrawResultView));
  // One rune, 700128, and no fragments: the request was carried out exactly once.
  expect(online.player.runeList.map(({ base_id }) => base_id)).toEqual([RED_WOLF + 100]);
  expect(online.isOpen(ViewKeys.RuneCompose)).toBe(false);
});

test("the shield of a bond guards the hero in the next fight", async () => {
  const { online } = await openRunes([[RED_WOLF, 1, 4, 60]]);
  const bag = online.screen(ViewKeys.RuneBag);
  await chooseFirst(online, bag, "btnEquip");
  await online.tap(rowsAt(bag, "board/slotNode")[0]);
  online.views.closeUI(ViewKeys.RuneUI);

  const battles = new Battles(online);
  await battles.enterStage();
  const { runtime } = battles.hero.getComponent(RuneSpecialEffectComponent)!;
  const health = battles.hero.getComponent(HealthComponent)!;
  await online.until(() => runtime.shields.length > 0);
  // Rounded down: a maximum health of 1000 would give a shield of 105.
  expect(runtime.shields[0].remaining).toBe(Math.floor(health.max * 0.1059));
  const whole = runtime.shields[0].remaining;
  // A used-up shield may have left the list; undefined differs from the full value too, so the
  // wait ends either way.
  await online.until(() => runtime.shields[0]?.remaining !== whole);
  // A shield that is gone counts as 0.
  expect(runtime.shields[0]?.remaining ?? 0).toBeLessThan(whole);
});
