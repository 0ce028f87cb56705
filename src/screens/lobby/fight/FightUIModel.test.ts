/*
 * Checks the fight tab's model without its view: growth texts and shares, the refusal of a
 * sacrifice, and the lock on starting a battle. Each test starts a lobby first, because the model
 * finds the player and the tables through its services.
 */
import { expect, test } from "vitest";
import { EventTrigger, GameEvent } from "#framework";
import { resources, startLobby } from "#test/lobby";
import { FightUIModel } from "./FightUIModel";

/**
 * Far enough up that neither the level nor the sacrifice has a next step.
 */
const LAST = 100_000;

// The first level costs 80 experience, the first sacrifice 20 essence.
test.each<[string, object, exp: [string, number], res: [string, number], canUpgrade: boolean]>([
  ["one short", { resourceList: resources({ 3: 79, 4: 10 }) }, ["79/80", 79 / 80], ["10/20", 0.5], false],
  ["just enough", { resourceList: resources({ 3: 80, 4: 999 }) }, ["80/80", 1], ["999/20", 1], true],
  ["nothing", { resourceList: [] }, ["0/80", 0], ["0/20", 0], false],
  [
    "the last levels",
    { lv: LAST, sacrifice_lv: LAST, resourceList: resources({ 3: 5 }) },
    ["已满级", 1],
    ["已满级", 0],
    false,
  ],
])("growth with %s", async (_, data, exp, res, canUpgrade) => {
  await startLobby(data);
  const model = new FightUIModel();
  await model.refreshLvAndExp();
  // At the cap the share only tells whether anything is held: 5 experience gives 1, no essence
  // gives 0. Below it the share stops at 1, as with 999 of 20.
  expect([model.expValue.value, model.expProgress.value]).toEqual(exp);
  expect([model.resValue.value, model.resProgress.value]).toEqual(res);
  expect([model.showUpLvBtn.value, model.showExpNode.value]).toEqual([canUpgrade, !canUpgrade]);
});

test("the sacrifice tells what is missing", async () => {
  const { player, toasts } = await startLobby({ resourceList: resources({ 4: 19 }) });
  const model = new FightUIModel();
  expect(await model.canOpenSacrificeUp()).toBe(false);
  player.updateResourceList(resources({ 4: 20 }));
  expect(await model.canOpenSacrificeUp()).toBe(true);
  player.updateSacrificeLv(LAST);
  expect(await model.canOpenSacrificeUp()).toBe(false);
  // Three calls, two toasts: 20 of 20 passes silently.
  expect(toasts).toEqual(["装备精华不足", "已满级"]);
});

test("one start is under way at a time", async () => {
  await startLobby({ stage_id: 12 });
  const started: number[] = [];
  EventTrigger.on(GameEvent.SwitchMap, (stage) => started.push(stage), { destroy() {} });
  const model = new FightUIModel();
  // The second start finds the first still pending and is refused until the reset.
  expect([model.startFight(), model.startFight()]).toEqual([true, false]);
  model.resetStartFightRequest();
  expect(model.startFight()).toBe(true);
  // Two events for three calls, so the refused start announced no stage.
  expect(started).toEqual([12, 12]);
});
