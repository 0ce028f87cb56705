/*
 * Plays two gem stories against an online game: draws in the shop through a refusal and a
 * reconnect, and gems that are merged, inlaid and taken into a fight. Both start at stage 10, and
 * each expectation builds on the state left by the taps before it, so the steps can't be
 * reordered.
 */
import { expect, test } from "vitest";
import { ECSManager } from "#battle/driver";
import { BattleAttributesComponent } from "#battle/world";
import { BattleAttributeId, ResourceId } from "#data";
import { ViewKeys } from "#framework";
import { c2s_proto_id, longToNumber } from "#protocol";
import { cellsAt, type OnlineGame, rowsAt, startOnline, textAt } from "#test/online";
import { red } from "./testGems";

const THREE = "ScrollView/view/content/3lianNode";
const { Attack, DamagePercent } = BattleAttributeId;
const DAY_MS = 86_400_000;

async function startAtStage10(): Promise<OnlineGame> {
  const online = await startOnline();
  online.control.set({ values: { stage: 10 } });
  await online.run();
  return online;
}

/** The number of rewards shown. */
async function acceptRewards(online: OnlineGame): Promise<number> {
  const popup = online.screen(ViewKeys.GemShopDrawResultView);
  const { length } = cellsAt(popup, "bagList");
  await online.tap(popup, "MediumBtn");
  return length;
}

test("draws survive a refusal and a lost connection, and the free one is back the next day", async () => {
  const online = await startAtStage10();
  const { control } = online;
  control.give({ rewards: [[ResourceId.Diamond, 399]] });
  await online.openTab("btnShop");
  const shop = online.screen(ViewKeys.GemShopView);
  const free = () => textAt(shop, `${THREE}/freeBtn/leftTime`);

  // The refused draw must cost nothing: one toast and still 399 diamonds. The second tap on the
  // same button then goes through.
  control.error({ cmd: c2s_proto_id.c2s_gem_shop_draw, code: 1702 });
  await online.tap(shop, `${THREE}/payBtn`);
  await online.run();
  expect([online.toasts.length, online.player.getResourceAmount(ResourceId.Diamond)]).toEqual([1, 399]);
  await online.tap(shop, `${THREE}/payBtn`);
  expect([await acceptRewards(online), textAt(shop, "level/lvLabel1")]).toEqual([3, "Lv.2"]);
  await online.tap(shop, `${THREE}/freeBtn`);
  expect([await acceptRewards(online), free()]).toEqual([3, "剩余次数:2"]);

  // The day changes after the connection is dropped, and the free count must still return from 2
  // to 3.
  control.drop({ refuse: 1 });
  await online.run();
  control.clock({ add: DAY_MS });
  await online.run(8, 0.25);
  expect(free()).toBe("剩余次数:3");
  // Two accepted draws of three gems each make 6; the refused one adds none.
  expect(online.player.playerModel!.gemList.reduce((sum, { num = 0 }) => sum + num, 0)).toBe(6);
});

test("merged gems are inlaid, also in sockets opened by adverts, and the set effect goes into the fight", async () => {
  const online = await startAtStage10();
  online.control.give({
    rewards: [
      [red(9), 6],
      [red(10), 2],
      [red(11), 1],
      [red(12), 2],
    ],
  });
  // Read before a gem is inlaid, as the base for the raised attack below.
  const plainAttack = longToNumber(online.player.attrList.find(({ id }) => id === Attack)!.val);
  await online.openTab("btnGem");
  const merge = online.screen(ViewKeys.GemCompositeView);
  // Three gems make one of the next level: 6 of level 9 give 2, the 4 of level 10 give 1 and leave
  // 1, and so 2 of level 11 stay beside 2 of level 12.
  await online.tap(merge, "btnOneKeyComposite");
  expect(await acceptRewards(online)).toBe(1);

  await online.tap(online.screen(ViewKeys.GemUIView), "tab/toggle2");
  const [weapon] = rowsAt(online.screen(ViewKeys.GemInlayListView), "ScrollView/view/content");
  // The first tap opens the socket by an advert; the second, now on an open socket, leads to the
  // page of the part.
  await online.tap(rowsAt(weapon, "posInfo")[3]);
  await online.tap(rowsAt(weapon, "posInfo")[3]);
  const page = online.screen(ViewKeys.GemInlayView);
  await online.tap(rowsAt(page, "posInfo")[4]);
  await online.tap(page, "oneKeyCompositeBtn");
  expect(rowsAt(online.screen(ViewKeys.GemAttrActView), "content")).toHaveLength(5);
  await online.tap(online.screen(ViewKeys.GemAttrActView), "compositeBtn");
  await online.tap(page, "btn_guanbi");
  // 12 + 12 + 11 + 11 + 10 = 56, so all five sockets must be filled.
  expect(textAt(weapon, "attrInfo")).toBe("宝石等级：Lv56，攻击力+25%，造成的伤害+5%");

  await online.openTab("btnFight");
  await online.tap(online.screen(ViewKeys.FightUIView).findByName("btnStart")!);
  await online.until(() => ECSManager.instance?.scene?.playerEntity);
  await online.run(2);
  const attributes = ECSManager.instance!.scene!.playerEntity!.getComponent(BattleAttributesComponent)!;
  // In ten-thousandths: the five gems add 21880 and the set effect 2500 (25%), so the attack is
  // 3.438 times the plain one, rounded down.
  const gemBonus = 2 * 5430 + 2 * 4020 + 2980;
  const raisedAttack = Math.floor((plainAttack * (10_000 + gemBonus + 2500)) / 10_000);
  expect([attributes.getValue(Attack), attributes.getValue(DamagePercent)]).toEqual([raisedAttack, 500]);
});
