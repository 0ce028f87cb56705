/*
 * Checks the parts of the sync code without a battle world: clock, spring, snapshot playback and
 * input buffer. Most expected values are worked out by hand from the inputs, so a change to a
 * constant such as the tick length or the extrapolation limit shows up here as a different number.
 */
import { afterEach, expect, test, vi } from "vitest";
import { clock } from "#engine";
import { v2 } from "#framework";
import { GameClock, HermiteTransformInterpolator, InputBuffer, SmoothDampContext, smoothDamp2D } from ".";

const NOW = 1_000_000;

afterEach(() => void vi.restoreAllMocks());

/**
 * With the local time frozen, a ping stamped `NOW - ms` has a round trip of exactly `ms`.
 */
function clockAfter(roundTrips: number[]): GameClock {
  vi.spyOn(clock, "now").mockReturnValue(NOW);
  const gameClock = new GameClock();
  for (const ms of roundTrips) gameClock.syncFromServer(5000, NOW - ms, 100);
  return gameClock;
}

// The latency is half the median round trip, and an even count takes the upper middle one: 60 and
// 40 give 30. Four slow and four fast trips therefore still give 450, until a fifth fast one tips
// it to 5.
test.each([
  [[80], 40],
  [[60, 40], 30],
  [[30, 10, 20], 10],
  [[900, 900, 900, 900, 10, 10, 10, 10], 450],
  [[900, 900, 900, 900, 10, 10, 10, 10, 10], 5],
])("the round trips %j give a latency of %i", (roundTrips, latency) => {
  const gameClock = clockAfter(roundTrips);
  expect([gameClock.oneWayLatency, gameClock.nowMs, gameClock.renderTimeMs]).toEqual([
    latency,
    5000 + latency,
    4900 + latency,
  ]);
});

test("ticks add up over frames, catch up with the server and never go back", () => {
  const gameClock = clockAfter([]);
  expect([gameClock.synced, gameClock.nowMs]).toEqual([false, NOW]);
  // A tick lasts 50 ms and the rest carries over: 120 gives 2 and leaves 20, then 30 completes
  // another.
  expect([120, 30, 49.9, 0].map((ms) => gameClock.advance(ms))).toEqual([2, 1, 0, 0]);
  gameClock.syncFromServer(5000, NOW - 60, 10);
  gameClock.syncFromServer(5000, NOW - 60, 7);
  expect([gameClock.localTick, gameClock.predictionAhead]).toEqual([10, 3]);

  gameClock.initOffline();
  expect([gameClock.nowMs, gameClock.localTick, gameClock.oneWayLatency]).toEqual([0, 0, 0]);
  // The two earlier round trips of 60 ms still count after `initOffline`, so one of 2 ms leaves
  // the median at 60.
  gameClock.syncFromServer(NOW, NOW - 2, 1);
  expect([gameClock.oneWayLatency, gameClock.synced, gameClock.nowMs]).toEqual([30, false, NOW]);
});

// At this step the decay is 0.75766. The limit of 100 over 0.12 s lets the spring see only 12 of
// the 600 units: 588 + (12 + 3.333) * 0.75766 = 599.617. An overshoot lands on the target and
// loses its velocity.
test.each([
  ["a plain step", 10, 0, 1 / 60, 0, 9.68122, -35.0769],
  ["no time", 10, -7, 0, 0, 10, -7],
  ["a speed limit", 600, 0, 1 / 60, 100, 599.617, -42.0923],
  ["an overshoot", 1, -1000, 1 / 60, 0, 0, 0],
])("the spring with %s", (_what, x, velocityX, dt, maxSpeed, nextX, nextVelocityX) => {
  const position = v2(x, 0);
  const ctx = Object.assign(new SmoothDampContext(), { velocityX });
  smoothDamp2D(position, v2(), ctx, 0.12, dt, maxSpeed, position);
  expect([position.x, position.y, ctx.velocityX]).toEqual([
    expect.closeTo(nextX, 2),
    0,
    expect.closeTo(nextVelocityX, 2),
  ]);
});

test("snapshots are played back in order, and extrapolated for 80 ms at most", () => {
  const playback = new HermiteTransformInterpolator();
  const push = (timeMs: number, x: number, speed: number) =>
    playback.pushSnapshot({ tick: 0, timeMs, pos: v2(x, -x), vel: v2(speed, -speed) });
  expect(playback.sample(0)).toBeNull();
  push(100, 0, 200);
  push(150, 10, 200);
  // A repeated time and an older one are both dropped; otherwise 99 would bend the curve.
  push(150, 99, 0);
  push(90, 99, 0);
  push(250, 20, 10);
  // Time 200 is halfway from 10 to 20, and the speeds add 0.1 / 8 * (200 - 10) = 2.375 to 15. Time
  // 450 gets only 80 ms of speed 10.
  const expected = [0, 5, 10, 17.375, 20.8].map((x) => ({ x: expect.closeTo(x), y: expect.closeTo(-x) }));
  expect([0, 125, 150, 200, 450].map((time) => playback.sample(time))).toEqual(expected);

  // These make 31 snapshots, so the one at 100 falls out and the earliest position becomes 10.
  for (let at = 1; at <= 28; at++) push(250 + at, 0, 0);
  expect([playback.snapshotCount, playback.sample(0)!.x]).toEqual([30, 10]);
});

test("inputs keep their prediction until they are acknowledged or too many", () => {
  const inputs = new InputBuffer();
  const position = v2(1, 2);
  for (const tick of [3, 5, 5, 6]) inputs.push(tick, { type: "stop" }, position, v2());
  // The buffer holds copies, so this must not reach the recorded prediction of 1.
  position.x = 9;
  expect([inputs.acknowledgeUpTo(2), inputs.acknowledgeUpTo(5)]).toEqual([0, 3]);
  expect(inputs.getPending()).toMatchObject([{ tick: 6, predictedPos: { x: 1 } }]);
  // With tick 6 still pending, the last of these 128 pushes drops it.
  for (let tick = 7; tick < 7 + 128; tick++) inputs.push(tick, { type: "stop" }, position, v2());
  expect([inputs.oldestTick, inputs.acknowledgeUpTo(999), inputs.oldestTick]).toEqual([7, 128, -1]);
});
