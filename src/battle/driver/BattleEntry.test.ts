/*
 * Plays entries into a battle against a simulated server and checks that no second one goes out
 * while one is pending. `start` brings a player at stage 10 and level 20 into the lobby. Each test
 * then delays, silences or cuts the connection, and compares the entry requests that left the
 * client with the battle that runs.
 */
import { expect, test } from "vitest";
import { AutoBattle, Context, ViewKeys } from "#framework";
import { c2s_proto_id } from "#protocol";
import { type Battles, startBattles } from "#test/battles";
import { ECSManager } from "./ECSManager";

const ROBOT = 900_049;
/**
 * The keys are also the request names that `asked` looks for, so they must match the names in the
 * request log.
 */
const ENTRIES = {
  enter_scene: (battles: Battles) => battles.askForStage(),
  dungeon_enter: (battles: Battles) => battles.askForDungeon(),
  arena_challenge: (battles: Battles) => battles.askForDuel(ROBOT),
};

async function start() {
  const battles = await startBattles();
  const { online } = battles;
  online.control.set({ values: { stage: 10, lv: 20 } });
  await online.run();
  // A second call gives only what was sent since the first: below, `dungeon_enter` is read once
  // and then `enter_scene` stands alone.
  const asked = () => online.control.requests().flatMap(({ name }) => (name in ENTRIES ? name : []));
  const tapStart = () => online.tap(online.screen(ViewKeys.FightUIView), "BottomNode/btnStart");
  return { battles, online, asked, tapStart, loop: Context.requireService(AutoBattle) };
}

test.each([
  ["enter_scene", "stage"],
  ["dungeon_enter", "dungeon"],
  ["arena_challenge", "arena"],
] as const)("after a late %s nobody asks for another battle, before its answer or after", async (first, kind) => {
  const { battles, online, asked, loop } = await start();
  online.control.lag({ ms: 7000 });
  loop.setEnabled(true);
  ENTRIES[first](battles);
  // Ten rounds of a second outlast the lag of 7 s, so all three kinds are asked for both before
  // the answer and during the battle.
  for (let sec = 0; sec < 10; sec++) {
    await online.run(1, 0.1);
    for (const ask of Object.values(ENTRIES)) ask(battles);
  }
  expect([asked(), ECSManager.instance?.battleKind]).toEqual([[first], kind]);
});

test("the start button says why it does nothing, and works again after the time-out", async () => {
  const { battles, online, asked, tapStart } = await start();
  online.control.mute({ cmd: c2s_proto_id.c2s_dungeon_enter });
  battles.askForDungeon();
  // At 9 s the entry still blocks the button; one second later it has timed out.
  await online.run(9, 0.25);
  await tapStart();
  expect([asked(), online.toasts]).toEqual([["dungeon_enter"], ["请求过于频繁"]]);
  await online.run(1);
  await tapStart();
  expect(asked()).toEqual(["enter_scene"]);
});

test("an entry that waits for the connection does not time out before it has left", async () => {
  const { battles, online, asked, loop } = await start();
  online.control.drop({ refuse: 6 });
  await online.run(0.1);
  battles.askForDungeon();
  // With the loop on, an entry that timed out too early would show as an additional `enter_scene`.
  loop.setEnabled(true);
  await battles.untilEntered();
  expect([asked(), ECSManager.instance?.battleKind]).toEqual([["dungeon_enter"], "dungeon"]);
});

test.each([false, true])("the loop starts after a dungeon has replaced an overdue stage (on: %s)", async (isOn) => {
  const { battles, online, loop } = await start();
  online.control.delay({ cmd: c2s_proto_id.c2s_enter_scene, ms: 11_000 });
  battles.askForStage();
  // The dungeon is asked for at 10.5 s, past the time-out, while the stage's answer is still due
  // at 11 s.
  await online.run(10.5, 0.25);
  loop.setEnabled(isOn);
  battles.askForDungeon();
  await battles.untilEntered();
  loop.setEnabled(false);
  battles.weaken(battles.hero);
  await battles.fight();
  await battles.leave();
  loop.setEnabled(true);
  await online.until(() => ECSManager.instance?.battleKind === "stage");
});
