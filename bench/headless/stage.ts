/*
 * Plays one stage eight times in a row and reports the median of game-clock time over processor
 * time, leaving out the first three runs as warm-up.
 */
import { expect, test } from "vitest";
import { clock } from "#engine";
import { startBattles } from "#test/battles";

const WARM_UP_STAGES = 3;
const STAGES = 5;

/** The processor time of game, server and garbage collector together. Other work on the machine does not add to it. */
function processorMs(): number {
  const { user, system } = process.cpuUsage();
  return (user + system) / 1000;
}

test("how much faster than real time a stage runs headless", async () => {
  const battles = await startBattles();
  const speeds: number[] = [];
  for (let i = 0; i < WARM_UP_STAGES + STAGES; i++) {
    battles.online.control.set({ values: { stage: 6, lv: 150 } });
    const [gameStartMs, workStartMs] = [clock.now(), processorMs()];
    await battles.enterStage();
    expect((await battles.fight()).win).toBe(true);
    speeds.push((clock.now() - gameStartMs) / (processorMs() - workStartMs));
    await battles.leave();
  }
  // Five speeds are left after the slice, so `5 >> 1` picks index 2, the middle one once sorted,
  // and a single odd run cannot move the result.
  const speed = speeds.slice(WARM_UP_STAGES).sort((a, b) => a - b)[STAGES >> 1]!;
  process.stdout.write(`A stage, headless against the server: ${speed.toFixed(0)} times real time (aim: 200)\n`);
});
