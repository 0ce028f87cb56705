/*
 * Runs a long chain of seeded connection faults against `TestGame` and checks after each one that
 * the session has come back. `dice` picks a trouble from the table, `ask` sends numbered marks
 * during and after it, and the marks the server received are compared with what was promised.
 * `promised` is emptied each round, while `arrived` grows over the whole run for the final check
 * of order and repeats.
 */
import { expect, test } from "vitest";
import { app } from "../engine";
import { c2s_proto_id } from "../protocol";
import { TestGame } from "./testGame";

const FAULTS = 200;
const SEED = 20_261;

const { c2s_reconnect, c2s_heartbeat } = c2s_proto_id;

/** Equal seeds bring equal troubles. */
function dice(seed: number): (below: number) => number {
  // The state stays an unsigned 32-bit number, so dividing by 2 ** 32 gives at least 0 and less
  // than 1: `roll(4)` yields 0 to 3. `Math.imul` keeps the low bits that a plain product would
  // round away.
  let state = seed;
  return (below) => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return Math.floor((state / 2 ** 32) * below);
  };
}

test(`${FAULTS} troubles in a row lose, repeat and reorder nothing`, { timeout: 120_000 }, async () => {
  const game = await TestGame.start();
  const roll = dice(SEED);
  const { control } = game.server;
  /** Asked while the session was recovering: these must arrive. */
  const promised: number[] = [];
  const arrived: number[] = [];
  let mark = 0;

  const ask = () => {
    mark++;
    game.ask(mark);
    // A mark sent just before a break may be lost with the socket, so it is not promised.
    if (game.session.isRecovering) promised.push(mark);
  };

  const troubles: Record<string, () => void | Promise<void>> = {
    drop: () => control.drop({ refuse: roll(4) }),
    dropInTheMiddle: () => {
      ask();
      control.drop();
      ask();
    },
    silence: () => {
      // Set before the drop, so that it already holds when the client first tries to reconnect.
      control.mute({ cmd: c2s_reconnect, times: 1 + roll(3) });
      control.drop();
    },
    lateAnswer: () => {
      control.delay({ cmd: c2s_reconnect, ms: 1000 * (1 + roll(20)) });
      control.drop();
    },
    twiceInARow: async () => {
      control.drop();
      await game.pass(roll(3) * 0.25);
      control.drop();
    },
    deadLine: async () => {
      control.mute({ cmd: c2s_heartbeat, times: 61 });
      // 61 steps of 5 seconds and a last one of 1.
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

  await game.logIn();
  await game.settle();
  for (let count = 0; count < FAULTS; count++) {
    const name = names[roll(names.length)];
    await troubles[name]();
    const asked = 1 + roll(5);
    for (let i = 0; i < asked; i++) {
      ask();
      await game.pass(roll(8) * 0.25);
    }
    await game.settle();
    // Gives up after 200 further seconds, so a session that never recovers fails below instead of
    // hanging.
    for (let waits = 0; game.session.isRecovering && waits < 200; waits++) await game.pass(1);
    const context = `trouble ${count}, ${name}`;
    if (game.seen) {
      expect(game.seen, context).toContain("[重新登录]");
      // A new login begins anew: what waited for the old session is given up, and the player knows.
      promised.length = 0;
      game.headless.tap(game.overlay.node.at("ReConnect/retryBtn")!);
    }
    await game.pass(1);
    expect(game.seen, context).toBeUndefined();
    expect(game.session.canSendProtocol(c2s_reconnect), context).toBe(true);
    expect(game.heartbeat.isRunning, context).toBe(true);

    const came = game.arrived();
    arrived.push(...came);
    // `splice(0)` hands over the marks and empties the list for the next round.
    for (const waited of promised.splice(0)) expect(came, context).toContain(waited);
  }
  // Equal only when the marks rise strictly: [1, 3, 2] fails by order, [1, 2, 2] by the repeat.
  expect(arrived).toEqual([...new Set(arrived)].sort((a, b) => a - b));
  expect(arrived.length).toBeGreaterThan(FAULTS);
  await game.stop();
});
