/*
 * Plays whole battles against a test server and loses their reports or answers on the way, to
 * check that `OutcomeReport` delivers them after a reconnect. Each test first lets the server know
 * of the battle, then cuts the traffic, finishes the fight and drops the socket. What counts is
 * the progress afterwards: a win or loss has to arrive, must not count twice and must not hit a
 * later battle.
 */
import { expect, test, vi } from "vitest";
import { EventTrigger, GameEvent, ViewKeys } from "#framework";
import { c2s_proto_id } from "#protocol";
import type { Player } from "#server/state";
import { type Battles, startBattles } from "#test/battles";
import { ACCOUNT } from "#test/online";

const WEAKEST_OPPONENT = 900049;

async function startHero(lv = 1500): Promise<Battles> {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const battles = await startBattles();
  // Stage 30 is the baseline: it stays 30 while the win is unknown to the server and becomes 31
  // once it counts. The default level is for fights to be won; the tests about losses pass 1.
  battles.online.control.set({ values: { stage: 30, lv } });
  await battles.online.run();
  return battles;
}

/**
 * Reads the server's own state, so it shows what was counted even if the client has not heard of
 * it.
 */
const onServer = ({ online }: Battles) => online.control.player({ account: ACCOUNT }) as Player;

test("a stage whose wave reports were lost with the socket counts as won after the reconnect", async () => {
  const battles = await startHero();
  const { online } = battles;
  const nextStage = () => online.player.playerModel?.stage_id;
  // The fight is won on the client only, which is why the stage still reads 30 after leaving. Just
  // the repeat after the drop can raise it.
  online.control.mute({ cmd: c2s_proto_id.c2s_pass_waves_id, times: 2 });
  await battles.enterStage();
  expect((await battles.fight()).win).toBe(true);
  await battles.leave();
  expect(nextStage()).toBe(30);

  online.control.drop();
  await online.until(() => nextStage() === 31);
}, 60_000);

test("a dead line loses neither a stage nor its chase monster, also when the next stage was asked for", async () => {
  const battles = await startHero();
  const { online } = battles;
  await battles.enterStage();
  // Comes after the entry, so the server knows the stage but hears neither of its waves nor of the
  // chase monster.
  online.swallowRequests();
  await online.until(() => online.isOpen(ViewKeys.StageExtraMonsterView), 120);
  EventTrigger.dispatch(GameEvent.StageExtraMonsterFight);
  void online.views.closeUI(ViewKeys.StageExtraMonsterView);
  await online.until(() => battles.enemies.length > 0);
  battles.weaken(battles.enemies[0]);
  await battles.fight();
  await battles.leave();
  battles.askForStage();

  // The first drop brings the lost reports to the server. The second checks that another repeat
  // changes nothing: the stage stays 31 and does not become 32, and the chase kill stays at 1.
  for (let drops = 0; drops < 2; drops++) {
    online.control.drop();
    await online.run(2);
    expect(onServer(battles)).toMatchObject({ stage: 31, chaseKills: 1 });
  }
}, 60_000);

test("a dungeon whose reports were lost with the socket counts as won after the reconnect", async () => {
  const battles = await startHero();
  const { online } = battles;
  // The first dungeon in the list is the next one to play: 1 until the win counts, then 2.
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

test.each<[string, (battles: Battles) => Promise<void>]>([
  ["the dungeon is asked for on the dead line", async (battles) => battles.askForDungeon()],
  [
    "a stage is asked for during the reconnect",
    async (battles) => {
      // The refused attempt keeps the line down while the stage is asked for. The dungeon's report
      // then has to queue ahead of that request, or the new entry would replace the dungeon before
      // its win arrived.
      battles.online.control.drop({ refuse: 1 });
      await battles.online.run();
      battles.askForStage();
    },
  ],
])(
  "a dungeon that was won on a dead line counts also when %s",
  async (_what, ask) => {
    const battles = await startHero();
    const { online } = battles;
    battles.askForDungeon();
    await battles.untilEntered();
    online.swallowRequests();
    await battles.fight();
    await battles.leave();
    await ask(battles);

    online.control.drop();
    await online.until(() => online.player.dungeonList[0].base_id === 2);
  },
  60_000,
);

test("a loss that is reported again does not end the next run of that dungeon", async () => {
  const battles = await startHero(1);
  const { online } = battles;
  battles.askForDungeon();
  await battles.untilEntered();
  online.swallowRequests();
  battles.weaken(battles.hero);
  await battles.fight();
  await battles.leave();
  // The next run is asked for while the line is still down, so the old loss and the new entry both
  // wait for the connection and their order decides the outcome.
  online.control.drop({ refuse: 1 });
  await online.run();

  battles.askForDungeon();
  await battles.untilEntered();
  const { survivors, battle } = onServer(battles);
  // Survivors prove that the loss did arrive, and the running status that it ended the old run and
  // not the new one.
  expect([survivors.length > 0, battle?.status]).toEqual([true, "running"]);
}, 60_000);

test("a dungeon whose loss was reported to a dead socket keeps its survivors", async () => {
  const battles = await startHero(1);
  const { online } = battles;
  battles.askForDungeon();
  await battles.untilEntered();
  online.swallowRequests();
  battles.weaken(battles.hero);
  expect((await battles.fight()).win).toBe(false);

  // No new entry follows here, so the survivors can come only from the loss being reported again.
  online.control.drop();
  await online.until(() => onServer(battles).survivors.length > 0);
}, 60_000);

test.each([
  ["result", "mute"],
  ["answer", "delay"],
] as const)(
  "a duel whose %s was lost with the socket shows its reward after the reconnect",
  async (_what, trouble) => {
    const battles = await startHero();
    const { online } = battles;
    const order = { cmd: c2s_proto_id.c2s_arena_challenge_result, ms: 3000 };
    // `mute` keeps the result from the server, while `delay` holds back the answer to it. Either
    // way the client is left without a verdict.
    online.control[trouble](order);
    battles.askForDuel(WEAKEST_OPPONENT);
    await battles.untilEntered();
    await online.until(() => battles.enemies.length > 0);
    battles.weaken(battles.enemies[0]);
    // Waits until the result has left the client, so that the drop hits a duel that is over but
    // unanswered. The result screen has to stay closed until the answer comes.
    await online.until(() => online.control.requests().some(({ name }) => name === "arena_challenge_result"), 120);
    expect(online.isOpen(ViewKeys.BattleResultView)).toBe(false);

    online.control.drop();
    const { win, rewards = [] } = await battles.fight();
    expect([win, rewards.length > 0]).toEqual([true, true]);
  },
  60_000,
);
