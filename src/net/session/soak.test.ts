/*
 * Puts one game through 200 random troubles in a row. Each round brings a trouble, gives the
 * player goods, sends numbered marks among ordinary requests and waits until the session has
 * recovered or the player must log in again. Then the promised marks must have arrived, and every
 * twentieth round compares the client's picture of the player with the one after a fresh login.
 */
import { expect, test } from "vitest";
import { app } from "#engine";
import { c2s_proto_id as c2s, type Requests } from "#protocol";
import { TestGame } from "#test/TestGame";
import { NetUtil } from "..";

const FAULTS = 200;
/**
 * Each roll moves the state on, so a roll added, removed or reordered changes the troubles that
 * follow.
 */
const SEED = 20_261;

/** Equal seeds bring equal troubles. */
function dice(seed: number): (below: number) => number {
  let state = seed;
  return (below) => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    // The state is below 2 ** 32, so the result runs from 0 to `below` - 1: a state of
    // 1,013,904,223 is 0.236 of the range, and `roll(5)` gives 1.
    return Math.floor((state / 2 ** 32) * below);
  };
}

/** What a player does all day, whether he can afford it or not. */
const WISHES: readonly { [Id in keyof Requests]?: Requests[Id] }[] = [
  { [c2s.c2s_player_lv_up]: { type: 1 } },
  { [c2s.c2s_player_sacrifice_up]: { type: 1 } },
  { [c2s.c2s_talent_add_point]: { base_id: 400000 } },
  { [c2s.c2s_gem_shop_draw]: { base_id: 2 } },
  { [c2s.c2s_one_click_compose_gem]: {} },
  { [c2s.c2s_one_click_inlay_gem]: { pos_type: 1 } },
  { [c2s.c2s_one_click_decompose_equip]: {} },
  { [c2s.c2s_ad_resource_reward]: { base_id: 4 } },
  { [c2s.c2s_enter_scene]: {} },
];

test(`${FAULTS} troubles in a row lose, repeat and reorder nothing`, { timeout: 120_000 }, async () => {
  const game = await TestGame.start();
  const roll = dice(SEED);
  const { control } = game.server;
  control.seed({ value: SEED });
  /** Asked while the session was recovering: these must arrive. */
  const promised: number[] = [];
  const arrived: number[] = [];
  let mark = 0;

  const ask = () => {
    game.ask(++mark);
    // Looked up after asking, because a request that finds the connection gone can itself start
    // the recovery. One sent on a live socket is not promised, since a drop may swallow it.
    if (game.session.isRecovering) promised.push(mark);
    for (const [id, wish] of Object.entries(WISHES[roll(WISHES.length)]))
      NetUtil.send(Number(id) as never, wish as never);
  };

  const troubles: Record<string, () => void | Promise<void>> = {
    drop: () => control.drop({ refuse: roll(4) }),
    dropInTheMiddle: () => {
      ask();
      control.drop();
      ask();
    },
    silence: () => {
      control.mute({ cmd: c2s.c2s_reconnect, times: 1 + roll(3) });
      control.drop();
    },
    lateAnswer: () => {
      // From 1 to 20 seconds: up to 7 is in time, 9 or 10 falls between the timeout and the retry,
      // and from 12 on the retry has already closed the socket.
      control.delay({ cmd: c2s.c2s_reconnect, ms: 1000 * (1 + roll(20)) });
      control.drop();
    },
    twiceInARow: async () => {
      control.drop();
      await game.pass(roll(3) * 0.25);
      control.drop();
    },
    deadLine: async () => {
      control.mute({ cmd: c2s.c2s_heartbeat, times: 61 });
      await game.pass(306, 5);
    },
    background: async () => {
      app.hidden.emit();
      await game.pass(roll(60), 5);
      if (roll(2)) control.drop();
      app.shown.emit();
    },
    forgottenToken: () => {
      control.token();
      control.drop();
    },
    kick: async () => {
      control.kick();
      await game.pass(2);
      await game.relogin("kicked");
      await game.settle();
    },
  };
  const names = Object.keys(troubles);

  for (let count = 0; count < FAULTS; count++) {
    const name = names[roll(names.length)];
    const context = `trouble ${count}, ${name}`;
    await troubles[name]();
    // Also what happens to a player while he is away must reach him.
    control.give({
      rewards: [
        [1 + roll(5), 1 + roll(5000)],
        [300_001 + roll(5), 3],
        [100_001 + roll(90), 1],
      ],
    });
    for (let asked = roll(5); asked >= 0; asked--) {
      ask();
      await game.pass(roll(8) * 0.25);
    }
    await game.settle();
    // The bound of 200 covers ten attempts of 8 seconds to connect, 8 for the answer and 3 of
    // pause, 190 in all.
    for (let waits = 0; game.session.isRecovering && waits < 200; waits++) await game.pass(1);
    if (game.seen) {
      expect(game.seen, context).toContain("[重新登录]");
      // A new login begins anew: what waited for the old session is given up, and the player knows.
      promised.length = 0;
      game.tapButton();
    }
    await game.pass(1);
    expect(game.seen, context).toBeUndefined();
    expect(game.session.canSendProtocol(c2s.c2s_item_info), context).toBe(true);
    expect(game.heartbeat.isRunning, context).toBe(true);

    const { marks } = game.arrived();
    for (const waited of promised.splice(0)) expect(marks, context).toContain(waited);
    arrived.push(...marks);

    // Goes on to the comparison in rounds 19, 39 and so on up to 199.
    if (count % 20 < 19) continue;
    // What the server tells somebody who has just come is what the client must have known.
    const held = game.player;
    await game.relogin("to compare");
    await game.settle();
    expect(held, context).toEqual(game.player);
  }
  // Gaps are allowed, repeats and disorder are not: 1, 2, 4 would pass, while 1, 2, 2 or 2, 1
  // would fail.
  expect(arrived).toEqual([...new Set(arrived)].sort((a, b) => a - b));
  expect(arrived.length).toBeGreaterThan(FAULTS);
  await game.stop();
});
