import { expect, test, vi } from "vitest";
import { ViewKeys } from "#framework";
import { c2s_proto_id } from "#protocol";
import { type Battles, startBattles } from "#test/battles";

const WEAKEST_OPPONENT = 900049;

async function startStrongHero(): Promise<Battles> {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const battles = await startBattles();
  battles.online.control.set({ values: { stage: 30, lv: 1500 } });
  await battles.online.run();
  return battles;
}

test("a stage whose wave reports were lost with the socket counts as won after the reconnect", async () => {
  const battles = await startStrongHero();
  const { online } = battles;
  const nextStage = () => online.player.playerModel?.stage_id;
  online.control.mute({ cmd: c2s_proto_id.c2s_pass_waves_id, times: 2 });
  await battles.enterStage();
  expect((await battles.fight()).win).toBe(true);
  await battles.leave();
  expect(nextStage()).toBe(30);

  online.control.drop();
  await online.until(() => nextStage() === 31);
}, 60_000);

test("a dungeon whose reports were lost with the socket counts as won after the reconnect", async () => {
  const battles = await startStrongHero();
  const { online } = battles;
  const nextLevel = () => online.player.dungeonList[0].base_id;
  online.control.mute({ cmd: c2s_proto_id.c2s_kill_monster, times: 2 });
  online.control.mute({ cmd: c2s_proto_id.c2s_dungeon_pass_success });
  battles.askForDungeon();
  expect((await battles.fight()).win).toBe(true);
  await battles.leave();
  expect(nextLevel()).toBe(1);

  online.control.drop();
  await online.until(() => nextLevel() === 2);
}, 60_000);

test("a duel whose result was lost with the socket is settled after the reconnect", async () => {
  const battles = await startStrongHero();
  const { online } = battles;
  online.control.mute({ cmd: c2s_proto_id.c2s_arena_challenge_result });
  battles.askForDuel(WEAKEST_OPPONENT);
  await battles.untilEntered();
  await online.until(() => battles.enemies.length > 0);
  battles.weaken(battles.enemies[0]);
  await online.until(() => online.control.requests().some(({ name }) => name === "arena_challenge_result"), 120);
  expect(online.isOpen(ViewKeys.BattleResultView)).toBe(false);

  online.control.drop();
  const { win, rewards = [] } = await battles.fight();
  expect([win, rewards.length > 0]).toEqual([true, true]);
}, 60_000);
