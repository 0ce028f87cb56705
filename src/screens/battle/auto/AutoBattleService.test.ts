/*
 * Plays the auto battle loop in a test game whose server can be given values, muted or made to
 * refuse. The tests let game time run and then compare the requests sent, the screens open and the
 * player's progress. The choice of better equipment is tested on its own first.
 */
import { expect, test } from "vitest";
import { ECSManager } from "#battle/driver";
import { Context, EventTrigger, GameEvent, ViewKeys } from "#framework";
import { c2s_proto_id, longToNumber, numberToLong } from "#protocol";
import { startBattles } from "#test/battles";
import { startLobby } from "#test/lobby";
import { AutoBattleService } from "./AutoBattleService";
import { getBetterEquipmentsByPosition } from "./betterEquipment";

const [SWORD, HELMET, CLOTHES] = [210001, 220001, 230001];
/**
 * The requests of one full round, in the order the loop sends them.
 */
const CYCLE = ["one_click_decompose_equip", "wear_or_take_off_equip", "enter_scene"];

async function start() {
  const battles = await startBattles();
  const { online } = battles;
  const loop = Context.requireService(AutoBattleService);
  // Each call covers only the requests since the previous one, as the second loop test shows.
  const asked = () =>
    online.control
      .requests()
      .map(({ name }) => name)
      .filter((name) => CYCLE.includes(name));
  return { battles, online, loop, asked };
}

test("of each slot the first strongest piece is chosen, if it beats the worn one", async () => {
  const pieces = [
    [CLOTHES, 5],
    [HELMET, 100],
    [HELMET, 110],
    [HELMET, 120],
    [HELMET, 120],
    [SWORD, 50],
    [SWORD, 50],
    [299999, 999],
  ];
  await startLobby({
    equipList: pieces.map(([base_id, fight], at) => ({ id: numberToLong(at + 1), base_id, fight })),
    equip_list: [
      { pos: 2, id: numberToLong(2) },
      { pos: 1, id: numberToLong(7) },
    ],
  });
  // Ids follow the order of the pieces. Helmets 4 and 5 tie at 120 and beat the worn 100, so the
  // first wins; sword 6 only equals the worn sword 7; clothes 1 fill an empty slot. The piece with
  // base id 299999 is passed over despite its 999.
  expect((await getBetterEquipmentsByPosition()).map(({ id }) => longToNumber(id))).toEqual([4, 1]);
});

test("the loop counts down, tidies the bag, fights the stage and its chase monster, and goes on", async () => {
  const { battles, online, loop, asked } = await start();
  online.control.set({ values: { stage: 5, lv: 150 } });
  // Gives the round something to wear; without it the middle request of the cycle would be
  // missing.
  online.control.give({ rewards: [[SWORD, 1]] });
  const seconds: number[] = [];
  EventTrigger.on(GameEvent.AutoBattleCountdownUpdate, (left) => seconds.push(left), { onDestroy() {} });

  loop.setEnabled(true);
  await battles.untilEntered();
  expect(seconds).toEqual([0, 5, 4, 3, 2, 1, 0]);
  expect(asked()).toEqual(CYCLE);
  await online.until(() => !battles.isRunning, 120);
  await battles.untilEntered();
  expect(online.control.player()).toMatchObject([{ stage: 6, entries: 1, chaseKills: 1 }]);

  await online.until(() => online.isOpen(ViewKeys.BattleResultView), 120);
  // Switching off cancels the timer that would close the result screen after 1.2 seconds, so it is
  // still open ten seconds later.
  loop.setEnabled(false);
  await online.run(10);
  expect(online.isOpen(ViewKeys.BattleResultView)).toBe(true);
}, 30_000);

test("neither silence nor a refusal stops the loop, and switching it off and on never doubles it", async () => {
  const { battles, online, loop, asked } = await start();
  online.control.mute({ cmd: c2s_proto_id.c2s_one_click_decompose_equip, times: 2 });
  online.control.error({ cmd: c2s_proto_id.c2s_enter_scene, code: 1705, times: 1 });
  loop.setEnabled(true);
  // The first request goes out at 5 seconds and is still waiting for its muted reply when the loop
  // is switched off and on.
  await online.run(5.5);
  loop.toggle();
  loop.toggle();
  // The new countdown ends at 10.5 seconds and its muted request would time out at 12. At 11.9
  // there are thus two decompose requests and no battle; a surviving first round would have added
  // one.
  await online.run(6.4);
  expect(asked()).toEqual([CYCLE[0], CYCLE[0]]);
  await battles.untilEntered();
  // The time-out lets the first entry go out, the server refuses it, and a whole new round
  // follows.
  expect(asked()).toEqual([CYCLE[2], CYCLE[0], CYCLE[2]]);
});

test("a countdown that runs out in a dungeon leaves the run alone", async () => {
  const { battles, online, loop, asked } = await start();
  online.control.set({ values: { stage: 10, lv: 20 } });
  loop.setEnabled(true);
  await online.run(4);
  battles.askForDungeon();
  // Long enough to outlast the five-second countdown, yet not even the bag is tidied.
  await online.run(11);
  expect([ECSManager.instance?.battleKind, asked()]).toEqual(["dungeon", []]);
});

test("what the player opens during the countdown does not stay over the battle", async () => {
  const { battles, online, loop } = await start();
  const opened = [ViewKeys.DungeonListView, ViewKeys.SettingView];
  loop.setEnabled(true);
  for (const key of opened) void online.views.openUI(key);
  // Both screens must really be open before the battle starts, or the last check would prove
  // nothing.
  await online.until(() => opened.every((key) => online.isOpen(key)));
  await battles.untilEntered();
  expect(opened.filter((key) => online.isOpen(key))).toEqual([]);
});
